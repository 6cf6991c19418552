using static Client.AttrKeyDefine;

namespace Client;

/// <summary>What a hero is worth when recycled.</summary>
public static class HeroWorth
{
    /// <summary>Four fifths of the experience, and the price of the hero and of each copy that awakenings have used.</summary>
    public static int EssenceOf(BaseData hero)
    {
        var awakenings = hero_weak_proto.Instance._table.Take(hero.getValueInt32(ATTR_WEAK_TIMES)).ToList();
        var trained = HeroUtil.getAllexpwithLevel(hero.getValueInt32(ATTR_LEVEL) - awakenings.Sum(step => step.level)) + hero.getValueInt32(ATTR_SELF_EXP);
        // Rounded: the half never comes up.
        return (trained * 4 + 2) / 5 + (HeroUtil.Row(hero)?.dec_exp ?? 0) * (1 + awakenings.Sum(step => step.nums));
    }
}
