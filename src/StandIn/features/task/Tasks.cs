namespace StandIn;

/// <summary>The tasks that come anew with each day or week, and how many of them were claimed.</summary>
public sealed class Duties : IUnclaimedRewards
{
    public List<TaskRecord> Tasks = [];
    /// <summary>They come once the player can go where they lead.</summary>
    public List<int> Waiting = [];
    public bool HasBegun;

    public UnclaimedRewards Unclaimed(Role role) => role.PayOf("MAIL_DUTIES", Tasks);
}

/// <summary>The duties of the day and the week, and the way to all other tasks that stand among them.</summary>
public sealed class Tasks(Game game) : IFeature, IDeedListener
{
    public void Register(Routes on) => on.Msg<quest_recv_rewards_c2s>(Claim);

    public void Greet(Role role)
    {
        foreach (var duties in AllDuties(role)) role.ForgetOld(duties.Tasks);
        role.Send(new quest_init_s2c([.. AllDuties(role).SelectMany(static duties => duties.Tasks).Concat(Setters.SelectMany(setter => setter.Open(role))).Select(role.ToWire)],
            [.. Setters.SelectMany(setter => setter.Done(role))]));
    }

    /// <summary>A new day brings new tasks, also while the player is in the game.</summary>
    public void CatchUp(Role role) => AllDuties(role);

    public void Count(Role role, Deed deed, int count)
    {
        q[] duties = [.. AllDuties(role).SelectMany(static duties => duties.Tasks).Where(task => role.Advance(task, deed, count)).Select(role.ToWire)];
        if (duties.Length > 0) role.Send(new quest_update_s2c(duties));
        foreach (var done in duties.Where(static task => task.state == (int)TASK_STATE.UNRECEIVED)) role.Send(new quest_complete_s2c(done.protoid, 0));
    }

    /// <summary>So many duties of a day the role can still claim until some days from now.</summary>
    internal int DutiesAhead(Role role, int days) => AllDuties(role).First().Tasks.Count + days * game.Table<quest_proto>()._table.Count(static row => row.type == (int)TASK_TYPE.DAY_TASK);

    IEnumerable<ITaskSource> Setters => game.Features.OfType<ITaskSource>();

    void Claim(Role role, quest_recv_rewards_c2s ask)
    {
        if (Setters.Any(setter => setter.Claim(role, ask.protoid))) return;
        var duties = AllDuties(role).FirstOrDefault(duties => duties.Tasks.Exists(task => task.Id == ask.protoid)) ?? throw new Refusal(Refusal.Failed);
        var task = duties.Tasks.Find(task => task.Id == ask.protoid)!;
        var rewards = role.Claim(task);
        duties.Tasks.Remove(task);
        role.Send(new quest_delete_data_s2c([task.Id]));
        if (role.Task(task.Id).type == (int)TASK_TYPE.DAY_TASK) role.Did(Deed.DidDuty);
        role.Send(new quest_rewards_s2c(task.Id, rewards));
    }

    IEnumerable<Duties> AllDuties(Role role) => [Fresh(role, role.Today<Duties>(), TASK_TYPE.DAY_TASK), Fresh(role, role.Week<Duties>(), TASK_TYPE.WEEK_TASK)];

    /// <summary>Fills what a new day or week has emptied, and tells it to whoever still sees the old tasks.</summary>
    Duties Fresh(Role role, Duties duties, TASK_TYPE type)
    {
        if (!duties.HasBegun)
        {
            duties.HasBegun = true;
            duties.Waiting = [.. game.Table<quest_proto>()._table.Where(row => row.type == (int)type).Select(static row => row.Number)];
            role.Send(new quest_delete_data_s2c([.. duties.Waiting]));
        }
        TaskRecord[] open = [.. duties.Waiting.Where(task => game.Table<quest_proto>().FindById(task) is { } row && LeadsSomewhere(role, row)).Select(role.NewTask)];
        if (open.Length == 0) return duties;
        duties.Waiting.RemoveAll(task => Array.Exists(open, one => one.Id == task));
        duties.Tasks.AddRange(open);
        role.Send(new quest_add_data_s2c([.. open.Select(role.ToWire)]));
        return duties;
    }

    /// <summary>The function of the game to which a task leads is open for the player.</summary>
    bool LeadsSomewhere(Role role, quest_protoItem task) => (TASK_JUMPTYPE)(game.Table<quest_goto_proto>().FindById(task.jump_id)?.type ?? 0) switch
    {
        TASK_JUMPTYPE.PVP => role.Has(FunctionOpenDefine.FUNC_MIRROR),
        TASK_JUMPTYPE.GROUPCHANGE => role.Has(FunctionOpenDefine.FUNC_GROUP_CHALLENGE),
        TASK_JUMPTYPE.EXPENDITION => role.Has(FunctionOpenDefine.FUNC_EXPEDITION),
        TASK_JUMPTYPE.ADVENTURE or TASK_JUMPTYPE.ADVENTURE_ENTERN => role.Has(FunctionOpenDefine.FUNC_ADVENTURE),
        TASK_JUMPTYPE.SALLY_TASK => role.Has(FunctionOpenDefine.FUNC_SALLY),
        _ => true,
    };
}
