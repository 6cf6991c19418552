namespace Client;

/// <summary>Constants for players and heroes. For scripts.</summary>
public static class RoleDefine
{
    public static readonly int[] ROLE_EQUIPSLOT = [4, 6, 3, 5, 1, 2];

    public const string ROLE_AREAN_NORMAL_BG_PATH = "touxiangdi";
    public const string ROLE_TRAIN_CELL_PATH = "Role/TrainCell";
    public const string ROLE_TAB_SECELT_PATH = "jiugongge_zuoyeqian_dq";
    public const string ROLE_TAB_NORMAL_PATH = "jiugongge_zuoyeqian_ct";
    public const string ROLE_TAB_TOP_SECELT_PATH = "jiugongge_shangyeqian_dq";
    public const string ROLE_TAB_TOP_NORMAL_PATH = "jiugongge_shangyeqian_ct";
    public const string ROLE_ATTACK_TYPE_PHY_PATH = "wuli";
    public const string ROLE_ATTACK_TYPE_MAGIC_PATH = "mofa";
    public const string ROLE_ATTACK_TYPE_LORD_PATH = "lingxiu";
    public const string ROLE_POS_TYPE_FRONT_PATH = "qianpaihoupai";
    public const string ROLE_POS_TYPE_BACK_PATH = "houpai";
    public const string ROLE_POS_TYPE_ALL_PATH = "quanneng";
    public const string ROLE_MAINLORD_ICON_PATH = "chuanqi";
    public const string ROLE_NORMAL_ICON_PATH = "baikuang";

    // The sprites of the frames that show a hero's quality.
    public const string ROLEQUALITYKUANG_1 = "chuqi";
    public const string ROLEQUALITYKUANG_2 = "zhongji";
    public const string ROLEQUALITYKUANG_3 = "gaoji";
    public const string ROLEQUALITYKUANG_4 = "gaojizi";
    public const string ROLEQUALITYKUANG_5 = "chuanqi";
    public const string ROLEQUALITYKUANG_6 = "chuanqi";

    // The keys of a hero's statistics.
    public const int HERO_HISTORY_KEY_BATTLE_TIMES = 1;
    public const int HERO_HISTORY_KEY_BATTLE_WIN_TIMES = 2;
    public const int HERO_HISTORY_KEY_MVP_TIMES = 3;
    public const int HERO_HISTORY_KEY_KILL_ENEMY_COUNT = 4;
    public const int HERO_HISTORY_KEY_REPAIR_TIMES = 5;
    public const int HERO_HISTORY_KEY_DODGE_TIMES = 6;
    public const int HERO_HISTORY_KEY_CRITICAL_TIMES = 7;
    public const int HERO_HISTORY_KEY_FOOD_CONSUME = 8;
    public const int HERO_HISTORY_KEY_ALLOY_CONSUME = 9;
    public const int HERO_HISTORY_KEY_ENERGY_CONSUME = 10;
    public const int HERO_HISTORY_KEY_ANTIBODY_CONSUME = 11;
    public const int HERO_HISTORY_KEY_FALL_IN_TRAP_TIMES = 12;
    public const int HERO_HISTORY_KEY_AVOID_ENEMY_TIMES = 13;
    public const int HERO_HISTORY_KEY_OPEN_BOX_TIMES = 14;
    public const int HERO_HISTORY_KEY_ATTACK_TIMES = 15;
    public const int HERO_HISTORY_KEY_BOARD_GIRL_TOUCH_TIMES = 16;
    public const int HERO_HISTORY_KEY_BOARD_GIRL_SSR_HERO_COUNT = 17;
    public const int HERO_HISTORY_KEY_WEDDING_TIME = 18;
    public const int HERO_HISTORY_KEY_EXPLORE_FORWARD_TIMES = 19;
    public const int HERO_HISTORY_KEY_AVOID_TRAP_TIMES = 20;
    public const int HERO_HISTORY_KEY_USE_ITEM_TIMES = 21;
}

/// <summary>The data of a character that the player can choose. Only scripts use it.</summary>
public sealed class RoleSelectVo
{
    public long roleId;
    public string roleName = "";
    public int roleLevel, vipLevel, classType, lastMapId, dressing;
}
