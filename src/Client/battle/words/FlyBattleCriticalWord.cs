using static Client.FlyBattleWordNumLb;

namespace Client;

/// <summary>The number for a critical hit or a critical heal, with the picture of a burst on its left.</summary>
[Template("UI/NewFlyBlood", "Blood/criticalnode")]
public sealed partial class FlyBattleCriticalWord : WoxComponent
{
    const int CRITCAL_TO_NUM_DIS = 80;

    [Node("criticalsp")] UISprite m_criticalSp;
    [Node("criticalnumLb")] Node criticalnumLb;

    public Action? p_onShowEndCall { get; set; }

    public void setData(long shownum, FlyBattleWordNumType numtype)
    {
        var number = criticalnumLb.GetOrAdd<FlyBattleWordNumLb>();
        number.p_showEndCall = p_onShowEndCall;
        number.setShowType(numtype, true);
        number.setData(shownum, true);
        m_criticalSp.SpriteName = numtype == FlyBattleWordNumType.DAMAGE ? "baoji_hong" : "baoji_lv";
        m_criticalSp.Node.LocalPosition = m_criticalSp.Node.LocalPosition with { X = number.GetNumStartPosX() - CRITCAL_TO_NUM_DIS };
    }
}
