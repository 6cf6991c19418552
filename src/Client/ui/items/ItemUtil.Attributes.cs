namespace Client;

public static partial class ItemUtil
{
    /// <summary>
    /// The highest attribute key whose value is a plain number. For all higher keys, the value is a relative change, in thousandths of the current
    /// value.
    /// </summary>
    const int LastPlainKey = 100;

    static readonly string[] m_attreffecticon =
        ["", "icon_gongji", "icon_fangyu", "icon_shengming", "icon_mingzhong", "icon_shanbi", "icon_baoji", "icon_fangbaoji", "icon_sudu"];

    static readonly string[] m_attreffectsmallicon =
        ["", "tezhi_gongji", "tezhi_fangyu", "tezhi_shengming", "tezhi_mingzhong", "tezhi_shanbi", "tezhi_baoji", "tezhi_fangbaoji", "tezhi_sudu"];

    public static string getattricon(int key) => m_attreffecticon.ElementAtOrDefault(key) ?? EmptyText;

    public static string getattriconsmall(int key) => m_attreffectsmallicon.ElementAtOrDefault(key) ?? EmptyText;

    public static string getAttrOnlyStr(int type) => Text($"Attr_Effect_{type}");

    public static string getAttrStr(int type, long num) => $"{getAttrOnlyStr(type)} {WithSign(num)}";

    /// <summary>Formats an attribute of a skill or item with its value, for example "Attack +12.5%".</summary>
    public static string getAttrEffectStr(int type, long num) => $"{getAttrOnlyStr(type)} {getOnlyAttrEffectStr(type, num)}";

    public static string getOnlyAttrEffectStr(int type, long num) => Sign(num) + getAttrEffectShowNumStr(type, num);

    public static string getAttrEffectShowNumStr(int type, long num) => IsPerThousand(type) ? GameUtils.Percent(num) : $"{num}";

    [ForScripts] public static string getAttrChangeStr(int type, long numChange) =>
        $"{Text($"Attr_Key_{type}")} {getOnlyAttrChangeStr(type, numChange)}";

    public static string getOnlyAttrChangeStr(int type, long numChange) =>
        Sign(numChange) + (isPercentKey(type) ? GameUtils.Percent(numChange) : $"{numChange}");

    // Two methods that always return false, unless scripts replace them.
    public static bool isPercentEffectKey(int type) => false;
    public static bool isPercentKey(int type) => false;

    static bool IsPerThousand(int type) => type > LastPlainKey || isPercentEffectKey(type);

    static string Sign(long num) => num >= 0 ? "+" : "";

    static string WithSign(long num) => Sign(num) + num;
}
