using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>What all screens show of heroes in the same way: numbers and texts from their records and rows.</summary>
public static partial class HeroUtil
{
    static readonly string[] m_trendStr = ["zhiye_gongji", "zhiye_fangyu", "zhiye_fuzhu"];
    static readonly string[] m_smalltrendStr = ["zhiye_gongji1", "zhiye_fangyu1", "zhiye_fuzhu1"];

    /// <summary>The sign of a class.</summary>
    public static string getHeroTrend(int trendid) => m_trendStr[Math.Clamp(trendid, 1, m_trendStr.Length) - 1];

    public static string getHeroSmallTrend(int trendid) => m_smalltrendStr[Math.Clamp(trendid, 1, m_smalltrendStr.Length) - 1];

    /// <summary>The hero's model.</summary>
    public static int getHeroResId(BaseData hero) => hero.getValueInt32(ATTR_CLOTH_DISPLAYID);

    /// <summary>The picture of a hero who has fallen.</summary>
    public static string GetHeroDaPoPath(string rolepath) => rolepath + "_dapo";

    /// <summary>Whether the player has not looked at a hero yet.</summary>
    [ForScripts] public static bool GetHeroIsNew(long heroid) => HeroListManager.Instance.getHeroDataById(heroid)?.getValueInt32(ATTR_IS_NEW) == 1;

    /// <summary>The levels that so many awakenings have added.</summary>
    public static int getbreaklevel(int v) => Enumerable.Range(1, Math.Max(0, v)).Sum(step => hero_weak_proto.Instance.FindById(step)?.level ?? 0);

    /// <summary>The experience from the first level to this one.</summary>
    public static int getAllexpwithLevel(int v) => Enumerable.Range(1, Math.Max(0, v - 1)).Sum(level => level_proto.Instance.FindById(level)?.hero_exp ?? 0);

    /// <summary>How far a speciality of a hero can rise; 0 for one that the hero does not have.</summary>
    public static int getmaxskillbyHeroid(int protoid, int m_skillId) =>
        Row(protoid) is { } row && row.specialids.IndexOf(m_skillId) is >= 0 and var place && place < row.specialmaxlevel.Count ? row.specialmaxlevel[place] : 0;

    /// <summary>The value of an attribute as windows write it: "+120", "+1.5%".</summary>
    public static string getFinalAttrStr(long num, int type)
    {
        var sign = num >= 1 ? "+" : "";
        return ATTRS_PERCENT_KEYS.Contains(type) ? sign + GameUtils.Percent(num) : $"{sign}{NumberTexts.Of(num)}";
    }

    public static string getFinalEffectAttrStr(long num, int type) => NumberTexts.Of(num);

    /// <summary>What a hero on guard adds to a building's output.</summary>
    public static int GetHeroGarrisonEffective(BaseData hero) => GarrisonOf(hero.getValueInt64(ATTR_FIGHTFORCE), Row(hero)?.effective_rate);

    /// <summary>What a hero on guard adds to a building's strength.</summary>
    public static int GetHeroGarrisonDurable(BaseData hero) => GarrisonOf(hero.getValueInt64(ATTR_FIGHTFORCE), Row(hero)?.durable_rate);

    /// <summary>How strong a hero is, as one number.</summary>
    public static long ForceOf(long attack, long defence, long health) => 2 * attack + 2 * defence + health / 5;

    /// <summary>Every break-through has been made.</summary>
    public static bool GetHeroIsBreakFull(BaseData hero) => hero.getValueInt32(ATTR_BREAK_TIMES) >= hero_break_limit_proto.Instance.Count;

    /// <summary>In thousandths. Servers reckon in the same way.</summary>
    public static int GarrisonOf(long fightforce, int? rate) => (int)(MathF.Sqrt(fightforce) * (rate ?? 0) / 1000);

    /// <summary>The row of a hero's kind.</summary>
    public static servant_hero_protoItem? Row(BaseData hero) => Row(hero.getValueInt32(ATTR_PROTOID));

    public static servant_hero_protoItem? Row(int protoid) => servant_hero_proto.Instance.FindById(protoid);
}
