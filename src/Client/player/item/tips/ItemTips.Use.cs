using static Client.ItemAttrKey;

namespace Client;

public sealed partial class ItemTips
{
    const int UseAlone = 45, UseBelowNumber = 116, NumberRow = 98, GotoRow = 43;

    [Node("bg/useBtn")] Node m_useBtn;
    [Node("bg/useBtn/Label")] UILabel m_useLb;
    [Node("bg/UseNode")] Node m_useNode;
    [Node("bg/UseNode/numtitleLb")] UILabel m_numdesLb;

    int maxnum;
    CountChooser m_useNum = null!;

    void SetUpUse()
    {
        (m_useLb.Text, m_numdesLb.Text) = (Text("ITEM_USEITEM_STR"), Text("ITEM_USE_TIPS_STR"));
        m_useBtn.OnClick(onClickuse);
        m_useNum = m_useNode.Add<CountChooser>();
    }

    /// <summary>Shows the possible actions below the description. Returns the height that they need.</summary>
    int ShowButtons(float below)
    {
        var canUse = m_data.getIsCanUseable();
        var isSingle = canUse && (Type == ItemDefine.ItemType.CHOOSEBOX || m_data.getValueInt32(ITEM_ATTR_CANBATCHUSE) == 0);
        var hasSources = !canUse && !m_showuse && Sources.Count > 0 && !PopWindowManager.Instance.isOpen("ExploreEnterSectionWnd");
        m_useBtn.Active = canUse || m_showuse;
        m_useNode.Active = m_useBtn.Active && !isSingle;
        m_gotoBtn.Active = hasSources;
        PutAt(m_useBtn, below - (isSingle ? UseAlone : UseBelowNumber));
        PutAt(m_useNode, below - NumberRow);
        PutAt(m_gotoBtn, below - GotoRow);
        m_useNum.Begin(isSingle ? 1 : maxnum, maxnum);
        return m_useNode.Active ? m_btnUseHeight : m_useBtn.Active || hasSources ? m_btnGotoHeight : 0;
    }

    static void PutAt(Node node, float y) => node.LocalPosition = node.LocalPosition with { Y = y };

    void onClickuse()
    {
        var (item, count) = (m_data, m_useNum.Take());
        if (p_useHandle is not null) p_useHandle(item, count);
        else if (Type == ItemDefine.ItemType.CHOOSEBOX) PopWindowManager.Instance.open(WndNameDefine.ITEMCHOOSE_WND, [item]);
        else if (Type == ItemDefine.ItemType.RECRUIT) DialogManager.Instance.ShowCommonDialog(new DialogArgs { info = Text("RECRUITRESET_USEITEM_STR"), btnLeftFunc = _ => Use(item, count) });
        else Use(item, count);
        TipsManager.Instance.DirectCloseItemTip();
    }

    static void Use(ItemVo item, int count) => ItemManager.Instance.send_batch_item_c2s(item.getValueInt32(ITEM_ATTR_SLOT), count);
}
