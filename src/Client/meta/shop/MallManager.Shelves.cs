namespace Client;

/// <summary>Whose goods a shop sells.</summary>
public enum MallType { Mall = 0, HONOR = 1, Guild = 2, Group = 3, Friend = 4, Expedition = 5, FoodShop = 6, Flexible = 7 }

// What stands on the shelves of each kind of shop.
public sealed partial class MallManager
{
    /// <summary>What tells that goods, their limits or what has been bought have changed.</summary>
    public static readonly EventCenterType[] Changes =
    [
        EventCenterType.MALL_UPDATE, EventCenterType.MIRROR_MALL_BOUGHE_UPDATE, EventCenterType.MIRROR_MALL_REFRESH_ALL,
        EventCenterType.GUILD_MALL_BOUGHE_UPDATE, EventCenterType.GUILD_MALL_REFRESH_ALL, EventCenterType.GROUP_MALL_UPDATE,
        EventCenterType.SNACK_BYSUC, EventCenterType.SNACK_OTHER_UPDATE, EventCenterType.EXPEDITION_SHOP_UPDATE,
        EventCenterType.FLEXIBLE_SHOPCHANGE, EventCenterType.FLEXIBLE_BOUGHT,
    ];

    readonly Dictionary<MallType, Func<IEnumerable<MallVo>>> shelves = [];

    /// <summary>A mode puts its goods on sale.</summary>
    /// <param name="goods">Makes them anew each time, so that locks and limits are those of the moment.</param>
    public void SetShelf(MallType kind, Func<IEnumerable<MallVo>> goods) => shelves[kind] = goods;

    public List<MallVo> getAllMallData(MallType kind) => shelves.TryGetValue(kind, out var goods) ? [.. goods()] : [];

    public void SortMallData(List<MallVo> list) => list.Sort(static (a, b) => a.p_id.CompareTo(b.p_id));

    /// <summary>What the goods of a kind of shop cost.</summary>
    public int getMallType(MallType kind) => kind switch
    {
        MallType.HONOR => ResourceTypeDefine.HONOR,
        MallType.Guild => ResourceTypeDefine.GUILD_SCORE,
        MallType.Group => ResourceTypeDefine.GROUP_POINT,
        MallType.Friend => ResourceTypeDefine.FRIEND_POINT,
        MallType.Expedition => ResourceTypeDefine.EXPEDITION_SCORE,
        MallType.FoodShop => ResourceTypeDefine.DROP_TYPE_COIN,
        MallType.Flexible => ResourceTypeDefine.FLEXIBLE_SCORE,
        _ => ResourceTypeDefine.GOLD,
    };

    /// <summary>Names a kind of shop.</summary>
    public string getMallTabStr(int type) => Text($"MALLPANEL_TAB_{type}");

    /// <summary>Whether a kind of shop has opened.</summary>
    public bool testIsopen(int type) => (MallType)type switch
    {
        MallType.HONOR => IsOpen(FunctionOpenDefine.FUNC_MIRROR),
        MallType.Guild => IsOpen(FunctionOpenDefine.FUNC_GUILD),
        MallType.Group => IsOpen(FunctionOpenDefine.FUNC_GROUP_CHALLENGE),
        MallType.Expedition => IsOpen(FunctionOpenDefine.FUNC_EXPEDITION),
        _ => true,
    };

    static bool IsOpen(int function) => FunctionOpenManager.Instance.getFuncIsopen(function);
}
