namespace StandIn;

public sealed class EventDungeonShop(Game game) : IFeature
{
    const int DailyLimitType = 1;

    public sealed class MarketDayGoods : PurchaseCounts;
    public sealed class MarketGoods : PurchaseCounts;

    public void Register(Routes on) => on.Msg<flexible_ins_buy_c2s>((role, ask) =>
    {
        SeasonalEvents.RequireJoined(role, game.Get<NightMarket>());
        var row = game.Table<flexible_ins_mall_proto>().GetOrRefuse(ask.id);
        var stock = PurchasesOf(role, row);
        var bought = role.Buy(stock, ask.id, ask.count, row.limitnum, new rw(ResourceTypeDefine.FLEXIBLE_SCORE, row.pricenum, 0), new rw(row.mallid, row.mallnum, 0));
        role.Send(new flexible_ins_update_bought_s2c(new flexible_ins_mall_bought(ask.id, stock.Counts[ask.id])));
        role.Send(new flexible_ins_buy_success_s2c(ask.id, [bought]));
    });

    public void NewDay(Role role)
    {
        if (SeasonalEvents.HasJoined(role, game.Get<NightMarket>()))
            role.Send(new flexible_ins_mall_clear_day_limit_s2c([.. game.Table<flexible_ins_mall_proto>()._table.Where(static row => row.limittype == DailyLimitType)
                .Select(static row => row.Number)]));
    }

    static PurchaseCounts PurchasesOf(Role role, flexible_ins_mall_protoItem row) =>
        row.limittype == DailyLimitType ? role.Today<MarketDayGoods>() : role.During<MarketGoods>(EventCalendar.EventDungeon);

    internal static flexible_ins_mall_bought[] Bought(Role role) =>
        [.. ((PurchaseCounts[])[role.Today<MarketDayGoods>(), role.During<MarketGoods>(EventCalendar.EventDungeon)]).SelectMany(static stock => stock.Counts)
            .Select(static sold => new flexible_ins_mall_bought(sold.Key, sold.Value))];
}
