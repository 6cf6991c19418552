using static Shared.TaskDefine;

namespace StandIn;

/// <summary>The chapters: their tasks, the levels that the tasks unlock, and the final rewards.</summary>
public sealed class ExplorationChapters(Game game) : IFeature, ITaskSource
{
    public void Register(Routes on)
    {
        on.Msg<explore_dialog_c2s>((role, ask) =>
        {
            if (Current(role, TaskType.DIALOG, ask.dialog_id) is { } progress) Finish(role, progress);
        });
        on.Msg<explore_quest_recv_box_c2s>(OpenBox);
        on.Msg<explore_recv_pass_rewards_c2s>(Reward);
        on.Msg<explore_sweep_c2s>(ClaimWithoutPlaying);
    }

    public void OnLogin(Role role)
    {
        var journey = UnlockChapters(role);
        role.Send(new explore_init_s2c([.. journey.Chapters.Select(ToWire)], (byte)(journey.Run is null ? 0 : 1),
            [.. journey.PassCounts.Select(static pass => new explore_section_pass_data(pass.Key, pass.Value))],
            HeroCondition.ToWire((journey.Run?.Heroes ?? []).Select(role.Hero), ExplorationRuns.Lucky(game)),
            [.. journey.LastTeams.Select(static team => new explore_member_count_heroids((byte)team.Key, team.Value))], journey.LastLevel));
    }

    Journey UnlockChapters(Role role)
    {
        if (role.Journey.Chapters.Count == 0 && ChapterAt(1) is { } first) Open(role, first.Number, 1);
        // An update may have added chapters. Unlocks those that follow a chapter which the player has already finished.
        foreach (var (chapter, difficulty) in role.Journey.Chapters.Where(static progress => progress.Task == 0).SelectMany(UnlockedBy).ToArray())
            if (role.ProgressIn(chapter, difficulty) is null) Open(role, chapter, difficulty);
        return role.Journey;
    }

    /// <summary>Returns what a finished chapter unlocks: the next chapter, and the same chapter at the next difficulty.</summary>
    IEnumerable<(int Chapter, int Difficulty)> UnlockedBy(ChapterProgress progress)
    {
        if (game.Table<explore_chapter_proto>().FindById(progress.Chapter) is not { } row) yield break;
        if (ChapterAt(row.index + 1) is { } next) yield return (next.Number, progress.Difficulty);
        if (progress.Difficulty < row.tasks.Count) yield return (progress.Chapter, progress.Difficulty + 1);
    }

    public IEnumerable<TaskRecord> Open(Role role) =>
        UnlockChapters(role).Chapters.Where(static progress => progress.Task != 0).Select(static progress => new TaskRecord { Id = progress.Task, Value = progress.Value });
    public IEnumerable<int> Done(Role role) => role.Journey.DoneTasks;

    static explore_chapter_quest ToWire(ChapterProgress progress) =>
        new(progress.Chapter, (byte)progress.Difficulty, progress.Task, (byte)(progress.IsRewarded ? 1 : 0));

    explore_chapter_protoItem Row(int chapter) => game.Table<explore_chapter_proto>().GetOrRefuse(chapter);
    explore_chapter_protoItem? ChapterAt(int index) => game.Table<explore_chapter_proto>()._table.FirstOrDefault(row => row.index == index);
    quest_protoItem Task(int id) => game.Table<quest_proto>().GetRequired(id);

