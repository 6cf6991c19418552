namespace Client;

/// <summary>The result of a battle.</summary>
/// <param name="rounds">The number of big rounds in all waves.</param>
/// <param name="steps">The number of steps of 33 ms.</param>
/// <param name="checksum">Equal for equal battles.</param>
public sealed record BattleOutcome(BattleCore.AttackStatu winner, int rounds, int steps, ulong checksum, BattleCore Core)
{
    public bool IsWon => winner == BattleCore.AttackStatu.FACTION_ATTACK;

    /// <summary>The final health by fighter ID, including fighters who never joined the battle.</summary>
    public IReadOnlyDictionary<long, long> Left { get; } = Each(Core, static (_, left) => left);

    /// <summary>The lost health by fighter ID.</summary>
    public IReadOnlyDictionary<long, long> Damage { get; } = Each(Core, static (had, left) => Math.Max(0, had - left));

    /// <summary>Compares everybody's health with a player's report, which has no checksum. Empty if both battles ended the same way.</summary>
    public string DifferenceFrom(IEnumerable<battle_result_hero_info> report) => string.Join(", ", report
        .Select(seen => (Seen: seen, Here: Core.getCreatureById(seen.heroid)?.p_data.getCurFixHp()))
        .Where(static fighter => fighter.Here is { } health && health != fighter.Seen.left_hp)
        .Select(static fighter => $"{fighter.Seen.heroid} has {fighter.Seen.left_hp} instead of {fighter.Here}"));

    /// <summary>The loan hero's goals that were reached, as rows of quest_proto.</summary>
    public int[] ReachedGoals { get; } = [.. Core.AssistTasks.Where(Core.GetAssistTaskFin).Select(static hope => hope.Number)];

    static Dictionary<long, long> Each(BattleCore core, Func<long, long, long> number)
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
