using static Client.ResourceTypeDefine;

namespace Client;

// A tap leads to more of what the counter shows.
public sealed partial class TopTitleCell
{
    const int TipMargin = 60;

    void onClickAdd()
    {
        if (!m_withaddBtn) m_clickItemFunc?.Invoke();
        else if (explained.Contains(m_restype)) Explain();
        else if (IsHeroCount) HeroListManager.Instance.AddCapacity();
        else if (m_restype != GOLD) BuyResonManager.Instance.OpenResonByType(m_restype);
        else if (MallManager.Instance.IsCloseTest()) FlyWordManager.Instance.showSystemTipsWithLanguageKey("FUNCTION_IS_NOT_OPEN");
        else
        {
            var windows = PopWindowManager.Instance;
            if (windows.isOpen(WndNameDefine.MALLINFO_WND)) windows.hide(WndNameDefine.MALLINFO_WND, false);
            windows.open(WndNameDefine.MALL_WND, [(int)OPENMALLTYPE.CHARGE]);
        }
    }

    void Explain()
    {
        var item = new ItemVo();
        item.initDataByProtoId(m_restype, ItemManager.Instance.getItemNumByProto(m_restype), 0);
        TipsManager.Instance.DirectOpenItemTip(item, Node.Position, TipMargin, TipMargin, false, null, 0);
    }
}
