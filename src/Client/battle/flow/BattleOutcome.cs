namespace Client;

/// <summary>How a battle ended.</summary>
/// <param name="rounds">Big rounds, counted through all waves.</param>
/// <param name="steps">Steps of 33 ms.</param>
/// <param name="checksum">Equal for equal battles.</param>
public sealed record BattleOutcome(BattleCore.AttackStatu winner, int rounds, int steps, ulong checksum, BattleCore Core)
{
    public bool IsWon => winner == BattleCore.AttackStatu.FACTION_ATTACK;

    /// <summary>The health that everybody has at the end, by fighter: also those who never came to fight.</summary>
    public IReadOnlyDictionary<long, long> Left { get; } = Each(Core, static (_, left) => left);

    /// <summary>The health that the battle has cost everybody, by fighter.</summary>
    public IReadOnlyDictionary<long, long> Damage { get; } = Each(Core, static (had, left) => Math.Max(0, had - left));

    /// <summary>Compares everybody's health with a player's report, which has no checksum. Empty if both battles ended the same way.</summary>
    public string DifferenceFrom(IEnumerable<battle_result_hero_info> report) => string.Join(", ", report
        .Select(seen => (Seen: seen, Here: Core.getCreatureById(seen.heroid)?.p_data.getCurFixHp()))
        .Where(static fighter => fighter.Here is { } health && health != fighter.Seen.left_hp)
        .Select(static fighter => $"{fighter.Seen.heroid} has {fighter.Seen.left_hp} instead of {fighter.Here}"));

    /// <summary>The hopes of a lent hero that came true: rows of quest_proto.</summary>
    public int[] Hopes { get; } = [.. Core.AssistTasks.Where(Core.GetAssistTaskFin).Select(static hope => hope.Number)];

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
