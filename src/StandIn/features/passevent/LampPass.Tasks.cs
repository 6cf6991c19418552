/*
 * Keeps the tasks in the player's PassRecord and turns completed ones into rewards. Count advances
 * them as the player acts, and ClaimTask and ClaimStory finish a task and give its reward.
 * BeginDay replaces the daily tasks, while OpenChapters adds tasks as the level rises. Requests
 * name a task by its position in the stored list, counted from 1, so changes to a list must keep
 * the positions that clients know.
 */
namespace StandIn;

// Tasks that earn stamps. Some are new each day. The others belong to the chapters of the pass's story, which are unlocked at certain levels of the
// pass.
public sealed partial class LampPass : IPlayerActionListener
{
    /// <summary>
    /// Daily tasks are the quest rows 810001 to 810999. NewTasks never draws row 811000 or any
    /// above it.
    /// </summary>
    const int FirstTask = 810_001, FirstStoryTask = 811_000;

    linkage_q[] TasksOf(Role role, PassRecord record) => ToWire(role, record.Tasks);

    linkage_step_q[] StoryOf(Role role, PassRecord record) => [.. record.ChapterTasks.Keys.Select(chapter => ToWire(role, record, chapter))];

    static linkage_step_q ToWire(Role role, PassRecord record, int chapter) =>
        new((byte)chapter, (byte)(record.SeenComics.Contains(chapter) ? 1 : 0), ToWire(role, record.ChapterTasks[chapter]));

    /// <summary>
    /// Drops unknown tasks from the stored list itself before numbering the rest, so that the
    /// positions sent match those that TaskAt looks up later.
    /// </summary>
    static linkage_q[] ToWire(Role role, List<TaskRecord> tasks)
    {
        role.RemoveUnknownTasks(tasks);
        return [.. tasks.Select((task, index) => ToWire(role, task, index))];
    }

    /// <summary>Sends the task's position, counted from 1, since clients identify tasks by it.</summary>
    static linkage_q ToWire(Role role, TaskRecord task, int index)
    {
        var state = role.ToWire(task);
        return new linkage_q((byte)(index + 1), 0, task.Id, state.value, (byte)state.state);
    }

    /// <summary>
    /// Position 1 is the first task. Refuses 0, a position past the end, and a null list.
    /// </summary>
    static TaskRecord TaskAt(List<TaskRecord>? tasks, int index) => tasks?.ElementAtOrDefault(index - 1) ?? throw new Refusal(Refusal.Failed);

