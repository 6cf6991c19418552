namespace StandIn;

/// <summary>One task of a role.</summary>
public sealed class TaskRecord
{
    public int Id;
    public int Value;
    public bool IsClaimed;
    /// <summary>The player has not seen it yet.</summary>
    public bool IsNew;
}

// What all tasks have in common: what counts for them, and what they pay.
public sealed partial class Role
{
    public quest_protoItem Task(int id) => Game.Table<quest_proto>().FindById(id) ?? throw new Refusal(Refusal.Failed);

    /// <summary>Forgets what newer content does not know any more: nobody could enter the game with it.</summary>
    public void ForgetOld(List<TaskRecord> tasks) => tasks.RemoveAll(task => Game.Table<quest_proto>().FindById(task.Id) is null);

    /// <summary>The same for tasks that come only once. They wait aside, since an older game may be played here for a day: nobody is paid twice for them.</summary>
    public void SetAside(List<TaskRecord> tasks, List<TaskRecord> aside)
    {
        // What time has brought before the role could enter is what waits here already.
        tasks.RemoveAll(task => aside.Exists(known => known.Id == task.Id));
        tasks.AddRange(aside);
        aside.Clear();
        aside.AddRange(tasks.Where(task => Game.Table<quest_proto>().FindById(task.Id) is null));
        ForgetOld(tasks);
    }

    /// <summary>A new task. Deeds count from now on; what stands already counts at once, and whoever is here has come.</summary>
    public TaskRecord NewTask(int id)
    {
        var row = Task(id);
        return new() { Id = id, Value = IsState(row) ? StateOf(row) : row.desType == (int)Deed.Came ? 1 : BeyondReach(row) };
    }

    /// <summary>True when the deed has brought the task further.</summary>
    public bool Advance(TaskRecord task, Deed deed, int count)
    {
        // Time passes for a role before it enters the game, where what newer content has lost is forgotten.
        if (Game.Table<quest_proto>().FindById(task.Id) is not { } row) return false;
        var before = task.Value;
        if (task.IsClaimed || before >= row.maxval) return false;
        if (IsState(row)) task.Value = StateOf(row);
        else task.Value = Math.Min(row.maxval, Math.Max(BeyondReach(row), row.desType == (int)deed ? task.Value + count : task.Value));
        return task.Value != before;
    }

    /// <summary>
    /// What nobody can do any more counts as done. Nothing new comes to lie about in town, and whoever has tidied up early would wait for it for ever; whoever
    /// has built all that there is would have a duty each day that he cannot do.
    /// </summary>
    int BeyondReach(quest_protoItem row) => (Deed)row.desType switch
    {
        Deed.Cleared => Math.Max(0, row.maxval - Town.Buildings.Count(building => KindRow(building.Type).can_cleanup == 1)),
        Deed.BeganBuilding when !Buildings.IsAnyLeft(this) => row.maxval,
        _ => 0,
    };

    /// <summary>Pays for a finished task, once.</summary>
    public rw[] Claim(TaskRecord task)
    {
        Finish(task);
        return Award(Task(task.Id).reward);
    }

    /// <summary>Marks a finished task as paid, for whoever pays it in another way.</summary>
    public void Finish(TaskRecord task)
    {
        Refusal.If(task.IsClaimed || !IsDone(task), Refusal.TooEarly);
        task.IsClaimed = true;
    }

    public bool IsDone(TaskRecord task) => task.Value >= Task(task.Id).maxval;

    /// <summary>What finished tasks still have to pay.</summary>
    public UnclaimedRewards PayOf(string letter, List<TaskRecord> tasks)
    {
        ForgetOld(tasks);
        return new(letter, tasks.Where(task => !task.IsClaimed && IsDone(task)).Select(task => Task(task.Id)).SelectMany(static row => RewardLists.All([.. row.reward, .. row.achievereward])));
    }

    /// <summary>Pays a prize. What finds no room comes by mail, so that one full bag does not hold up all other prizes.</summary>
    public rw[] Award(List<IntegerList> rewards)
    {
        var given = RewardLists.All(rewards);
        Receive(Mail.NoRoom, given);
        return given;
    }

    public q ToWire(TaskRecord task) =>
        new(task.Id, task.Value, (int)(task.IsClaimed ? TASK_STATE.HISTORY : IsDone(task) ? TASK_STATE.UNRECEIVED : TASK_STATE.UNFINISH), (byte)(task.IsNew ? 1 : 0));

    /// <summary>It asks for what is, not for what is done from now on.</summary>
    internal static bool IsState(quest_protoItem row) => row.desType is >= (int)Deed.BuildingLevel and < (int)Deed.BeatKind;

    int StateOf(quest_protoItem row) => Math.Min(row.maxval, (Deed)row.desType switch
    {
        Deed.BuildingLevel => Town.Buildings.Where(building => building.Type == row.param[0]).Select(static building => building.Level).DefaultIfEmpty().Max(),
        Deed.HeroLevel => Company.Heroes.Select(static hero => hero.Level).DefaultIfEmpty().Max(),
        Deed.Heroes => Company.Heroes.Count,
        Deed.PassedLevel => Journey.Passed.GetValueOrDefault(row.param[0]),
        Deed.LevelsPassed => Journey.Passed.Keys.Count(level => Level(level).difficulty == row.param[0]),
        Deed.HeroesAtLevel => Company.Heroes.Count(hero => hero.Level >= row.param[0]),
        Deed.HeroesMet => Handbook.Heroes.Count(proto => HeroRow(proto).star >= row.param[0]),
        Deed.Days => State<RoleRecord>().LoginDays,
        Deed.PlayerLevel => (int)this[RoleKey.Level],
        Deed.Buildings => Town.Buildings.Count(building => building.Type == row.param[0] && building.Level > 0),
        Deed.HeroesBroken => Company.Heroes.Count(hero => hero.Breaks >= row.param[0]),
        Deed.HeroesAwake => Company.Heroes.Count(hero => hero.Awakenings >= row.param[0]),
        Deed.HeroesTrusting => Company.Heroes.Count(hero => hero.TrustLevel >= row.param[0]),
        Deed.RobotsWorn => Company.Heroes.Sum(static hero => hero.Gear.Count(static slot => slot > 0)),
        Deed.AmuletLevel => Bag.Items.Where(item => TypeOf(item.Proto) == ItemDefine.ItemType.AMULET).Select(static item => item.Level).DefaultIfEmpty().Max(),
        _ => 0,
    });
}
