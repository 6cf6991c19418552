namespace StandIn;

[SavedAs("Honours")]
public sealed class AchievementProgress
{
    [JsonPropertyName("Deeds")] public SortedDictionary<PlayerAction, long> ActionCounts = [];
    public List<TaskRecord> Tasks = [];
    /// <summary>Tasks that this version of the game lacks. They are kept until a version contains them again.</summary>
    [JsonPropertyName("Aside")] public List<TaskRecord> UnknownTasks = [];
    [JsonPropertyName("Chests")] public SortedSet<int> ClaimedChests = [];
}

/// <summary>
/// Achievements are tasks that can be completed once. Those for the same action form a series: when the player claims one, the next one starts, and
/// earlier progress counts for it. Achievement points unlock chests.
/// </summary>
public sealed class Achievements(Game game) : IFeature, IPlayerActionListener, ITaskSource
{
    readonly Lazy<int[][]> series = new(() =>
    [
        .. game.Table<quest_proto>()._table.Where(static row => row.type == (int)TASK_TYPE.ACHIEVEMENT)
            .GroupBy(static row => (row.desType, row.param.FirstOrDefault()), static (_, steps) => steps.OrderBy(static row => row.maxval).Select(static row => row.Number).ToArray()),
    ]);

    public void Register(Routes on) => on.Msg<achieve_box_recv_c2s>(OpenChest);

    public void OnLogin(Role role) => role.Send(new achieve_box_init_s2c([.. role.State<AchievementProgress>().ClaimedChests]));

    /// <summary>Counts the new day for achievements if the player is online at midnight. For all other players, the next login counts it.</summary>
    public void NewDay(Role role)
    {
        if (role.IsPlaying) role.Report(PlayerAction.LoginDays);
    }

    public IEnumerable<TaskRecord> Open(Role role)
    {
        var honours = role.State<AchievementProgress>();
        role.SeparateUnknownTasks(honours.Tasks, honours.UnknownTasks);
        // Removes unclaimed achievements that this version of the game lacks. If a later version contains them again, they are added as new tasks,
        // and all progress made until then counts.
        honours.UnknownTasks.RemoveAll(static task => !task.IsClaimed);
        AddNextTasks(role);
        // Updates all tasks, since some, such as those for login days, advance without an action.
        foreach (var task in honours.Tasks) role.Advance(task, default, 0);
        return honours.Tasks;
    }

    public IEnumerable<int> Done(Role role) => [];

    public void Count(Role role, PlayerAction action, int count)
    {
        var honours = AddNextTasks(role);
        honours.ActionCounts[action] = honours.ActionCounts.GetValueOrDefault(action) + count;
        var further = role.Advance(honours.Tasks, action, count);
        if (further.Length > 0) role.Send(new quest_update_s2c(further));
        foreach (var done in further.Where(static task => task.state == (int)TASK_STATE.UNRECEIVED)) role.Send(new quest_complete_s2c(done.protoid, 1));
    }

    public bool Claim(Role role, int id)
    {
        if (AddNextTasks(role).Tasks.Find(task => task.Id == id) is not { } task) return false;
        rw[] rewards = [.. role.Claim(task), .. role.Award(role.Task(id).achievereward)];
        role.Send(new quest_update_s2c([role.ToWire(task)]));
        AddNextTasks(role);
        role.Send(new quest_rewards_s2c(id, rewards));
        return true;
    }

    void OpenChest(Role role, achieve_box_recv_c2s ask)
    {
        var chest = game.Table<achieve_box_proto>().GetOrRefuse(ask.id);
        Refusal.If(role[RoleKey.KeyOfResource(ResourceTypeDefine.ACHIEVEPOINT)] < chest.needpoint || !role.State<AchievementProgress>().ClaimedChests.Add(ask.id), Refusal.TooEarly);
        var rewards = role.Award(chest.reward);
        role.Send(new achieve_box_add_recved_s2c(ask.id));
        role.Send(new achieve_box_recv_success_s2c(ask.id, rewards));
    }

    /// <summary>Adds the next task of each series whose current task was claimed, and the first task of new series.</summary>
    AchievementProgress AddNextTasks(Role role)
    {
        var honours = role.State<AchievementProgress>();
        var known = honours.Tasks.ToDictionary(static task => task.Id);
        TaskRecord[] next = [.. series.Value.Where(steps => !steps.Any(id => known.GetValueOrDefault(id) is { IsClaimed: false }))
            .Select(steps => steps.FirstOrDefault(id => !known.ContainsKey(id))).Where(static id => id != 0).Select(id => Begin(role, honours, id))];
        if (next.Length == 0) return honours;
        honours.Tasks.AddRange(next);
        role.Send(new quest_add_data_s2c([.. next.Select(role.ToWire)]));
        return honours;
    }

    static TaskRecord Begin(Role role, AchievementProgress honours, int id)
    {
        var (task, row) = (role.NewTask(id), role.Task(id));
        if (!Role.AsksForValue(row) && honours.ActionCounts.TryGetValue((PlayerAction)row.desType, out var count))
            task.Value = Math.Max(task.Value, (int)Math.Min(row.maxval, count));
        return task;
    }
}
