using System.Globalization;

namespace Client;

/// <summary>An item on its tile, with its number.</summary>
[Template("BaseItem/BaseItemCell")]
public sealed partial class BaseItemCell : QorBaseCell
{
    [Node("item")] UISprite tile;
    [Node("item/itemsp")] UISprite icon;
    [Node("countLb")] UILabel countLb;

    ItemVo? m_data;

    public override object? GetData() => m_data;

    public override void SetData(object data)
    {
        m_data = (ItemVo)data;
        var proto = m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        tile.SpriteName = $"tile_{Math.Max(1, m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY))}";
        icon.SpriteName = ItemUtil.getIconPath(proto);
        countLb.Text = m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT).ToString(CultureInfo.InvariantCulture);
    }
}
