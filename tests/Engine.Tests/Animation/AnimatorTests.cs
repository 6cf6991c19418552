using System.Numerics;

namespace Engine.Tests;

/// <summary>Tests an animator on a node with one child, "arm". The list "stateEvents" records which animation states are entered and left.</summary>
public sealed class AnimatorTests : IDisposable
{
    const float Frame = (float)Clock.SecondsPerFrame;

    sealed class FixedClips(params Clip[] clips) : ClipBook
    {
        public override Clip? Find(string motion) => Array.Find(clips, c => c.Name == motion);
    }

    sealed class StateLog(State state) : StateBehaviour
    {
        public List<string> Lines = [];
        public readonly List<float> Times = [];
        public Action? Updated;

        public override void OnEnter(Animator animator, in StateInfo info) => Lines.Add($"+{state.Name}");
        public override void OnExit(Animator animator, in StateInfo info) => Lines.Add($"-{state.Name}");
        public override void OnMove(Animator animator, in StateInfo info)
        {
            Times.Add(info.NormalizedTime);
            Updated?.Invoke();
        }
    }

    static AnimatorTests() => StateBehaviour.Attach(state => new StateLog(state));

    readonly World world = new();
    readonly Node arm;
    readonly Animator animator;
    readonly List<string> stateEvents = [];

    public AnimatorTests()
    {
        var body = new Node("body", world: world);
        arm = new Node("arm", body);
        animator = body.Add(new Animator
        {
            States = new StateSet("test",
            [
                new State("idle", "sway"), new State("swing", "swing"), new State("back", "swing") { Speed = -0.5f },
                new State("still", "-"), new State("bow", "swing") { Next = "idle" },
            ]),
            Clips = new FixedClips(
                new Clip("sway", 1, [Track(0, 1, 1, 0)]) { Loop = true },
                new Clip("swing", 2, [Track(0, 0, 2, 10)])),
        });
        foreach (var behaviour in animator.Behaviours<StateLog>()) behaviour.Lines = stateEvents;
    }

    static Track Track(float t0, float x0, float t1, float x1) => new("arm", Channel.Move,
        [new ClipKey(t0, Ease.Line, new Vector4(x0, 0, 0, 0)), new ClipKey(t1, Ease.Line, new Vector4(x1, 0, 0, 0))]);

    StateLog LogOf(string state) => animator.Behaviours<StateLog>().ElementAt(animator.States!.States.Select(s => s.Name).ToList().IndexOf(state));

    public void Dispose() => world.Dispose();

    [Fact]
    public void Animation_state_continues_with_its_next_one_unless_another_is_requested()
    {
        animator.Play("bow");
        animator.Step(0);
        animator.Step(2);
        animator.Step(0);
        animator.Step(1);
        Assert.Equal("idle", animator.Current.Name);

        animator.Play("bow");
        LogOf("bow").Updated = () => { if (animator.Current.NormalizedTime >= 1) animator.Play("still"); };
        animator.Step(0);
        animator.Step(2);
        animator.Step(1);
        Assert.Equal("still", animator.Current.Name);
    }

    [Fact]
    public void Play_takes_effect_at_the_next_step()
    {
        world.Step();
        animator.Play("swing", 0.5f);
        Assert.Equal("idle", animator.Current.Name);

        animator.Step(0);

        Assert.Equal(("swing", 0.5f), (animator.Current.Name, animator.Current.NormalizedTime));
        Assert.Equal(5, arm.LocalPosition.X, 3);
        Assert.Equal(["+idle", "-idle", "+swing"], stateEvents);
    }

    [Fact]
    public void Unknown_animation_states_are_ignored()
    {
        world.Step();
        Assert.False(animator.Play("dance"));
        Assert.False(animator.Has("dance"));
        world.Step();
        Assert.Equal("idle", animator.Current.Name);
    }

    [Fact]
    public void Animation_time_continues_after_the_end_and_in_loops()
    {
        animator.Play("swing");
        world.Run(1 + 75);
        Assert.Equal(1.25f, animator.Current.NormalizedTime, 3);
        Assert.Equal(10, arm.LocalPosition.X, 3);

        animator.Play("idle");
        world.Run(1 + 75);
        Assert.Equal(2.5f, animator.Current.NormalizedTime, 3);
        Assert.Equal(0.5f, arm.LocalPosition.X, 3);
    }

    [Fact]
    public void Cross_fade_duration_is_a_share_of_the_previous_state()
    {
        animator.Play("swing", 0.5f);
        animator.Step(0);
        animator.CrossFade("idle", 0.3f);
        animator.Step(0);
        animator.Step(0.3f);

        // The cross-fade takes 0.6 seconds, and half of this time has passed. The old state is still current, and the pose is halfway between the two
        // states.
        Assert.Equal("swing", animator.Current.Name);
        Assert.Equal((6.5f + 0.7f) / 2, arm.LocalPosition.X, 3);
        Assert.Equal(["+swing", "+idle"], stateEvents);

        animator.Step(0.31f);
        Assert.Equal("idle", animator.Current.Name);
        Assert.Equal(["+swing", "+idle", "-swing"], stateEvents);
    }

