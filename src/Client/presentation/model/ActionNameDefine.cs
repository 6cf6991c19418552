namespace Client;

/// <summary>Names of model actions, and of the files that contain their animation states.</summary>
public static class ActionNameDefine
{
    public const string ACTION_CONTROLLER_BATTLE = "battle.controller";
    public const string ACTION_CONTROLLER_NORMAL = "normal.controller";
    public const string ACTION_CONTROLLER_CAMP = "camp.controller";

    public const string ACTION_DISPLAY_IDLE = "idle_normal";
    public const string ACTION_SHOW = "show";
    public const string ACTION_WEAPON_ON = "weapon_on";
    public const string ACTION_WEAPON_OFF = "weapon_off";
    public const string ACTION_DISPLAY_TOUCH_CHEST = "tap_chest_1";
    public const string ACTION_DISPLAY_TOUCH_HEAD = "tap_head_1";
    public const string ACTION_DISPLAY_TOUCH_LEGS = "tap_legs_1";

    public const string ACTION_BORN = "born";
    public const string ACTION_IDLE = "idle_battle";
    public const string ACTION_READY = "ready";
    public const string ACTION_MOVE = "run";
    public const string ACTION_HURT_NORMAL = "hurt";
    public const string ACTION_DEAD = "dead";
    public const string ACTION_WIN = "win";
    public const string ACTION_FORWARD = "forward";
    public const string ACTION_BACKWARD = "backward";
    /// <summary>The prefix of skill actions. The number of the skill follows.</summary>
    public const string ACTION_SKILL_INDEX = "skill_";
    public const string ACTION_SKILL_NORMAL = "skill_1";
    public const string ACTION_SKILL_EX_BEGIN = "ex_begin";
    public const string ACTION_SKILL_EX_FINISH = "ex_finish";
    public const string ACTION_SKILL_EX = "skill_ex";
    public const string ACTION_BOSS_WIN = "skill_1";
    public const string ACTION_ASSISTANT_ATTACK_1 = "attack1_m";
    public const string ACTION_ASSISTANT_ATTACK_2 = "attack2_m";

    public const string ACTION_ZOMBIE_ATTACK = "attack";
    public const string ACTION_ZOMBIE_IDLE = "idle";
    public const string ACTION_ZOMBIE_WALK = "walk";
    public const string ACTION_ZOMBIE_WEAK = "weak";
    public const string ACTION_ITEM_PLAY = "play";

    /// <summary>The animator condition that is set while the model rides a mount.</summary>
    public const string RIDE_LAYER_PLAY_CONDITION = "Playride";

    /// <summary>
    /// If a buff changes a fighter's animations during one of these actions, the action restarts immediately with the new animation.
    /// </summary>
    public static readonly string[] ACTION_CHANGE_IMMEDIATE = [ACTION_DISPLAY_IDLE, ACTION_IDLE, ACTION_MOVE];

    /// <summary>Actions that a mount plays together with its rider.</summary>
    public static readonly string[] ACTION_DEFINE_RIDE_PLAY_ACTIONS =
        [ACTION_DISPLAY_IDLE, ACTION_BORN, ACTION_IDLE, ACTION_MOVE, ACTION_HURT_NORMAL, ACTION_DEAD, ACTION_WIN];
}
