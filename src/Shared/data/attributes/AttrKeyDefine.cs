namespace Shared;

/// <summary>
/// The keys of the attributes in a <see cref="BaseData"/>, for players, heroes, creatures and models. Items have different keys. The range of a key
/// determines the type of its value in messages. The keys that begin with ATTR_SELF_ are odd numbers, and only the player's own objects have these
/// attributes.
/// </summary>
public static class AttrKeyDefine
{
    // Attributes whose values are bytes
    public const int ATTR_STATE = 1002;
    public const int ATTR_HERO_TYPE = 1004;
    public const int ATTR_TYPE = 1006;
    public const int ATTR_IS_NEW = 1008;
    public const int ATTR_IS_LOCKED = 1010;
    public const int ATTR_BREAK_TIMES = 1012;
    public const int ATTR_WEAK_TIMES = 1014;

    // Attributes whose values are 16-bit integers
    public const int ATTR_SELF_PACKAGE_EXPAND_TIMES = 2001;
    public const int ATTR_LEVEL = 2002;
    public const int ATTR_SELF_IC_PACK_EXPAND_TIMES = 2003;

    // Attributes whose values are 32-bit integers
    public const int ATTR_SELF_PACKSIZE = 3001;
    public const int ATTR_CLOTH_DISPLAYID = 3002;
    public const int ATTR_SELF_GOLD = 3003;
    public const int ATTR_ARM_DISPLAYID = 3004;
    public const int ATTR_SELF_HERO_PACKSIZE = 3005;
    public const int ATTR_PROTOID = 3006;
    public const int ATTR_SELF_PHYSICAL = 3007;
    public const int ATTR_ICON = 3008;
    public const int ATTR_SELF_INTIMACY = 3009;
    public const int ATTR_GRADE = 3010;
    public const int ATTR_SELF_ALPHA = 3011;
    public const int ATTR_ICON_FRAME = 3012;
    public const int ATTR_SELF_BETA = 3013;
    public const int ATTR_JOIN_TIME = 3014;
    public const int ATTR_SELF_GAMMA = 3015;
    public const int ATTR_ATTACK = 3016;
    public const int ATTR_SELF_ESSENCE = 3017;
    public const int ATTR_DEFENSE = 3018;
    public const int ATTR_SELF_ENERGY = 3019;
    public const int ATTR_HIT = 3020;
    public const int ATTR_SELF_EQUIP_SLOT_1 = 3021;
    public const int ATTR_DODGE = 3022;
    public const int ATTR_SELF_ELECTRO = 3023;
    public const int ATTR_CRITICAL = 3024;
    public const int ATTR_SELF_EXCITED = 3025;
    public const int ATTR_DECRITICAL = 3026;
    public const int ATTR_SELF_ACHIEVE_POINT = 3027;
    public const int ATTR_SPEED = 3028;
    public const int ATTR_SELF_GUILD_SCORE = 3029;
    public const int ATTR_CRITICAL_DAMAGE = 3030;
    public const int ATTR_SELF_HONOR = 3031;
    public const int ATTR_POWER_PERCENT = 3032;
    public const int ATTR_SELF_GOODWILL = 3033;
    public const int ATTR_DEFENSE_PERCENT = 3034;
    public const int ATTR_SELF_GROUP_POINT = 3035;
    public const int ATTR_HPMAX_PERCENT = 3036;
    public const int ATTR_SELF_HOUSE_KEEPER_ESSENCE = 3037;
    public const int ATTR_DAMAGE_ADD = 3038;
    public const int ATTR_SELF_MOVE_POINT = 3039;
    public const int ATTR_DAMAGE_REDUCE = 3040;
    public const int ATTR_SELF_COIN = 3041;
    public const int ATTR_TREAT_RECOVERY = 3042;
    public const int ATTR_SELF_EQUIP_SLOT_2 = 3043;
    public const int ATTR_TITLE = 3044;
    public const int ATTR_SELF_BAR_SCORE = 3045;
    public const int ATTR_SELF_EXPEDITION_SCORE = 3047;
    public const int ATTR_SELF_BATTERY = 3049;
    public const int ATTR_SELF_ENERGY_CORE = 3051;
    public const int ATTR_SELF_PAY_GOLD = 3053;

    // Attributes whose values are 64-bit integers
    public const int ATTR_SELF_EXP = 4001;
    public const int ATTR_HP = 4002;
    public const int ATTR_SELF_UPEXP = 4003;
    public const int ATTR_HPMAX = 4004;
    public const int ATTR_SELF_COPPER = 4005;
    public const int ATTR_FIGHTFORCE = 4006;
    /// <summary>The essence that the player has spent on raising a hero's level. Levels that the hero had at the beginning do not count.</summary>
    public const int ATTR_SELF_PAID = 4007;
    public const int ATTR_TEMP_HP = 4012;

    // Attributes whose values are strings
    public const int ATTR_NAME = 5002;
    public const int ATTR_SIGNATURE = 5004;

    // Attributes whose values are lists of 32-bit integers
    public const int ATTR_SELF_SPECIAL_EFFECTS = 9001;
    public const int ATTR_BODY_BUFFERS = 9004;

    // Attributes whose values are lists of pairs of bytes
    public const int ATTR_SELF_ABNORMALS = 20001;

    // Attributes whose values are lists of triples of 32-bit integers
    public const int ATTR_SELF_TINTS_RANGE = 26001;
    public const int ATTR_SELF_TINTS = 26003;

    // Attributes that only the client sets, and that are never sent
    public const int CLIENT_SELF_KEY_INDEX = 1000000;
    public const int ATTR_ID = 1000001;
    public const int ATTR_TEAM_INDEX = 1000002;
    public const int ATTR_LOCATION_INDEX = 1000003;
    public const int ATTR_IS_ATTACK = 1000004;
    public const int ATTR_HOSTER_ID = 1000005;
    public const int ATTR_ASSISTANT_INDEX = 1000006;

    public static readonly int[] ATTRS_EQUIP_KEYINT32 = [ATTR_ARM_DISPLAYID];

    /// <summary>32-bit attributes whose changes are recorded when a hero is updated, so that windows can show them.</summary>
    public static readonly int[] ATTRS_FLY_RECORD_KEYINT32 = [ATTR_FIGHTFORCE, ATTR_ATTACK, ATTR_DEFENSE, ATTR_CRITICAL, ATTR_HIT, ATTR_DODGE, ATTR_DECRITICAL];

    /// <summary>64-bit attributes whose changes are recorded when a hero is updated, so that windows can show them.</summary>
    public static readonly int[] ATTRS_FLY_RECORD_KEYINT64 = [ATTR_HPMAX];

    /// <summary>Attributes that are stored in thousandths and shown as percentages.</summary>
    public static readonly int[] ATTRS_PERCENT_KEYS = [ATTR_HIT, ATTR_POWER_PERCENT, ATTR_CRITICAL, ATTR_DODGE, ATTR_HPMAX_PERCENT, ATTR_DECRITICAL, ATTR_DEFENSE_PERCENT];
}
