/*
 * Keeps a role's daily, weekly and story tasks, raises them as deeds are counted and pays for
 * them. Fresh and StoryOf fill the lists on first use, so the handlers reach them through
 * AllDuties and StoryOf and not straight from the role's state. Count passes each deed to Advance,
 * and task claims go through Pay, which checks and marks the task before it gives the rewards. A
 * paid duty leaves its list, while a paid story task stays until ClaimStage has seen that the
 * whole stage is claimed.
 */
using Client;

namespace StandIn;

/// <summary>One task of a role.</summary>
public sealed class TaskRecord
{
    public int Id;
    /// <summary>
    /// Progress towards the maxval of the task's row; Advance and StateOf do not let it go beyond.
    /// </summary>
    public int Value;
    public bool IsClaimed;
}

/// <summary>The tasks that come anew with each day or week, and how many of them were claimed.</summary>
public sealed class Duties
{
    public List<TaskRecord> Tasks = [];
    /// <summary>
    /// Tells a list that was never filled from one whose duties have all been claimed, as both are
    /// empty.
    /// </summary>
    public bool HasBegun;
}

/// <summary>How far a role is in the story of the town.</summary>
public sealed class Story
{
    /// <summary>0 when it has been told.</summary>
    public int Stage;
    public List<TaskRecord> Tasks = [];
    public bool HasBegun;
}

/// <summary>Duties and the story of the town: what counts for them, and what they pay.</summary>
public sealed class Tasks(Game game) : IFeature, ICountsDeeds
{
    const int Claimable = 1, UnderWay = 2, Claimed = 3;

    public void Register(Routes on)
    {
        on.Msg<quest_recv_rewards_c2s>(ClaimDuty);
        on.Msg<step_quest_recv_c2s>(ClaimStep);
        on.Msg<step_quest_recv_step_c2s>(ClaimStage);
        on.Msg<step_quest_check_branch_c2s>(static (role, _) => role.Send(new step_quest_clear_branch_is_new_s2c()));
    }

    public void Greet(Role role)
    {
        var setters = game.Features.OfType<ISetsTasks>().ToArray();
        // Tasks of the features that set their own go out in the same message, but ClaimDuty looks
        // only among the daily and weekly ones.
        role.Send(new quest_init_s2c([.. AllDuties(role).SelectMany(static duties => duties.Tasks).Concat(setters.SelectMany(setter => setter.Open(role))).Select(ToWire)], [.. setters.SelectMany(setter => setter.Done(role))]));
        var story = StoryOf(role);
        role.Send(new step_quest_init_s2c(story.Stage, [.. story.Tasks.Select(ToWire)], []));
    }

    /// <summary>A new day brings new tasks, also while the player is in the game.</summary>
    public void CatchUp(Role role) => AllDuties(role);

    public void Count(Role role, Deed deed, int count)
    {
        // Advance changes the task inside this filter; the array is built at once, so each task
        // advances once per deed.
        q[] duties = [.. AllDuties(role).SelectMany(static duties => duties.Tasks).Where(task => Advance(role, task, deed, count)).Select(ToWire)];
        if (duties.Length > 0) role.Send(new quest_update_s2c(duties));
        // Comes once per task, because Advance returns false as soon as maxval has been reached.
        foreach (var done in duties.Where(static task => task.state == Claimable)) role.Send(new quest_complete_s2c(done.protoid, 0));
        q[] steps = [.. StoryOf(role).Tasks.Where(task => Advance(role, task, deed, count)).Select(ToWire)];
        if (steps.Length > 0) role.Send(new step_quest_update_s2c(steps));
    }

    /// <summary>True when the deed has brought the task further.</summary>
    bool Advance(Role role, TaskRecord task, Deed deed, int count)
    {
        var row = Row(task.Id);
        var before = task.Value;
        if (task.IsClaimed || before >= row.maxval) return false;
        // State tasks are read anew at any deed and ignore count. Others add it up to the cap:
        // with maxval 5, a value of 4 and a count of 3 give 5.
        if (IsState(row)) task.Value = StateOf(role, row);
        else if (row.desType == (int)deed) task.Value = Math.Min(row.maxval, task.Value + count);
        return task.Value != before;
    }

    void ClaimDuty(Role role, quest_recv_rewards_c2s ask)
    {
        var duties = AllDuties(role).FirstOrDefault(duties => duties.Tasks.Exists(task => task.Id == ask.protoid)) ?? throw new Refusal(Refusal.Failed);
        var task = duties.Tasks.Find(task => task.Id == ask.protoid)!;
        // Throws if the task is unfinished, which leaves it in the list.
        var rewards = Pay(role, task);
        // The duty does not come back before the next day or week, since HasBegun stays set.
        duties.Tasks.Remove(task);
        role.Send(new quest_delete_data_s2c([task.Id]));
        if (Row(task.Id).type == (int)TASK_TYPE.DAY_TASK) role.Did(Deed.DidDuty);
        role.Send(new quest_rewards_s2c(task.Id, rewards));
    }

