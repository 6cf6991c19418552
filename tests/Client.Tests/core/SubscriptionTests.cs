using Engine;

namespace Client.Tests.Core;

public sealed class SubscriptionTests : GameFixture
{
    readonly List<string> calls = [];

    sealed class Hearer : WoxComponent
    {
        public void Hear(List<string> events)
        {
            Subscribe(Event.ITEM_DELETE, () => events.Add("news"));
            Subscribe(Event.ITEM_DELETE, id => events.Add($"{id}"));
            Subscribe(Event.ITEM_DELETE, (id, protoid) => events.Add($"{id} of {protoid}"));
            Subscribe(Event.UPDATE_GIFT, charges => events.Add($"{charges.Length} charges"));
            AtEnd(() => events.Add("first"));
            AtEnd(() => events.Add("last"));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Listeners_get_typed_arguments_until_their_owner_is_destroyed(bool active)
    {
        var before = EventCenterManager.Instance.Count;
        var node = new Node("hearer") { Active = active };
        node.Add<Hearer>().Hear(calls);
        Event.ITEM_DELETE.Publish(3, 3101);
        Event.UPDATE_GIFT.Publish(1, 2);
        Event.UPDATE_GIFT.Publish();
        // Scripts publish numbers as floating-point values, and may leave out arguments.
        EventCenterManager.Instance.disPatch(EventCenterType.ITEM_DELETE, 4.0);
        Assert.Equal(["news", "3", "3 of 3101", "2 charges", "0 charges", "news", "4", "4 of 0"], calls);

        calls.Clear();
        node.Destroy();
        World.Step();
        Event.ITEM_DELETE.Publish(3, 3101);
        Assert.Equal(["last", "first"], calls);
        Assert.Equal(before, EventCenterManager.Instance.Count);
    }
}
