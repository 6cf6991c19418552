namespace Shared;

/// <summary>Constants of the battle. Times are in milliseconds and distances in thousandths of a tile, unless the name says otherwise.</summary>
public static class BattleDefine
{
    public enum BATTLE_RESULT { WIN = 1, LOSE = 2 }

    // The camera positions, and the times for moving between them, in seconds.
    public const int BATTLE_CAMERA_POS_1 = 1, BATTLE_CAMERA_POS_2 = 2, BATTLE_CAMERA_POS_3 = 3, BATTLE_CAMERA_POS_4 = 4;
    public const int BATTLE_CAMERA_MAX = 4;
    public const float BATTLE_CAMERA_1_TO_2_DURATION = 0.5f;
    public const float BATTLE_CAMERA_2_TO_3_DURATION = 0.2f;
    public const float BATTLE_CAMERA_2_TO_4_DURATION = 0.2f;
    public const float BATTLE_COMMAND_CAMERA_MOVE_TIME = 0.3f;
    public const float BATTLE_SLOW_TIME_SCALE = 0.1f;

    public const string BATTLE_BASE_POINTS_PARENT = "BaseBattlePoints";
    public const string BATTLE_BASE_POINTS_NAME = "BaseBattlePoints";
    public const string BATTLE_POINTS = "BattlePoints{0:D}";
    public const string BATTLE_CAMERA_POS = "BattleWinCamera{0:D}";
    public const string TEAM_POS_STR = "TeamPoints/Team{0:D}";
    public const string BATTLE_TEAM_CAMERA_STR = "MapPoints/Camera{0:D}";
    public const string TEAM_MEMBER_POS_TYPE_STR = "N{0:D}";
    public const string TEAM_MEMBER_POS_STR = "P{0:D}";
    public const string TEAM_MEMBER_CENTER_POS = "center";
    public const string BATTLE_ENEMY_BORN_POS = "EnemyEscapePoints";
    public const string BATTLE_ENEMY_ESCAPE_POS = "EnemyEscapePoints";
    public const string BATTLE_ENEMY_MEMBER_POS_STR = "B{0:D}";
    public const string BATTLE_BOSS_APPEAR_CAMERA_POS = "TeamPoints/CameraPos/N{0:D}/BossCameraPos";
    public const string BATTLE_CAMERA_ANIM = "BattleWinNum{0:D}_{1:D}";

    /// <summary>The length of one step of the battle, in milliseconds.</summary>
    public const int FRAME_TIME = 33;
    public const int ATTACK_MOVE_TIME_MS = 396;
    public const int ATTACK_MOVE_BACK_TIME_MS = 396;
    public const int ATTACK_MOVE_DELAY_TIME_MS = 66;
    public const int ATTACK_MOVE_TO_MISS_TARGET_TIME_MS = 330;
    public const int ATTACK_MOVE_TO_RETREATED_TIME_MS = 330;
    public const int MOVE_TO_MONSTERAPPEAR_TME_MS = 396;
    public const int HEAD_HURT_SHOW_TIME = 3000;
    public const int ROUND_NEXT_WAIT_TIME_MS = 500;
    public const int ROUND_IN_WAIT_TIME_MS = 0;
    public const int ROUND_BUFF_WAIT_TIME_MS = 500;
    public const int ROUND_OUT_WAIT_TIME_MS = 500;

    public const int ATTACK_MOVE_TO_MISS_TARGET_DISTANCE = 2000;
    public const int ATTACK_MOVE_TO_RETREATED_DISTANCE = 7000;
    public const int BORN_DISTANCE = 7000;
    public const int MOVE_TO_MONSTERAPPEAR_DISTANCE = 4000;

    public const int ROUND_NONEEDWAIRNUM = 5;
    public const int MAX_BATTLE_ROUND = 100;
    public const int MAX_BATTLE_ZOMBIE_ROUND = 10;
    public const int MAX_BATTLE_SHOW_MAX_ROUND = 20;
    public const int BATTLE_ROUND_START = 1;
    public const int BATTLE_NORMAL_LEAVE_ROUND = -1;
    public const int BATTLE_TOTAL_ROUND = 3;

    public const int TEAM_POSITION_ALL_NUM = 4;
    /// <summary>
    /// The last of the front positions. If all members in front positions are dead, the team has lost, even if members in later positions are alive.
    /// </summary>
    public const int TEAM_POSITION_DOWN_CHECK = 4;
    public const int BATTLE_TEAM_POS_ROLENUM_CONDITION = 2;
    public const int BATTLE_TEAM_POS_ROLENUM_CONDITION_VALUE = 5;
    public const int BATTLE_ENEMY_MAX_BORN_NUM = 5;
    public const int BATTLE_ENEMY_MAX_ESCAPE_NUM = 10;
    public const int BATTLE_ENEMY_BOSS_BORN_POS = 1;
    public const int BATTLE_TEAM_INDEX_NULL = 0;
    public const int BATTLE_TEAM_ATTACK_INDEX = 1;
    public const int BATTLE_TEAM_DEFENCE_INDEX = 2;
    public const int BATTLE_RESET_MIN_ROLE_NUM = 3;
    public static readonly int[] BATTLE_ATTACK_ORDER = [1, 2, 3, 4, 5, 6, 7];

