namespace Client;

/// <summary>
/// Icons of a hero's ailments with their levels. If there are more ailments than icons, an indicator is shown. A tap explains all ailments.
/// </summary>
sealed class AilmentRow
{
    readonly Node row, moreIndicator;
    readonly List<UISprite> icons = [];
    BaseData? hero;

    /// <param name="row">Contains the icons, named by number, and the indicator for further ailments.</param>
    public AilmentRow(Node row)
    {
        (this.row, moreIndicator) = (row, row.Child("Label"));
        while (row.FindDescendant($"{icons.Count}") is { } icon) icons.Add(icon.Get<UISprite>()!);
        foreach (var part in icons.Select(static icon => icon.Node).Append(moreIndicator)) part.OnClick(ShowDetails);
    }

    /// <summary>Returns the hero's ailments, as skills that contain the icons and descriptions.</summary>
    public static List<BaseSkillData> Of(BaseData? hero) =>
        [.. (hero?.get(ATTR_SELF_ABNORMALS) as Pair<byte>[] ?? []).Select(static ailment => TreatManager.Instance.getUnusualSkill(ailment.first, ailment.second)).OfType<BaseSkillData>()];

    /// <param name="hero">Null hides the row.</param>
    public void Show(BaseData? hero)
    {
        this.hero = hero;
        var ailments = Of(hero);
        row.Active = ailments.Count > 0;
        moreIndicator.Active = ailments.Count > icons.Count;
        foreach (var (i, icon) in icons.Index())
        {
            icon.Node.Active = i < ailments.Count;
            if (i >= ailments.Count) continue;
            icon.SpriteName = ailments[i].m_skill_icon;
            icon.Node.Child("Label").Get<UILabel>()!.Text = $"{ailments[i].m_skilllevel}";
        }
    }

    void ShowDetails(Node touched) => TipsManager.Instance.DirectOpenUnusualStateTips(Of(hero), touched.Position, 0, 0);
}
