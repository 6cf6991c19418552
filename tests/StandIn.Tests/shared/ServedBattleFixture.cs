using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public abstract class ServedBattleFixture : ClientFixture
{
    protected const int WeakEnemy = 101_001, StrongEnemy = 101_060;

    protected static readonly Vector2 outsidePoint = new(0, -340);

    protected static BattleManager Session => BattleManager.Instance;
    protected static bool IsInCity => !Session.IsInbattleScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true };

    protected readonly Hand hand;

    protected ServedBattleFixture() : base(Interface.Build) => hand = WaitForCity();

    /// <param name="prepare">Changes the player before the login.</param>
    protected ServedBattleFixture(Action<Role> prepare) : base(Interface.Build, (host, _) => SampleLogin.Begin(host, prepare)) => hand = WaitForCity();

    protected ServedBattleFixture(Servers servers, Func<SampleLogin> login) : base(servers, Interface.Build, (_, _) => login()) => hand = WaitForCity();

    Hand WaitForCity()
    {
        SpinUntil(() => IsInCity, "the city did not load");
        return new Hand(World);
    }

    protected void StartBattle(BattleType type, params int[] foes) => StartBattle(type, [foes]);

    protected void StartBattle(BattleType type, params int[][] waves)
    {
        OfferBattle(type, waves);
        SendTeam();
        SpinUntil(() => Session.IsInbattle, "no battle begins");
    }

    protected void OfferBattle(BattleType type, params int[][] waves)
    {
        // During an exploration, only heroes who take part in it can fight.
        Change(role => role.Journey.Run = type == BattleType.EXPLORE ? new Run { Heroes = [.. role.Company.Heroes.Select(static hero => hero.Id)] } : null);
        Servers.Host.Server.Run(game => game.Get<Battles>().Offer(game.Role(RoleId), new Stage { Type = (int)type, Waves = waves }));
    }

    protected static void SendTeam()
    {
        var heroes = HeroListManager.Instance.getAllHeroData().DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)).Take(3);
        Session.send_battle_start_c2s([.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero.getValueInt64(AttrKeyDefine.ATTR_ID)))], 0);
    }

    protected Node FightUntil(string window)
    {
        for (var (frame, wave) = (0, 0); frame < 20_000 && Session.p_statu != BattleManager.BattleMgrStatu.ENDSHOW; frame++)
        {
            // Turns automatic fighting on again, since each wave resets it to the player's setting.
            if (Session.IsInbattle && wave != Session.getCurrentWave())
            {
                wave = Session.getCurrentWave();
                UICenterManager.Instance.SetIsAuto(true);
            }
            CloseMonsterInfo();
            World.Step();
        }
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(window), $"{window} does not open");
        return PopWindowManager.Instance.getWndByname(window)!.Node;
    }

    protected static void CloseMonsterInfo()
    {
        if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND))
            PopWindowManager.Instance.hide(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, false);
    }

    protected void CloseResult(Node result)
    {
        hand.Click(outsidePoint);
        Assert.True(Session.IsInbattleScene);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        // Clicks repeatedly, since the first click may only show the rest of the rewards.
        SpinUntil(() =>
        {
            World.Run(30);
            if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_RESULT_WND)) hand.Click(outsidePoint);
            return IsInCity;
        }, "the player did not return to the city");
        Assert.Empty(Errors);
    }
}
