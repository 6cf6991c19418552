namespace Shared;

public static class ItemDefine
{
    public enum ItemType
    {
        COST = 0,
        /// <summary>A robot, which is a hero's equipment.</summary>
        EQUIP = 1,
        QUEST = 2,
        /// <summary>A card that can be turned into a hero.</summary>
        HERO = 3,
        HERO_CHIP = 4,
        EXPLORE_STUFF = 5,
        /// <summary>A chip for robots.</summary>
        ITEM_CLASS_IC = 6,
        TITLE = 7,
        FRAME = 8,
        FOOD = 10,
        CHOOSEBOX = 11,
        AMULET = 12,
        RECRUIT = 15,
        /// <summary>A resource that is displayed like an item.</summary>
        RES = 999,
    }

    public enum Item_Cost_DetailType
    {
        SUPPLY = 1,
        Gift = 3,
        Seed = 7,
    }

    public enum Item_FoodType
    {
        CORY = 1,
        FRUIT = 2,
        PREY = 3,
    }

    public enum ItemQuility
    {
        WHITE = 1,
        GREEN = 2,
        BLUE = 3,
        PURPLE = 4,
        GOLD = 5,
        ORANGE = 6,
    }

    public enum ItemTabIndex
    {
        HERO = 0,
        DUST = 1,
        EQUIP = 2,
        HERO_CHIP = 3,
        GEMSTONE = 888,
        TREASURE = 999,
    }

    // The first and the last slot of each range of slots
    public const int EQUIP_SLOT_INDEX = 1, EQUIP_SLOT_ENDEX = 4000; // Items that heroes are wearing
    public const int PACKAGE_SLOT_INDEX = 4001, PACKAGE_SLOT_ENDEX = 6000; // The bag
    public const int IC_SLOT_INDEX = 6001, IC_SLOT_ENDEX = 8000; // Robots' chips
    public const int CHIP_STRT_INDEX = 8001, CHIP_END_INDEX = 9000; // Heroes' shards (items of the type HERO_CHIP)
    public const int AMULET_SLOT_INDEX = 9001, AMULET_SLOT_ENDEX = 9100;

    public const string ITEMQUALITYKUANG_1 = "jiqirenkuang_1";
    public const string ITEMQUALITYKUANG_2 = "jiqirenkuang_1";
    public const string ITEMQUALITYKUANG_3 = "jiqirenkuang_2";
    public const string ITEMQUALITYKUANG_4 = "jiqirenkuang_3";
    public const string ITEMQUALITYKUANG_5 = "jiqirenkuang_4";
    public const string ITEMQUALITYKUANG_6 = "jiqirenkuang_5";
    public const string ITEMSOUL_KUANG = "putonglinghun_kuang";

    /// <summary>Returns the name of the frame's sprite for an item of the given quality.</summary>
    public static string getQualityKuang(int tabIndex) => tabIndex switch
    {
        3 => ITEMQUALITYKUANG_3,
        4 => ITEMQUALITYKUANG_4,
        5 => ITEMQUALITYKUANG_5,
        6 => ITEMQUALITYKUANG_6,
        _ => ITEMQUALITYKUANG_1,
    };
}
