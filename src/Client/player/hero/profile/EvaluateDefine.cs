namespace Client;

/// <summary>Names around the comments on heroes, for scripts.</summary>
public static class EvaluateDefine
{
    public const string COMMON_PROTO_MAX_TIMES_VALUE = "1";
    public const string LIKE_SP_NAME = "dianzandamuzhi";
    public const string HATE_SP_NAME = "dianzandamuzhi1";
}

/// <summary>How often the player has commented on a kind of hero.</summary>
public sealed record AppraiseTimes(int protoid, int times);
