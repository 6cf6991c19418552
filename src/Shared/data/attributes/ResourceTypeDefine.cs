namespace Shared;

/// <summary>
/// The player's resources, such as gold. They are stored as attributes of the player, but displayed and awarded like items. Their IDs are lower than
/// those of items.
/// </summary>
public static partial class ResourceTypeDefine
{
    public const int EXPRES = 1;
    public const int GOLD = 2;
    public const int PHYSICAL = 3;
    public const int ALPHA = 4;
    public const int BETA = 5;
    public const int GAMMA = 6;
    public const int ESSENCE = 7;
    public const int ENERGY = 8;
    public const int ELECTOR = 9;
    public const int ACHIEVEPOINT = 10;
    public const int GUILD_SCORE = 11;
    public const int HONOR = 12;
    public const int FRIEND_POINT = 13;
    public const int GROUP_POINT = 14;
    public const int LINKAGE_SCORE = 15;
    public const int DROP_TYPE_HOUSE_KEEPER_ESSENCE = 16;
    public const int MOVE_POINT = 17;
    public const int DROP_TYPE_COIN = 18;
    public const int DROP_TYPE_BAR_SCORE = 19;
    public const int EXPEDITION_SCORE = 20;
    public const int DROP_TYPE_BATTERY = 21;
    public const int DROP_TYPE_ENERGY_CORE = 22;
    public const int FLEXIBLE_POINT = 23;
    public const int FLEXIBLE_SCORE = 24;
    public const int LIMIT_SCORE_SCORE = 25;
    public const int MAXVALUE = 40;
    public const int HERO_PACKET_CAPACITY_RES_ID = 51;

    public const int MAXPHYVALUE = 150;

    // The IDs of items that are displayed like resources
    public const int ITEM_PROTO_ID_STONE = 310001;
    public const int ITEM_PROTO_ID_STEEL = 310002;
    public const int ITEM_PROTO_ID_NANO = 310003;
    public const int ITEM_SNACKUP = 310004;
    public const int ITEM_PROTO_ID_COST = 40000;
    public const int ITEM_PROTO_ID_UPDATESPECIAL = 600001;
    public const int ITEM_PROTO_ID_FOURSTARTUP = 600002;
    public const int ITEM_PROTO_ID_FIVESTARTUP = 600003;
    public const int ITEM_PROTO_ID_EXPLORE = 600004;
    public const int ITEM_PROTO_ID_SPECIALUP = 600006;
    public const int ITEM_PROTO_ID_AMULETREFORMID = 600007;

    public const string HERO_PACKET_CAPACITY_RES_ICON = "biaootilan_rongliangicon";
    public const string FLEXIBLE_POINT_STR = "wp_142";
    public const string FLEXIBLE_SCORE_STR = "jifen";
    public const string ITEM_PROTO_ID_STONE_RES_ICON = "shiliao";
    public const string ITEM_PROTO_ID_STEEL_RES_ICON = "gangcai";
    public const string ITEM_PROTO_ID_NANO_RES_ICON = "nanicailiao";
    public const string ITEM_SNACKUP_ICON = "shangdianEXP";
    public const string ITEM_PROTO_ID_COST_RES_ICON = "ranseji";
    public const string ITEM_PROTO_ID_UPDATESPECIAL_ICON = "chongzhi";
    public const string ITEM_PROTO_ID_FOURSTARTUP_ICON = "dangan_1";
    public const string ITEM_PROTO_ID_FIVESTARTUP_ICON = "dangan_2";
    public const string ITEM_PROTO_ID_SPECIALUP_ICON = "wp_129";
    public const string ITEM_PROTO_ID_AMULETREFORM_ICON = "qor_gaizao";

