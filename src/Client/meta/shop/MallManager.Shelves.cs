namespace Client;

/// <summary>The shops: the main one and those of the game modes.</summary>
public enum MallType { Mall = 0, HONOR = 1, Guild = 2, Group = 3, Friend = 4, Expedition = 5, FoodShop = 6, Flexible = 7 }

// The goods of each shop.
public sealed partial class MallManager
{
    /// <param name="Function">The function that unlocks the shop. 0 if it is always open.</param>
    sealed record Shelf(int Currency, int Function, Func<IEnumerable<MallVo>> Goods);

    readonly Dictionary<MallType, Shelf> shelves = [];

    /// <summary>Registers the shop of a game mode.</summary>
    /// <param name="function">The function that unlocks the shop. 0 if it is always open.</param>
    /// <param name="goods">Creates the items each time, so that their locks and limits are up to date.</param>
    /// <param name="news">The events after which open shops update their items.</param>
    public void RegisterShop(MallType kind, int currency, int function, Func<IEnumerable<MallVo>> goods, params Event[] news)
    {
        shelves[kind] = new Shelf(currency, function, goods);
        Subscriptions.Add(static () => Event.MALL_UPDATE.Publish(), news);
    }

    public List<MallVo> getAllMallData(MallType kind) => shelves.TryGetValue(kind, out var shelf) ? [.. shelf.Goods()] : [];

    public void SortMallData(List<MallVo> list) => list.Sort(static (a, b) => a.p_id.CompareTo(b.p_id));

    /// <summary>Returns the currency of a shop.</summary>
    public int getMallType(MallType kind) => shelves.GetValueOrDefault(kind)?.Currency ?? ResourceTypeDefine.GOLD;

    /// <summary>Returns the name of a shop.</summary>
    public string getMallTabStr(int type) => Text($"MALLPANEL_TAB_{type}");

    public bool testIsopen(int type) => shelves.GetValueOrDefault((MallType)type) is not { Function: > 0 and var function } || FunctionOpenManager.Instance.getFuncIsopen(function);
}
