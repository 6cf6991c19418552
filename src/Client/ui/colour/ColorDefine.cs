/*
 * Holds the interface's fixed palette in two forms: Color values built by Rgb from hexadecimal
 * literals, and hexadecimal strings for text with markup. The quality lookups sit on top of both,
 * through arrays that gather the single constants and two methods that turn a quality number into
 * a colour or a code. Both forms are written by hand, so a change to a quality colour has to be
 * made in each.
 */
namespace Client;

public static class ColorDefine
{
    /// <summary>
    /// WHITE, GREEN, BLUE, PURPUSE and ORANGE also fill COLOR_QUALTYS and match the codes QUALTY_1
    /// to QUALTY_5. SYSTEM_GRAY is pure black, while BLACK_COLOR is one step lighter in each
    /// channel.
    /// </summary>
    public static readonly Color
        WHITE = Rgb(0xFFFFFF), SYSTEM_GRAY = Rgb(0x000000), RED = Rgb(0xFF0000), GREEN = Rgb(0x91FF96),
        BLUE = Rgb(0x59FFFF), PURPUSE = Rgb(0xD7ABFC), ORANGE = Rgb(0xFFE398), YELLOW_COLOR = Rgb(0xFFD60B),
        BLACK_COLOR = Rgb(0x010101), NAME_YELLOW = Rgb(0xFFDF4D);

    /// <summary>
    /// Similar names are separate values: NORMAL_WHITE equals NORMALWHITE and NORMAL_ORANGE equals
    /// NORMALORANGE, but NORMAL_GREEN (58D767) differs from NORMALGREEN (58F280).
    /// </summary>
    public static readonly Color
        NORMAL_WHITE = Rgb(0xF5EFFF), NORMAL_GRAY = Rgb(0x81839B), NORMAL_RED = Rgb(0xEE4B41),
        NORMAL_BLACK = Rgb(0x191D21), NORMAL_ORANGE = Rgb(0xFFB256), NORMAL_GREEN = Rgb(0x58D767),
        NORMALWHITE = Rgb(0xF5EFFF), NORMALORANGE = Rgb(0xFFB256), NORMALBLUE = Rgb(0x56F1FF),
        NORMALYELLO = Rgb(0xFBF28B), NORMALORANGE1 = Rgb(0xFF7200), NORMALORANGE2 = Rgb(0xFEE893),
        NORMAL_TWO_WHITE = Rgb(0xC1BDCD), NORMALGREEN = Rgb(0x58F280), WHITE_TITLE_COLOR = Rgb(0xC1BDCD);

    // Colours for the quality of heroes and items, which is their number of stars. Constants that start with H_ are for lines, and those with C_ are
    // for labels.
    public static readonly Color
        H_QUALTY_1 = Rgb(0x5FAD5E), H_QUALTY_2 = Rgb(0x6BB0EA), H_QUALTY_3 = Rgb(0xA172F0),
        H_QUALTY_4 = Rgb(0xEDA16B), C_QUALTY_1 = Rgb(0x5FAD5E), C_QUALTY_2 = Rgb(0x72B9F3),
        C_QUALTY_3 = Rgb(0xA88AFF), C_QUALTY_4 = Rgb(0xFFB573);

    /// <summary>
    /// The number at the end of each name is its index in the EQUIP arrays further down.
    /// </summary>
    public static readonly Color
        EQUIP_NAMEBG_1 = Rgb(0x505561), EQUIP_NAMEBG_2 = Rgb(0x2E524E), EQUIP_NAMEBG_3 = Rgb(0x3D4872),
        EQUIP_NAMEBG_4 = Rgb(0x4D346B), EQUIP_NAMEBG_5 = Rgb(0x6C432F), EQUIP_NAME_1 = Rgb(0xF5EFFF),
        EQUIP_NAME_2 = Rgb(0x5CFB6F), EQUIP_NAME_3 = Rgb(0x37C4FF), EQUIP_NAME_4 = Rgb(0xFD70F8),
        EQUIP_NAME_5 = Rgb(0xFECC85), EQUIP_BG_1 = Rgb(0x989898), EQUIP_BG_2 = Rgb(0x97BFAA),
        EQUIP_BG_3 = Rgb(0x7493BA), EQUIP_BG_4 = Rgb(0x937CC5), EQUIP_BG_5 = Rgb(0xD5AD79);