    public static readonly Dictionary<int, string> ITEM_TO_RES_ICON = new()
    {
        [HERO_PACKET_CAPACITY_RES_ID] = HERO_PACKET_CAPACITY_RES_ICON,
        [ITEM_PROTO_ID_STEEL] = ITEM_PROTO_ID_STEEL_RES_ICON,
        [ITEM_PROTO_ID_NANO] = ITEM_PROTO_ID_NANO_RES_ICON,
        [ITEM_PROTO_ID_STONE] = ITEM_PROTO_ID_STONE_RES_ICON,
        [ITEM_PROTO_ID_COST] = ITEM_PROTO_ID_COST_RES_ICON,
        [ITEM_PROTO_ID_UPDATESPECIAL] = ITEM_PROTO_ID_UPDATESPECIAL_ICON,
        [ITEM_PROTO_ID_FIVESTARTUP] = ITEM_PROTO_ID_FIVESTARTUP_ICON,
        [ITEM_PROTO_ID_FOURSTARTUP] = ITEM_PROTO_ID_FOURSTARTUP_ICON,
        [ITEM_SNACKUP] = ITEM_SNACKUP_ICON,
        [ITEM_PROTO_ID_AMULETREFORMID] = ITEM_PROTO_ID_AMULETREFORM_ICON,
        [FLEXIBLE_POINT] = FLEXIBLE_POINT_STR,
        [FLEXIBLE_SCORE] = FLEXIBLE_SCORE_STR,
    };

    public const int MONEY_NOT_ENOUGH = 10032;
    public const int GOLD_NOT_ENOUGH = 10034;
    public const int PHYSICAL_NOT_ENOUGH = 10036;
    public const int BAG_NOT_ENOUGH = 10062;
    public const int LESS_CHARGE_GOLD = 10075;
    /// <summary>The error code for "not enough of a resource" is this number plus the resource's ID.</summary>
    public const int SOME_NOT_ENOUGH = 200;
    /// <summary>The error code for "not enough of an item" is this number plus the item's ID.</summary>
    public const int ITEM_NOT_ENOUGH = 1_000_000;

    public static readonly int[] ITEM_NOT_ENOUGH_IDS = [];
    public static readonly int[] RES_TYPE_ARR = [];

    /// <summary>Returns the key of the player's attribute for a resource, or 0 if there is none.</summary>
    public static int getTabType(int resId) => resId switch
    {
        EXPRES => AttrKeyDefine.ATTR_SELF_EXP,
        GOLD => AttrKeyDefine.ATTR_SELF_GOLD,
        PHYSICAL => AttrKeyDefine.ATTR_SELF_PHYSICAL,
        ALPHA => AttrKeyDefine.ATTR_SELF_ALPHA,
        BETA => AttrKeyDefine.ATTR_SELF_BETA,
        GAMMA => AttrKeyDefine.ATTR_SELF_GAMMA,
        ESSENCE => AttrKeyDefine.ATTR_SELF_ESSENCE,
        ENERGY => AttrKeyDefine.ATTR_SELF_ENERGY,
        ELECTOR => AttrKeyDefine.ATTR_SELF_ELECTRO,
        ACHIEVEPOINT => AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT,
        GUILD_SCORE => AttrKeyDefine.ATTR_SELF_GUILD_SCORE,
        HONOR => AttrKeyDefine.ATTR_SELF_HONOR,
        FRIEND_POINT => AttrKeyDefine.ATTR_SELF_GOODWILL,
        GROUP_POINT => AttrKeyDefine.ATTR_SELF_GROUP_POINT,
        DROP_TYPE_HOUSE_KEEPER_ESSENCE => AttrKeyDefine.ATTR_SELF_HOUSE_KEEPER_ESSENCE,
        MOVE_POINT => AttrKeyDefine.ATTR_SELF_MOVE_POINT,
        DROP_TYPE_COIN => AttrKeyDefine.ATTR_SELF_COIN,
        DROP_TYPE_BAR_SCORE => AttrKeyDefine.ATTR_SELF_BAR_SCORE,
        EXPEDITION_SCORE => AttrKeyDefine.ATTR_SELF_EXPEDITION_SCORE,
        DROP_TYPE_BATTERY => AttrKeyDefine.ATTR_SELF_BATTERY,
        DROP_TYPE_ENERGY_CORE => AttrKeyDefine.ATTR_SELF_ENERGY_CORE,
        HERO_PACKET_CAPACITY_RES_ID => AttrKeyDefine.ATTR_SELF_HERO_PACKSIZE,
        _ => 0,
    };
}
