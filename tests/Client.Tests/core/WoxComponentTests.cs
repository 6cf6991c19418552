using Engine;

namespace Client.Tests.Core;

public class WoxComponentTests : GameFixture
{
    readonly List<string> calls = [];
    readonly Node node;
    readonly Probe probe;

    public WoxComponentTests()
    {
        node = new Node("probe");
        probe = node.Add<Probe>();
    }

    sealed class Probe : WoxComponent;

    [Fact]
    public void Call_delayed_while_inactive_waits_its_full_time_after_activation()
    {
        node.Active = false;
        probe.DelayCall(1f, () => calls.Add("late"));
        RunSeconds(2);
        node.Active = true;
        RunSeconds(0.9);
        Assert.Empty(calls);
        RunSeconds(0.3);
        Assert.Equal(["late"], calls);
    }

    [Fact]
    public void Pending_call_is_dropped_when_the_node_is_deactivated()
    {
        probe.DelayCall(0.5f, () => calls.Add("dropped"));
        node.Active = false;
        node.Active = true;
        RunSeconds(1);
        Assert.Empty(calls);
    }

    [Fact]
    public void Guaranteed_call_runs_on_a_hidden_node_but_not_after_the_component_is_destroyed()
    {
        probe.CallLaterEvenIfInactive(0.5f, () => calls.Add("done"));
        node.Active = false;
        RunSeconds(0.4);
        Assert.Empty(calls);
        RunSeconds(0.3);
        Assert.Equal(["done"], calls);

        probe.CallLaterEvenIfInactive(0.5f, () => calls.Add("too late"));
        node.Destroy();
        RunSeconds(1);
        Assert.Equal(["done"], calls);
    }

    [Fact]
    public void Action_runs_every_second_while_the_node_is_active()
    {
        probe.EverySecond(() => calls.Add("second"));
        RunSeconds(2.5);
        Assert.Equal(2, calls.Count);
        node.Active = false;
        RunSeconds(3);
        Assert.Equal(2, calls.Count);
        node.Active = true;
        RunSeconds(1);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void Stopping_cancels_the_latest_and_the_waiting_calls()
    {
        probe.DelayCall(0.1f, () => calls.Add("first"));
        probe.DelayCall(0.1f, () => calls.Add("second"));
        probe.StopDelayCall();
        RunSeconds(0.5);
        Assert.Equal(["first"], calls);

        node.Active = false;
        probe.DelayCall(0.1f, () => calls.Add("waiting"));
        probe.StopDelayCall();
        node.Active = true;
        RunSeconds(0.5);
        Assert.Equal(["first"], calls);
    }

    [Fact]
    public void Pause_stops_delayed_calls()
    {
        probe.DelayCall(0.1f, () => calls.Add("late"));
        Global.schedulerMgr.pauseGame();
        RunSeconds(1);
        Assert.Empty(calls);
        Global.schedulerMgr.resumeGame();
        RunSeconds(0.3);
        Assert.Equal(["late"], calls);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 2)]
    public void Tween_starts_immediately_and_ends_in_its_last_frame(int length, int framesUntilEnd)
    {
        var tween = new CountingTween(length);
        probe.StartTween(tween);
        World.Run(framesUntilEnd);
        Assert.True(tween.Finished);
        World.Run(2);
        Assert.Equal(length, tween.UpdateCount);
    }

    sealed class CountingTween(int length) : BaseTween
    {
        public int UpdateCount;
        public bool Finished;

        public override bool isEnd() => UpdateCount >= length;
        public override void onUpdate() => UpdateCount++;
        public override void onFininsh() => Finished = true;
    }
}
