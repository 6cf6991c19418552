namespace Client.Tests.Core;

public class EventCenterTests : GameFixture
{
    const EventCenterType Event = EventCenterType.ITEM_ADD;

    readonly EventCenterManager center;
    readonly List<string> calls = [];

    // Uses a separate event centre, so that the features' listeners do not interfere.
    public EventCenterTests() => center = new EventCenterManager();

    int Listen(string name, Action? also = null) => center.register(Event, _ => { calls.Add(name); also?.Invoke(); });

    string Dispatch()
    {
        calls.Clear();
        center.disPatch(Event);
        return string.Join(" ", calls);
    }

    [Fact]
    public void Event_numbers_used_by_scripts_do_not_change()
    {
        Assert.Equal(25, (int)EventCenterType.EXPLORE_UPDATE_ADDITION);
        Assert.Equal(200, (int)EventCenterType.GUILD_APPLYUNM);
        Assert.Equal(402, (int)EventCenterType.CHRISTMAS_ACT_STATE_UPDATE);
    }

    [Fact]
    public void Listeners_get_the_arguments_of_their_own_event()
    {
        object?[]? got = null;
        center.register(Event, list => got = list);
        center.register(EventCenterType.ITEM_DELETE, _ => calls.Add("other"));
        var arguments = new object?[] { 7, "seven" };
        center.disPatch(Event, arguments);
        Assert.Same(arguments, got);
        Assert.Empty(calls);
    }

    [Fact]
    public void Listeners_added_during_a_dispatch_wait_and_removed_ones_are_not_called()
    {
        var victim = 0;
        var done = false;
        Listen("a", () =>
        {
            if (done) return;
            done = true;
            center.unregister(victim);
            Listen("new");
            center.unregister(Listen("added and removed"));
        });
        victim = Listen("victim");
        Listen("b");
        Assert.Equal("a b", Dispatch());
        Assert.Equal("a b new", Dispatch());
        Assert.Equal(3, center.Count);
    }

    [Fact]
    public void A_nested_dispatch_leaves_the_outer_one_intact()
    {
        var last = 0;
        var nested = false;
        Listen("a", () =>
        {
            if (nested) return;
            nested = true;
            Listen("new");
            center.unregister(last);
            center.disPatch(Event);
        });
        Listen("b");
        last = Listen("last");
        Assert.Equal("a a b b", Dispatch());
        Assert.Equal("a b new", Dispatch());
    }

    [Fact]
    public void Failing_listener_ends_only_its_own_dispatch()
    {
        var fails = true;
        var failing = Listen("failing", () => { if (fails) throw new InvalidOperationException(); });
        Listen("after");
        Assert.Throws<InvalidOperationException>(() => Dispatch());
        Assert.Equal(["failing"], calls);
        fails = false;
        center.unregister(failing);
        Listen("new");
        Assert.Equal("after new", Dispatch());
    }
}
