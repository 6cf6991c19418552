namespace StandIn;

/// <summary>The main shop. Some goods are only on sale for three days a week, and a rare item every second week.</summary>
public sealed class Mall(Game game) : IFeature, ISeasonalEvent
{
    [SavedAs("GoodsOfDay")]
    public sealed class DailyGoods : PurchaseCounts;
    [SavedAs("GoodsOfWeek")]
    public sealed class WeeklyGoods : PurchaseCounts;
    [SavedAs("GoodsOfMonth")]
    public sealed class MonthlyGoods : PurchaseCounts;
    [SavedAs("GoodsOfSale")]
    public sealed class SaleGoods : PurchaseCounts;
    public sealed class RareGoods : PurchaseCounts;
    [SavedAs("GoodsWithoutEnd")]
    public sealed class PermanentGoods : PurchaseCounts;

    /// <summary>The IDs of the first and the last rare item in mall_proto.</summary>
    const int FirstRareItem = 4, LastRareItem = 10;

    public Season Season => EventCalendar.Fair;

    public void Register(Routes on) => on.Msg<mall_buy_c2s>(Buy);

    public void OnLogin(Role role) => role.Send(new mall_init_s2c(Offers(role)));

    /// <summary>Sends all goods again, since some of yesterday's may no longer be on sale.</summary>
    public void NewDay(Role role) => role.Send(new mall_reinit_s2c(Offers(role)));

    public void Begin(Role role) =>
        role.Send(new mall_add_goods_s2c([.. Rows.Where(static row => IsEventItem(row) && !IsRare(row)).Select(row => Offer(role, row))]));

    /// <summary>Returns nothing, since the shop has no rewards to claim: purchases are delivered immediately.</summary>
    public UnclaimedRewards Unclaimed(Role role) => UnclaimedRewards.Nothing;

    public void End(Role role) => role.Send(new mall_delete_goods_s2c([.. Rows.Where(row => !IsOnSale(row)).Select(static row => row.Number)]));

    List<mall_protoItem> Rows => game.Table<mall_proto>()._table;

    static bool IsEventItem(mall_protoItem row) => row.isActivityGood == 1;
    static bool IsRare(mall_protoItem row) => IsEventItem(row) && row.Number is >= FirstRareItem and <= LastRareItem;

    Season SeasonOf(mall_protoItem row) => IsRare(row) ? EventCalendar.RareItemWeeks : Season;
    bool IsOnSale(mall_protoItem row) => !IsEventItem(row) || (IsRare(row) ? row == CurrentRareItem : Season.At(game).State == Season.Running);

    /// <summary>Null if no rare item is on sale.</summary>
    internal mall_protoItem? CurrentRareItem =>
        EventCalendar.RareItemWeeks.At(game) is { State: Season.Running, Number: var time } && Rows.Where(IsRare).ToArray() is { Length: > 0 } all ? all[time % all.Length] : null;

    mall_goods[] Offers(Role role) => [.. Rows.Where(IsOnSale).Select(row => Offer(role, row))];

    mall_goods Offer(Role role, mall_protoItem row) =>
        new(row.Number, StockOf(role, row).Counts.GetValueOrDefault(row.Number), IsEventItem(row) ? SeasonOf(row).At(game).Left : 0);

    PurchaseCounts StockOf(Role role, mall_protoItem row) => (MallLimitType)row.limitType switch
    {
        MallLimitType.DAY => role.Today<DailyGoods>(),
        MallLimitType.WEAK => role.Week<WeeklyGoods>(),
        MallLimitType.MONTH => role.Month<MonthlyGoods>(),
        MallLimitType.ACTIVE when IsRare(row) => role.During<RareGoods>(EventCalendar.RareItemWeeks),
        MallLimitType.ACTIVE => role.During<SaleGoods>(Season),
        _ => role.State<PermanentGoods>(),
    };

    void Buy(Role role, mall_buy_c2s ask)
    {
        var row = game.Table<mall_proto>().GetOrRefuse(ask.goods_id);
        Refusal.If(!IsOnSale(row), Refusal.SoldOut);
        var price = IsEventItem(row) ? row.activityPrice : row.price;
        var bought = role.Buy(StockOf(role, row), ask.goods_id, ask.count, row.limitNum, new rw(row.priceType, price, 0), new rw(row.protoId, row.itemNum, 0));
        role.Send(new mall_update_goods_s2c(Offer(role, row)));
        role.Send(new mall_buy_success_s2c(ask.goods_id, [bought]));
    }
}
