using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>
/// Tests battles that are paused for weeks, for example on a sleeping laptop. The event to which a battle belongs may have ended or begun again in
/// the meantime. The battle must still end and lead back to the city.
/// </summary>
public sealed class InterruptedBattleTests() : ServedBattleFixture(static role =>
{
    foreach (var proto in (int[])[50101, 30401, 30101, 40101]) (role.Company.Heroes.Find(hero => hero.Proto == proto) ?? role.Join(proto)).Level = 60;
    foreach (var floor in role.Game.Table<limit_explore_level_proto>()._table) role.Journey.PassCounts[floor.conditionId] = 1;
})
{
    const int Days = 30;

    /// <summary>For each mode, the request that starts a battle.</summary>
    static readonly Dictionary<string, Func<Role, base_message>> battleRequests = new()
    {
        ["market"] = static role => new flexible_ins_fight_c2s(role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).Site),
        ["trial"] = static role => new limit_adventure_fight_c2s(role.Game.Table<limit_explore_level_proto>()._table.First(static floor => floor.pre_Id == 0).Number),
        ["tower"] = static role => new adventure_fight_c2s(role.Game.Table<instance_explore_level_proto>()._table.First(static floor => floor is { own_id: 2, pre_Id: 0 }).Number),
        ["long way"] = static role =>
        {
            role.Game.Get<Expeditions>().SetOut(role, new expedition_apply_c2s(1, [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(4).Select(static hero => hero.Id)]));
            return new expedition_prepare_battle_c2s((ushort)role.Today<ExpeditionRun>().Site);
        },
        ["raid"] = static role =>
        {
            new SampleLand().Prepare(role);
            return new guild_territory_start_war_c2s();
        },
        ["hunt"] = static role =>
        {
            new SampleLand().Prepare(role);
            return new guild_myster_attack_monster_c2s();
        },
        ["boss"] = static role =>
        {
            role.Game.Get<ZombieBosses>().AddBoss(role);
            return new zombie_boss_fight_c2s(role.Id);
        },
        ["gloom"] = static role =>
        {
            role.Game.Get<Tide>().AddStrongGroup(role);
            return new zombie_tide_attack_c2s(role.State<TownThreats>().Groups[0].Id);
        },
    };

    [Theory]
    [InlineData("market")]
    [InlineData("trial")]
    [InlineData("tower")]
    [InlineData("long way")]
    [InlineData("raid")]
    [InlineData("hunt")]
    [InlineData("boss")]
    [InlineData("gloom")]
    public void Battle_continued_days_later_still_leads_home(string mode)
    {
        Season? season = mode switch { "market" => EventCalendar.EventDungeon, "trial" => EventCalendar.LimitedTower, "tower" => EventCalendar.Kiln, _ => null };
        if (season is { } wanted)
            AdvanceClock(TimeSpan.FromSeconds(Servers.Host.Server.Run(game => wanted.At(game).State == Season.Running ? 0 : wanted.UntilNext(game) + 3600)));
        base_message? request = null;
        Change(role => request = battleRequests[mode](role));
        World.Run(30);
        NetWorkManager.Instance.SendMsg(request, true, true);
        SpinUntil(() => Windows.isOpen(BATTLE_PREPARE_WND), "the team selection did not open");
        Send();
        SpinUntil(static () =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");

        AdvanceClock(TimeSpan.FromDays(Days));
        for (var frame = 0; frame < 20_000 && !IsHome; frame++)
        {
            if (Session.IsInbattle && Session.p_BattleCore is { GetIsNeedAutoChooseAction: false }) UICenterManager.Instance.SetIsAuto(true);
            CloseMonsterInfo();
            // Declines the skills that are offered between two waves.
            if (frame % 60 == 0 && Windows.IsFullyOpen(BATTLE_CHOOSE_SKILL_WND))
                hand.Click(Windows.getWndByname(BATTLE_CHOOSE_SKILL_WND)!.Node.Child("infonode/giveupBtn"));
            World.Step();
            if (Session.p_statu != BattleManager.BattleMgrStatu.ENDSHOW) continue;
            Thread.Sleep(1);
            if (frame % 60 == 0) hand.Click(outsidePoint);
        }
        Assert.True(IsHome, $"the player is not in the city: {string.Join(' ', Windows.OpenWindowNames)} {string.Join(' ', LoadingManager.Instance.ActiveTypes)}");
        World.Run(60);
        Assert.Empty(Errors);
    }

    static PopWindowManager Windows => PopWindowManager.Instance;

    static bool IsHome => !Session.IsInbattleScene && !LoadingManager.Instance.ActiveTypes.Any() && SceneManager.Instance.SceneId > 0;

    void AdvanceClock(TimeSpan time)
    {
        Servers.Clock.Ahead += time;
        Global.httpClietnMgr.ForceHeartBeat();
        for (var frame = 0; frame < 90; frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        }
    }

    /// <summary>Starts the battle with two of the heroes that the mode allows.</summary>
    void Send()
    {
        battle_location[] team = Servers.Host.Server.Run(game =>
        {
            var (role, stage) = (game.Role(RoleId), game.Role(RoleId).State<Battles.RoleBattles>().OfferedStage!);
            return game.Features.OfType<IBattleMode>().First(mode => mode.Handles((BattleType)stage.Type)).Team(role, stage)
                .Where(static hero => hero.Health() > 0).DistinctBy(static hero => hero.Proto).Take(2).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)).ToArray();
        });
        Session.send_battle_start_c2s([.. team], 0);
    }
}