    public void Count(Role role, PlayerAction action, int count)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return;
        var record = Of(role);
        foreach (var (index, task) in record.Tasks.Index())
            if (role.Advance(task, action, count)) role.Send(new linkage_update_day_quest_s2c(ToWire(role, task, index)));
        // Index runs inside SelectMany, so positions start again in each chapter.
        foreach (var (index, task) in record.ChapterTasks.Values.SelectMany(static tasks => tasks.Index()))
            if (role.Advance(task, action, count)) role.Send(new linkage_update_step_quest_s2c(ToWire(role, task, index)));
    }

    /// <summary>
    /// Draws up to the given number of random tasks that are not among the known ones. Returns
    /// fewer, or none, if too few rows qualify.
    /// </summary>
    List<TaskRecord> NewTasks(Role role, List<TaskRecord> known, int count)
    {
        int[] choices = [.. game.Table<quest_proto>()._table.Where(row => row.Number is >= FirstTask and < FirstStoryTask && !known.Exists(task => task.Id == row.Number) && CanBeDoneToday(role, row))
            .Select(static row => row.Number)];
        GameRandom.Shuffle(choices);
        return [.. choices.Take(count).Select(role.NewTask)];
    }

    /// <summary>Whether a task can still be completed today. Some actions have a daily limit, which the player may have used up.</summary>
    bool CanBeDoneToday(Role role, quest_protoItem row) => row.maxval <= (PlayerAction)row.desType switch
    {
        PlayerAction.FinishedDailyTask => game.Get<Tasks>().ClaimableDailyTasks(role, 0),
        PlayerAction.GreetedMascot => Mascots.LeftToday(role),
        PlayerAction.TalkedToHero => game.Get<Greetings>().TalksLeftToday(role),
        PlayerAction.WonDuel => game.Get<Arena>().FightsLeftToday(role),
        _ => int.MaxValue,
    };

    /// <summary>Replaces the daily tasks. Adds the stamps of yesterday's completed tasks, even if the player has not claimed them.</summary>
    void BeginDay(Role role, PassRecord record)
    {
        // Must be counted before the list is replaced, since yesterday's tasks are lost with it.
        var left = UnclaimedToday(role, record);
        (record.TaskDay, record.TaskCreationTime) = (game.Today, game.Now);
        // The empty list allows yesterday's tasks to be drawn again. Owners of the pass get their
        // additional tasks here, while DeliverPass adds them only at the purchase.
        record.Tasks = NewTasks(role, [], Constant(LinkageCommonData.DayTaskNum) + (record.HasPass ? Constant(LinkageCommonData.DayAdvanceNum) : 0));
        role.Send(new linkage_refresh_all_quests_s2c(TasksOf(role, record)));
        if (left > 0) role.Give(ResourceTypeDefine.LINKAGE_SCORE, left);
    }

    void ClaimTask(Role role, linkage_recv_day_quest_rewards_c2s ask)
    {
        var record = CurrentRecordOf(role);
        var task = TaskAt(record.Tasks, ask.index);
        var stamps = StampsOf(role, record, task);
        // Comes before the giving, so that a refusal thrown here grants no stamps.
        role.Finish(task);
        role.Send(new linkage_update_day_quest_s2c(ToWire(role, task, ask.index - 1)));
        role.Give(ResourceTypeDefine.LINKAGE_SCORE, stamps);
        role.Send(new linkage_recv_day_quest_rewards_s2c(ask.index, [new rw(ResourceTypeDefine.LINKAGE_SCORE, stamps, 0)]));
    }

    void ChangeTask(Role role, linkage_refresh_day_quest_c2s ask)
    {
        var record = CurrentRecordOf(role);
        // Refuses to replace a task that has just been created. Right after midnight, the player may still see yesterday's tasks, and the request
        // refers to one of them.
        Refusal.If(record.TaskCreationTime == game.Now, Refusal.TooEarly);
        var task = TaskAt(record.Tasks, ask.index);
        Refusal.If(task.IsClaimed || role.IsDone(task), Refusal.Failed);
        // Passing the current tasks prevents duplicates, and also keeps the replaced task from
        // coming back. The search comes before the payment, so the player pays nothing if no other
        // task is found.
        var other = NewTasks(role, record.Tasks, 1) is [var found] ? found : throw new Refusal(Refusal.DailyLimitReached);
        role.Pay(ResourceTypeDefine.GOLD, Constant(LinkageCommonData.DayTaskSpeed));
        record.Tasks[ask.index - 1] = other;
        role.Send(new linkage_update_day_quest_s2c(ToWire(role, other, ask.index - 1)));
        role.Send(new linkage_refresh_day_quest_success_s2c());
    }

    /// <summary>
    /// Checks first that the quest row still exists, because StampsOf reads its reward.
    /// </summary>
    static bool IsClaimable(Role role, TaskRecord task) => role.Game.Table<quest_proto>().FindById(task.Id) is not null && !task.IsClaimed && role.IsDone(task);

    /// <summary>Returns the number of stamps for a daily task. It rises with each finished chapter of the pass's story.</summary>
    int StampsOf(Role role, PassRecord record, TaskRecord task)
    {
        var stamps = StampsOf(role, task);
        // A chapter counts only when all its tasks are claimed, not just completed. TrueForAll
        // also accepts an empty list, so it matters that OpenChapters skips chapters without
        // tasks.
        var completed = record.ChapterTasks.Values.Count(static tasks => tasks.TrueForAll(static step => step.IsClaimed));
        return stamps + LinkageRules.Extra(LinkageRules.DayRate(game.Table<linkage_step_proto>(), completed), stamps);
    }

    static int StampsOf(Role role, TaskRecord task) => role.Task(task.Id).reward[0].list[1];

    int UnclaimedToday(Role role, PassRecord record) => record.Tasks.Where(task => IsClaimable(role, task)).Sum(task => StampsOf(role, record, task));

    /// <summary>
    /// Chapter tasks add their plain number of stamps, since only daily tasks get the extra for
    /// finished chapters.
    /// </summary>
    int Unclaimed(Role role, PassRecord record) =>
        UnclaimedToday(role, record) + record.ChapterTasks.Values.SelectMany(static tasks => tasks).Where(task => IsClaimable(role, task)).Sum(task => StampsOf(role, task));

    /// <returns>The chapters that have just been unlocked.</returns>
    int[] OpenChapters(Role role, PassRecord record)
    {
        // The filter reads ChapterTasks, so without ToArray the query would find nothing when read
        // again after the loop. Skipping chapters that are already open keeps their progress.
        var opened = game.Table<linkage_step_proto>()._table.Where(row => row.openlevel <= record.Level && row.tasklist.Count > 0 && !record.ChapterTasks.ContainsKey(row.Number)).ToArray();
        foreach (var row in opened) record.ChapterTasks[row.Number] = [.. row.tasklist.Select(role.NewTask)];
        return [.. opened.Select(static row => row.Number)];
    }

    void ClaimStory(Role role, linkage_recv_step_quest_rewards_c2s ask)
    {
        // A locked chapter yields null here, which TaskAt refuses.
        var task = TaskAt(CurrentRecordOf(role).ChapterTasks.GetValueOrDefault(ask.step), ask.index);
        role.Finish(task);
        role.Send(new linkage_update_step_quest_s2c(ToWire(role, task, ask.index - 1)));
        role.Send(new linkage_recv_step_quest_rewards_s2c(ask.index, role.Award(role.Task(task.Id).reward)));
    }

    void MarkComicSeen(Role role, linkage_check_step_comic_c2s ask)
    {
        var record = CurrentRecordOf(role);
        Refusal.If(!record.ChapterTasks.ContainsKey(ask.step), Refusal.Failed);
        // A repeated request adds nothing, but is still answered.
        if (!record.SeenComics.Contains(ask.step)) record.SeenComics.Add(ask.step);
        role.Send(new linkage_update_step_comic_checked_s2c(ask.step, 1));
    }
}
