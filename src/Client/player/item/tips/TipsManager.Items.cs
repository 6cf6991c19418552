namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<ItemTips> m_itemTips = new("Tips/ItemTips", ui => ui.popWndLayer);
    readonly TipSlot<GoldTips> m_GoldTips = new("Role/GoldTips", ui => ui.tipsLayer);

    /// <param name="ShowUse">Whether to show the use button even if the item is not usable.</param>
    /// <param name="useHandle">Receives the item and the amount that the player chose.</param>
    public void DirectOpenItemTip(ItemVo itemVo, Vector3 tagpos, int CellX, int CellY, bool ShowUse, Action<ItemVo, int>? useHandle, int maxcount) =>
        m_itemTips.Open(panel =>
        {
            (panel.m_showuse, panel.p_useHandle) = (ShowUse, useHandle);
            panel.setData([itemVo, maxcount]);
            Place(panel, tagpos, CellX, CellY, 0);
        });

    /// <summary>Shows a tip about the item when the player taps its icon. Used for small icons, which have no space for a name.</summary>
    public void ShowItemTipOnTouch(Node icon, int proto, int gap = 40) => icon.OnClick(() => ShowItemTip(icon, proto, gap));

    /// <summary>Opens the tip about an item or resource next to its icon.</summary>
    public void ShowItemTip(Node icon, int proto, int gap = 40, int count = 0) =>
        DirectOpenItemTip(ItemRow.Item(proto, count), icon.Position, gap, gap, false, null, 0);

    public void DirectCloseItemTip() => m_itemTips.Close();

    /// <summary>Returns the open tip, or null, so that the tutorial can point at its buttons.</summary>
    public ItemTips? GetItemTips() => m_itemTips.Panel;

    public void DirecOpenGoldTips(Vector3 position) => m_GoldTips.OpenOrUpdate(panel => panel.setData([position]));

    public void DirectCloseGoldTips() => m_GoldTips.Close();
}