    public void EndRun(Role role, bool isWon)
    {
        var run = role.Run;
        run.HasEnded = true;
        run.IsWon = isWon;
        run.OfferedFinds = [];
        if (isWon)
        {
            RecordVictory(role, run.Level);
            role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, run.Heroes);
        }
        role.Send(new explore_section_pass_s2c(run.Level, (byte)(isWon ? 1 : 0)));
    }

    void RecordVictory(Role role, int level)
    {
        var passed = role.Journey.PassCounts;
        var isFirst = !passed.ContainsKey(level);
        var data = new explore_section_pass_data(level, passed[level] = passed.GetValueOrDefault(level) + 1);
        role.Send(isFirst ? new explore_section_pass_data_add_s2c(data) : new explore_section_pass_data_update_s2c(data));
        foreach (var progress in role.Journey.Chapters.Where(progress => progress.Task != 0).ToArray()) Count(role, progress, level);
        role.Report(PlayerAction.FinishedExploration);
    }

    void Count(Role role, ChapterProgress progress, int level)
    {
        var task = Task(progress.Task);
        if (!RequiresLevels(task) || !task.param.Contains(level)) return;
        if (++progress.Value >= task.maxval) Finish(role, progress);
        else role.Send(new quest_update_s2c([TaskOf(progress)]));
    }

    static bool RequiresLevels(quest_protoItem task) => task.desType is (int)TaskType.EXPLORE_SETION or (int)TaskType.PROP;

    static q TaskOf(ChapterProgress progress) => new(progress.Task, progress.Value, (int)TASK_STATE.UNFINISH, 0);

    ChapterProgress? Current(Role role, TaskType kind, int what) =>
        role.Journey.Chapters.Find(progress => progress.Task != 0 && Task(progress.Task) is var task && task.desType == (int)kind && task.param.FirstOrDefault() == what);

    /// <summary>Completes the current task and starts the next one, or the next chapter.</summary>
    void Finish(Role role, ChapterProgress progress)
    {
        var (done, chain) = (progress.Task, Row(progress.Chapter).tasks[progress.Difficulty - 1].list);
        role.Journey.DoneTasks.Add(done);
        role.Send(new quest_add_finish_id_s2c(done));
        role.Send(new quest_delete_data_s2c([done]));
        (progress.Task, progress.Value) = (chain.ElementAtOrDefault(chain.IndexOf(done) + 1), 0);
        if (progress.Task != 0) role.Send(new quest_add_data_s2c([TaskOf(progress)]));
        role.Send(new explore_chapter_quest_update_s2c(progress.Chapter, (byte)progress.Difficulty, progress.Task));
        if (progress.Task != 0) return;
        foreach (var (chapter, difficulty) in UnlockedBy(progress)) UnlockAndNotify(role, chapter, difficulty);
    }

    void UnlockAndNotify(Role role, int chapter, int difficulty)
    {
        if (role.ProgressIn(chapter, difficulty) is not null) return;
        var progress = Open(role, chapter, difficulty);
        role.Send(new quest_add_data_s2c([TaskOf(progress)]));
        role.Send(new explore_chapter_quest_add_s2c(ToWire(progress)));
    }

    ChapterProgress Open(Role role, int chapter, int difficulty)
    {
        var progress = new ChapterProgress { Chapter = chapter, Difficulty = difficulty, Task = Row(chapter).tasks[difficulty - 1].list[0] };
        role.Journey.Chapters.Add(progress);
        return progress;
    }

    void OpenBox(Role role, explore_quest_recv_box_c2s ask)
    {
        if (Current(role, TaskType.EXPLORE_BOX, ask.e_q_box_id) is not { } progress) return;
        var rewards = role.Award(game.Table<explore_box_proto>().FindById(ask.e_q_box_id)!.rewards);
        role.Send(new explore_quest_recv_box_success_s2c(ask.e_q_box_id, rewards));
        Finish(role, progress);
    }

    void Reward(Role role, explore_recv_pass_rewards_c2s ask)
    {
        var progress = role.ProgressIn(ask.chapter, ask.difficulty) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(progress.Task != 0 || progress.IsRewarded, Refusal.TooEarly);
        progress.IsRewarded = true;
        var reward = Row(ask.chapter).rewards[ask.difficulty - 1].list;
        rw[] rewards = [new(reward[0], reward[1], 0)];
        role.Give(rewards);
        role.Send(new explore_chapter_pass_recv_tag_update_s2c(ask.chapter, ask.difficulty, 1));
        role.Send(new explore_recv_pass_rewards_success_s2c(ask.chapter, ask.difficulty, rewards));
    }

    /// <summary>Pays the rewards of a level that the player has won before, without playing it again.</summary>
    void ClaimWithoutPlaying(Role role, explore_sweep_c2s ask)
    {
        var level = role.Level(ask.section);
        Refusal.If(!role.Journey.PassCounts.ContainsKey(ask.section), Refusal.TooEarly);
        role.Use(role.ExplorationSetting(ExploreDefine.EXPLORE_COMMON_SWEEP_COST_KEY), game.Table<explore_difficulty_proto>().FindById(level.difficulty)!.cost_value);
        role.Pay(ResourceTypeDefine.PHYSICAL, level.phy_cost);
        rw[] rewards = [.. RewardLists.All(level.rewards.Take(ExplorationFights.FinalRewardCount)), ExplorationSites.ChestItem(level)];
        // If the bag is full, sends the rewards by mail. Refusing the request instead would let players see the random reward and try again for a
        // better one.
        role.Receive(Mail.NoRoom, rewards);
        RecordVictory(role, ask.section);
        role.Send(new explore_sweep_success_s2c(ask.section, rewards));
    }
}
