using static Shared.BuildingDefine.BuildingEffectType;
using static Shared.BuildingDefine.BuildingType;

namespace Shared;

/// <summary>Constants and enums for the town's buildings. Building types that need no code of their own are not listed.</summary>
public static class BuildingDefine
{
    // IDs of rows in building_common_proto, the table of general settings for buildings.
    public const string BUILDING_COST_GOLD_BY_LEFTIME_KEY = "1";
    public const string TREAT_COST_GOLD_BY_LIMITE_KEY = "2";
    public const string BUILDING_GRID_RIM_KEY = "3";
    public const string BUILDING_REMOVE_COS_GOLD_BY_LEFTIME_KEY = "7";
    public const string BUILDING_BUILDITEM_ID = "12";
    public const string BUILDING_ROBOTITEM_ID = "14";
    public const string BUILDING_REPAIRITEM_ID = "16";
    public const string BUILDING_RES_TOTALTIME_KEY = "26";
    public const string BUILDING_REPAIR_A_KEY = "27";
    public const string BUILDING_REPAIR_COST_1_KEY = "28";
    public const string BUILDING_REPAIR_X_KEY = "29";
    public const string BUILDING_REPAIR_B_KEY = "30";
    public const string BUILDING_REPAIR_COST_2_KEY = "31";
    public const string BUILDING_REPAIR_Y_KEY = "32";
    public const string BUILDING_REPAIR_C_KEY = "33";
    public const string BUILDING_REPAIR_COST_3_KEY = "34";
    public const string BUILDING_REPAIR_Z_KEY = "35";
    public const string BUILDING_REPAIR_D_KEY = "36";

    public const int BUILDING_ADDITION_EFFECTIVE = 1000;

    /// <summary>Returns the item IDs of the three sizes of an hourglass. Hourglasses are items that shorten waiting times.</summary>
    public static IEnumerable<int> HourglassesFrom(int smallest) => Enumerable.Range(smallest, 3);

    // The types of areas in the town where the player can lay floors.
    public const int BUILDING_FLOOR_AREA_1 = 1;
    public const int BUILDING_FLOOR_AREA_2 = 2;

    public enum BuildingType
    {
        MAIN_BASE = 101, TRAINING = 103, FACTORY = 104, TREATMENT = 105, MIRROR = 107, BARGE = 109, FOUNTAIN = 201, ROADBLOCK = 404, POOL = 701,
        ELECTRICITY_PRODUCT = 801, TRAIN_PRODUCT = 802, ALPHA_PRODUCT = 803, BATA_PRODUCT = 804, GAMMA_PRODUCT = 805,
        FARM = 901, SNACKBAR = 1101, WISHPOOL = 1201, FALLMAN = 1301, FLAPPYBIRD = 1302,
    }

    /// <summary>The category of a building type, as stored in its table row.</summary>
    public enum BuildingMainOwnType
    {
        FIXED = 1, SPE_FUNC = 2, COM_FUNC = 3, COM_DEFENSE = 4, COM_ADORNMENT = 5, OBSTACLE = 6, POOL = 7, RES = 8, CROP = 9, FRUIT_TREE = 10, GAME_MACHINE = 13,
    }

    /// <summary>The tab in which the building window offers a building.</summary>
    public enum BuildingShowType { FUNC = 1, DEFENSE = 2, ADORNMENT = 3, FLOOR = 4 }

    public enum BuildingEditorModel { NORMAL_BUILDING = 1, DEFENSE_BUILDING = 2, ADORNMENT_BUILDING = 3, FLOOR = 4, REMOVE = 5, CLEANUP = 6 }

    /// <summary>The work for which a building's timer is running. UPGRADING includes the first construction.</summary>
    public enum BuildingCountTimeType { NULL = 0, UPGRADING = 1, REMOVING = 2, REPAIRING = 3 }

    public enum MapGridValidType { UNVALID = 0, VALID = 1 }
    public enum BuildingConstructType { UN_IMMEDIATE = 0, IMMEDIATE = 1 }
    public enum BuildingIsOpen { UNOPEN = 0, OPEN = 1 }

    /// <summary>The direction that a building faces. RIGHT is the original direction, and each further value is a quarter turn.</summary>
    public enum BuildingDirection { RIGHT = 1, UP = 2, LEFT = 3, DOWND = 4 }

    public enum BuildingBatchBuild { CAN_NOT_BATCH = 0, CAN_BATCH = 1 }
    public enum BuildingCanBuild { CANNOTBUILD = 0, CANBUILD = 1 }
    public enum BuildingCanRotation { CAN_NOT_ROTATION = 0, CAN_ROTATION = 1 }
    public enum BuildingCanDoAction { CANNOT = 0, CAN = 1 }
    public enum BuildingStockUpdateType { AUTO = 1, COLLECT = 2 }

    /// <summary>The reason why a building disappears. With REINIT, no effect is played.</summary>
    public enum BuildingRemoveType { REINIT = 0, REMOVE = 1, CLEANUP = 2, ZOMBIE_DESTROY = 3 }

    public enum BuildingActType { Christmas = 1, CashTree = 2 }

