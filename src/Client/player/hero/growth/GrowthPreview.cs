namespace Client;

/// <summary>Calculates the health, attack and defence that a hero will have after some more levels or after the next breakthrough.</summary>
public static class GrowthPreview
{
    /// <summary>
    /// The attributes, in display order. Key is the attribute itself, and Percent its percentage bonus. A breakthrough, which raises the hero's
    /// maximum level, also adds a fixed amount (Flat) or a percentage (Share) to the attribute.
    /// </summary>
    static readonly (int Key, int Percent, int Flat, int Share)[] stats =
    [
        (ATTR_HPMAX, ATTR_HPMAX_PERCENT, AttrEffectDefine.ATTR_EFFECT_HPMAX, AttrEffectDefine.ATTR_EFFECT_HPMAX_PERSENT),
        (ATTR_ATTACK, ATTR_POWER_PERCENT, AttrEffectDefine.ATTR_EFFECT_POWER, AttrEffectDefine.ATTR_EFFECT_POWER_PERSENT),
        (ATTR_DEFENSE, ATTR_DEFENSE_PERCENT, AttrEffectDefine.ATTR_EFFECT_DEFENSE, AttrEffectDefine.ATTR_EFFECT_DEFENCE_PERSENT),
    ];

    public static long[] Now(BaseData hero) => [.. stats.Select(stat => hero.getValueInt64(stat.Key))];

    /// <param name="levels">The number of additional levels.</param>
    public static long[] AfterLevels(BaseData hero, int levels)
    {
        var row = HeroUtil.Row(hero)!;
        int[] growth = [row.addhp, row.addattack, row.adddefence];
        var level = hero.getValueInt32(ATTR_LEVEL);
        return [.. stats.Select((stat, i) =>
        {
            var more = TotalGrowth(growth[i], level - 1 + levels) - TotalGrowth(growth[i], level - 1);
            return Round(hero.getValueInt64(stat.Key) + more + hero.getValueInt32(stat.Percent) * more / (float)Units.PerMille);
        })];
    }

    /// <param name="effects">The breakthrough's effects. Each list contains pairs of an effect's key and its value.</param>
    public static long[] AfterBreakThrough(BaseData hero, List<IntegerList> effects)
    {
        Dictionary<int, int> added = [];
        foreach (var pair in effects.SelectMany(list => list.list.Chunk(2)).Where(pair => pair.Length == 2)) added[pair[0]] = pair[1];
        return [.. stats.Select(stat =>
        {
            var now = hero.getValueInt64(stat.Key);
            var share = hero.getValueInt32(stat.Percent) / (float)Units.PerMille;
            var moreShare = added.GetValueOrDefault(stat.Share) / (float)Units.PerMille;
            return Round(now + added.GetValueOrDefault(stat.Flat) * (1 + share + moreShare) + now * moreShare / (1 + share));
        })];
    }

    static int TotalGrowth(int growth, int levels) => (int)(growth * levels / (float)Units.PerMille);

    static long Round(float value) => (long)MathF.Round(value);
}
