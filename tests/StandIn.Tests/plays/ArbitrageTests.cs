namespace StandIn.Tests;

/// <summary>Checks that players cannot make a profit by buying in one shop and selling in another.</summary>
public sealed class ArbitrageTests : RoleFixture
{
    readonly record struct Trade(int From, int To, double Rate, string Description);

    [Fact]
    public void No_chain_of_trades_makes_a_profit()
    {
        Trade[] trades = WithRole(static role => TradesOf(role.Game).ToArray());
        // For each resource, calculates how much of everything else one unit can buy in up to six trades. If one unit can be turned into more than
        // one unit of the same resource, the trades make a profit.
        foreach (var start in trades.Select(static trade => trade.From).Where(static thing => thing <= RoleKey.LastResource).Distinct())
        {
            Dictionary<int, (double Count, string Way)> best = new() { [start] = (1, "") };
            for (var step = 0; step < 6; step++)
            {
                foreach (var trade in trades)
                {
                    if (!best.TryGetValue(trade.From, out var here) || here.Count * trade.Rate <= best.GetValueOrDefault(trade.To).Count * 1.000001) continue;
                    best[trade.To] = (here.Count * trade.Rate, $"{here.Way}; {trade.Description}");
                    Assert.True(trade.To != start, $"trades turn one unit of resource {start} into {here.Count * trade.Rate}{best[trade.To].Way}");
                }
            }
        }
    }

    /// <summary>
    /// Players can buy the steps that a guard duty costs, and guard all plots of their guild several times a day. Each chest may therefore be worth only
    /// a few times the price of its steps, even in a large guild.
    /// </summary>
    [Fact]
    public void Guard_duties_for_bought_steps_make_no_large_profit()
    {
        const int prosperity = 1000, inspirations = 1, maxProfitFactor = 4;
        var (chest, steps) = WithRole(static role =>
        {
            var (game, prices) = (role.Game, new Prices(role.Game));
            var finds = game.Table<guild_territory_output_proto>()._table.Sum(row =>
            {
                var (count, percent) = GuardRules.Find(static (type, _) => type == GuildTerritoryDefine.GuildTerritoryBonusType_InSpire ? inspirations : 0, prosperity, row.Number, row.count, row.rate);
                return prices.Of(row.Number) * count * percent / 100;
            });
            var amount = (double)role.CommonSetting(CommonValueDefine.COMMON_BUYMOVEPOINT);
            var price = game.Table<move_point_mall_proto>()._table.Select(row => row.price / amount)
                .Concat(game.Table<resource_supply_proto>()._table.Where(static row => row.type == ResourceTypeDefine.MOVE_POINT).Select(static row => (double)row.price / row.count)).Min();
            return (finds, price * GuildChecks.Setting(game, GuildTerritoryDefine.COMMON_ROLE_GUARD_COST));
        });
        Assert.True(chest <= maxProfitFactor * steps, $"steps for {steps:0} gold bring finds worth {chest:0}");
    }

    static IEnumerable<Trade> TradesOf(Game game)
    {
        foreach (var row in game.Table<mall_proto>()._table)
        {
            yield return Buy(row.priceType, row.price, row.protoId, row.itemNum);
            if (row.isActivityGood == 1) yield return Buy(row.priceType, row.activityPrice, row.protoId, row.itemNum);
        }
        foreach (var row in game.Table<resource_supply_proto>()._table) yield return Buy(ResourceTypeDefine.GOLD, row.price, row.type, row.count);
        foreach (var row in game.Table<snack_proto>()._table) yield return Buy(ResourceTypeDefine.DROP_TYPE_COIN, row.pricecount, row.mallid, row.mallnum);
        foreach (var row in game.Table<guild_mall_proto>()._table) yield return Buy(row.pricetype, row.pricecount, row.mallid, row.mallnum);
        foreach (var row in game.Table<group_challenge_mall_proto>()._table) yield return Buy(row.pricetype, row.pricecount, row.mallid, row.mallnum);
        foreach (var row in game.Table<mirror_mall_proto>()._table) yield return Buy(ResourceTypeDefine.HONOR, row.cost_num, row.goodId, row.good_count);
        foreach (var row in game.Table<expedition_mall_proto>()._table)
            yield return Buy(ResourceTypeDefine.EXPEDITION_SCORE, row.pricecount, row.mallid, row.mallnum);
        foreach (var row in game.Table<item_proto>()._table)
        {
            foreach (var price in row.price_type) yield return new(row.Number, price.list[0], price.list[1], $"sell {row.id}");
            if (row is { iscanuse: 1, type: (int)ItemDefine.ItemType.COST } or { type: (int)ItemDefine.ItemType.CHOOSEBOX })
                foreach (var gain in row.use_param.Where(static gain => gain.list.Count > 1))
                    yield return new(row.Number, gain.list[0], gain.list[1], $"open {row.id}");
        }
    }

    static Trade Buy(int price, int count, int thing, int number) =>
        new(price, thing, number / (double)Math.Max(1, count), $"buy {number} of {thing} for {count} of {price}");
}
