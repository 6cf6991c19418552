namespace StandIn;

/// <summary>The number of purchases of each item in the expedition's shop: one class for daily limits, one for weekly limits.</summary>
public sealed class DailyTrailGoods : PurchaseCounts;

public sealed class WeeklyTrailGoods : PurchaseCounts;

public sealed class TrailShop(Game game) : IFeature
{
    const int DailyLimitType = 1;

    public void Register(Routes on) => on.Msg<expedition_mall_buy_c2s>(Sell);

    /// <summary>
    /// Makes the client forget the purchases of past days and weeks. Only purchases in the current day or week still count towards the limits.
    /// </summary>
    public void NewDay(Role role)
    {
        var bought = Bought(role).Select(static sold => sold.id).ToHashSet();
        role.Send(new expedition_mall_clear_s2c([.. game.Table<expedition_mall_proto>()._table.Select(static row => row.Number).Where(id => !bought.Contains(id))]));
    }

    public static expedition_mall_bought[] Bought(Role role) =>
        [.. role.Today<DailyTrailGoods>().Counts.Concat(role.Week<WeeklyTrailGoods>().Counts).Select(static sold => new expedition_mall_bought(sold.Key, sold.Value))];

    void Sell(Role role, expedition_mall_buy_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_EXPEDITION);
        var row = game.Table<expedition_mall_proto>().GetOrRefuse(ask.id);
        Refusal.If(row.difficulty > role.State<ExpeditionRecord>().MaxDifficulty, Refusal.TooEarly);
        PurchaseCounts stock = row.limittype == DailyLimitType ? role.Today<DailyTrailGoods>() : role.Week<WeeklyTrailGoods>();
        var goods = role.Buy(stock, ask.id, ask.count, row.limitcount, new rw(ResourceTypeDefine.EXPEDITION_SCORE, row.pricecount, 0), new rw(row.mallid, row.mallnum, 0));
        var bought = new expedition_mall_bought(ask.id, stock.Counts[ask.id]);
        role.Send(stock.Counts[ask.id] == ask.count ? new expedition_mall_add_bought_s2c(bought) : new expedition_mall_update_bought_s2c(bought));
        role.Send(new expedition_mall_buy_success_s2c([goods]));
    }
}
