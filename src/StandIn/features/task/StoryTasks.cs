namespace StandIn;

public sealed class Story
{
    /// <summary>The current stage of the story. 0 if all stages are completed.</summary>
    public int Stage;
    [JsonPropertyName("Told")] public int LastCompletedStage;
    public List<TaskRecord> Tasks = [];
    /// <summary>Tasks that this version of the game lacks. They are kept until a version contains them again.</summary>
    [JsonPropertyName("TasksAside")] public List<TaskRecord> UnknownTasks = [];
    /// <summary>All side tasks that the player has received. Claimed ones stay in the list, so that they are not added again.</summary>
    [JsonPropertyName("Sides")] public List<TaskRecord> SideTasks = [];
    [JsonPropertyName("SidesAside")] public List<TaskRecord> UnknownSideTasks = [];
}

/// <summary>The town's story, stage by stage. The ID of a side task contains its stage. Side tasks stay until they are completed.</summary>
public sealed class StoryTasks(Game game) : IFeature, IPlayerActionListener
{
    const int EnoughTreatments = 1000;

    public void Register(Routes on)
    {
        on.Msg<step_quest_recv_c2s>(ClaimStep);
        on.Msg<step_quest_recv_step_c2s>(ClaimStage);
        on.Msg<step_quest_check_branch_c2s>(static (role, _) =>
        {
            foreach (var task in role.State<Story>().SideTasks) task.IsNew = false;
            role.Send(new step_quest_clear_branch_is_new_s2c());
        });
    }

    public void OnLogin(Role role)
    {
        var story = StoryOf(role);
        role.SeparateUnknownTasks(story.Tasks, story.UnknownTasks);
        role.SeparateUnknownTasks(story.SideTasks, story.UnknownSideTasks);
        // An update may have added side tasks to stages that the player has already completed.
        AddSideTasks(role, story);
        foreach (var task in AllTasks(role)) role.Advance(task, default, 0);
        role.Send(new step_quest_init_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)], [.. story.SideTasks.Where(static task => !task.IsClaimed).Select(role.ToWire)]));
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        // Completes treatment tasks if no hero is wounded. Otherwise, the player could not continue the story.
        if (action == PlayerAction.FoundNoPatients) (action, count) = (PlayerAction.TreatedHero, EnoughTreatments);
        var steps = role.Advance(AllTasks(role), action, count);
        if (steps.Length > 0) role.Send(new step_quest_update_s2c(steps));
    }

    void ClaimStep(Role role, step_quest_recv_c2s ask)
    {
        var task = AllTasks(role).FirstOrDefault(task => task.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        var rewards = role.Claim(task);
        role.Send(new step_quest_update_s2c([role.ToWire(task)]));
        role.Send(new step_quest_recv_s2c(task.Id, rewards));
        if (role.Task(task.Id).type == (int)TASK_TYPE.BRANCH) role.Send(new step_quest_delete_branch_s2c(task.Id));
    }

    void ClaimStage(Role role, step_quest_recv_step_c2s ask)
    {
        var story = StoryOf(role);
        Refusal.If(ask.step != story.Stage || story.Stage == 0 || story.Tasks.Exists(static task => !task.IsClaimed), Refusal.TooEarly);
        role.Send(new step_quest_recv_step_s2c(story.Stage, role.Award(game.Table<step_quest_proto>().FindById(story.Stage)!.rewards)));
        story.LastCompletedStage = story.Stage;
        Begin(role, story);
        role.Send(new step_quest_add_step_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)]));
        if (AddSideTasks(role, story) is { Length: > 0 } sides) role.Send(new step_quest_add_branch_s2c([.. sides.Select(role.ToWire)]));
    }

    IEnumerable<TaskRecord> AllTasks(Role role)
    {
        var story = StoryOf(role);
        return story.Tasks.Concat(story.SideTasks);
    }

    /// <summary>Returns the role's story. Continues a finished story if an update has added stages.</summary>
    Story StoryOf(Role role)
    {
        var story = role.State<Story>();
        if (story.Stage == 0) Begin(role, story);
        return story;
    }

    void Begin(Role role, Story story)
    {
        var next = story.LastCompletedStage + 1;
        var row = game.Table<step_quest_proto>().FindById(next);
        story.Stage = row is null ? 0 : next;
        (story.Tasks, story.UnknownTasks) = ([.. (row?.tasklist ?? []).Select(role.NewTask)], []);
    }

    /// <summary>Adds the side tasks of all stages up to the current one, or of the whole story if it is finished.</summary>
    TaskRecord[] AddSideTasks(Role role, Story story)
    {
        var known = story.SideTasks.Select(static task => task.Id).ToHashSet();
        var due = game.Table<quest_proto>()._table.Where(static row => row.type == (int)TASK_TYPE.BRANCH).Select(static row => row.Number)
            .Where(id => (story.Stage == 0 || StageOf(id) <= story.Stage) && !known.Contains(id));
        TaskRecord[] sides = [.. due.Select(role.NewTask)];
        foreach (var task in sides) task.IsNew = true;
        story.SideTasks.AddRange(sides);
        return sides;
    }

    static int StageOf(int task) => task / 100 % 1000;
}
