using Client;

namespace StandIn;

/// <summary>Three days at the fair, of which the second has come, whatever the day of the month is.</summary>
public sealed class SampleFair : ITrial
{
    public bool Leads(string window) => window == WndNameDefine.THREE_CHECKIN_WND;

    public void Open(StandInHost host, string window, string arguments)
    {
        var today = ServerDataTimeManager.Instance.getCurrentDateTime();
        var prizes = ThreeDays.Prizes;
        ActivityManager.Instance.recv_three_checkin_act_start_s2c(new three_checkin_act_start_s2c(DateOf(today.AddDays(-1)), DateOf(today.AddDays(1)), prizes[0], prizes[1], prizes[2], 1, 1));
        PopWindowManager.Instance.open(window);
    }

    static msg_date DateOf(DateTime date) => new(date.Year, date.Month, date.Day);
}
