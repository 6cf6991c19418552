namespace Client;

/// <summary>Whose goods a shop sells.</summary>
public enum MallType { Mall = 0, HONOR = 1, Guild = 2, Group = 3, Friend = 4, Expedition = 5, FoodShop = 6, Flexible = 7 }

// What stands on the shelves of each kind of shop.
public sealed partial class MallManager
{
    /// <param name="Function">Opens the shop; 0 is always open.</param>
    sealed record Shelf(int Currency, int Function, Func<IEnumerable<MallVo>> Goods);

    readonly Dictionary<MallType, Shelf> shelves = [];

    /// <summary>A mode puts its goods on sale.</summary>
    /// <param name="function">The function with which the shop opens; 0 for none.</param>
    /// <param name="goods">Makes them anew each time, so that locks and limits are those of the moment.</param>
    /// <param name="news">What tells that goods, their limits or what has been bought have changed. Open shops then count anew.</param>
    public void SetShelf(MallType kind, int currency, int function, Func<IEnumerable<MallVo>> goods, params Event[] news)
    {
        shelves[kind] = new Shelf(currency, function, goods);
        Subscriptions.Add(static () => Event.MALL_UPDATE.Publish(), news);
    }

    public List<MallVo> getAllMallData(MallType kind) => shelves.TryGetValue(kind, out var shelf) ? [.. shelf.Goods()] : [];

    public void SortMallData(List<MallVo> list) => list.Sort(static (a, b) => a.p_id.CompareTo(b.p_id));

    /// <summary>What the goods of a kind of shop cost.</summary>
    public int getMallType(MallType kind) => shelves.GetValueOrDefault(kind)?.Currency ?? ResourceTypeDefine.GOLD;

    /// <summary>Names a kind of shop.</summary>
    public string getMallTabStr(int type) => Text($"MALLPANEL_TAB_{type}");

    /// <summary>Whether a kind of shop has opened.</summary>
    public bool testIsopen(int type) => shelves.GetValueOrDefault((MallType)type) is not { Function: > 0 and var function } || FunctionOpenManager.Instance.getFuncIsopen(function);
}
