namespace Shared;

/// <summary>Keys of rows in limit_explore_common_proto.</summary>
public static class LimitAdventureDefine
{
    public const string COMMON_FREE_CHALLENGE_TIMES = "1", COMMON_BOUGHT_ADD_COST = "2", COMMON_MAX_BOUGHT_TIMES = "3", COMMON_BUY_TIMES_BASE_COST = "4";

    public static int Value(string key) => limit_explore_common_proto.Instance.Find(key)?.value ?? 0;
}
