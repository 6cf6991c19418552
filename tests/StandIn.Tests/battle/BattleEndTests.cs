using Client;
using Engine;

namespace StandIn.Tests;

public sealed class BattleEndTests : ServedBattleFixture
{
    /// <summary>Fights the same duel at several speeds, as a replay, and without a screen.</summary>
    [Fact]
    public void Duel_always_has_the_same_outcome()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        var own = Session.p_data.p_attack[0];
        team_bdata foes = new(2, RoleId + 1, new display_role(),
            [.. own.members.Select(static hero => BattleMember.Of(hero.hero_info.objectid + 1_000_000, hero.location, hero.skillids,
            hero.hero_info.attrs.Where(static attr => attr.value is IConvertible and not string).ToDictionary(static attr => (int)attr.key, static attr => Convert.ToInt64(attr.value))))], [], 0);
        var duel = new battle_data_init_s2c((byte)BattleType.MIRROR, [own], [foes], [1, 2, 3], 1, [], [], [], 0, 0, [], []);
        HashSet<ulong> ways = [];
        var (answers, duels) = (0, 0);
        Global.eventcenterMgr.register(EventCenterDefine.EventCenterType.ON_REVEIVE_BATTLE_RESULT, _ => answers++);
        foreach (var speed in new[] { 1, 1.5f, 2 })
        {
            Session.recv_battle_data_init_s2c(duel);
            SpinUntil(() => Session.IsInbattle, "no duel begins");
            Session.setBattleScale(speed);
            UICenterManager.Instance.SetIsAuto(true);
            var core = Session.p_BattleCore!;
            for (var frame = 0; frame < 20_000 && core.p_statu != BattleCore.BattleStatu.END; frame++) World.Step();
            ways.Add(core.Checksum);
            // Waits for the server, which simulates the duel again.
            duels++;
            SpinUntil(() => answers == duels, "the servers do not answer");
        }
        ways.Add(BattleRun.Replay(Session.p_data, BattleType.MIRROR).checksum);
        ways.Add(BattleRun.Fight(Session.p_data, BattleType.MIRROR).checksum);
        Assert.Single(ways);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The battle has many waves, so that the team earns enough points for a breakthrough, which defeats a whole wave. The server refuses
    /// breakthroughs without these points.
    /// </summary>
    [Fact]
    public void Server_calculates_the_same_battle_outcome()
    {
        int[][] foes = [[101_010, 104_010, 112_010], [107_010, 116_010], [108_010, 103_010]];
        StartBattle(BattleType.MAIN_QUEST, [.. foes, .. foes, .. foes]);
        FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        var core = Session.p_BattleCore!;
        Assert.Contains(Session.p_data.p_roundactions, static command => command.command_type == (byte)BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.BREAK_THROUGH);
        Assert.Equal(core.WinFaction == BattleCore.AttackStatu.FACTION_ATTACK ? BattleManager.WON : BattleManager.LOST, Session.getBattleResult());
        Assert.Equal(core.Checksum, BattleRun.Replay(Session.p_data, BattleType.MAIN_QUEST).checksum);
    }

    [Fact]
    public void Next_wave_can_take_place_in_another_scene()
    {
        Entry.luaenv!.DoString("patch(BattleData, 'getCurrentInstaceId', function(data) return data.p_currentdefendwave end)", "test");
        StartBattle(BattleType.MAIN_QUEST, [WeakEnemy], [WeakEnemy]);
        var first = SceneManager.Instance.SceneId;
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        Assert.Equal((2, first + 1), (Session.getCurrentWave(), SceneManager.Instance.SceneId));
        CloseResult(result);
    }

    [Fact]
    public void Won_battle_shows_the_team_and_leads_back_to_the_city()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        Assert.Equal((3, "Victory"), (result.GetAll<BattleResultHeroCell>(includeInactive: true).Count(static cell => cell.Node.Active), result.Child("firstnode").GetAll<UILabel>().Single().Text));
        CloseResult(result);
    }

    [Fact]
    public void Lost_battle_can_be_retried_or_ended()
    {
        StartBattle(BattleType.EXPLORE, StrongEnemy, StrongEnemy, StrongEnemy, StrongEnemy);
        var first = Session.p_BattleCore;
        var again = FightUntil(WndNameDefine.BATTLE_RETRY_WND).Child("actionnode/shownode/Bottom/RetryBtn");
        Servers.Host.Server.Run(_ =>
        {
            hand.Click(again);
            // The player has already chosen to retry, so the back key must not give up the battle.
            PopWindowManager.Instance.OnCurWndBackClose();
            World.Run(30);
            Assert.True(PopWindowManager.Instance.isOpen(WndNameDefine.BATTLE_RETRY_WND));
        });
        SpinUntil(() => Session.IsInbattle && Session.p_BattleCore != first, "the battle did not restart");
        hand.Click(FightUntil(WndNameDefine.BATTLE_RETRY_WND).Child("actionnode/shownode/Bottom/QuitBtn"));
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_RESULT_WND), "the result window did not open");
        CloseResult(PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_RESULT_WND)!.Node);
    }
}