    public const int MIN_DAMAGE = 10;
    public const int CREATURE_STATE_DEAD = 0;
    public const int CREATURE_STATE_GAME = 1;

    public const int HP_EFFECT_TYPE_NULL = 0;
    public const int HP_EFFECT_TYPE_NORMAL = 1;
    public const int HP_EFFECT_TYPE_MISS = 2;
    public const int HP_EFFECT_TYPE_CRITICAL = 3;
    public const int HP_EFFECT_TYPE_CURE = 4;
    public const int HP_EFFECT_TYPE_CURE_CRITICAL = 5;
    public const int HP_EFFECT_TYPE_EFFECT_NORMAL = 6;
    public const int HP_EFFECT_TYPE_IMMU = 7;
    public const int HP_EFFECT_TYPE_REFLECT = 8;
    public const int HP_EFFECT_TYPE_SHIELD = 9;
    public const int HP_EFFECT_TYPE_SELFDESTRUCT = 10;
    public const int HP_EFFECT_TYPE_OTHERDESTRUCT = 11;
    public const int HP_EFFECT_TYPE_KILL = 12;
    public const int HP_EFFECT_TYPE_RELIVE_COST = 13;
    public const int HP_EFFECT_TYPE_FIX_TO_TEMP = 14;
    public const int HP_EFFECT_TYPE_TEMP_TO_FIX = 15;
    public const int HP_EFFECT_TYPE_CANNOT_KILL = 16;
    public const int HP_EFFECT_TYPE_BUFF_IMMU = 30;
    public const int HP_EFFECT_TYPE_BUFF_PARALYSIS_IMMU = 31;
    public const int HP_EFFECT_TYPE_BUFF_RESIST = 32;
    public const int HP_EFFECT_TYPE_BUFF_SUCKHP = 101;
    public const int HP_EFFECT_TYPE_BUFF_RECOVER = 102;
    public const int HP_EFFECT_TYPE_SHIELD_SUCK = 102;

    // The types and states of beads on the command board.
    public const byte BATTLE_ACTION_UNIT_NORMAL = 1, BATTLE_ACTION_UNIT_SPECIAL = 2;
    public const byte BATTLE_ACTION_UNIT_STATE_NORMAL = 1, BATTLE_ACTION_UNIT_STATE_JOINT = 2;
    public const int BATTLE_ONLEONEHERO_UNIT = 3;
    public const int BATTLE_SKILL_MAX_NUMS = 3;
    public const int BATTLE_ACTION_UNIT_USE_RESULT_NORMAL = 0;
    public const int BATTLE_ACTION_UNIT_USE_RESULT_NO_TARGET = 1;
    public const int BATTLE_ACTION_UNIT_USE_RESULT_SINGLE_WANNENG = 2;
    public const int BATTLE_ACTION_UNIT_USE_RESULT_CANNOT_CONNECT = 3;
    public const int BATTLE_ACTION_CANNOT_BREAKTHROUGH = 4;
    public const int BATTLE_INSTANCE_EXPLORE_TEAMSKILL_NUM = 3;
    public const int BATTLE_TEAM_GUIDE_FIX_UNIT_NUM = 3;

    public const int BATTLE_TEAM_SKILL_MAX_ENERGY_NUM = 18;
    public const int BATTLE_TEAM_SKILL_COST_ENERGY_NUM = 12;
    public const int BATTLE_TEAM_DEAD_ADD_ENERGY_NUM = 4;
    public const int BATTLE_BREAK_SCHEME_ADD_VALUE = 1;
    public const int BATTLE_BREAK_SCHEME_MIN_VALUE = 5;
    public const byte BATTLE_BREAK_SCHEME_MAX_VALUE = 20;

    public enum DAMAGE_FROM_TYPE
    {
        DIRECT_SELF = 1, SERISER_ATTACK = 2, REACT = 3, INHIBIT = 4, BEMOCK = 5, BEMOCK_SINGLE = 6, SERISER = 7, WANNENGSERISER = 8, HELP_ATTACK = 9,
        TEAM_SKILL = 10,
    }

    /// <summary>
    /// The types of beads that belong to no hero. WANNENG is a wildcard, which connects to any other bead. BREAKSCHEME means all beads of the board
    /// together, which start a breakthrough (an attack by the whole team).
    /// </summary>
    public enum BATTLE_UNIT_SPECIAL_TYPE { NULL = 0, WANNENG = 1, BREAKSCHEME = 2 }

    /// <summary>
    /// Selects the replacement if a tutorial battle has a fixed bead for a hero outside the team: the hero of the previous bead, another hero, or a random
    /// hero. Values below 11 are positions in the team.
    /// </summary>
    public enum BATTLE_FIX_UNIT_TYPE { SAME_LAST = 11, NOTSAME_LAST = 12, RANDOM = 13 }

    public static bool GetIsRecoverHpType(int hpchangetype) => hpchangetype is 4 or 5 or 15 or 101 or 102;

    public static bool GetIsCureHpType(int hpchangetype) => hpchangetype is 4 or 5;
}
