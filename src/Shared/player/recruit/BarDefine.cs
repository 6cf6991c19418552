namespace Shared;

/// <summary>IDs of rows in bar_common_proto, and values that are used in the tavern's messages.</summary>
public static class BarDefine
{
    public const string COMMON_DRAW_PROPS_KEY = "1";
    public const string COMMON_DRAW_ONE_COST_KEY = "2";
    public const string COMMON_DRAW_FIVE_COST_KEY = "3";
    public const string COMMON_DRAW_NORMAL_KEY = "4";
    public const string COMMON_DRAW_LIMIT_KEY = "5";
    public const string COMMON_3STAR_LIMIT_KEY = "9";
    public const string COMMON_4STAR_LIMIT_KEY = "10";
    public const string COMMON_5STAR_LIMIT_KEY = "11";

    public enum BarEnhanceTag : byte { UNENHANCE = 0, ENHANCE = 1 }

    public enum BarDrawTimesType : byte { ONE = 1, TEN = 10 }

    /// <summary>The way in which the player received a new hero.</summary>
    public enum BarDrawFromType : byte { BARDRAW = 1, EXPLORE_PASS = 2, OTHER_REWARD = 3, HEROCHIPS = 4 }

    public enum BarDrawScoreActTag : byte { UNINACT = 0, INACT = 1, PREACT = 2 }

    public enum BarDrawContTag : byte { UNCONT = 0, CONT = 1 }
}
