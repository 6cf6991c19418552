namespace StandIn;

/// <summary>Prepares heroes' tasks and side tasks for the player of <see cref="SampleLogin"/>.</summary>
public sealed class SampleTasks : IWindowSetup
{
    public bool CanOpen(string window) => window is WndNameDefine.STAGETASK_WND or WndNameDefine.TASK_WND;

    public void Prepare(Role role) => Ask(role);

    /// <summary>Adds tasks that heroes ask the player to do: two to be accepted, one in progress, and two that have ended.</summary>
    public static void Ask(Role role)
    {
        var now = role.Game.Now;
        role.State<Wishes>().OpenWishes =
        [
            Of(50301, now - Season.Hour), Of(30601, now - 7 * Season.Hour), Of(40101, now - 2 * Season.Hour, 1),
            Of(20301, now - 3 * Season.Hour, 1, now), Of(40801, now - 13 * Season.Hour, 1, now - Season.Hour),
        ];
        // Adds four side tasks: the first is completed, and the others are in progress.
        role.State<Story>().SideTasks = [.. ((int[])[700201, 700202, 700301, 700302]).Select(role.NewTask)];
        role.State<Story>().SideTasks[0].Value = 1;

        Wish Of(int hero, int start, int value = 0, int finish = 0) =>
            new() { Hero = role.Join(hero).Id, Task = (int)TASK_TYPE.HEROTASK * 100_000 + hero, Start = start, Value = value, IsAccepted = value > 0, Finish = finish };
    }
}
