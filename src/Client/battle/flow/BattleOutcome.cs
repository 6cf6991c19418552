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

    /// <summary>The hopes of a lent hero that came true: rows of quest_proto.</summary>
    public int[] Hopes { get; } = [.. Core.AssistTasks.Where(Core.GetAssistTaskFin).Select(static hope => int.Parse(hope.id, System.Globalization.CultureInfo.InvariantCulture))];

    /// <summary>Waves may number their fighters alike: the last one counts.</summary>
    static Dictionary<long, long> Each(BattleCore core, Func<long, long, long> number)
    {
        var (data, numbers) = (core.p_battledata, new Dictionary<long, long>());
        foreach (var (wave, team) in data.p_defense.Index().Concat(data.p_attack.Select(static team => (int.MaxValue, team))))
        {
            var isBeaten = wave < data.p_currentdefendwave - 1;
            foreach (var member in team.members)
            {
                var (id, had) = (member.hero_info.objectid, HealthOf(member));
                numbers[id] = number(had, isBeaten ? 0 : core.getCreatureById(id)?.p_data.getCurFixHp() ?? had);
            }
        }
        return numbers;
    }

    static long HealthOf(hero_bdata member) => Convert.ToInt64(Array.Find(member.hero_info.attrs, static number => number.key == AttrKeyDefine.ATTR_HP)?.value ?? 0L, System.Globalization.CultureInfo.InvariantCulture);
}