    /// <summary>
    /// The second tab style swaps the two label colours of the first: 3D4456 is normal for LeftTab
    /// but selected for LeftTab2. Its outline is the same in both states.
    /// </summary>
    public static readonly Color
        TAB_MAILRED = Rgb(0x822E2E), TAB_MAILBLACK = Rgb(0x1E2126), TAB_MAILGRAY = Rgb(0x525663),
        TAB_BLACK = Rgb(0x292830), TAB_UNCHOSE = Rgb(0x4F4850), LeftTabSelect_OutLineColor = Rgb(0x442B1A),
        LeftTabNormal_OutLineColor = Rgb(0x25160C), LeftTab2Select_OutLineColor = Rgb(0x3F0D16),
        LeftTab2Normal_OutLineColor = Rgb(0x3F0D16), LeftTabSelectIconColor = Rgb(0xFFFFFF),
        LeftTabNorMalIconColor = Rgb(0x44445C), LeftTabSelectColor = Rgb(0xFFFFFF),
        LeftTabNormalColor = Rgb(0x3D4456), LeftTab2SelectColor = Rgb(0x3D4456), LeftTab2NormalColor = Rgb(0xFFFFFF);

    public static readonly Color
        BTN_WHITE = Rgb(0xF5EFFF), BTA_GRAY = Rgb(0x4F4850), ICON_CHOSE = Rgb(0xF5EFFF),
        ICON_UNCHOSE = Rgb(0x838387), NORBTN_PRESSED_COLOR = Rgb(0xB7A37B), BLUE_ICON = Rgb(0x109DF7),
        NEW_BLACK = Rgb(0x191D21), NEW_ICON_BLACK = Rgb(0x292830), NEW_ICON_RED = Rgb(0xA22A23),
        NEW_ICON_GRAY = Rgb(0x5C5964), NEW_ICON_NORMALDI = Rgb(0xC1BDCD), NEW_BLACK_COLOR = Rgb(0x191D21),
        BTN_CHOOSE_LB_COLOR = Rgb(0xFFFEEF), BTN_UNCHOOSE_LB_COLOR = Rgb(0x9293BA);

    /// <summary>
    /// The finished colour equals FinishConditionHTMLColor, but the unfinished one (EE4B41) differs
    /// slightly from its markup code (EE4B3E).
    /// </summary>
    public static readonly Color
        FinishConditionColor = Rgb(0x91FF96), UnFinishConditionColor = Rgb(0xEE4B41),
        UnFinishConditionFlashColor = Rgb(0xF5EFFF);

    public static readonly Color
        BATTLE_CHOOSE_TARGET_ENEMY = Rgb(0xFFD500), BATTLE_CHOOSE_TARGET_SELF = Rgb(0x00E8FF),
        BATTLE_HERO_UN_CHOOSE = Rgb(0xA0A0A0), BATTLE_HP_SELF = Rgb(0x20D973), BATTLE_HP_ENEMY = Rgb(0xDB2A3B),
        BATTLE_SKILL_SKILLCD_BOSS = Rgb(0xDB2A3B), BATTLE_SKILL_SKILLCD_NORMAL = Rgb(0xFFB256),
        LIHUI_DEADRED = Rgb(0xFF6464);

