using static Client.AttrKeyDefine;

namespace Client;

/// <summary>What a hero is worth when recycled.</summary>
public static class HeroWorth
{
    /// <summary>Four fifths of what was paid for the hero's levels, and the price of the hero and of each copy that awakenings have used.</summary>
    public static int EssenceOf(BaseData hero) =>
        // Rounded: the half never comes up.
        (int)((PaidFor(hero) * 4 + 2) / 5) + (HeroUtil.Row(hero)?.dec_exp ?? 0) * (1 + Awakenings(hero).Sum(static step => step.nums));

    /// <summary>Nobody has put anything into the hero. The level does not tell: guests join with one near the team's.</summary>
    public static bool IsUntouched(BaseData hero) => PaidFor(hero) == 0 && !IsDear(hero);

    /// <summary>The hero has broken through or awakened.</summary>
    public static bool IsDear(BaseData hero) => hero.getValueInt32(ATTR_BREAK_TIMES) > 0 || hero.getValueInt32(ATTR_WEAK_TIMES) > 0;

    /// <summary>The servers tell it. Of a hero of whom they do not, all levels count.</summary>
    static long PaidFor(BaseData hero) => hero.get(ATTR_SELF_PAID) is null
        ? HeroUtil.getAllexpwithLevel(hero.getValueInt32(ATTR_LEVEL) - Awakenings(hero).Sum(static step => step.level)) + hero.getValueInt64(ATTR_SELF_EXP)
        : hero.getValueInt64(ATTR_SELF_PAID);

    static IEnumerable<hero_weak_protoItem> Awakenings(BaseData hero) => hero_weak_proto.Instance._table.Take(hero.getValueInt32(ATTR_WEAK_TIMES));
}
