namespace Shared;

public static class ZombieDefine
{
    public enum ZombieStage { NULL = 1, ALERT = 2, PREPARE = 3, REGIST = 4, BOSS = 5 }

    public enum Status { IDLE = 1, ATTACK = 2, INTERRUPT = 3, WAKE = 4 }

    public enum ActionType { NULL = 0, IDLE = 1, MOVE = 2, ATTACK = 3, INTERRUPT = 4 }

    public enum FighterTag { FINDER = 1, AIDER = 2 }

    public enum AID_TYPE { FRIEND = 1, GUILD = 2, WORLD = 3 }

    public enum ZOMBIE_TIP { REGIST = 1, SELF_REWARD = 2 }

    // Keys of rows in zombie_common_proto
    public const string COMMON_ACTION_INTER_TIME = "1";
    public const string COMMON_ZOMBIE_AREA = "6";
    public const string COMMON_RES_BUILDING_WAEN_AREA = "7";
    public const string COMMON_DEFEND_BUILDING_WAEN_AREA = "8";
    public const string COMMON_ALERT_TIME = "14";
    public const string COMMON_FIRE_CD_TIME = "15";
    public const string COMMON_BOSS_CHALLENGE_MAXTIMES = "24";
    public const string COMMON_BOSS_AID_REWARD_PERCENT = "25";
    public const string COMMON_BOSS_AID_CD_TIME = "26";
    public const string COMMON_BOSS_REWARD_HP_REDUCE_BASE = "27";
    public const string COMMON_BOSS_REWARD_BASE = "28";
    public const string COMMON_BOSS_DURATION_TIME = "29";
    public const string COMMON_BOSS_REWARD_MAX = "30";
    public const string COMMON_BOSS_FRIENDOPEN = "31";
}
