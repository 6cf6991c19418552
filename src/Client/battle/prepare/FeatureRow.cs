using System.Numerics;

namespace Client;

/// <summary>What belongs to the nature of an enemy, as small pictures side by side.</summary>
/// <param name="template">Is hidden and copied.</param>
sealed class FeatureRow(Node place, Node template)
{
    const int IconWidth = 31;

    readonly List<Node> shown = [];

    /// <param name="first">1 puts the row around its place, 0 by a picture further to the left.</param>
    public void Show(List<int> features, int first)
    {
        template.Active = false;
        shown.ForEach(static cell => cell.Destroy());
        shown.Clear();
        foreach (var (i, feature) in features.Index())
        {
            var cell = template.Clone(place);
            cell.Active = true;
            cell.Child("specialsp").Get<UISprite>()!.SpriteName = skill_proto.Instance.FindById(feature)?.icon ?? "";
            cell.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(IconWidth, first + i, features.Count), 0, 0);
            shown.Add(cell);
        }
    }
}
