using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class TowerMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, ADVENTURE_ENTER_WND)]
    [InlineData(2, ADVENTURE_ASSISTANT_WND)]
    [InlineData(3, ADVENTURE_HISTORY_WND)]
    public void Random_clicks_in_towers(int seed, string window) => Play(seed, () =>
    {
        Prepare();
        Change(SampleTowers.SetProgress);
        WindowSetups.Of(window)!.Open(Servers.Host, window, "");
        World.Run(30);
    }, "Adventure", "Pass", "Reward", "Success");

    /// <summary>Time passes during these tests, so the event may end between the random clicks.</summary>
    [Theory(Explicit = true)]
    [InlineData(4, LIMIT_ADVENTURE_WND)]
    [InlineData(5, FLEXIBLE_ENTERSECTION_WND)]
    public void Random_clicks_while_the_event_may_end(int seed, string window) => Play(seed, () =>
    {
        Prepare();
        var season = window == LIMIT_ADVENTURE_WND ? EventCalendar.LimitedTower : EventCalendar.EventDungeon;
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(game => season.At(game).State == Season.Running ? 0 : season.UntilNext(game) + 60));
        Global.httpClietnMgr.ForceHeartBeat();
        World.Run(30);
        if (LimitAdventureManager.Instance.GetIsInActivity() || FlexibleManager.Instance.GetIsInAct()) PopWindowManager.Instance.open(window);
        World.Run(30);
    }, "Adventure", "Flexible", "Reward", "Success", "Shop", "Talk");
}
