namespace Client;

/// <summary>Constants for comments on heroes. For scripts.</summary>
public static class EvaluateDefine
{
    public const string COMMON_PROTO_MAX_TIMES_VALUE = "1";
    public const string LIKE_SP_NAME = "dianzandamuzhi";
    public const string HATE_SP_NAME = "dianzandamuzhi1";
}

public sealed record AppraiseTimes(int protoid, int times);
