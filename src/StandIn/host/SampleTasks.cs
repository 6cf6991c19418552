using Client;

namespace StandIn;

/// <summary>Leads the player of <see cref="SampleLogin"/> far into the story, and lets heroes ask for something, for trying the windows of tasks.</summary>
public static class SampleTasks
{
    const int Hour = 3600;

    public static bool Leads(string window) => window is WndNameDefine.STAGETASK_WND or WndNameDefine.TASK_WND;

    /// <summary>Two wait for an answer, one for help, and two for a last word.</summary>
    public static void Ask(Role role)
    {
        (role.State<Story>().Stage, role.State<Story>().Told) = (0, 8);
        role.State<Story>().Branches = [.. ((int[])[700401, 700501, 700701, 700801]).Select(role.NewTask)];
        var now = role.Game.Now;
        role.State<Wishes>().Open =
        [
            Of(50301, now - Hour), Of(30601, now - 7 * Hour), Of(40101, now - 2 * Hour, 1),
            Of(20301, now - 3 * Hour, 1, now), Of(40801, now - 13 * Hour, 1, now - Hour),
        ];

        Wish Of(int hero, int start, int value = 0, int finish = 0) =>
            new() { Hero = role.Join(hero).Id, Task = (int)TASK_TYPE.HEROTASK * 100_000 + hero, Start = start, Value = value, IsAccepted = value > 0, Finish = finish };
    }
}
