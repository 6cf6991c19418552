namespace StandIn;

/// <summary>Shows the Night Market with some sites passed, regardless of the date.</summary>
public sealed class SampleMarket : IWindowSetup
{
    const int Site = 104;

    public bool CanOpen(string window) => window is FLEXIBLE_ENTERSECTION_WND or FLEXIBLE_LEVELINFO_WND or FLEXIBLE_LOG_WND;

    public void Open(StandInHost host, string window, string arguments)
    {
        var targets = flexible_ins_target_proto.Instance._table.Select(static (row, i) =>
            new flexible_ins_t(row.Number, row.target * Math.Max(0, 2 - i) / 2, (byte)(i == 0 ? TASK_STATE.UNRECEIVED : TASK_STATE.UNFINISH)));
        FlexibleManager.Instance.recv_flexible_ins_init_s2c(new flexible_ins_init_s2c(1, 3 * Season.Day, Site, Site - 1, 160, 90, [1], [], [.. targets], 0, [1], []));
        PopWindowManager.Instance.open(window, window == FLEXIBLE_LEVELINFO_WND ? [int.TryParse(arguments, out var site) ? site : Site] : []);
    }
}
