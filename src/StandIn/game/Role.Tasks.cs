namespace StandIn;

public sealed class TaskRecord
{
    public int Id;
    public int Value;
    public bool IsClaimed;
    /// <summary>Whether the player has not seen the task yet.</summary>
    public bool IsNew;
}

// The progress and the rewards of tasks. They work in the same way for all kinds of tasks.
public sealed partial class Role
{
    public quest_protoItem Task(int id) => Game.Table<quest_proto>().GetOrRefuse(id);

    /// <summary>Removes tasks that are no longer in the data tables. A client that received such a task could not start the game.</summary>
    public void RemoveUnknownTasks(List<TaskRecord> tasks) => tasks.RemoveAll(task => Game.Table<quest_proto>().FindById(task.Id) is null);

    /// <summary>
    /// Moves tasks that are missing from the data tables to a second list, and moves them back once the tables contain them again. A task can be
    /// missing because the player uses an older version of the game for a while. If a task were forgotten, its progress would be lost, or the player
    /// could claim it again later.
    /// </summary>
    public void SeparateUnknownTasks(List<TaskRecord> tasks, List<TaskRecord> aside)
    {
        // The list "aside" contains the records of tasks that were missing from the data tables. If such a task has been created again, keeps only
        // the old record.
        tasks.RemoveAll(task => aside.Exists(known => known.Id == task.Id));
        tasks.AddRange(aside);
        aside.Clear();
        aside.AddRange(tasks.Where(task => Game.Table<quest_proto>().FindById(task.Id) is null));
        RemoveUnknownTasks(tasks);
    }

    /// <summary>
    /// Creates a task. If it asks for actions, only later ones count. If it asks for a value, such as a level, the current value counts immediately.
    /// </summary>
    public TaskRecord NewTask(int id)
    {
        var row = Task(id);
        return new() { Id = id, Value = AsksForValue(row) ? CurrentValueOf(row) : row.desType == (int)PlayerAction.LoggedIn ? 1 : InitialProgressOf(row) };
    }

    public q[] Advance(IEnumerable<TaskRecord> tasks, PlayerAction action, int count) => [.. tasks.Where(task => Advance(task, action, count)).Select(ToWire)];

    /// <summary>Counts an action towards a task. Returns whether the task has made progress.</summary>
    public bool Advance(TaskRecord task, PlayerAction action, int count)
    {
        // Ignores tasks that are missing from the data tables. They are removed when the role enters the game, but CatchUp runs before that.
        if (Game.Table<quest_proto>().FindById(task.Id) is not { } row) return false;
        var before = task.Value;
        if (task.IsClaimed || before >= row.maxval) return false;
        if (AsksForValue(row)) task.Value = CurrentValueOf(row);
        else task.Value = Math.Min(row.maxval, Math.Max(InitialProgressOf(row), row.desType == (int)action ? task.Value + count : task.Value));
        return task.Value != before;
    }

    /// <summary>
    /// The progress is above 0 if the game no longer offers enough opportunities for the task. For example, a task to remove obstacles starts as
    /// completed if no obstacles are left.
    /// </summary>
    int InitialProgressOf(quest_protoItem row) => (PlayerAction)row.desType switch
    {
        PlayerAction.ClearedObstacle => Math.Max(0, row.maxval - Town.Buildings.Count(building => KindRow(building.Type).can_cleanup == 1)),
        PlayerAction.BeganBuilding when !Buildings.CanBuildMore(this) => row.maxval,
        PlayerAction.SpentPower when !Buildings.CanSpendPower(this) => row.maxval,
        _ => 0,
    };

    /// <summary>Gives the reward for a finished task. Refuses if the task is unfinished or already claimed.</summary>
    public rw[] Claim(TaskRecord task)
    {
        Finish(task);
        return Award(Task(task.Id).reward);
    }

    /// <summary>Marks a finished task as claimed, for features that give the reward themselves.</summary>
    public void Finish(TaskRecord task)
    {
        Refusal.If(task.IsClaimed || !IsDone(task), Refusal.TooEarly);
        task.IsClaimed = true;
    }

    public bool IsDone(TaskRecord task) => task.Value >= Task(task.Id).maxval;

