using Client;
using Engine;

namespace StandIn.Tests;

public sealed class OpeningBattleTests : ServedBattleFixture
{
    BattleData ReceiveBattle()
    {
        Servers.Host.Server.Run(game => game.Get<FirstBattle>().SendBattle(game.Role(RoleId)));
        Next<plot_script_battle_data_s2c>();
        return Session.p_data;
    }

    static BattleCore StartBattle(BattleData data)
    {
        var core = new BattleCore(data, BattleType.PLOAT);
        core.OnNextWave = () => BattleRun.NextWave(core);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        return core;
    }

    /// <summary>The first lesson points at a single bead and then at a pair of beads, so the board must start with them.</summary>
    [Fact]
    public void First_board_starts_with_a_single_bead_followed_by_a_pair()
    {
        var core = StartBattle(ReceiveBattle());
        while (!core.GetIsCanChooseUnit) core.onUpdate(BattleDefine.FRAME_TIME);
        UseFirstBead(core, 1);
        Assert.Equal(BattleDefine.BATTLE_ACTION_UNIT_USE_RESULT_NORMAL, core.getSelfTeamInfo().GetChooseIndexState(0, 1));
        Assert.NotEqual(BattleDefine.BATTLE_ACTION_UNIT_USE_RESULT_NORMAL, core.getSelfTeamInfo().GetChooseIndexState(0, 2));
    }

    [Fact]
    public void First_bead_alone_wins_the_opening_battle_without_losses()
    {
        var core = StartBattle(ReceiveBattle());
        var commands = 0;
        for (var step = 0; step < 20_000 && core.p_statu != BattleCore.BattleStatu.END; step++)
        {
            if (core.IsInSelfChooseSkillCommand && core.GetIsCanChooseUnit && core.isNoActionNow(false))
            {
                commands++;
                UseFirstBead(core, 1);
            }
            core.onUpdate(BattleDefine.FRAME_TIME);
        }
        Assert.Equal((BattleCore.AttackStatu.FACTION_ATTACK, 4, 3), (core.WinFaction, core.getTeamAliveNum(1), Session.getCurrentWave()));
        Assert.InRange(commands, 12, 24);
    }

    static void UseFirstBead(BattleCore core, int units)
    {
        var team = core.getSelfTeamInfo();
        var hero = core.getCreatureById(team.GetAllActionUnits()[0].p_unit_param)!;
        var skill = hero.GetRealCastSkillDataByUnitNums(units, out _)!.p_skillProto;
        team.AddCommandByChooseUnit(hero, skill, 0, units - 1, hero.GetAutoTargetBySkill(skill));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Prologue_leads_through_its_battle_into_the_city(bool isSeenAgain, int wonBefore)
    {
        ReceiveBattle();
        // The player has won the given wave in an earlier session, and then closed the program.
        if (wonBefore > 0) PrologueProgress.PassWave(wonBefore);
        Session.joinToPlotBattle();
        List<string> waves = [];
        var questions = 0;
        for (var frame = 0; frame < 40_000 && !(waves.Count > 0 && IsInCity); frame++)
        {
            if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.PERFORMANCESETTING_WND))
            {
                questions++;
                PopWindowManager.Instance.hide(WndNameDefine.PERFORMANCESETTING_WND, false);
            }
            if (Session.IsInbattle && !waves.Contains($"{Session.getCurrentWave()}"))
            {
                waves.Add($"{Session.getCurrentWave()}");
                // If the program is closed now, the prologue must continue with this wave.
                Assert.Equal(Session.getCurrentWave() - 1, PrologueProgress.Waves);
                UICenterManager.Instance.SetIsAuto(true);
            }
            if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.SCENARIOTALK_WND_NAME))
                PopWindowManager.Instance.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
            if (isSeenAgain && PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_RESULT_WND))
            {
                isSeenAgain = false;
                new Hand(World).Click(PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_RESULT_WND)!.Node.Child("replayBtn"));
                Assert.Equal(BattleManager.ReplayType.SINGLE_REPLAY, Session.p_replayType);
            }
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        }
        Assert.False(isSeenAgain);
        Assert.Equal(((string[])["1", "2", "3"]).Skip(wonBefore), waves);
        // The game asks for the graphics quality only if the prologue starts from the beginning.
        Assert.Equal(wonBefore > 0 ? 0 : 1, questions);
        Assert.False(PrologueProgress.IsPast(PrologueProgress.Film));
        Assert.True(IsInCity);
        Assert.Empty(Errors);
    }
}
