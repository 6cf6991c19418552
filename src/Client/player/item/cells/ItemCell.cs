namespace Client;

/// <summary>A slot for an item that can be dragged to another slot. Only scripts use it.</summary>
[Template("Item/ItemCell")]
public sealed partial class ItemCell : NewQorBaseCell<ItemVo?>
{
    const float m_openTipsTime = 0.4f, ReturnDuration = 0.3f;

    // Must be set before the cell gets its item.
    public Action<ItemVo>? OnClickItemCell;
    /// <summary>Receives the dragged item and the item that it was dropped on.</summary>
    public Action<ItemVo, ItemVo>? OnDragAndDrop;
    public bool p_canDragAndDrop;

    [Node("item/itemsp")] UISprite m_itemSp;
    [Node("item/itembgsp")] UISprite m_itembgSp;

    Vector3 m_startPos;
    double m_pressTime;
    bool m_isPressed, m_hadOpenTips;

    [ForScripts] public UISprite GetItemSp() => m_itembgSp;

    public void OnSelected(bool isSelected) => m_itembgSp.SpriteName = isSelected ? "wupintouxiangkuang1" : "wupintouxiangkuang";

    protected override void initCell()
    {
        if (p_canDragAndDrop)
        {
            m_itemSp.Node.GetOrAdd<NodeDataHolder>().SetData(m_data);
            m_itemSp.Node.GetOrAdd<DraggedItem>().Dropped = OnDropped;
        }
        m_itemSp.Node.LocalPosition = m_startPos;
        m_itemSp.SpriteName = m_data is null ? " " : ItemUtil.getIconPath(m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
        m_itemSp.Node.Get<HitBox>()!.Enabled = m_data is not null;
        if (m_data is null) OnSelected(false);
    }

    protected override void onCreated()
    {
        m_startPos = m_itemSp.Node.LocalPosition;
        m_itemSp.Node.OnPress(OnPressItem);
        m_itemSp.Node.OnClick(OnClickItem);
    }

    /// <summary>Shows a tip about the item after a long press.</summary>
    protected override void OnUpdate()
    {
        if (!m_isPressed || m_hadOpenTips || World.Clock.RealTime - m_pressTime < m_openTipsTime || m_itemSp.Node.Get<DraggedItem>()?.IsDragged == true) return;
        m_hadOpenTips = true;
        ShowDetails();
    }

    void ShowDetails() => PopWindowManager.Instance.open(WndNameDefine.EQUIP_CONTENT_WND, [m_data, false]);

    void OnPressItem(bool pressed)
    {
        m_isPressed = pressed;
        if (pressed) (m_pressTime, m_hadOpenTips) = (World.Clock.RealTime, false);
    }

    void OnClickItem()
    {
        if (m_data is null || m_hadOpenTips) return;
        if (OnClickItemCell is not null) OnClickItemCell(m_data);
        else ShowDetails();
    }

    void OnDropped(Node? surface)
    {
        if (OnDragAndDrop is not null && surface?.Get<NodeDataHolder>()?.GetData() is ItemVo target) OnDragAndDrop(m_data!, target);
        else UIUtils.addpositionTween(m_itemSp.Node, m_itemSp.Node.LocalPosition, m_startPos, 0, 0, TweenMethod.EaseOut, ReturnDuration, false, false, TweenStyle.Once);
    }

    /// <summary>The dragged item, which follows the finger in front of the other items.</summary>
    sealed class DraggedItem : UIDragItem
    {
        public Action<Node?>? Dropped;

        protected override void OnDragDropStart()
        {
            base.OnDragDropStart();
            Node.Get<UISprite>()!.Depth++;
        }

        protected override void OnDragDropRelease(Node? surface)
        {
            Node.Get<UISprite>()!.Depth--;
            Dropped?.Invoke(surface);
        }
    }
}
