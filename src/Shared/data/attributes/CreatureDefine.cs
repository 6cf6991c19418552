namespace Shared;

/// <summary>Constants that models and battles share: types of creatures, names of nodes and shaders, and measurements.</summary>
public static class CreatureDefine
{
    public const int HEROTYPE_HERO = 2;
    public const int HEROTYPE_TMP = 3;
    public const int HEROTYPE_ASSIST = 4;

    public const byte TYPE_MONSTER = 1;
    public const byte TYPE_ELITE = 2;
    public const byte TYPE_BOSS = 3;
    /// <summary>The type of a player's hero.</summary>
    public const byte TYPE_PLAYER = 11;

    public const int SHOW_EFFECT_TYPE_NORMAL = 1;
    public const int SHOW_EFFECT_TYPE_ALWAYS = 2;

    /// <summary>The movement speed, in thousandths of a tile per second.</summary>
    public const int MOVE_SPEED_SEC_MM = 6000;
    public const float ROTATE_SPEED = 0.72f;

    public const int ATTRTYPE_POWER = 1;
    public const int ATTRTYPE_TECHNIQUE = 2;
    public const int ATTRTYPE_STRATE = 3;

    public const string HEAD_POS_NAME = "HeadPos";
    public const string BILLBOARD_POS_NAME = "BillBoardPos";
    public const string BONE_ROOT_NAME = "Bip001";
    public const string BONE_CAMERA_NAME = "CameraPos";
    public const string BONE_SPINE_NAME = "Bip001 Spine1";
    public const string DMG_POS_NAME = "DmgPos";
    public const string SHADOW_NAME = "shadow";
    public const string DYNAMIC_CAMERA_NAME = "cameraPos";
    public const string RIDE_ROOT_NAME = "guadian";
    public const string BONE_BUILDING_ANIM_POS = "animPos_{0}";

    // The names of bones that react to touches
    public const string BONE_SPINE_TOUCH_NAME = "Bip001 Spine";
    public const string BONE_HEAD_TOUCH_NAME = "Bip001 Head";
    public const string BONE_LEFTLEG_TOUCH_NAME = "Bip001 L Thigh";
    public const string BONE_RIGHTLEG_TOUCH_NAME = "Bip001 R Thigh";

    public const string SHADER_CHARACTER_COMMON_NAME = "Wox/character/common";
    public const string SHADER_CHARACTER_COMMON_NAME2 = "Wox/character/character";
    public const string SHADER_CHARACTER_SELF_SHADOW = "Wox/character/character_selfshadow";
    public const string SHADER_CHARACTER_NO_SHADOW = "Wox/character/character_noshadow";
    public const string SHADER_NOSHADOW_ENDFIX = "_noshadow";
    public const string SHADER_SELFSHADOW_ENDFIX = "_selfshadow";
    public const string SHADER_CHARACTER_DEAD_NAME = "Wox/character/fade";
    public const string SHADER_CHARACTER_HURT_NAME = "Wox/character/hurt";
    public const string SHADER_CHARACTER_OUTLINE_NAME = "Wox/character/out_line";
    public const string SHADER_CHARACTER_GHOST_NAME = "Wox/character/character_ghost";

    /// <summary>The additional height of markers above a character's head, in tiles.</summary>
    public const float CREATURE_HEAD_POSY_ADD = 0.4f;
    public const float CREATURE_STANDARD_HIGHT = 2.0f;
    public const float CREATURE_EFFECT_SCALE_HIGHT_RATE = 1.0f;
}
