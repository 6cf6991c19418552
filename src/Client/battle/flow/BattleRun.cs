using static Shared.BattleDefine;

namespace Client;

/// <summary>Fights whole battles in one call, without a window and without waiting. Used by the server, tests and balancing.</summary>
public static class BattleRun
{
    /// <summary>
    /// The maximum number of steps. Even a battle of a hundred rounds takes fewer, so a battle that reaches this number would never end.
    /// </summary>
    const int MaxSteps = 1_000_000;

    /// <summary>Fights a battle in which both sides choose automatically.</summary>
    /// <param name="goals">The goals of the loan hero (the hero whom the player has borrowed) for this battle.</param>
    public static FoughtBattle Fight(BattleData data, BattleType type, IEnumerable<quest_protoItem>? goals = null) =>
        Run(data, type, BattleManager.ReplayType.NULL, goals);

    /// <summary>Fights a battle in which the player's team follows the record in the data.</summary>
    public static FoughtBattle Replay(BattleData data, BattleType type, IEnumerable<quest_protoItem>? goals = null)
    {
        var outcome = Run(data, type, BattleManager.ReplayType.SINGLE_REPLAY, goals);
        var possible = outcome.Core.getSelfTeamInfo().CountPossibleCommands();
        if (possible >= data.p_roundactions.Count) return outcome;
        LoggerHelper.Error($"the record of a battle has a command that the board did not allow: number {possible + 1} of {data.p_roundactions.Count}");
        data.UndoStuffChanges();
        return Run(data, type, BattleManager.ReplayType.SINGLE_REPLAY, goals, possible);
    }

    static FoughtBattle Run(BattleData data, BattleType type, BattleManager.ReplayType replay, IEnumerable<quest_protoItem>? goals, int believed = int.MaxValue)
    {
        using var dice = BattleRandom.IsolateThread();
        data.p_currentdefendwave = 1;
        if (replay == BattleManager.ReplayType.NULL) data.addSkillCommandSeqs([], [], []);
        // Enables breakthroughs (attacks by the whole team) in replays, since the recorded battle may contain one.
        var core = new BattleCore(data, type, replay) { AssistTasks = [.. goals ?? []], p_isBreakSchemeOpen = replay != BattleManager.ReplayType.NULL, ValidCommandCount = believed };
        core.setIsAuto(true);
        core.OnNextWave = () => NextWave(core);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        var steps = 0;
        while (core.p_statu != BattleCore.BattleStatu.END)
        {
            if (++steps > MaxSteps)
                throw new InvalidOperationException($"the battle of stage {data.p_battle_outpostid} has not ended after {MaxSteps} steps: it is in round {core.p_roundNum}");
            core.onUpdate(FRAME_TIME);
        }
        return new FoughtBattle(core.WinFaction, core.p_roundNum, steps, core.Checksum, core);
    }

    /// <summary>Starts the next wave in a battle without a screen.</summary>
    public static void NextWave(BattleCore core)
    {
        core.p_battledata.p_currentdefendwave++;
        core.prepareNextWave();
        core.onNextWavePrepareFininsh();
        core.startNextBattle();
    }
}

/// <summary>The result of a battle that was fought here, with the objects that fought it.</summary>
public sealed record FoughtBattle(BattleCore.AttackStatu winner, int rounds, int steps, ulong checksum, BattleCore Core)
    : BattleOutcome(winner == BattleCore.AttackStatu.FACTION_ATTACK, rounds, steps, checksum, Core.p_battledata)
{
    public override IReadOnlyDictionary<long, long> Left { get; } = ValuesByFighter(Core, static (_, left) => left);

    public override IReadOnlyDictionary<long, long> Damage { get; } = ValuesByFighter(Core, static (before, left) => Math.Max(0, before - left));

    public override FighterResult[] Team => [.. Core.getTeamInfo(1)!.getWithBeSubstituteMembers().Select(static member =>
        new FighterResult(member.p_id, member.p_data.getCurFixHp(), member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX), [.. member.p_unusualIds]))];

    public override string LastRounds => Core.LastRounds;

    /// <summary>
    /// Compares the fighters' final health with the final health that a player's client has reported. Returns the differences, or an empty text if
    /// there are none.
    /// </summary>
    public override string DifferenceFrom(IEnumerable<battle_result_hero_info> report) => string.Join(", ", report
        .Select(seen => (Seen: seen, Here: Core.getCreatureById(seen.heroid)?.p_data.getCurFixHp()))
        .Where(static fighter => fighter.Here is { } health && health != fighter.Seen.left_hp)
        .Select(static fighter => $"{fighter.Seen.heroid} has {fighter.Seen.left_hp} instead of {fighter.Here}"));

    /// <summary>The goals that the borrowed hero has reached, as IDs of rows in quest_proto.</summary>
    public override int[] ReachedGoals { get; } = [.. Core.AssistTasks.Where(Core.GetAssistTaskFin).Select(static hope => hope.Number)];

    static Dictionary<long, long> ValuesByFighter(BattleCore core, Func<long, long, long> number)
    {
        var data = core.p_battledata;
        var beaten = data.p_defense.Take(data.p_currentdefendwave - 1).ToList();
        return data.p_attack.Concat(data.p_defense).SelectMany(team => team.members.Select(member => (Id: member.hero_info.objectid, Had: HealthOf(member), IsBeaten: beaten.Contains(team))))
            .DistinctBy(static member => member.Id)
            .ToDictionary(static member => member.Id, member => number(member.Had, member.IsBeaten ? 0 : core.getCreatureById(member.Id)?.p_data.getCurFixHp() ?? member.Had));
    }

    static long HealthOf(hero_bdata member) =>
        Convert.ToInt64(Array.Find(member.hero_info.attrs, static number => number.key == AttrKeyDefine.ATTR_HP)?.value ?? 0L, System.Globalization.CultureInfo.InvariantCulture);
}

/// <summary>Gives the servers the client's battles.</summary>
public sealed class BattleSource : IBattleSource
{
    public BattleOutcome Fight(BattleData data, BattleType type, IEnumerable<quest_protoItem> goals) => BattleRun.Fight(data, type, goals);
    public BattleOutcome Replay(BattleData data, BattleType type, IEnumerable<quest_protoItem> goals) => BattleRun.Replay(data, type, goals);
}
