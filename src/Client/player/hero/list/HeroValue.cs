namespace Client;

/// <summary>Calculates what a hero is worth when it is recycled.</summary>
public static class HeroValue
{
    /// <summary>
    /// Returns the essence that the player gets for recycling the hero. This is four fifths of the essence spent on levels, plus a fixed amount for
    /// the hero and the same amount for each copy used in awakenings.
    /// </summary>
    public static int EssenceOf(BaseData hero) =>
        // Adds 2 before dividing by 5, to round to the nearest integer.
        (int)((EssenceSpentOn(hero) * 4 + 2) / 5) + (HeroUtil.Row(hero)?.dec_exp ?? 0) * (1 + AwakeningsOf(hero).Sum(static step => step.nums));

    /// <summary>Whether nothing was spent on the hero. The level does not show this, because new heroes join at about the team's level.</summary>
    public static bool IsUntouched(BaseData hero) => EssenceSpentOn(hero) == 0 && !IsValuable(hero);

    /// <summary>Whether the hero has broken through or awakened.</summary>
    public static bool IsValuable(BaseData hero) => hero.getValueInt32(ATTR_BREAK_TIMES) > 0 || hero.getValueInt32(ATTR_WEAK_TIMES) > 0;

    /// <summary>
    /// Returns the essence that was spent on the hero's levels. If the servers have not sent this amount, assumes that all levels were paid for.
    /// </summary>
    static long EssenceSpentOn(BaseData hero) => hero.get(ATTR_SELF_PAID) is null
        ? HeroUtil.getAllexpwithLevel(hero.getValueInt32(ATTR_LEVEL) - AwakeningsOf(hero).Sum(static step => step.level)) + hero.getValueInt64(ATTR_SELF_EXP)
        : hero.getValueInt64(ATTR_SELF_PAID);

    static IEnumerable<hero_weak_protoItem> AwakeningsOf(BaseData hero) => hero_weak_proto.Instance._table.Take(hero.getValueInt32(ATTR_WEAK_TIMES));
}
