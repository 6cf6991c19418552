namespace StandIn;

public sealed class Duties : IUnclaimedRewards
{
    public List<TaskRecord> Tasks = [];
    /// <summary>Tasks that are missing from the data tables. See <see cref="Role.SeparateUnknownTasks"/>.</summary>
    public List<TaskRecord> UnknownTasks = [];
    /// <summary>The IDs of tasks whose feature the player has not unlocked yet. Each task is added once its feature is unlocked.</summary>
    [JsonPropertyName("Waiting")] public List<int> LockedTasks = [];
    public bool HasBegun;

    public UnclaimedRewards Unclaimed(Role role)
    {
        role.SeparateUnknownTasks(Tasks, UnknownTasks);
        return role.UnclaimedRewardsOf("MAIL_DUTIES", Tasks);
    }
}

/// <summary>
/// Daily and weekly tasks. Also sends the tasks of other features to the client, and lets players claim the rewards of these tasks.
/// </summary>
public sealed class Tasks(Game game) : IFeature, IPlayerActionListener
{
    public void Register(Routes on) => on.Msg<quest_recv_rewards_c2s>(Claim);

    public void OnLogin(Role role)
    {
        foreach (var duties in AllDuties(role)) role.SeparateUnknownTasks(duties.Tasks, duties.UnknownTasks);
        role.Send(new quest_init_s2c([.. AllDuties(role).SelectMany(static duties => duties.Tasks).Concat(TaskSources.SelectMany(setter => setter.Open(role))).Select(role.ToWire)],
            [.. TaskSources.SelectMany(setter => setter.Done(role))]));
    }

    /// <summary>Adds the new tasks after midnight, even if the player stays online.</summary>
    public void CatchUp(Role role) => AllDuties(role);

    public void Count(Role role, PlayerAction action, int count)
    {
        var duties = role.Advance(AllDuties(role).SelectMany(static duties => duties.Tasks), action, count);
        if (duties.Length > 0) role.Send(new quest_update_s2c(duties));
        foreach (var done in duties.Where(static task => task.state == (int)TASK_STATE.UNRECEIVED)) role.Send(new quest_complete_s2c(done.protoid, 0));
    }

    /// <summary>Counts the tasks of today, and of the given number of days after today.</summary>
    internal int ClaimableDailyTasks(Role role, int days) =>
        AllDuties(role).First().Tasks.Count + days * game.Table<quest_proto>()._table.Count(static row => row.type == (int)TASK_TYPE.DAY_TASK);

    IEnumerable<ITaskSource> TaskSources => game.Features.OfType<ITaskSource>();

    void Claim(Role role, quest_recv_rewards_c2s ask)
    {
        if (TaskSources.Any(setter => setter.Claim(role, ask.protoid))) return;
        var duties = AllDuties(role).FirstOrDefault(duties => duties.Tasks.Exists(task => task.Id == ask.protoid)) ?? throw new Refusal(Refusal.Failed);
        var task = duties.Tasks.Find(task => task.Id == ask.protoid)!;
        var rewards = role.Claim(task);
        duties.Tasks.Remove(task);
        role.Send(new quest_delete_data_s2c([task.Id]));
        if (role.Task(task.Id).type == (int)TASK_TYPE.DAY_TASK) role.Report(PlayerAction.FinishedDailyTask);
        role.Send(new quest_rewards_s2c(task.Id, rewards));
    }

    IEnumerable<Duties> AllDuties(Role role) =>
        [UpdateDuties(role, role.Today<Duties>(), TASK_TYPE.DAY_TASK), UpdateDuties(role, role.Week<Duties>(), TASK_TYPE.WEEK_TASK)];

    /// <summary>Adds the tasks of a new day or week, and removes the old ones from the client.</summary>
    Duties UpdateDuties(Role role, Duties duties, TASK_TYPE type)
    {
        if (!duties.HasBegun)
        {
            duties.HasBegun = true;
            duties.LockedTasks = [.. game.Table<quest_proto>()._table.Where(row => row.type == (int)type).Select(static row => row.Number)];
            role.Send(new quest_delete_data_s2c([.. duties.LockedTasks]));
        }
        TaskRecord[] open = [.. duties.LockedTasks.Where(task => game.Table<quest_proto>().FindById(task) is { } row && IsTargetUnlocked(role, row)).Select(role.NewTask)];
        if (open.Length == 0) return duties;
        duties.LockedTasks.RemoveAll(task => Array.Exists(open, one => one.Id == task));
        duties.Tasks.AddRange(open);
        role.Send(new quest_add_data_s2c([.. open.Select(role.ToWire)]));
        return duties;
    }

    bool IsTargetUnlocked(Role role, quest_protoItem task) => (TASK_JUMPTYPE)(game.Table<quest_goto_proto>().FindById(task.jump_id)?.type ?? 0) switch
    {
        TASK_JUMPTYPE.PVP => role.Has(FunctionOpenDefine.FUNC_MIRROR),
        TASK_JUMPTYPE.GROUPCHANGE => role.Has(FunctionOpenDefine.FUNC_GROUP_CHALLENGE),
        TASK_JUMPTYPE.EXPENDITION => role.Has(FunctionOpenDefine.FUNC_EXPEDITION),
        TASK_JUMPTYPE.ADVENTURE or TASK_JUMPTYPE.ADVENTURE_ENTERN => role.Has(FunctionOpenDefine.FUNC_ADVENTURE),
        TASK_JUMPTYPE.SALLY_TASK => role.Has(FunctionOpenDefine.FUNC_SALLY),
        _ => true,
    };
}
