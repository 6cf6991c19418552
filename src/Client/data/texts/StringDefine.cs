namespace Client;

/// <summary>Formats and sprite names that windows share.</summary>
public static class StringDefine
{
    public const string DIALOGUE_SPLIT = "@#";
    public const string barStrFomat = "{0}/{1}";
    public const string flyResSysTips = "{0} <{1}> {2}";
    public const string levelStrForm = "{0}-{1}";
    public const string Underline = "{0}_{1}";
    public const string addStr = "+{0}";
    public const string perAddStr = "+{0}%";
    public const string perStr = "{0}%";
    public const string multiStr = "x{0}";
    public const string progressStr = "({0}/{1})";
    public const string colorStr = "[{0}]{1}[-]";

    public const string WUPINTOUXIANGKUANG = "wupintouxiangkuang";
    public const string WUPINTOUXIANGKUANG1 = "wupintouxiangkuang1";
    public const string ICON_ZHILIAO_ACTION = "icon_zhiliao";
    public const string ICON_SEARCH_ACTION = "icon_sousuo";
    public const string ICON_LEVELUP_ACTION = "icon_shengji";
    public const string ICON_RANDOM_ACTION = "icon_suiji";
    public const string LEVEL_BG_CHOOSE = "tansuo_guankadi2";
    public const string LEVEL_BG_NORMAL = "tansuo_guankadi1";
    public const string LEVEL_BG_UNOPEN = "tansuo_guankadi";
    public const string LEVEL_DIZUO_CHOOSE = "dizuo_zhuangjiedizuo3";
    public const string LEVEL_DIZUO_NORMAL = "dizuo_zhuangjiedizuo";
    public const string HP_PERCENT_1 = "jiugongge_xueliangtiao_jiankang";
    public const string HP_PERCENT_2 = "jiugongge_xueliangtiao_buzu";
    public const string HP_PERCENT_3 = "jiugongge_xueliangtiao_dixueliang";
    public const string ICON_TASK_TYPE_DIALOG = "icon_duihualei";
    public const string ICON_TASK_TYPE_EXPLORE = "icon_putong";
    public const string ICON_TASK_TYPE_PROP = "icon_jianglilei";
    public const string ICON_TASK_TYPE_BATTLE = "icon_putong";
    public const string ICON_TASK_TYPE_EXPLORE_BOX = "icon_putong";
    public const string NORMAL_BTN_PATH = "jiugongge_anniu";
    public const string UN_NORMAL_BTN_PATH = "jiugongge_anniu_gray";
    public const string LEFT_TAG_UNCHOOSE = "fenye_anniu2";
    public const string LEFT_TAG_CHOOSE = "fenye_anniu5";
    public const string LEFT_TAG_UNCHOOSE_N = "fenye_anniu";
    public const string LEFT_TAG_CHOOSE_N = "fenye_anniu1";
    public const string COMMON_BUTTON_ICON_2 = "anniu_2";
    public const string COMMON_BUTTON_ICON_3 = "anniu_3";
    public const string ICON_ERROR_TIP_1 = "cuowutishi_zhuangshi";
    public const string ICON_ERROR_TIP_2 = "cuowutishi_zhuangshi_1";
    public const string EXPLORE_INSTANCE_ICON = "zhangjiepeitu6";
    public const string BUILDING_TAG_DI_RED = "qipao1";
    public const string BUILDING_TAG_DI_GREEN = "qipao2";
    public const string BUILDING_TAG_DI_BLUE = "qipao3";
    public const string BUILDING_FUNC_CAN_CURE = "jianzhu_keziliao";
    public const string BUILDING_FUNC_CAN_MAKE = "jianzhu_kejianzu";
    public const string BUILDING_FUNC_CAN_MAKE_FIN = "jianzhu_wanchengzhizhao";
    public const string BUILDING_FUNC_CAN_COLLECT = "jianzhu_keshouji";
    public const string BUILDING_FUNC_CAN_SALLY_FIN = "jianzhu_chujiwancheng";
    public const string BUILDING_FUNC_CAN_MIRROR = "jianzhu_tishiPVP";
    public const string BUILDING_FUNC_CAN_GAIN = "jianzhu_shouqu";
    public const string BUILDING_FUNC_CAN_PEST = "jianzhu_chongzi";
    public const string BUILDING_FUNC_CAN_STEAL = "jianzhu_touqu";
    public const string BUILDING_FUNC_CAN_FREEWISH = "jianzhu_xuyuan";
    public const string BOX_NORMAL_PATH = "pvp_baoxiang1";
    public const string BOX_HADGOT_PATH = "pvp_baoxiang2";
    public const string STATU_BG_1 = "anniu_guajixia";
    public const string STATU_BG_2 = "anniu_guajixia1";
    public const string STATU_BG_3 = "anniu_guajixia2";
    public const string ICON_MEET_CONDITION = "xuanzeduigou_1";
    public const string ICON_UN_MEET_CONDITION = "cuowu_1";
    public const string ICON_INDEX_FIRST = "a";
    public const string ICON_INDEX_SECOND = "b";
    public const string ICON_INDEX_THIRD = "c";
    public const string ICON_STATE_MEET_CONDITION = "icon_queding1";
    public const string ICON_STATE_UNMEET_CONDITION = "icon_ditou";
    public const string ICON_BG_STATE_MEET_CONDITION = "jiugongge_renwuwancheng";
    public const string ICON_BG_STATE_UNMEET_CONDITION = "jiugongge_renwuweiwancheng";
    public const string ICON_BG_NORMAL = "jiugongge_duiwudikuang2";
    public const string ICON_BG_SELECT = "jiugongge_duiwudikuang";
    public const string ICON_CHOOSE_SP = "xuanzedi";
    public const string ICON_UNCHOOSE_SP = "weixuanzedi";
    public const string GUILD_TERRITORY_EMPTY_FACILITY = "lingdi_jianzhukd";
    public const string GUILD_TERRITORY_BOX = "lingdi_baoxiang1";
    public const string NORMAO_CHOOSE_TAG_BG = "tongyongxuanze";
    public const string NORMAO_CHOOSE_TAG_TOP = "tongyongxuanze1";
    public const string SKILL_BG_CHOOSE_SP = "guaiwuyouce1";
    public const string SKILL_BG_UNCHOOSE_SP = "guaiwuyouce";
    public const string BUILDING_BG_CHOOSE_ICON = "leixing_xuanzhong";
    public const string BUILDING_BG_UNCHOOSE_ICON = "leixing_weixuanze";

    /// <summary>The background images of the loading screens.</summary>
    public static readonly string[] LOADING_TEX = ["loading_lm1", "loading_lm2", "loading_lm3", "loading_lm4"];

    public static readonly string[] LOADING_TEX_BRINDLE =
        [.. LOADING_TEX, "loading_lm6", "loading_lm7", "loading_lm8", "loading_lm9"];
}