    [Fact]
    public void Interrupted_cross_fade_continues_from_the_visible_pose()
    {
        animator.Play("swing", 0.5f);
        animator.Step(0);
        animator.CrossFade("idle");
        animator.Step(0);
        animator.Step(0.3f);
        var shown = arm.LocalPosition.X;

        animator.CrossFade("still");
        animator.Step(0);
        Assert.Equal(shown, arm.LocalPosition.X, 3);
        animator.Step(0.61f);
        Assert.Equal(("still", 0f), (animator.Current.Name, arm.LocalPosition.X));
        Assert.Equal(["+swing", "+idle", "-idle", "+still", "-swing"], stateEvents);
    }

    [Fact]
    public void State_that_fades_into_itself_ends_before_it_restarts()
    {
        animator.Play("swing");
        animator.Step(0);
        animator.CrossFade("swing");
        animator.Step(0);
        animator.Step(1);
        Assert.Equal(["+swing", "-swing", "+swing"], stateEvents);
        Assert.Equal(0.5f, animator.Current.NormalizedTime, 3);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_animation_speed_reaches_a_moment_in_the_right_frame(float speed)
    {
        animator.Speed = speed;
        animator.Play("swing");
        world.Run(1 + (int)(60 / speed));
        var times = LogOf("swing").Times;

        // At normal speed, the state lasts two seconds. It reaches its middle after one second, which is 30 frames.
        Assert.Equal((int)Math.Round(30 / speed), times.FindIndex(t => t >= 0.4999f));
        Assert.Equal(1, times[^1], 3);
    }

    [Fact]
    public void Reversed_animation_plays_to_its_start_while_time_counts_up()
    {
        animator.Speed = -1;
        animator.Play("swing");
        animator.Step(0);
        Assert.Equal(10, arm.LocalPosition.X, 3);
        animator.Step(0.5f);
        Assert.Equal((0.25f, 7.5f), (animator.Current.NormalizedTime, arm.LocalPosition.X));

        animator.Speed = 1;
        animator.Step(0);
        Assert.Equal(7.5f, arm.LocalPosition.X, 3);
        animator.Step(0.5f);
        Assert.Equal(10, arm.LocalPosition.X, 3);
    }

    [Fact]
    public void Single_state_can_play_backwards()
    {
        animator.Play("back");
        animator.Step(0);
        animator.Step(1);
        Assert.Equal(4, animator.Current.Length);
        Assert.Equal((0.25f, 7.5f), (animator.Current.NormalizedTime, arm.LocalPosition.X));
    }

    [Fact]
    public void Animations_in_game_time_pause_and_those_in_real_time_continue()
    {
        animator.Play("swing");
        world.Step();
        world.Clock.TimeScale = 0;
        world.Run(30);
        Assert.Equal(0, animator.Current.NormalizedTime);

        animator.Mode = AnimatorMode.Unscaled;
        world.Run(30);
        Assert.Equal(0.5f, animator.Current.NormalizedTime, 3);
    }

    [Fact]
    public void Reactivated_node_restarts_its_animation_and_a_disabled_animator_holds_it()
    {
        animator.Play("swing", 0.25f);
        world.Step();
        animator.Enabled = false;
        world.Run(10);
        Assert.Equal(0.25f, animator.Current.NormalizedTime);

        animator.Enabled = true;
        animator.Node.Active = false;
        animator.Node.Active = true;
        world.Step();
        Assert.Equal("idle", animator.Current.Name);
    }

    [Fact]
    public void Sampling_shows_a_pose_without_other_changes()
    {
        animator.Play("swing", 0.25f);
        animator.Step(0);
        animator.Sample(1);
        Assert.Equal((5, 0.25f), (arm.LocalPosition.X, animator.Current.NormalizedTime));
        animator.Step(0);
        Assert.Equal(2.5f, arm.LocalPosition.X);
        Assert.Equal(2, LogOf("swing").Times.Count);
    }

    [Fact]
    public void Behaviour_can_start_the_next_state_immediately()
    {
        animator.Play("swing");
        world.Step();
        LogOf("swing").Updated = () =>
        {
            if (!(animator.Current.NormalizedTime >= 1)) return;
            LogOf("swing").Updated = null;
            animator.Play("still");
            animator.Step(0);
        };
        world.Run(60);
        Assert.Equal("still", animator.Current.Name);
        Assert.Equal(["+swing", "-swing", "+still"], stateEvents);
    }

    [Fact]
    public void Animating_a_hero_allocates_no_memory()
    {
        animator.Play("idle");
        world.Run(100);
        Assert.Equal(0, Memory.Of(() =>
        {
            for (var i = 0; i < 100; i++) animator.Step(Frame);
        }));
    }
}
