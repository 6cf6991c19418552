namespace Shared;

/// <summary>The IDs of the rows of <see cref="wish_pool_common_proto"/>.</summary>
public static class WishPoolDefine
{
    public const string MAX_TIMES_IN_OTHER_KEY = "1", WISHPOOL_COST_TYPE_KEY = "2", WISHPOOL_COST_VALUE_IN_OTHER_KEY = "3";

    public static int Value(string key) => wish_pool_common_proto.Instance.Find(key)!.value;
}
