namespace Shared;

public static class SkillDefine
{
    // Values of the column "type" in active_skill_proto
    public const int SKILL_TYPE_SKILL = 1;
    public const int SKILL_TYPE_BUFFSKILL = 2;
    public const int SKILL_TYPE_CURESKILL = 3;

    // Values of the column "cost_magic": the number of beads that a skill costs
    public const int SKILL_TYPE_NORMAL = 1;
    public const int SKILL_TYPE_SECOND = 2;
    public const int SKILL_TYPE_THIRD = 3;

    // Values of the column "effect_type"
    public const int SKILL_EFFECT_TYPE_DEBUFF = 1;
    public const int SKILL_EFFECT_TYPE_BUFF = 2;

    // Values of the column "choose_type"
    public const int SKILL_EFFECT_CHOOSE_TYPE_NORMAL = 1;
    public const int SKILL_EFFECT_CHOOSE_TYPE_RANDOM = 2;
    public const int SKILL_EFFECT_CHOOSE_TYPE_RANDOM_FIX = 3;

    // Values of the column "target_priority"
    public const int SKILL_TARGET_TYPE_RANDOM = 1;
    public const int SKILL_TARGET_TYPE_HPMAX = 2;
    public const int SKILL_TARGET_TYPE_HPMIN = 3;
    public const int SKILL_TARGET_TYPE_LOCATION = 4;
    public const int SKILL_TARGET_TYPE_NORMAL = 5;
    public const int SKILL_TARGET_TYPE_DEFENCEMAX = 6;
    public const int SKILL_TARGET_TYPE_DEFENCEMIN = 7;
    public const int SKILL_TARGET_TYPE_ATTACKMAX = 8;
    public const int SKILL_TARGET_TYPE_ATTACKMIN = 9;
    public const int SKILL_TARGET_TYPE_HPPERCENT_RANDOM = 10;
    public const int SKILL_TARGET_TYPE_LOCATIONMIN = 11;
    public const int SKILL_TARGET_TYPE_LOCATIONMAX = 12;
    public const int SKILL_TARGET_TYPE_HP_PERCENT_MIN = 13;
    public const int SKILL_TARGET_TYPE_HP_PERCENT_MAX = 14;

    // Values of the column "target_effect_num"
    public const int SKILL_TARGET_EFFECT_TYPE_ALL = 0;
    public const int SKILL_TARGET_EFFECT_TYPE_ONE = 1;
    public const int SKILL_TARGET_EFFECT_TYPE_RANDOMINDEX = 100;

    // Values of the column "type" of active_skill_choose_proto
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_TYPE = 1;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_POSITION_TYPE = 4;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_EXCEPT_BUFF_TYPE = 5;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_HP_PERCENT_TYPE = 6;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_BUFFLEVEL_TYPE = 8;

    // Values of the column "args" of active_skill_choose_proto
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_SELF = 1;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_ENEMY = 2;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_ALL = 3;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_MYSELF = 4;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_SELF_EXCEPT_MYSELF = 5;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_POSITION_SAMESELF = 1;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_HP_PERCENT_UNMORE = 1;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_BUFFLEVEL_UNMORE = 1;
    public const int SKILL_TARGET_EFFECT_EFFECTIVE_CD_UNLEFF = 1;

    // The number of projectiles for each hit of a skill: none, one, one per target, or one per team (column "vitro_type")
    public const int SKILL_VITRO_TYPE_NULL = 0;
    public const int SKILL_VITRO_TYPE_SINGLE = 1;
    public const int SKILL_VITRO_TYPE_MULTIPLE = 2;
    public const int SKILL_VITRO_TYPE_TEAM_SINGLE = 3;

    // Values of the column "shake_type"
    public const int SKILL_SHAKE_SCREEN_TYPE_NULL = 0;
    public const int SKILL_SHAKE_SCREEN_TYPE_CRT = 1;
    public const int SKILL_SHAKE_SCREEN_TYPE_SHAKE = 2;
    public const int SKILL_SHAKE_SCREEN_TYPE_HIT_SHAKE = 3;

    // Values of the column "pause_type"
    public const int SKILL_PAUSE_TYPE_NULL = 0;
    public const int SKILL_PAUSE_TYPE_CRT = 1;
    public const int SKILL_PAUSE_TYPE_PAUSE = 2;
    public const int SKILL_PAUSE_TYPE_HIT_PAUSE = 3;

    public const int SKILL_SLOW_TYPE_CRT = 0;
    public const int SKILL_SLOW_TYPE_HIT = 1;

    // Values of the column "needmove"
    public const int SKILL_MOVE_TYPE_MOVE = 1;

    // Values of the column "effecttype"
    public const int DEACTIVE_SKILL_TYPE_BATTLE = 2;
    public const int DEACTIVE_SKILL_TYPE_BATTLE_AURA = 3;
    public const int DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA = 4;
    public const int DEACTIVE_SKILL_TYPE_BATTLE_AURA_WITHOUT_CLEAR = 5;

    // The number of beads that are needed for a hero's strongest skill. Additional beads make this skill more powerful
    public const int SKILL_MAX_UNITS = 3;
}
