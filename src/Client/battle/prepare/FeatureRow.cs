namespace Client;

/// <summary>A row of icons for an enemy's traits.</summary>
/// <param name="template">A hidden node that is copied for each icon.</param>
sealed class FeatureRow(Node parent, Node template)
{
    const int IconWidth = 31;

    readonly List<Node> shown = [];

    /// <param name="first">The slot of the first icon. With 1, the row is centred. With 0, the row is one icon further to the left.</param>
    public void Show(List<int> features, int first)
    {
        template.Active = false;
        shown.ForEach(static cell => cell.Destroy());
        shown.Clear();
        foreach (var (i, feature) in features.Index())
        {
            var cell = template.Clone(parent);
            cell.Active = true;
            cell.Child("specialsp").Get<UISprite>()!.SpriteName = skill_proto.Instance.FindById(feature)?.icon ?? "";
            cell.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(IconWidth, first + i, features.Count), 0, 0);
            shown.Add(cell);
        }
    }
}
