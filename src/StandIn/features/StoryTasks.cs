using Client;

namespace StandIn;

/// <summary>How far a role is in the story of the town.</summary>
public sealed class Story
{
    /// <summary>0 when it has been told.</summary>
    public int Stage;
    public List<TaskRecord> Tasks = [];
    public bool HasBegun;
}

/// <summary>The story of the town, stage by stage.</summary>
public sealed class StoryTasks(Game game) : IFeature, ICountsDeeds
{
    public void Register(Routes on)
    {
        on.Msg<step_quest_recv_c2s>(ClaimStep);
        on.Msg<step_quest_recv_step_c2s>(ClaimStage);
        on.Msg<step_quest_check_branch_c2s>(static (role, _) => role.Send(new step_quest_clear_branch_is_new_s2c()));
    }

    public void Greet(Role role)
    {
        var story = StoryOf(role);
        role.ForgetOld(story.Tasks);
        role.Send(new step_quest_init_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)], []));
    }

    public void Count(Role role, Deed deed, int count)
    {
        q[] steps = [.. StoryOf(role).Tasks.Where(task => role.Advance(task, deed, count)).Select(role.ToWire)];
        if (steps.Length > 0) role.Send(new step_quest_update_s2c(steps));
    }

    void ClaimStep(Role role, step_quest_recv_c2s ask)
    {
        var task = StoryOf(role).Tasks.Find(task => task.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        var rewards = role.Claim(task);
        role.Send(new step_quest_update_s2c([role.ToWire(task)]));
        role.Send(new step_quest_recv_s2c(task.Id, rewards));
    }

    void ClaimStage(Role role, step_quest_recv_step_c2s ask)
    {
        var story = StoryOf(role);
        Refusal.If(ask.step != story.Stage || story.Stage == 0 || story.Tasks.Exists(static task => !task.IsClaimed), Refusal.TooEarly);
        role.Send(new step_quest_recv_step_s2c(story.Stage, role.Award(game.Table<step_quest_proto>().Find($"{story.Stage}")!.rewards)));
        Begin(role, story, story.Stage + 1);
        role.Send(new step_quest_add_step_s2c(story.Stage, [.. story.Tasks.Select(role.ToWire)]));
    }

    Story StoryOf(Role role)
    {
        var story = role.State<Story>();
        if (!story.HasBegun) Begin(role, story, 1);
        return story;
    }

    void Begin(Role role, Story story, int stage)
    {
        story.HasBegun = true;
        var row = game.Table<step_quest_proto>().Find($"{stage}");
        story.Stage = row is null ? 0 : stage;
        story.Tasks = [.. (row?.tasklist ?? []).Select(role.NewTask)];
    }
}
