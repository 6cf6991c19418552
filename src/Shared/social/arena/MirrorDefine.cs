namespace Shared;

/// <summary>The reason why the server sends a list of rivals.</summary>
public enum MirrorListOpenType { FIRST_OPEN = 1, GRADE_UP = 2, OTHER = 3 }

/// <summary>IDs of rows in mirror_common_proto, the table of the arena's settings.</summary>
public static class MirrorDefine
{
    public const string COMMON_FIGHT_TOTAL_TIMES_KEY = "3";
    /// <summary>The ID of the row that contains the number of arena fights that a player receives each day.</summary>
    public const string COMMON_CROSS_ADD_TIMES_KEY = "7";
    /// <summary>The ID of the row that contains the maximum number of arena fights that a player can save up.</summary>
    public const string COMMON_MAX_CHALLENGE_TIMES_KEY = "8";
    /// <summary>
    /// The ID of the row that contains the round from which all damage increases. The next constant is the ID of the row that contains the increase
    /// per round, in thousandths of the normal damage.
    /// </summary>
    public const string COMMON_DAMAGE_CHANGE_ROUND_KEY = "10";
    public const string COMMON_DAMAGE_CHANGE_ADD_KEY = "11";
}
