namespace Client;

public static partial class UIUtils
{
    const int Million = 1_000_000;
    const int Thousand = 1_000;

    public static void setUILableNum(UILabel label, int value, Color normal, Color negative)
    {
        label.Text = value < 0 ? $"{value}" : $"+{value}";
        label.Color = value < 0 ? negative : normal;
    }

    /// <summary>Shortens large numbers to thousands or millions with one decimal, such as "1.2K". Always rounds down.</summary>
    public static string getBigNumFormat(long number) => number switch
    {
        > Million => Shorten(number, Million) + "M",
        > Thousand => Shorten(number, Thousand) + "K",
        _ => $"{number}",
    };

    [ForScripts] public static string getBigNumFormatByType(int resourceType, long number) => $"{number}";

    /// <summary>Formats the player's amount of a resource. Large amounts are shortened, except for gold.</summary>
    public static string getResShow(int resourceType)
    {
        var amount = AmountOf(resourceType);
        return resourceType == ResourceTypeDefine.GOLD ? NumberTexts.Of(amount) : getBigNumFormat(amount);
    }

    [ForScripts] public static string getBigDivisionNum(long number) => Locale.Grouped(number);

    /// <summary>Shows how much of a resource the player has, and how much is needed. The player's amount is red if it is too small.</summary>
    public static void setResWithCompareLb(UILabel label, int resourceType, long need)
    {
        var have = AmountOf(resourceType);
        var color = have < need ? ColorDefine.CONDITIONUNFINISH : ColorDefine.NORMALDESCOLOR;
        var text = $"{HtmlUtils.getUIColorText(NumberTexts.Of(have), color)} / {NumberTexts.Of(need)}";
        label.Color = ColorDefine.WHITE;
        label.Text = HtmlUtils.getUIColorText(text, ColorDefine.NORMALDESCOLOR);
    }

    public static string getAttrStr(int attribute) => Title($"Attr_Key_{attribute}");
    public static string getAttrEffectStr(int attribute) => Title($"Attr_Effect_{attribute}");

    /// <summary>Returns an attribute's name. A percentage bonus has the name of the attribute that it increases.</summary>
    public static string getAttrCombainStr(int attributeType) => attributeType switch
    {
        AttrKeyDefine.ATTR_HIT => Text("COMMON_ATTR_HIT"),
        AttrKeyDefine.ATTR_DEFENSE_PERCENT => AttributeName(AttrKeyDefine.ATTR_DEFENSE),
        AttrKeyDefine.ATTR_POWER_PERCENT => AttributeName(AttrKeyDefine.ATTR_ATTACK),
        _ => AttributeName(attributeType),
    };

    /// <summary>Estimates the width of a text. Latin letters count as one, and Chinese characters as two.</summary>
    public static int GetStringByteLength(string text) => TextRules.WidthOf(text);

    /// <summary>Shows a hero's health as a colour, a bar and a percentage. The percentage is at least 1 while the hero is alive.</summary>
    public static void SetHeroHpPercentShow(long current, long total, UISprite sprite, UIProgressBar? bar, UILabel? label)
    {
        var percent = total == 0 ? 0 : (int)(current * 100 / total);
        if (percent == 0 && current != 0) percent = 1;
        if (bar is not null) bar.Value = current / (float)total;
        if (label is not null) label.Text = Text("COMMON_PERCENT_STR", percent);
        sprite.Color = percent switch
        {
            > 74 => ColorDefine.NORMAL_GREEN,
            > 24 => ColorDefine.NORMAL_ORANGE,
            _ => ColorDefine.NORMAL_RED,
        };
    }

    public static void ShowResNotEnoughNotice(int resourceId) =>
        NotifyError($"RES_NOT_ENPUGH_{resourceId}");

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    public static void ShowItemNotEnoughNotice(int itemProtoId, Action? callback) { }

    static string Shorten(long number, int unit)
    {
        var tenths = number % unit * 10 / unit;
        return tenths == 0 ? $"{number / unit}" : $"{number / unit}.{tenths}";
    }

    static long AmountOf(int resourceType) =>
        MainCharManager.Instance.getAttrValueInt64(ResourceTypeDefine.getTabType(resourceType));

    static string AttributeName(int attribute) => Text($"Attr_Key_{attribute}");

    static string Title(string key) =>
        Text("COMMON_MAOHAO_STR", Text(key));
}
