using static Client.BattleDefine;

namespace Client;

/// <summary>How a battle ended.</summary>
/// <param name="rounds">Big rounds, counted through all waves.</param>
/// <param name="steps">Steps of 33 ms.</param>
/// <param name="checksum">Equal for equal battles.</param>
public sealed record BattleOutcome(BattleCore.AttackStatu winner, int rounds, int steps, ulong checksum, BattleCore Core);

/// <summary>Fights whole battles in one call, without a window and without waiting: for servers, tests and tuning.</summary>
public static class BattleRun
{
    /// <summary>More than a hundred rounds can take: a battle that is still going on then would go on for ever.</summary>
    const int MostSteps = 1_000_000;

    /// <summary>Both sides choose by themselves.</summary>
    public static BattleOutcome Fight(BattleData data, BattleManager.BattleType type) => Run(data, type, BattleManager.ReplayType.NULL);

    /// <summary>The player's team does what the record in the data says.</summary>
    public static BattleOutcome Replay(BattleData data, BattleManager.BattleType type) => Run(data, type, BattleManager.ReplayType.SINGLE_REPLAY);

    static BattleOutcome Run(BattleData data, BattleManager.BattleType type, BattleManager.ReplayType replay)
    {
        data.p_currentdefendwave = 1;
        if (replay == BattleManager.ReplayType.NULL) data.addSkillCommandSeqs([], [], []);
        var core = new BattleCore(data, type, replay);
        core.setIsAuto(true);
        core.OnNextWave = () => NextWave(core);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        var steps = 0;
        while (core.p_statu != BattleCore.BattleStatu.END)
        {
            if (++steps > MostSteps) throw new InvalidOperationException($"the battle of stage {data.p_battle_outpostid} does not end: it is in round {core.p_roundNum}");
            core.onUpdate(FRAME_TIME);
        }
        return new BattleOutcome(core.WinFaction, core.p_roundNum, steps, core.Checksum, core);
    }

    static void NextWave(BattleCore core)
    {
        core.p_battledata.p_currentdefendwave++;
        core.prepareNextWave();
        core.onNextWavePrepareFininsh();
        core.startNextBattle();
    }
}
