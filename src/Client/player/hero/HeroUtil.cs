namespace Client;

/// <summary>Texts, icons and calculations for heroes, which all windows share.</summary>
public static partial class HeroUtil
{
    static readonly string[] m_trendStr = ["zhiye_gongji", "zhiye_fangyu", "zhiye_fuzhu"];
    static readonly string[] m_smalltrendStr = ["zhiye_gongji1", "zhiye_fangyu1", "zhiye_fuzhu1"];

    /// <summary>Returns the icon of a hero class, such as attack or defence.</summary>
    public static string getHeroTrend(int trendid) => m_trendStr[Math.Clamp(trendid, 1, m_trendStr.Length) - 1];

    public static string getHeroSmallTrend(int trendid) => m_smalltrendStr[Math.Clamp(trendid, 1, m_smalltrendStr.Length) - 1];

    public static int getHeroResId(BaseData hero) => hero.getValueInt32(ATTR_CLOTH_DISPLAYID);

    /// <summary>Returns the name of the portrait that shows the hero defeated.</summary>
    public static string GetHeroDaPoPath(string rolepath) => rolepath + "_dapo";

    [ForScripts] public static bool GetHeroIsNew(long heroid) => HeroListManager.Instance.getHeroDataById(heroid)?.getValueInt32(ATTR_IS_NEW) == 1;

    /// <summary>Returns the number of levels that this many awakenings add to a hero's maximum level.</summary>
    public static int getbreaklevel(int v) => Enumerable.Range(1, Math.Max(0, v)).Sum(step => hero_weak_proto.Instance.FindById(step)?.level ?? 0);

    /// <summary>Returns the total experience that a hero needs to get from level 1 to this level.</summary>
    public static int getAllexpwithLevel(int v) => Enumerable.Range(1, Math.Max(0, v - 1)).Sum(level => level_proto.Instance.FindById(level)?.hero_exp ?? 0);

    /// <summary>Returns the maximum level of a hero's speciality, or 0 if the hero does not have it.</summary>
    public static int getmaxskillbyHeroid(int protoid, int m_skillId) =>
        Row(protoid) is { } row && row.specialids.IndexOf(m_skillId) is >= 0 and var index && index < row.specialmaxlevel.Count ? row.specialmaxlevel[index] : 0;

    /// <summary>Formats an attribute's value, for example "+120" or "+1.5%".</summary>
    public static string getFinalAttrStr(long num, int type)
    {
        var sign = num >= 1 ? "+" : "";
        return ATTRS_PERCENT_KEYS.Contains(type) ? sign + GameUtils.Percent(num) : $"{sign}{NumberTexts.Of(num)}";
    }

    public static string getFinalEffectAttrStr(long num, int type) => NumberTexts.Of(num);

    /// <summary>Returns how much a hero on guard adds to a building's output.</summary>
    public static int GetHeroGarrisonEffective(BaseData hero) => HeroRules.GarrisonBonus(hero.getValueInt64(ATTR_FIGHTFORCE), Row(hero)?.effective_rate);

    /// <summary>Returns how much a hero on guard adds to a building's durability.</summary>
    public static int GetHeroGarrisonDurable(BaseData hero) => HeroRules.GarrisonBonus(hero.getValueInt64(ATTR_FIGHTFORCE), Row(hero)?.durable_rate);

    public static bool GetHeroIsBreakFull(BaseData hero) => hero.HasLastBreakthrough;

    public static servant_hero_protoItem? Row(BaseData hero) => Row(hero.getValueInt32(ATTR_PROTOID));

    public static servant_hero_protoItem? Row(int protoid) => servant_hero_proto.Instance.FindById(protoid);
}