    public UnclaimedRewards UnclaimedRewardsOf(string letter, List<TaskRecord> tasks)
    {
        RemoveUnknownTasks(tasks);
        var rows = tasks.Where(task => !task.IsClaimed && IsDone(task)).Select(task => Task(task.Id));
        return new(letter, WithCrates(rows.SelectMany(static row => RewardLists.All([.. row.reward, .. row.achievereward]))));
    }

    public rw[] Award(List<IntegerList> rewards) => Award(RewardLists.All(rewards));

    /// <summary>
    /// Gives a reward and returns it for the client. Items that do not fit into the bag are sent by mail, so that a full bag does not block other
    /// rewards.
    /// </summary>
    public rw[] Award(params rw[] rewards)
    {
        var given = WithCrates(rewards);
        Receive(Mail.NoRoom, given);
        // The client opens a box immediately if it knows the box's ID.
        foreach (var box in given.Where(reward => TypeOf(reward.protoid) == ItemDefine.ItemType.CHOOSEBOX))
            box.itemid = StacksOf(box.protoid).FirstOrDefault()?.Id ?? 0;
        return given;
    }

    /// <summary>Replaces crates of daily rewards with those for the player's level.</summary>
    internal rw[] WithCrates(IEnumerable<rw> rewards) =>
        [.. rewards.Select(reward => reward.protoid == CrateRows.SmallestCrate ? new rw(CrateRows.CrateFor(this[RoleKey.Level]), reward.count, 0) : reward)];

    public q ToWire(TaskRecord task) =>
        new(task.Id, task.Value, (int)(task.IsClaimed ? TASK_STATE.HISTORY : IsDone(task) ? TASK_STATE.UNRECEIVED : TASK_STATE.UNFINISH), (byte)(task.IsNew ? 1 : 0));

    /// <summary>Whether the task asks for a certain value, such as a level, and not for new actions.</summary>
    internal static bool AsksForValue(quest_protoItem row) => row.desType is >= (int)PlayerAction.BuildingLevel and < (int)PlayerAction.BeatBossKind;

    int CurrentValueOf(quest_protoItem row) => Math.Min(row.maxval, (PlayerAction)row.desType switch
    {
        PlayerAction.BuildingLevel => Town.Buildings.Where(building => building.Type == row.param[0]).Select(static building => building.Level).DefaultIfEmpty().Max(),
        PlayerAction.HeroLevel => Company.Heroes.Select(static hero => hero.Level).DefaultIfEmpty().Max(),
        PlayerAction.Heroes => Company.Heroes.Count,
        PlayerAction.PassedLevel => Journey.PassCounts.GetValueOrDefault(row.param[0]),
        PlayerAction.LevelsPassed => Journey.PassCounts.Keys.Count(level => Level(level).difficulty == row.param[0]),
        PlayerAction.HeroesAtLevel => Company.Heroes.Count(hero => hero.Level >= row.param[0]),
        PlayerAction.HeroesCollected => Handbook.Heroes.Count(proto => HeroRow(proto).star >= row.param[0]),
        PlayerAction.LoginDays => State<RoleRecord>().LoginDays,
        PlayerAction.PlayerLevel => (int)this[RoleKey.Level],
        PlayerAction.Buildings => Town.Buildings.Count(building => building.Type == row.param[0] && building.Level > 0),
        PlayerAction.HeroBreakThroughs => Company.Heroes.Count(hero => hero.BreakThroughs >= row.param[0]),
        PlayerAction.HeroAwakenings => Company.Heroes.Count(hero => hero.Awakenings >= row.param[0]),
        PlayerAction.HeroTrustLevels => Company.Heroes.Count(hero => hero.TrustLevel >= row.param[0]),
        PlayerAction.RobotsEquipped => Company.Heroes.Sum(static hero => hero.RobotSlots.Count(static slot => slot > 0)),
        PlayerAction.AmuletLevel => Bag.Items.Where(item => TypeOf(item.Proto) == ItemDefine.ItemType.AMULET).Select(static item => item.Level).DefaultIfEmpty().Max(),
        _ => 0,
    });
}
