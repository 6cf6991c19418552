using static Client.BattleDefine;

namespace Client;

/// <summary>Fights whole battles in one call, without a window and without waiting: for servers, tests and tuning.</summary>
public static class BattleRun
{
    /// <summary>More than a hundred rounds can take: a battle that is still going on then would go on for ever.</summary>
    const int MaxSteps = 1_000_000;

    /// <summary>Both sides choose by themselves.</summary>
    /// <param name="hopes">What a lent hero hopes for.</param>
    public static BattleOutcome Fight(BattleData data, BattleManager.BattleType type, IEnumerable<quest_protoItem>? hopes = null) => Run(data, type, BattleManager.ReplayType.NULL, hopes);

    /// <summary>The player's team does what the record in the data says.</summary>
    public static BattleOutcome Replay(BattleData data, BattleManager.BattleType type, IEnumerable<quest_protoItem>? hopes = null)
    {
        var outcome = Run(data, type, BattleManager.ReplayType.SINGLE_REPLAY, hopes);
        var possible = outcome.Core.getSelfTeamInfo().CountPossibleCommands();
        if (possible >= data.p_roundactions.Count) return outcome;
        LoggerHelper.Error($"the record of a battle has a command that no board allowed: number {possible + 1} of {data.p_roundactions.Count}");
        data.TakeBackStuffChanges();
        return Run(data, type, BattleManager.ReplayType.SINGLE_REPLAY, hopes, possible);
    }

    static BattleOutcome Run(BattleData data, BattleManager.BattleType type, BattleManager.ReplayType replay, IEnumerable<quest_protoItem>? hopes, int believed = int.MaxValue)
    {
        using var dice = BattleRandom.Aside();
        data.p_currentdefendwave = 1;
        if (replay == BattleManager.ReplayType.NULL) data.addSkillCommandSeqs([], [], []);
        // A record may have a break-through, whose points are counted as the player's were.
        var core = new BattleCore(data, type, replay) { AssistTasks = [.. hopes ?? []], p_isBreakSchemeOpen = replay != BattleManager.ReplayType.NULL, BelievedCommands = believed };
        core.setIsAuto(true);
        core.OnNextWave = () => NextWave(core);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        var steps = 0;
        while (core.p_statu != BattleCore.BattleStatu.END)
        {
            if (++steps > MaxSteps) throw new InvalidOperationException($"the battle of stage {data.p_battle_outpostid} does not end: it is in round {core.p_roundNum}");
            core.onUpdate(FRAME_TIME);
        }
        return new BattleOutcome(core.WinFaction, core.p_roundNum, steps, core.Checksum, core);
    }

    /// <summary>What screens do when they have shown the end of a wave.</summary>
    public static void NextWave(BattleCore core)
    {
        core.p_battledata.p_currentdefendwave++;
        core.prepareNextWave();
        core.onNextWavePrepareFininsh();
        core.startNextBattle();
    }
}
