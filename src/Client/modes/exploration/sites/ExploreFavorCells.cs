namespace Client;

/// <param name="p_index">The number of the answer (counted from 1).</param>
/// <param name="Friends">The portraits of heroes who like this answer best.</param>
public sealed record ExploreFavorOptionCellData(byte p_index, string p_optionstr, string[] Friends);

/// <summary>A possible answer in an event with the team's heroes.</summary>
[Template("Explore/ExploreFavorOptionCell")]
public sealed partial class ExploreFavorOptionCell : WoxComponent
{
    [Node("tagbgsp/tagsp")] UISprite m_tagSp;
    [Node("optionLb")] UILabel m_optionLb;
    [Node("{0..3}")] UISprite[] faces;

    const int FullWidth = 474, FaceWidth = 50;

    ExploreFavorOptionCellData m_data = null!;

    public void SetData(ExploreFavorOptionCellData data)
    {
        m_data = data;
        (m_tagSp.SpriteName, m_optionLb.Text) = (GetIndexIconStr(data.p_index), data.p_optionstr);
        m_optionLb.Width = FullWidth - FaceWidth * data.Friends.Length;
        foreach (var (face, friend) in faces.Zip(data.Friends)) (face.SpriteName, face.Node.Active) = (friend, true);
        Node.OnClick(onChooseOption);
    }

    public static string GetIndexIconStr(byte index) => index switch { 1 => "a", 2 => "b", _ => "c" };

    public void PlayOutAction(Action? endCall)
    {
        Node.Get<HitBox>()!.Enabled = false;
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("ExploreFavorWnd_jianyin", endCall);
    }

    void onChooseOption() => ExploreManager.Instance.send_explore_intimacy_event_option_c2s(m_data.p_index);
}

public sealed class ExploreFavorChangeCellData(hero_intimacy_change change)
{
    public long p_heroid { get; } = change.heroid;
    public int p_change_intimacy { get; } = change.change_intimacy;
}

/// <summary>Shows how much a hero's trust has changed after the player's answer.</summary>
[Template("Explore/FavorChangeCell")]
public sealed partial class ExploreFavorChangeCell : NewQorBaseCell<ExploreFavorChangeCellData>
{
    [Node] Node heropos;
    [Node("heropos/favornode/changLb")] UILabel m_changLb;

    BaseHeroCell m_herocell = null!;

    public override object? GetDataId() => m_data.p_heroid;

    public void SetHeroCell(Template template) => m_herocell = template.Create(heropos).Add<BaseHeroCell>();

    protected override void initCell()
    {
        if (HeroListManager.Instance.getHeroDataById(m_data.p_heroid) is { } hero) m_herocell.SetData(hero);
        UIUtils.setUILableNum(m_changLb, m_data.p_change_intimacy, ColorDefine.NORMALWHITE, ColorDefine.UnFinishConditionColor);
    }
}
