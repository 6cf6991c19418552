namespace Client;

/// <summary>Announces an attack, with the time until the zombies arrive.</summary>
public sealed partial class ZombieWarningWnd : BaseWnd
{
    [Node("infonode/infoLb")] UILabel m_comingTipLb;
    [Node("infonode/timenode/timeLb")] UILabel m_timeLb;
    [Node("infonode/backBtn")] Node backBtn;

    protected override void init() => m_closeBtn = backBtn;

    protected override void initFixLb() => m_comingTipLb.Text = SiegeTexts.Alarm;

    protected override void initWnd()
    {
        var left = ZombieManager.Instance.GetAlertLeftTime();
        m_timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
        // Sends a request when the zombies are due, since the servers can only report their arrival in a response.
        if (left == 0) Global.httpClietnMgr.ForceHeartBeat();
    }

    protected override void registEvent() => EverySecond(initWnd);
}
