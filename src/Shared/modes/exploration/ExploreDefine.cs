namespace Shared;

/// <summary>Exploration constants that the server, the tables and the windows all use.</summary>
public static class ExploreDefine
{
    // The types of sites on the map. The events that happen at sites have different numbers: see EnterSiteActionType.
    public const byte EXPLORE_SITE_START = 1;
    /// <summary>The site that leads to the next floor.</summary>
    public const byte EXPLORE_SITE_TRANSPORT = 2;
    public const byte EXPLORE_SITE_COLLECT = 3;
    public const byte EXPLORE_SITE_MONSTER = 4;
    public const byte EXPLORE_SITE_ELITE = 5;
    public const byte EXPLORE_SITE_BOSS = 6;
    public const byte EXPLORE_SITE_CAMP = 7;
    public const byte EXPLORE_SITE_RAND = 8;

    /// <summary>The ID of a route is the ID of its first site multiplied by this number, plus the ID of its second site.</summary>
    public const int EXPLORE_LINE_TO_SITE_RULE = 1000;
    /// <summary>The number of sites in each row of the map. Sites are numbered from 1, row by row.</summary>
    public const int SITES_IN_ROW = 16;

    // The keys of rows in explore_common_proto.
    /// <summary>The key of a row. Its value is the health of a revived hero, in thousandths of the maximum.</summary>
    public const string EXPLORE_COMMON_RELIVE_HP_PERCENT = "1";
    public const string EXPLORE_COMMON_CURE_RECOVER_PRECENT = "2";
    /// <summary>The key of a row. Its value is the stamina that is refunded if the player gives up before the first step.</summary>
    public const string EXPLORE_COMMON_BACK_SITE_COST_PHY = "5";
    public const string EXPLORE_COMMON_RECHALLENGE_COST = "6";
    /// <summary>The key of the row in explore_common_proto that defines how often remedies can be used at a camp.</summary>
    public const string EXPLORE_COMMON_SUPPLY_MAX_TIMES = "7";
    /// <summary>
    /// The key of a row in explore_common_proto. Its value is the highest remaining health with which a win counts as narrow, in thousandths of the
    /// team's maximum health.
    /// </summary>
    public const string EXPLORE_COMMON_JUST_PASS_KEY = "8";
    /// <summary>
    /// The key of the row in explore_common_proto that contains the ID of the item for sweeping levels. Sweeping a level means repeating it without
    /// playing.
    /// </summary>
    public const string EXPLORE_COMMON_SWEEP_COST_KEY = "10";

    public const int EXPLORE_MIN_PREPARE_NUM = 4;

    /// <summary>Whether a team has more than nine tenths of its health. Such a team does not need to rest at a camp.</summary>
    public static bool IsRested(long health, long max) => health * 10 > max * 9;

    /// <summary>The events that can happen when the team reaches a site.</summary>
    public enum EnterSiteActionType { TRANSPORT = 1, COLLECT = 2, EXPLORE_BATTLE = 3, CAMP = 4, MARKET = 5, FAVOR = 6, GAME = 7 }

    /// <summary>The ways in which the marker moves to the team's new site: walking, a leap, or a change of floor.</summary>
    public enum EnterSiteCurUpdateType { ACTIVE_UPDATE = 1, PROP_UPDATE = 2, TRANSPORT_UPDATE = 3 }

    public enum EXPLORE_CHAPTER_DIFFICULTY { NORMAL = 1, DIFFICULITY = 2, END = 3 }

    public enum EXPLORE_CHAPTER_OPEN_TAG { UNOPEN = 0, OPEN = 1 }

    public enum EXPLORE_CHAPTER_LOCK_STATU { OPEN = 1, LOCK_BY_TASK = 2, LOCK_BY_LEVEL = 3, LOCK_BY_UNOPEN = 4 }

    public enum EXPLORE_CHAPTER_PASSREEARD_RECV_TAG { UNRECV = 0, RECV = 1 }

    public enum EXPLORE_CHAPTER_PASSREEARD_RECV_STATU { HADGOT = 1, CANGET = 2, CANNOTGET = 3 }

    public enum HERO_MOOD_STATU { BAD = 1, NORMAL = 2, GOOD = 3, LUCK = 4 }

    public enum EXPLORE_STUFF_ACTION_TYPE { SINGLE = 1, CHOOSE = 2 }

    /// <summary>
    /// The places to which the buttons in the result window lead. Most of them are places where the player can strengthen the team.
    /// </summary>
    public enum EXPLORE_ENHANCE_TYPE { NULL = 0, LEVEL_UP = 1, GRADE_UP = 2, DRAW = 3, EQUIP_MAKE = 4, EQUIP_LEVEL_UP = 5, RETRY = 6, GO_ON = 7 }

    public enum CHALLENGE_BIG_TYPE { NORMAL = 1, LIMIT_TIME = 2, LIMIT_NOT_ALWAYS_SHOW = 3 }

    public enum CHALLENGE_TYPE { SALLY = 1, ADVENTURE = 2, MIRROR = 3, GROUP = 4, EXPEDITION = 6, FLEXIBLE = 7, LIMIT = 8 }
}
