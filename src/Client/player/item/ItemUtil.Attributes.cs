namespace Client;

public static partial class ItemUtil
{
    /// <summary>The values of attributes above this number are in thousandths.</summary>
    const int LastPlainEffect = 100;

    static readonly string[] m_attreffecticon =
        ["", "icon_gongji", "icon_fangyu", "icon_shengming", "icon_mingzhong", "icon_shanbi", "icon_baoji", "icon_fangbaoji", "icon_sudu"];

    static readonly string[] m_attreffectsmallicon =
        ["", "tezhi_gongji", "tezhi_fangyu", "tezhi_shengming", "tezhi_mingzhong", "tezhi_shanbi", "tezhi_baoji", "tezhi_fangbaoji", "tezhi_sudu"];

    public static string getattricon(int key) => m_attreffecticon.ElementAtOrDefault(key) ?? Nothing;

    public static string getattriconsmall(int key) => m_attreffectsmallicon.ElementAtOrDefault(key) ?? Nothing;

    public static string getAttrOnlyStr(int type) => Text($"Attr_Effect_{type}");

    public static string getAttrStr(int type, long num) => $"{getAttrOnlyStr(type)} {Signed(num)}";

    /// <summary>Formats an attribute of a skill or item with its value, for example "Attack +12.5%".</summary>
    public static string getAttrEffectStr(int type, long num)
    {
        if (!IsShare(type)) return $"{getAttrOnlyStr(type)} {Signed(num)}";
        return IsArabic ? $"{GameUtils.Percent(num)}{(num >= 0 ? "+ " : " ")}{getAttrOnlyStr(type)}" : $"{getAttrOnlyStr(type)} {Sign(num)}{GameUtils.Percent(num)}";
    }

    public static string getOnlyAttrEffectStr(int type, long num)
    {
        if (!IsShare(type)) return Signed(num);
        return IsArabic ? GameUtils.Percent(num) + Sign(num) : Sign(num) + GameUtils.Percent(num);
    }

    [ForScripts] public static string getAttrEffectShowNumStr(int type, long num) => IsShare(type) ? GameUtils.Percent(num) : $"{num}";

    /// <summary>Formats the change of a hero's attribute.</summary>
    [ForScripts] public static string getAttrChangeStr(int type, long numChange) =>
        $"{Text($"Attr_Key_{type}")} {getOnlyAttrChangeStr(type, numChange)}";

    public static string getOnlyAttrChangeStr(int type, long numChange)
    {
        var text = isPercentKey(type) ? GameUtils.Percent(numChange) : $"{numChange}";
        return IsArabic ? text + Sign(numChange) : Sign(numChange) + text;
    }

    // Scripts can replace these methods.
    public static bool isPercentEffectKey(int type) => false;
    public static bool isPercentKey(int type) => false;

    /// <summary>Whether the robot's level is high enough for the chip slot with this index.</summary>
    public static bool getIcopenstate(ItemVo equip, int index) =>
        robot_common_proto.Instance.Find("4")?.defaultvalue is { } levels && index < levels.Count && equip.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL) >= levels[index];

    /// <summary>Returns the value of an attribute at a level, for a robot with this many stars.</summary>
    public static int AttrLevelStar2Value(int key, int start, int level) => level * (robot_attr_proto.Instance.FindById(key)?.OfStars(start) ?? 0);

    public static string getvalwithLevel(int key, int start, int level) => HeroUtil.getFinalEffectAttrStr(AttrLevelStar2Value(key, start, level), key);

    /// <summary>Returns the level of one of an amulet's additional skills at a grade of the amulet.</summary>
    public static int getAmuletSkillLevel(int index, int level) =>
        level >= GradeOfAmuletSkill(index, 2) ? 2 : level >= GradeOfAmuletSkill(index, 1) ? 1 : 0;

    /// <summary>Returns the amulet's grade at which an additional skill reaches level 1 or 2. Each further skill needs one grade more.</summary>
    internal static int GradeOfAmuletSkill(int index, int skillLevel) => Math.Clamp(index + 1, 1, 3) + (skillLevel > 1 ? 3 : 0);

    static bool IsArabic => GameLanguageManager.Instance.isArabic();

    static bool IsShare(int type) => type > LastPlainEffect || isPercentEffectKey(type);

    static string Sign(long num) => num >= 0 ? "+" : "";

    static string Signed(long num) => Sign(num) + num;
}
