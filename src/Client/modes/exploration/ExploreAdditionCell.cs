/*
 * Draws a find as an icon and a number, and redraws both through SetData when the points change.
 */
namespace Client;

/// <summary>A find of the explorers, with what is left of it.</summary>
[Template("BaseItem/ExploreAdditionCell")]
public sealed partial class ExploreAdditionCell : QorBaseCell
{
    [Node] UISprite iconSp;
    [Node] UILabel pointLb;

    ExploreStuffVo? m_data;

    public override void SetData(object data)
    {
        m_data = (ExploreStuffVo)data;
        // The table is searched by the ID as text. An unknown ID leaves the sprite name empty.
        iconSp.SpriteName = explore_stuff_proto.Instance.Find($"{m_data.p_stuff_id}")?.icon ?? "";
        pointLb.Text = $"{m_data.p_points}";
    }

    public override object? GetData() => m_data;

    public void OnPointChange(ExploreStuffVo data) => SetData(data);
}
