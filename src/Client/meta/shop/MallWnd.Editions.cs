using static Client.OPENMALLTYPE;

namespace Client;

// Differences between editions: legal notices, and separate counters for free and purchased gold.
public sealed partial class MallWnd
{
    const int HintPlace = 76;

    static readonly Vector3 goldTips = new(308, 200, 0);

    static PlatformChannelType? Edition => PlatformManager.Instance.CurPlatform?.ChannelType;

    void UpdateLaw()
    {
        var isMarl = Shop.isMarlPlatForm() && m_tabtype is CHARGE or MONTHCARD;
        m_lawNode.Active = GoldPacks.AreSold && (isMarl || (Edition == PlatformChannelType.Brindle && m_tabtype is GIFT or CHARGE or MONTHCARD));
        laws[1].Active = isMarl;
    }

    /// <summary>Updates the gold counters in the title bar. The panel with the goods sets the bar itself, since it has several currencies.</summary>
    void UpdateTitle()
    {
        payTitle.Active = m_tabtype == GIFT && GoldPacks.AreCountedApart;
        m_chargeTipsGo.Active = m_tabtype == CHARGE && GoldPacks.AreCountedApart;
        if (m_tabtype == MALL) return;
        m_baseWndTitle!.setResType(payTitle.Active ? 0 : ResourceTypeDefine.GOLD);
        if (payTitle.Active) m_paytitle.SetCellData(m_tabtype);
        if (m_tabtype == GIFT || m_baseWndTitle.getResType(ResourceTypeDefine.GOLD) is not { } counter) return;
        // Hides the plus button on the page with the gold packs, since it leads to that page.
        counter.setResType(ResourceTypeDefine.GOLD, m_tabtype != CHARGE, false, m_tabtype == CHARGE && !GoldPacks.AreCountedApart);
        if (!m_chargeTipsGo.Active) return;
        counter.RegistClickFunc(static () => TipsManager.Instance.DirecOpenGoldTips(goldTips));
        m_chargeTipsGo.SetParent(counter.Node, keepWorldPose: false);
        m_chargeTipsGo.LocalPosition = new(HintPlace, 0, 0);
    }
}
