namespace StandIn.Tests;

/// <summary>
/// Calculates the value of items and resources in gold. For an item, this is the price in the main shop. If that shop does not sell the item, it is
/// the pedlar's price, or else the price in the guild's or the expedition's shop, where one unit of the shop's currency counts as one gold.
/// </summary>
sealed class Prices
{
    const int ShardOffset = 200_000;

    /// <summary>The values, in gold, of resources for which the game's exchange rate is not a good measure.</summary>
    static readonly Dictionary<int, double> resourceValues = new()
    {
        [ResourceTypeDefine.EXPRES] = 0, [ResourceTypeDefine.ENERGY] = 0.05, [ResourceTypeDefine.ACHIEVEPOINT] = 0, [ResourceTypeDefine.FRIEND_POINT] = 0.6, [ResourceTypeDefine.LINKAGE_SCORE] = 0,
        [ResourceTypeDefine.DROP_TYPE_COIN] = 0.25, [ResourceTypeDefine.DROP_TYPE_BATTERY] = 0.5, [ResourceTypeDefine.DROP_TYPE_ENERGY_CORE] = 10,
        [ResourceTypeDefine.FLEXIBLE_POINT] = 0, [ResourceTypeDefine.LIMIT_SCORE_SCORE] = 0,
    };

    readonly Dictionary<int, double> shopPrices = [];
    readonly Game game;

    public Prices(Game game)
    {
        this.game = game;
        foreach (var row in game.Table<mall_proto>()._table.Where(static row => row.priceType == ResourceTypeDefine.GOLD))
            AddPrice(row.protoId, row.itemNum, row.price);
        foreach (var row in game.Table<rand_mall_proto>()._table.Where(static row => row.cost_type == ResourceTypeDefine.GOLD))
            AddPrice(row.protoId, row.count, row.cost_value);
        foreach (var row in game.Table<guild_mall_proto>()._table.Where(static row => row.pricetype == ResourceTypeDefine.GUILD_SCORE))
            AddPrice(row.mallid, row.mallnum, row.pricecount);
        foreach (var row in game.Table<expedition_mall_proto>()._table) AddPrice(row.mallid, row.mallnum, row.pricecount);
    }

    void AddPrice(int thing, int count, int price) => shopPrices.TryAdd(thing, (double)price / count);

    public double Of(int thing) =>
        thing <= RoleKey.LastResource ? resourceValues.TryGetValue(thing, out var worth) ? worth : 1.0 / ExchangeRates.Of(thing, 1).count
        : thing > ShardOffset && game.Table<servant_hero_proto>().FindById(thing - ShardOffset) is { } hero ? hero.star switch { >= 5 => 50, 4 => 15, 3 => 5, _ => 2 }
        : shopPrices.TryGetValue(thing, out var price) ? price : EstimateValue(game.Table<item_proto>().FindById(thing), thing);

    /// <summary>Estimates the value of items that no shop sells: speed-ups by the gold that they save, and the rest by their use.</summary>
    static double EstimateValue(item_protoItem? row, int thing) => thing switch
    {
        > 1000 and < 1030 => row!.use_param[0].list[0] / 100.0,
        > 2000 and < 2100 => 20,
        > 4000 and < 4100 => 10,
        > 5000 and < 5100 => 2,
        > 6000 and < 6300 => row!.price_type[0].list[1] / 4.0,
        > 13000 and < 14000 => 20,
        _ => 0,
    };
}
