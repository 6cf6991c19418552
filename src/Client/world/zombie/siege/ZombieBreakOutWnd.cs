namespace Client;

/// <summary>Announces that zombies are inside the wall. The player can wait or start guard duty.</summary>
public sealed partial class ZombieBreakOutWnd : BaseWnd
{
    [Node("infonode/infoLb")] UILabel m_breakoutTipLb;
    [Node("infonode/waitBtn")] Node m_waitBtn;
    [Node("infonode/guardbtn")] Node m_guardBtn;

    protected override void initFixLb() => m_breakoutTipLb.Text = SiegeTexts.BreakOut;

    protected override void registEvent()
    {
        m_waitBtn.OnClick(() => CloseWnd(true));
        m_guardBtn.OnClick(static () => ZombieManager.Instance.send_zombie_tide_enter_resist_c2s());
    }
}
