namespace Client;

public static class ZombieDefine
{
    public enum ZombieStage { NULL = 1, ALERT = 2, PREPARE = 3, REGIST = 4, BOSS = 5 }

    public enum Status { IDLE = 1, ATTACK = 2, INTERRUPT = 3, WAKE = 4 }

    public enum ActionType { NULL = 0, IDLE = 1, MOVE = 2, ATTACK = 3, INTERRUPT = 4 }

    // Rows of zombie_common_proto
    public const string COMMON_ACTION_INTER_TIME = "1";
    public const string COMMON_RES_BUILDING_WAEN_AREA = "7";
    public const string COMMON_DEFEND_BUILDING_WAEN_AREA = "8";
    public const string COMMON_ALERT_TIME = "14";
    public const string COMMON_FIRE_CD_TIME = "15";
    public const string COMMON_BOSS_FIGHT_TIMES = "24";
    public const string COMMON_BOSS_AID_SHARE = "25";
    public const string COMMON_BOSS_HURT_SHARE = "27";
    public const string COMMON_BOSS_HURT_REWARD = "28";
    public const string COMMON_BOSS_LIFE_TIME = "29";
    public const string COMMON_BOSS_MOST_REWARD = "30";
    public const string COMMON_BOSS_FRIENDOPEN = "31";
}
