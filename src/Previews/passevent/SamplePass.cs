namespace StandIn;

/// <summary>Prepares the pass for the player of <see cref="SampleLogin"/>: some lamps are lit, and some chapters are finished.</summary>
public sealed class SamplePass : IWindowSetup
{
    const int Stamps = 2550, FinishedChapters = 2;

    public bool CanOpen(string window) => window is LINKAGE_INFO_WND or LINKAGE_STAGE_WND or LINKAGE_ADVANCE_WND or LINKAGE_INTEGRAL_WND;

    public void Prepare(Role role) => SetProgress(role);

    /// <summary>Gives the player some progress in the pass. Does nothing if the event is not running.</summary>
    public static void SetProgress(Role role)
    {
        var pass = role.Game.Get<LampPass>();
        role.Game.Get<SeasonalEvents>().CatchUp(role);
        if (!SeasonalEvents.HasJoined(role, pass) || LampPass.Of(role) is not { Level: 1 } record) return;
        role.Give(ResourceTypeDefine.LINKAGE_SCORE, Stamps);
        record.ClaimedFreeLevels.AddRange(Enumerable.Range(1, record.Level - 1));
        foreach (var task in record.ChapterTasks.Where(static chapter => chapter.Key <= FinishedChapters).SelectMany(static chapter => chapter.Value).Concat(record.Tasks.Take(1)))
            Finish(role, task).IsClaimed = true;
        Finish(role, record.ChapterTasks[FinishedChapters + 1][0]);
        Finish(role, record.Tasks[^1]);
        pass.OnLogin(role);
    }

    public void Open(StandInHost host, string window, string arguments) =>
        WindowSetups.Open(window, window == LINKAGE_STAGE_WND && arguments.Length == 0 ? $"{FinishedChapters}" : arguments);

    /// <summary>Selects a tab if the arguments contain its number.</summary>
    public bool Advance(string window, string arguments)
    {
        if (!PopWindowManager.Instance.IsFullyOpen(window)) return false;
        if (int.TryParse(arguments, out var tab) && PopWindowManager.Instance.getWndByname(window) is LinkageWnd road) road.onSelectTab(tab);
        return true;
    }

    static TaskRecord Finish(Role role, TaskRecord task)
    {
        task.Value = role.Task(task.Id).maxval;
        return task;
    }
}
