using Engine;

namespace Client.Tests.Core;

/// <summary>What components and managers hold until their end.</summary>
public sealed class HeldTests : GameFixture
{
    readonly List<string> heard = [];

    sealed class Hearer : WoxComponent
    {
        public void Hear(List<string> heard)
        {
            Listen(EventCenterType.ITEM_ADD, () => heard.Add("news"));
            Listen<long>(EventCenterType.ITEM_ADD, id => heard.Add($"{id}"));
            Listen<DayOfWeek, string?>(EventCenterType.ITEM_ADD, (day, text) => heard.Add($"{day} {text ?? "none"}"));
            Listen(EventCenterType.ITEM_ADD, list => heard.Add($"of {list.Length}"));
            AtEnd(() => heard.Add("first"));
            AtEnd(() => heard.Add("last"));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Listeners_get_arguments_as_what_they_are_until_their_owner_ends(bool active)
    {
        var before = EventCenterManager.Instance.Count;
        var node = new Node("hearer") { Active = active };
        node.Add<Hearer>().Hear(heard);
        EventCenterManager.Instance.disPatch(EventCenterType.ITEM_ADD, 3);
        Assert.Equal(["news", "3", "Wednesday none", "of 1"], heard);

        heard.Clear();
        node.Destroy();
        World.Step();
        EventCenterManager.Instance.disPatch(EventCenterType.ITEM_ADD, 3);
        Assert.Equal(["last", "first"], heard);
        Assert.Equal(before, EventCenterManager.Instance.Count);
    }
}
