namespace Shared;

/// <summary>The IDs of the rows of <see cref="common_data_proto"/>, and a few sprite names that windows share.</summary>
public class CommonValueDefine
{
    public const string COMMON_BUY_CHANGE_NAME_CARD_VALUE = "1";
    public const string COMMON_HEROMAXLEVEL = "3";
    public const string HERO_BAGSTATRNUM = "4";
    public const string HERO_BAGONCEADDNUM = "5";
    public const string COMMON_CARDRETURN_VALUE = "7";
    public const string COMMON_MAXITEN_VALUE = "9";
    public const string COMMON_ONCEITEN_VALUE = "10";
    public const string COMMON_MAXICPORT_VALUE = "11";
    public const string COMMON_ONCEICPORT_VALUE = "12";
    public const string COMMON_TWO_UNITS_LIMIT_VALUE = "13";
    public const string COMMON_THREE_UNITS_LIMIT_VALUE = "14";
    public const string COMMON_FOUR_UNITS_LIMIT_VALUE = "15";
    public const string COMMON_SINGLE_HERO_UNIT_LIMIT_VALUE = "16";
    public const string COMMON_FIX_UNIT_LIMIT_VALUE = "17";
    public const string COMMON_FREECURETIME = "19";
    public const string COMMON_FREECUREDAY = "20";
    public const string COMMON_THREECHIPS = "24";
    public const string COMMON_FOURCHIPS = "25";
    public const string COMMON_FIVECHIPS = "26";
    public const string COMMON_BOARD_FAVOR = "31";
    public const string COMMON_TINT_COST_ITEM = "35";
    public const string COMMON_TINT_COST_GOLD = "36";
    public const string COMMON_ADVENTURE_ASSIST_TIMES = "37";
    public const string COMMON_JOINT_DAMAGE_RATE = "39";
    public const string COMMON_BUYMOVEPOINT = "40";
    public const string COMMON_UDDATESPECIAL = "42";
    public const string COMMON_WEAKITEMSTART4 = "43";
    public const string COMMON_WEAKITEMSTART5 = "44";
    public const string COMMON_WEAKITEMSPECIAL = "45";
    public const string COMMON_MAXAMULETCOUNT = "46";
    public const string COMMON_GAINPHYSICALCOUNT = "47";
    public const string COMMON_PLOT_SCENARIO_ID = "48";
    public const string COMMON_ISCLOSETEST = "49";
    public const string COMMON_BERAKSCHEME_ADD_RATE = "50";
    public const string COMMON_BERAKSCHEME_POINT_RATE = "51";
    public const string COMMON_UI_SOUND_VALUE_RATE = "52";
    public const string COMMON_ROLE_SOUND_VALUE_RATE = "53";
    public const string COMMON_SCENE_SOUND_VALUE_RATE = "54";
    public const string COMMON_LOOK_OPEN_KEY = "55";
    public const string COMMON_CODE_IOS_OPEN_KEY = "56";
    public const string COMMON_CODE_ANDROID_OPEN_KEY = "57";

    public const string LEFT_TAB_BG_SEL_PATH = "zuoyeqian_dangqian";
    public const string LEFT_TAB_BG_NOR_PATH = "zuoyeqian_changtai";
    public const string LEFT_TAB_BG_BLUE_JIANBIAN = "jiugongge_zuoyeqian_jianbian";
    public const string LEFT_TAB_FENYEQIAN_ANNIU1 = "jiugongge_fenyeqian_anniu1";
    public const string LEFT_ER_TAB_SEL_PATH = "jiugongge_touming_di";
    public const string LEFT_ER_TAB_NOR_PATH = "jiugongge_shangyeqian_ct";
    public const string COMMON_SCALE_ANIM_NAME = "Scale";
}
