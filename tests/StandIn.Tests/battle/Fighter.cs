using Client;

namespace StandIn.Tests;

/// <summary>Fights as a client does whose player lets the team decide.</summary>
static class Fighter
{
    public static battle_result_c2s Report(battle_data_init_s2c battle) => Report(battle, out _);

    public static battle_result_c2s Report(battle_data_init_s2c battle, out BattleOutcome outcome)
    {
        var data = new BattleData();
        data.initBattle(battle.instance_protoid, battle.attack, battle.defense, battle.random_key, battle.s_extra_args, battle_outpostid: battle.battle_outpostid, iswon: battle.is_won, stuffs: battle.explore_stuffs);
        outcome = BattleRun.Fight(data, (BattleManager.BattleType)battle.battle_type);
        return new battle_result_c2s([.. data.GetSkillCommandSeqs()], [.. data.GetTeamSkillChooseIndexs()], [.. data.GetCommandExtraArgs()], [], [], [], []);
    }
}
