using Client;

namespace StandIn.Tests;

/// <summary>Fights battles automatically, as a client does, and creates the report for the server.</summary>
static class Fighter
{
    public static battle_result_c2s Report(battle_data_init_s2c battle) => Report(battle, out _);

    /// <param name="breaksThrough">Whether the team uses a breakthrough, which defeats a whole wave, whenever the team has enough points. In a
    /// client, the player must first unlock breakthroughs.</param>
    public static battle_result_c2s Report(battle_data_init_s2c battle, out FoughtBattle outcome, bool breaksThrough = false)
    {
        var (data, type) = (DataOf(battle), (BattleType)battle.battle_type);
        outcome = breaksThrough ? RunWithBreakThroughs(data, type) : BattleRun.Fight(data, type);
        return ReportOf(data);
    }

    static FoughtBattle RunWithBreakThroughs(BattleData data, BattleType type)
    {
        using var dice = BattleRandom.IsolateThread();
        data.p_currentdefendwave = 1;
        data.addSkillCommandSeqs([], [], []);
        var (core, steps) = (new BattleCore(data, type) { p_isBreakSchemeOpen = true }, 0);
        core.OnNextWave = () => BattleRun.NextWave(core);
        core.setIsAuto(true);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        for (; core.p_statu != BattleCore.BattleStatu.END; steps++) core.onUpdate(BattleDefine.FRAME_TIME);
        return new FoughtBattle(core.WinFaction, core.p_roundNum, steps, core.Checksum, core);
    }

    public static battle_result_c2s ReportOf(BattleData data) =>
        new([.. data.GetSkillCommandSeqs()], [.. data.GetTeamSkillChooseIndexs()], [.. data.GetCommandExtraArgs()], [], [], [], []);

    /// <summary>Starts a battle, and stops before the first attack.</summary>
    public static BattleCore Begin(battle_data_init_s2c battle)
    {
        var data = DataOf(battle);
        data.p_currentdefendwave = 1;
        data.addSkillCommandSeqs([], [], []);
        var core = new BattleCore(data, (BattleType)battle.battle_type);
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
