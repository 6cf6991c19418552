using System.Numerics;
using static Client.OPENMALLTYPE;

namespace Client;

// What editions want around a counter: notices by law, and which gold is counted how.
public sealed partial class MallWnd
{
    static readonly Vector3 goldTips = new(308, 200, 0);

    static PlatformChannelType? Edition => PlatformManager.Instance.CurPlatform?.ChannelType;

    void UpdateLaw()
    {
        var isMarl = Shop.isMarlPlatForm() && m_tabtype is CHARGE or MONTHCARD;
        m_lawNode.Active = isMarl || (Edition == PlatformChannelType.Brindle && m_tabtype is GIFT or CHARGE or MONTHCARD);
        laws[1].Active = isMarl;
    }

    /// <summary>The goods have a say of their own, since they cost many things.</summary>
    void UpdateTitle()
    {
        if (m_tabtype == MALL) return;
        m_baseWndTitle!.setResType(ResourceTypeDefine.GOLD, 0, 0, 0);
        if (m_tabtype == GIFT || m_baseWndTitle.getResType(ResourceTypeDefine.GOLD) is not { } counter) return;
        // Here is the gold to which its plus would lead.
        var tellsMore = m_tabtype == CHARGE && ChargeManager.Instance.GetIsHadFreeGold();
        counter.setResType(ResourceTypeDefine.GOLD, m_tabtype != CHARGE, false, m_tabtype == CHARGE && !tellsMore);
        if (tellsMore) counter.RegistClickFunc(static () => TipsManager.Instance.DirecOpenGoldTips(goldTips));
    }
}
