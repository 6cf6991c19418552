namespace StandIn;

/// <summary>
/// Prepares sample data for the windows of the carnival, the fair for new players. The player is on the second day and can claim some rewards.
/// </summary>
public sealed class SampleCarnival : IWindowSetup
{
    const int Day = 2;

    public bool CanOpen(string window) => window is CARNIVAL_INFO_WND or CARNIVAL_TASK_WND or CARNIVAL_BUY_WND;

    public void Prepare(Role role)
    {
        role.State<RoleRecord>().CreationTime = role.Game.Now - (Day - 1) * Season.Day;
        role.Game.Get<Carnival>().NewDay(role);
        var tasks = role.State<CarnivalProgress>().Tasks;
        foreach (var task in tasks) task.Value = Math.Max(0, role.Task(task.Id).maxval - task.Id % 3);
        tasks[2].IsClaimed = true;
    }

    /// <param name="arguments">The day whose tasks the window shows.</param>
    public void Open(StandInHost host, string window, string arguments)
    {
        if (window == CARNIVAL_TASK_WND) CarnivalManager.Instance.OpenTaskInfo(int.TryParse(arguments, out var day) ? day : Day);
        else PopWindowManager.Instance.open(window);
    }
}
