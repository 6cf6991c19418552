namespace Client;

/// <summary>Why a list of rivals comes.</summary>
public enum MirrorListOpenType { FIRST_OPEN = 1, GRADE_UP = 2, OTHER = 3 }

/// <summary>Rows of mirror_common_proto.</summary>
public static class MirrorDefine
{
    public const string COMMON_FIGHT_TOTAL_TIMES_KEY = "3";
    /// <summary>Fights that a new day adds.</summary>
    public const string COMMON_CROSS_ADD_TIMES_KEY = "7";
    /// <summary>As far as it fills them up.</summary>
    public const string COMMON_MAX_CHALLENGE_TIMES_KEY = "8";
    /// <summary>The first round in which all damage grows, and by how many thousandths in each.</summary>
    public const string COMMON_DAMAGE_CHANGE_ROUND_KEY = "10";
    public const string COMMON_DAMAGE_CHANGE_ADD_KEY = "11";
}