    void ClaimStep(Role role, step_quest_recv_c2s ask)
    {
        var task = StoryOf(role).Tasks.Find(task => task.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        var rewards = Pay(role, task);
        role.Send(new step_quest_update_s2c([ToWire(task)]));
        role.Send(new step_quest_recv_s2c(task.Id, rewards));
    }

    void ClaimStage(Role role, step_quest_recv_step_c2s ask)
    {
        var story = StoryOf(role);
        // Stage 0 is refused even when the client asks for step 0. A stage without tasks passes,
        // as none is unclaimed.
        Refusal.If(ask.step != story.Stage || story.Stage == 0 || story.Tasks.Exists(static task => !task.IsClaimed), Refusal.TooEarly);
        // The row exists, because Begin keeps a stage number only if it has found its row.
        var rewards = Rewards(game.Table<step_quest_proto>().Find($"{story.Stage}")!.rewards);
        role.Give(rewards);
        role.Send(new step_quest_recv_step_s2c(story.Stage, rewards));
        Begin(role, story, story.Stage + 1);
        role.Send(new step_quest_add_step_s2c(story.Stage, [.. story.Tasks.Select(ToWire)]));
    }

    rw[] Pay(Role role, TaskRecord task)
    {
        var row = Row(task.Id);
        Refusal.If(task.IsClaimed || task.Value < row.maxval, Refusal.TooEarly);
        task.IsClaimed = true;
        var rewards = Rewards(row.reward);
        role.Give(rewards);
        return rewards;
    }

    static rw[] Rewards(List<IntegerList> rewards) => [.. rewards.Select(static reward => new rw(reward.list[0], reward.list[1], 0))];

    /// <summary>
    /// Both lists are refilled when this is called, not when the result is read, so CatchUp can
    /// ignore the result.
    /// </summary>
    IEnumerable<Duties> AllDuties(Role role) => [Fresh(role, role.Today<Duties>(), TASK_TYPE.DAY_TASK), Fresh(role, role.Week<Duties>(), TASK_TYPE.WEEK_TASK)];

    /// <summary>Fills what a new day or week has emptied, and tells it to whoever still sees the old tasks.</summary>
    Duties Fresh(Role role, Duties duties, TASK_TYPE type)
    {
        if (duties.HasBegun) return duties;
        duties.HasBegun = true;
        quest_protoItem[] rows = [.. game.Table<quest_proto>()._table.Where(row => row.type == (int)type)];
        duties.Tasks = [.. rows.Select(row => Begun(role, row))];
        // The ids are those of the rows added next, so the old tasks must be deleted before the
        // new ones are sent.
        role.Send(new quest_delete_data_s2c([.. rows.Select(static row => int.Parse(row.id))]));
        role.Send(new quest_add_data_s2c([.. duties.Tasks.Select(ToWire)]));
        return duties;
    }

    Story StoryOf(Role role)
    {
        var story = role.State<Story>();
        // HasBegun stays true when Stage falls back to 0, so a finished story does not start again
        // at stage 1.
        if (!story.HasBegun) Begin(role, story, 1);
        return story;
    }

    void Begin(Role role, Story story, int stage)
    {
        story.HasBegun = true;
        var row = game.Table<step_quest_proto>().Find($"{stage}");
        // With stage 3 claimed and no row 4, Stage becomes 0 and the task list empty.
        story.Stage = row is null ? 0 : stage;
        story.Tasks = [.. (row?.tasklist ?? []).Select(id => Begun(role, Row(id)))];
    }

    /// <summary>Whoever enters the game has come.</summary>
    TaskRecord Begun(Role role, quest_protoItem row) => new()
    {
        Id = int.Parse(row.id), Value = IsState(row) ? StateOf(role, row) : row.desType == (int)Deed.Came ? 1 : 0,
    };

    /// <summary>
    /// Relies on the order of Deed: BuildingLevel and all that follows it describe a state, all
    /// before it are counted.
    /// </summary>
    static bool IsState(quest_protoItem row) => row.desType >= (int)Deed.BuildingLevel;

    /// <summary>
    /// The highest level counts, or 0 if there is none: buildings of level 3 and 7 with maxval 5
    /// give 5.
    /// </summary>
    static int StateOf(Role role, quest_protoItem row) => Math.Min(row.maxval, (Deed)row.desType switch
    {
        Deed.BuildingLevel => role.Town.Buildings.Where(building => building.Type == row.param[0]).Select(static building => building.Level).DefaultIfEmpty().Max(),
        Deed.HeroLevel => role.Company.Heroes.Select(static hero => hero.Level).DefaultIfEmpty().Max(),
        Deed.Heroes => role.Company.Heroes.Count,
        Deed.PassedLevel => role.Journey.Passed.GetValueOrDefault(row.param[0]),
        _ => 0,
    });

    quest_protoItem Row(int id) => game.Table<quest_proto>().Find($"{id}") ?? throw new Refusal(Refusal.Failed);

    /// <summary>
    /// Claimed is tested first, since a claimed task still has its full value and would otherwise
    /// look claimable.
    /// </summary>
    q ToWire(TaskRecord task) => new(task.Id, task.Value, task.IsClaimed ? Claimed : task.Value >= Row(task.Id).maxval ? Claimable : UnderWay, 0);
}
