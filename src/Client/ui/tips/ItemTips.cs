/*
 * Fills a tip from a single item: its prototype id selects the icon, name, description and owned
 * amount, and its quality selects the icon's frame. The ITipPanel members expose the background
 * and its size, so that placing code can move it. A tap on clickArea closes the tip through
 * TipsManager.
 */
using System.Globalization;

namespace Client;

/// <summary>What an item is, and how many of it the player has.</summary>
public sealed partial class ItemTips : BaseComponent, ITipPanel
{
    const int Height = 480;

    [Node] Node clickArea;
    [Node] UISprite bg;
    [Node("bg/iconbg")] UISprite m_iconBgSp;
    [Node("bg/iconbg/itemIcon")] UISprite m_itemiconSp;
    [Node("bg/NameLb")] UILabel m_nameLb;
    [Node("bg/desBg/desLb")] UILabel m_desLb;
    [Node("bg/NumNode/desLb")] UILabel m_titlenumdesLb;
    [Node("bg/NumNode/numLb")] UILabel m_titlenumLb;

    /// <summary>Offers to use the item.</summary>
    public bool m_showuse { get; set; }
    /// <summary>Gets the item and the number that the player chose.</summary>
    public Action<ItemVo, int>? p_useHandle { get; set; }

    protected override void onCreated()
    {
        base.onCreated();
        clickArea.OnClick(TipsManager.Instance.DirectCloseItemTip);
    }

    /// <summary>
    /// The first entry must be an ItemVo.
    /// </summary>
    public void setData(object?[] list)
    {
        var item = (ItemVo)list[0]!;
        var proto = item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        bg.Height = Height;
        // Qualities below 1 share the lowest frame: 0 gives tile_1, 3 gives tile_3.
        m_iconBgSp.SpriteName = $"tile_{Math.Max(1, item.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY))}";
        m_itemiconSp.SpriteName = ItemUtil.getIconPath(proto);
        m_nameLb.Text = ItemUtil.getItemName(proto);
        m_desLb.Text = ItemTip.Description(proto);
        m_titlenumdesLb.Text = LanguageManager.Instance.getLanStr("ITEM_OWNER_TIPS_STR");
        // Counted by prototype, not read from the item that was passed in.
        m_titlenumLb.Text = ItemUtil.getItemNum(proto).ToString(CultureInfo.InvariantCulture);
    }

    public Node GetTouchArea() => bg.Node;
    public float getWidth() => bg.Width;
    public float getHeight() => bg.Height;
}
