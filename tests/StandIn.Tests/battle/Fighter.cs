using Client;

namespace StandIn.Tests;

/// <summary>Fights as a client does whose player lets the team decide.</summary>
static class Fighter
{
    public static battle_result_c2s Report(battle_data_init_s2c battle) => Report(battle, out _);

    public static battle_result_c2s Report(battle_data_init_s2c battle, out BattleOutcome outcome)
    {
        var data = DataOf(battle);
        outcome = BattleRun.Fight(data, (BattleManager.BattleType)battle.battle_type);
        return ReportOf(data);
    }

    public static battle_result_c2s ReportOf(BattleData data) =>
        new([.. data.GetSkillCommandSeqs()], [.. data.GetTeamSkillChooseIndexs()], [.. data.GetCommandExtraArgs()], [], [], [], []);

    /// <summary>Everybody stands in his place, and the first blow is still to come.</summary>
    public static BattleCore Begin(battle_data_init_s2c battle)
    {
        var data = DataOf(battle);
        data.p_currentdefendwave = 1;
        data.addSkillCommandSeqs([], [], []);
        var core = new BattleCore(data, (BattleManager.BattleType)battle.battle_type);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        return core;
    }

    public static BattleData DataOf(battle_data_init_s2c battle)
    {
        var data = new BattleData();
        data.initBattle(battle.instance_protoid, battle.attack, battle.defense, battle.random_key, battle.s_extra_args, battle_outpostid: battle.battle_outpostid,
            iswon: battle.is_won, stuffs: battle.explore_stuffs);
        return data;
    }
}
