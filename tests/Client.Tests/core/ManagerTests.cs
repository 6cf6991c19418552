namespace Client.Tests.Core;

public class ManagerTests : GameFixture
{
    [Fact]
    public void Cleanup_resets_the_managers_in_the_order_of_their_creation()
    {
        var before = EventCenterManager.Instance;
        Assert.Same(before, Global.eventcenterMgr);
        Assert.Single(Global.m_managerList!, m => m == before);
        Assert.True(before.reset());

        var cleaned = new List<string>();
        _ = new Probe("first", cleaned);
        _ = new Probe("second", cleaned);
        GameHook.doClean();
        Assert.Equal(["first", "second"], cleaned);
        Assert.Null(Global.m_managerList);
        Assert.Same(before, Global.eventcenterMgr);

        // Managers cannot be created between two sessions, since nothing would clean them up.
        Assert.Contains("between two sessions", Assert.ThrowsAny<Exception>(() => EventCenterManager.Instance).ToString());
        Entry.StartScripts("");
        Assert.NotSame(before, EventCenterManager.Instance);
    }

    sealed class Probe(string name, List<string> log) : IBaseManager
    {
        public override void doClean() => log.Add(name);
    }
}
