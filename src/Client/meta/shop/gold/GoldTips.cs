namespace Client;

/// <summary>The player's gold: all of it, the purchased part and the free part. A click anywhere closes the tip.</summary>
[Template("Role/GoldTips")]
public sealed partial class GoldTips : BaseComponent
{
    [Node] Node clickArea;
    [Node] Node bg;
    [Node("bg/TitleLb")] UILabel m_titleLb;
    [Node("bg/{0..2}/Label")] UILabel[] m_desLb;
    [Node("bg/{0..2}/goldnumLb")] UILabel[] m_goldnumLb;

    protected override void onCreated()
    {
        clickArea.OnClick(TipsManager.Instance.DirectCloseGoldTips);
        m_titleLb.Text = Text("MARLGOLDTITLE_STR");
        for (var i = 0; i < m_desLb.Length; i++) m_desLb[i].Text = Text($"MARLGOLDDES{i}_STR");
    }

    /// <param name="list">The first element is the position of the panel's centre.</param>
    public void setData(object?[] list)
    {
        bg.LocalPosition = (Vector3)list[0]!;
        var (all, bought) = (MainCharManager.Instance.getAttrValueInt64(ATTR_SELF_GOLD), MainCharManager.Instance.getAttrValueInt64(ATTR_SELF_PAY_GOLD));
        m_goldnumLb[0].Text = NumberTexts.Of(all);
        m_goldnumLb[1].Text = NumberTexts.Of(bought);
        m_goldnumLb[2].Text = NumberTexts.Of(all - bought);
    }
}