    public enum BuildingEffectType
    {
        LEVEL = -1,
        EFFICIENCY = 0,
        /// <summary>The maximum number of heroes who can guard the building.</summary>
        ZHUZHA_LIMIT = 1,
        DURABLE = 2,
        ELECTRICITY_LIMIT = 3,
        ELECTRICITY_OUTPUT = 4,
        /// <summary>The maximum Essence that can be stored.</summary>
        TRAIN_LIMIT = 5,
        TRAIN_OUTPUT = 6,
        TREATMENT_LIMIT = 7,
        TREATMENT_SPEED = 8,
        EQUIP_LIMIT = 9,
        EQUIP_SPEED = 10,
        /// <summary>The maximum Stamina that can be stored.</summary>
        FUEL_LIMIT = 11,
        /// <summary>The number of obstacles that can be cleared at the same time.</summary>
        REMOVE_CAR_NUM = 12,
        FUEL_OUTPUT = 13,
        COLLECT_CAR_NUM = 14,
        COLLECT_SPEED = 15,
        SALLY_LIMIT = 16,
        /// <summary>The maximum level of heroes.</summary>
        TRAIN_MAXLEVEL = 17,
        ELECTRI_BUILDING_MAX = 18,
        TRAIN_BUILDING_MAX = 19,
        ABG_RES_BUILDING_MAX = 20,
        A_RES_LIMIT = 21,
        A_RES_OUTPUT = 22,
        B_RES_LIMIT = 23,
        B_RES_OUTPUT = 24,
        G_RES_LIMIT = 25,
        G_RES_OUTPUT = 26,
        /// <summary>The number of additional slots for heroes.</summary>
        HERO_PACKAGE_EXPAND = 27,
    }

    /// <summary>Whether only heroes on guard increase an effect, and not the tiles around the building.</summary>
    public static bool GetIsOnlyEfficiencyByGarrison(int effecttype) => effecttype == (int)DURABLE;

    public static bool GetIsNeedShowLevel(int buildingtype) =>
        building_proto.Instance.FindById(buildingtype) is { } row && building_main_type_proto.Instance.FindById(row.own_type) is { show_level: 1 };

    /// <summary>Whether a building loses the effect while it is broken.</summary>
    public static bool GetIsNeedShowFault(int effecttype) =>
        (BuildingEffectType)effecttype is EFFICIENCY or DURABLE or ELECTRICITY_OUTPUT or TRAIN_OUTPUT or EQUIP_SPEED or FUEL_OUTPUT or COLLECT_SPEED;

    /// <summary>Returns the building effect that produces a resource.</summary>
    public static int GetEffectOutputFormResType(int restype) => (int)(restype switch
    {
        ResourceTypeDefine.PHYSICAL => FUEL_OUTPUT,
        ResourceTypeDefine.ALPHA => A_RES_OUTPUT,
        ResourceTypeDefine.BETA => B_RES_OUTPUT,
        ResourceTypeDefine.GAMMA => G_RES_OUTPUT,
        ResourceTypeDefine.ESSENCE => TRAIN_OUTPUT,
        _ => ELECTRICITY_OUTPUT,
    });

    /// <summary>Returns the building effect that limits how much of a resource can be stored.</summary>
    public static int GetEffectLimitTypeFormResType(int restype) => (int)(restype switch
    {
        ResourceTypeDefine.PHYSICAL => FUEL_LIMIT,
        ResourceTypeDefine.ALPHA => A_RES_LIMIT,
        ResourceTypeDefine.BETA => B_RES_LIMIT,
        ResourceTypeDefine.GAMMA => G_RES_LIMIT,
        ResourceTypeDefine.ESSENCE => TRAIN_LIMIT,
        _ => ELECTRICITY_LIMIT,
    });

    /// <summary>Returns the building effect that limits how many resource buildings of a type the player can have.</summary>
    public static int GetEffectBuildingMaxFormBuildingType(int buildingtype) => (int)((BuildingType)buildingtype switch
    {
        ELECTRICITY_PRODUCT => ELECTRI_BUILDING_MAX,
        TRAIN_PRODUCT => TRAIN_BUILDING_MAX,
        _ => ABG_RES_BUILDING_MAX,
    });

    /// <summary>Returns the type of the building whose level limits the number of resource buildings of the given type.</summary>
    public static int GetEffectBuildingDependBuildingType(int buildingtype) => (int)((BuildingType)buildingtype switch
    {
        TRAIN_PRODUCT => TRAINING,
        ALPHA_PRODUCT or BATA_PRODUCT or GAMMA_PRODUCT => FACTORY,
        _ => MAIN_BASE,
    });

    public static int GetBuildingResTypeFormBuildingType(int buildingtype) => (BuildingType)buildingtype switch
    {
        TRAIN_PRODUCT => ResourceTypeDefine.ESSENCE,
        ALPHA_PRODUCT => ResourceTypeDefine.ALPHA,
        BATA_PRODUCT => ResourceTypeDefine.BETA,
        GAMMA_PRODUCT => ResourceTypeDefine.GAMMA,
        _ => ResourceTypeDefine.ELECTOR,
    };
}
