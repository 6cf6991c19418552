using static Client.ResourceTypeDefine;

namespace Client;

// Clicks on the counter, which lead to more of the resource.
public sealed partial class TopTitleCell
{
    const int TipMargin = 60;

    void onClickAdd()
    {
        if (!m_withaddBtn) m_clickItemFunc?.Invoke();
        else if (explained.Contains(m_restype)) Explain();
        else if (IsHeroCount) HeroListManager.Instance.AddCapacity();
        else BuyResonManager.Instance.GetMore(m_restype);
    }

    void Explain()
    {
        var item = new ItemVo();
        item.initDataByProtoId(m_restype, ItemManager.Instance.getItemNumByProto(m_restype), 0);
        TipsManager.Instance.DirectOpenItemTip(item, Node.Position, TipMargin, TipMargin, false, null, 0);
    }
}