    /// <summary>
    /// The building colours pass their own alpha: 0xC8 is 200 of 255, about 78% opaque, and 0x00 is
    /// fully transparent.
    /// </summary>
    public static readonly Color
        MAP_KUANG_GREEN_COLOR = Rgb(0x0FC264), CIRCUIT_NORMAL_COLOR = Rgb(0x877F99), OFFLINE_COLOR = Rgb(0x797774),
        ZOMBIE_YELLOW_COLOR = Rgb(0xFEAC6C), ZOMBIE_RED_COLOR = Rgb(0xCC3C34), ZOMBIE_CLEAN_COLOR = Rgb(0x75C1F2),
        BUILDING_IN_EDITOR_NORMAL = Rgb(0xFFFFFF, 0xC8), BUILDING_OUT_EDITOR_NORMAL = Rgb(0xFFFFFF, 0x00),
        BUILDING_IN_EDITOR_UNNORMAL = Rgb(0xFF0000, 0xC8);

    // Colour codes for texts with markup. The first six are for the quality of items, from 1 to 6.
    public const string
        QUALTY_1 = "FFFFFF", QUALTY_2 = "91FF96", QUALTY_3 = "59FFFF", QUALTY_4 = "D7ABFC", QUALTY_5 = "FFE398",
        QUALTY_6 = "FFE398", NEW_BLACK_STR = "191D21FF", NEW_GREEN_STR = "51EA63FF", RED_STR = "FF0000",
        CONDITIONUNFINISH = "e60012", NORMALDESCOLOR = "78AACA", NEW_WHITE_HTML = "F5EFFF",
        NEW_YELLOW_HTML = "FFB256", NEW_BLACK_HTML = "292830", NEW_GREEN_HTML = "5CBF6E",
        FinishConditionHTMLColor = "91FF96", UnFinishConditionHtmlColor = "EE4B3E", SKILL_GREEN_STR = "7cff75FF",
        YELLOW_COLOR_HTML = "FFF3B9";

    // Colours by quality. Index 0 is for quality 1.
    public static readonly string[] QUALTYS = [QUALTY_1, QUALTY_2, QUALTY_3, QUALTY_4, QUALTY_5, QUALTY_6];
    /// <summary>
    /// Static fields are initialised in textual order, so this array and those below must stay
    /// after the colours they list, or they would pick up unset values. Qualities 5 and 6 share
    /// ORANGE.
    /// </summary>
    public static readonly Color[] COLOR_QUALTYS = [WHITE, GREEN, BLUE, PURPUSE, ORANGE, ORANGE];
    /// <summary>
    /// Here and in the next two arrays, WHITE fills index 0 so that the number 1 to 5 is used
    /// directly as the index, unlike in COLOR_QUALTYS, where 1 is subtracted.
    /// </summary>
    public static readonly Color[] EQUIP_NAME = [WHITE, EQUIP_NAME_1, EQUIP_NAME_2, EQUIP_NAME_3, EQUIP_NAME_4, EQUIP_NAME_5];
    public static readonly Color[] EQUIP_NAMEBG = [WHITE, EQUIP_NAMEBG_1, EQUIP_NAMEBG_2, EQUIP_NAMEBG_3, EQUIP_NAMEBG_4, EQUIP_NAMEBG_5];
    public static readonly Color[] EQUIP_BG = [WHITE, EQUIP_BG_1, EQUIP_BG_2, EQUIP_BG_3, EQUIP_BG_4, EQUIP_BG_5];

    /// <summary>
    /// Qualities outside 1 to 6 give WHITE: 0 and 7 both fall back, while 4 reads index 3, PURPUSE.
    /// The string counterpart has no such fallback and needs a quality in range.
    /// </summary>
    public static Color getQualityColorColor(int quality) =>
        quality >= 1 && quality <= COLOR_QUALTYS.Length ? COLOR_QUALTYS[quality - 1] : WHITE;

    /// <summary>Returns the colour code for a quality from 1 to 6, for the names of items and players.</summary>
    public static string getQualityColor(int quality) => QUALTYS[quality - 1];

    /// <summary>
    /// Each cast to byte keeps the lowest eight bits of the shifted number: 0xFFE398 gives 0xFF,
    /// then 0xFFE3 cut to 0xE3, then 0x98. Bits above the lower 24 are dropped, so transparency has
    /// to come through alpha.
    /// </summary>
    static Color Rgb(int rgb, byte alpha = 255) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, alpha);
}
