using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Clicks at random in a feature's windows while hours pass and the servers are sometimes down. Includes double clicks, and clicks before a window
/// has finished opening. Each feature has a subclass that opens its windows. Only runs with "--long". If a test fails, the message contains the last
/// clicks.
/// </summary>
public abstract class RandomInputFixture : HeroWindowFixture
{
    const int Touches = 1000, MaxLockedClicks = 120;

    string LastTouches => hand?.LastTouches ?? "";
    RandomClicker? hand;

    /// <param name="begin">Opens what is to be tested. Called again whenever the player is back in town.</param>
    /// <param name="windows">Parts of the names of windows that belong to the test. All others are closed.</param>
    protected void Play(int seed, Action begin, params string[] windows)
    {
        var (dice, locked) = (new Random(seed), 0);
        using var careless = hand = new RandomClicker(dice);
        // Ends early if the player has gone back to the login, as is possible while the servers are down.
        for (var touch = 0; touch < Touches && Global.isSessionOpen && Global.gameState == GameState.GAMING; touch++)
        {
            var top = Wanderer.Top;
            if (top is "" or "city" && !BattleManager.Instance.IsInbattle && !LoadingManager.Instance.ActiveTypes.Any()) begin();
            else if (top.Length > 0 && !top.Contains("dialog") && !windows.Any(top.Contains)) Windows.hide(top, true);
            careless.Touch(World, top);
            World.Run(dice.Next(1, 25));
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 50);
            if (dice.Next(100) == 0) Finish(Servers.WhileDown(() => World.Run(60)));
            if (dice.Next(40) == 0) Servers.Clock.Ahead += TimeSpan.FromHours(dice.Next(1, 30));
            Assert.True(Errors.Count == 0 || !Global.isSessionOpen, LastTouches);
            locked = Global.loadingMgr?.ActiveTypes.Any() == true ? locked + 1 : 0;
            Assert.True(locked < MaxLockedClicks, $"the screen stays locked\n{LastTouches}");
        }
        if (Global.isSessionOpen && Global.gameState == GameState.GAMING)
            SpinUntil(IsInSync, $"the client and the server differ in gold or health\n{LastTouches}");
    }

    protected override string State =>
        $"gold in the client: {ClientGold}, on the server: {Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.GOLD))}\n";

    bool IsInSync()
    {
        var known = Servers.Host.Server.Run(game => game.Role(RoleId) is var role
            ? role.Company.Heroes.ToDictionary(static hero => hero.Id, hero => Math.Max(0, HeroCondition.MaxHealth(role, hero) - hero.LostHealth)) : []);
        var gold = Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.GOLD));
        return gold == MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD)
            && known.All(static hero => HeroListManager.Instance.getHeroDataById(hero.Key)?.getCurHp() == hero.Value);
    }

    /// <summary>Tests a single window. Opens it in the same way as the option "--open", whenever the player is back in town.</summary>
    protected void Play(int seed, string window, params string[] windows) => Play(seed, () =>
    {
        Prepare();
        WindowSetups.Of(window)!.Open(Servers.Host, window, "");
        World.Run(30);
    }, windows);

    /// <summary>Wounds some heroes, and leaves the player a few remedies, gifts and tickets, and little gold.</summary>
    protected void Prepare()
    {
        Change(static role =>
        {
            role.Dismiss([.. role.Company.Heroes.Skip(20)]);
            foreach (var hero in role.Company.Heroes.Where(static hero => hero.LostHealth == 0).Take(5))
                role.Change(hero, each => (each.LostHealth, each.Wounds) = (HeroCondition.MaxHealth(role, each) / 2, new() { [2] = 2, [5] = 1 }));
            foreach (var (thing, count) in ((int, int)[])[(ResourceTypeDefine.GOLD, 400), (3101, 12), (4002, 2), (4005, 2), (4011, 2), (2001, 2), (2013, 2)])
            {
                role.Pay(thing, (int)role.Count(thing));
                role.Give(thing, count);
            }
        });
        World.Run(30);
    }
}
