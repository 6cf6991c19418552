namespace Shared;

/// <summary>Numbers and asset IDs that many features share. They must match the tables, the assets and the server.</summary>
public static class GameValueDefine
{
    public enum MULTI_USE_TYPE
    {
        ADD_POINT = 0,
    }

    public const int MAX_PHY_VALUE = 1000;
    public static readonly List<int> MODEL_ID_ZOMBIE_IN_CITY = [210001, 210002, 210003];
    public static readonly List<int> BUILDING_COST_ITEM = [310001, 310002, 310003, 300006, 300007, 300008];
    public const int MODEL_ID_BUILDING_BOX = 220001;
    public const int EFFECT_ID_SKILL_CALL_MONSTER = 40051;
    public const int EFFECT_ID_SKILL_CALL_ASSISTANT = 30062;
    public const int EFFECT_ID_DYNAMIC_DISPARE = 100007;
    public const int EFFECT_ID_MONSTER_WARNING = 100001;
    public const int EFFECT_ID_BATTLE_ACTION = 100015;
    public const int EFFECT_ID_CHOOSE_TARGET = 100008;
    public const int EFFECT_ID_TEAM_ENEMY_TARGET = 100006;
    public const int EFFECT_ID_TEAM_ENEMY_RANDOM_TARGET = 100007;
    public const int EFFECT_ID_TEAM_SELF_TARGET = 100003;
    public const int EFFECT_ID_TEAM_SELF_RANDOM_TARGET = 100004;
    public const int EFFECT_ID_ENEMY_TARGET = 100005;
    public const int EFFECT_ID_SELF_TARGET = 100002;
    public const int EFFECT_ID_JOINT_TARGET_END = 36000;
    public const int EFFECT_ID_JOINT_BEATTACK = 9000;
    public const int MODEL_ID_ROADBLOCK = 204022;
    public const int EFFECT_ID_BUILDING_UPGRADE_FIN = 1000001;
    public const int EFFECT_ID_BUILDING_CHANGE_POS = 1000002;
    public const int EFFECT_ID_BUILDING_BROKEDOWN = 1000003;
    public const int EFFECT_ID_BUILDING_REMOVE_OBSTACLE = 1000005;
    public const int EFFECT_ID_BUILDING_FLOOR_CHANGE = 1000006;
    public const int EFFECT_ID_BUILDING_LEVELUP = 1000007;
    public const int EFFECT_ID_BUILDING_REPAIR = 1000007;
    public const int EFFECT_ID_ZOMBIE_APPEAR = 1000008;
    public const int EFFECT_ID_ZOMBIE_DISAPPEAR = 1000009;
    public const int EFFECT_ID_BUILDING_ZOMBIE_DESTROY = 1000014;
    public const int EFFECT_ID_BUILDING_FARM_RIPE = 1000015;
    public const int EFFECT_ID_BUILDING_TRAINING_EFFECT_1 = 90001;
    public const int EFFECT_ID_BUILDING_TRAINING_EFFECT_2 = 90002;
    public const int EFFECT_ID_BUILDING_TRAINING_EFFECT_3 = 90003;
    public const int EFFECT_ID_BAR_DRAW_OPEN_1 = 1000100;
    public const int EFFECT_ID_BAR_DRAW_OPEN_2 = 1000103;
    public const int EFFECT_ID_BAR_DRAW_BULE = 1000101;
    public const int EFFECT_ID_BAR_DRAW_GOLD = 1000104;
    public const int EFFECT_ID_BAR_DRAW_PURPLE = 1000102;
    public const int EFFECT_ID_TREAT_SUC = 1000107;
    public const int EFFECT_ID_LEVELUP_SUC = 1000108;
    public const int EFFECT_ID_FARM_REFRESH = 1000109;
    public const int EFFECT_ID_ZOMBIE_ALERT = 1000110;
    public const int EFFECT_ID_ZOMBIE_FIRE = 1000111;
    public const int EFFECT_ID_SERSE_ATTACK = 30071;
    public const int ERROR_EXPLORE_ALL_DEAD_ID = 10289;
    public const int ROLE_FIRST_JOIN_GAME = 1;
    public const int MULTI_USE_NUM = 10;
    public const int MAX_ADD_POINT_NUM = 100;
    public const int MIN_FLY_TIMES = 3;
    public const int MAX_FLY_TIMES = 10;
    public const int CHANGE_NAME_ITEM_PROTO = 3001;
    public const float TWEEN_INTERVAL = 0.0666f;
    public const int MAX_STAR_LEVEL = 5;
    public const int MAX_WEAK_TIMES = 4;
    public const int HP_PERCENT_1 = 75;
    public const int HP_PERCENT_2 = 25;
    public const int RESULT_SUCCESS = 1;
    public const int RESULT_FAIL = 0;
    public const int MODEL_ORIGIN_COLOR = -1;
    public const int BARSINGLE_DRAW_SCENE_ID = 10004;
    public const int HURT_SOUND_HP_PERCENT = 300;

    public static int GetResFlyNums(int changenums) => Math.Clamp(changenums, MIN_FLY_TIMES, MAX_FLY_TIMES);
}
