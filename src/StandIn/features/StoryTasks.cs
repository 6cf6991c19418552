using Client;

namespace StandIn;

/// <summary>How far a role is in the story of the town.</summary>
public sealed class Story
{
    /// <summary>0 when there is nothing more to tell.</summary>
    public int Stage;
    /// <summary>The last stage that is over.</summary>
    public int Told;
    public List<TaskRecord> Tasks = [];
    /// <summary>What came along with a stage and waits for as long as it takes.</summary>
    public List<TaskRecord> Branches = [];
}

/// <summary>The story of the town, stage by stage, and the side tasks that some stages bring.</summary>
public sealed class StoryTasks(Game game) : IFeature, ICountsDeeds
{
    public void Register(Routes on)
    {
        on.Msg<step_quest_recv_c2s>(Claim);
        on.Msg<step_quest_recv_step_c2s>(ClaimStage);
        on.Msg<step_quest_check_branch_c2s>(static (role, _) =>
        {
            foreach (var branch in role.State<Story>().Branches) branch.IsNew = false;
            role.Send(new step_quest_clear_branch_is_new_s2c());
        });
    }

    public void Greet(Role role)
    {
        var story = StoryOf(role);
        role.ForgetOld(story.Tasks);
        role.ForgetOld(story.Branches);
        role.Send(new step_quest_init_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)], [.. story.Branches.Select(role.ToWire)]));
    }

    public void Count(Role role, Deed deed, int count)
    {
        var story = StoryOf(role);
        q[] steps = [.. story.Tasks.Concat(story.Branches).Where(task => role.Advance(task, deed, count)).Select(role.ToWire)];
        if (steps.Length > 0) role.Send(new step_quest_update_s2c(steps));
    }

    void Claim(Role role, step_quest_recv_c2s ask)
    {
        var story = StoryOf(role);
        var task = story.Tasks.Concat(story.Branches).FirstOrDefault(task => task.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        var rewards = role.Claim(task);
        role.Send(new step_quest_update_s2c([role.ToWire(task)]));
        role.Send(new step_quest_recv_s2c(task.Id, rewards));
        if (story.Branches.Remove(task)) role.Send(new step_quest_delete_branch_s2c(task.Id));
    }

    void ClaimStage(Role role, step_quest_recv_step_c2s ask)
    {
        var story = StoryOf(role);
        Refusal.If(ask.step != story.Stage || story.Stage == 0 || story.Tasks.Exists(static task => !task.IsClaimed), Refusal.TooEarly);
        role.Send(new step_quest_recv_step_s2c(story.Stage, role.Award(game.Table<step_quest_proto>().Find($"{story.Stage}")!.rewards)));
        story.Told = story.Stage;
        var branches = Begin(role, story);
        role.Send(new step_quest_add_step_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)]));
        if (branches.Length > 0) role.Send(new step_quest_add_branch_s2c([.. branches.Select(role.ToWire)]));
    }

    /// <summary>Newer content may go on where the story had ended.</summary>
    Story StoryOf(Role role)
    {
        var story = role.State<Story>();
        if (story.Stage == 0) Begin(role, story);
        return story;
    }

    /// <returns>The side tasks that come with the stage.</returns>
    TaskRecord[] Begin(Role role, Story story)
    {
        var next = story.Told + 1;
        var row = game.Table<step_quest_proto>().Find($"{next}");
        story.Stage = row is null ? 0 : next;
        story.Tasks = [.. (row?.tasklist ?? []).Select(role.NewTask)];
        if (row is null) return [];
        TaskRecord[] branches = [.. game.Table<quest_proto>()._table.Where(task => task.type == (int)TASK_TYPE.BRANCH && StoryRows.StageOf(int.Parse(task.id)) == next).Select(task => role.NewTask(int.Parse(task.id)))];
        foreach (var branch in branches) branch.IsNew = true;
        story.Branches.AddRange(branches);
        return branches;
    }
}
