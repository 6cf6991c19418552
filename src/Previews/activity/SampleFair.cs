namespace StandIn;

/// <summary>Shows the second day of the three-day check-in, regardless of the date.</summary>
public sealed class SampleFair : IWindowSetup
{
    public bool CanOpen(string window) => window == WndNameDefine.THREE_CHECKIN_WND;

    public void Open(StandInHost host, string window, string arguments)
    {
        var now = ServerDataTimeManager.Instance.getCurrentDateTime();
        var prizes = host.Server.Run(static game => game.Get<ThreeDays>().Prizes);
        ActivityManager.Instance.recv_three_checkin_act_start_s2c(new three_checkin_act_start_s2c(ThreeDays.DateOf(now.AddDays(-1)), ThreeDays.DateOf(now.AddDays(1)),
            prizes[0], prizes[1], prizes[2], 1, 1));
        PopWindowManager.Instance.open(window);
    }
}
