namespace StandIn;

/// <summary>The number of purchases of each pack in the current day, week or month, or in total.</summary>
public sealed class PacksBought : PurchaseCounts;

/// <summary>Packs that a player can buy only a limited number of times: per day, per week, per month, or in total.</summary>
public sealed class GroupPacks(Game game) : IFeature, IProductSeller
{
    public void OnLogin(Role role) => role.Send(new group_purchase_init_s2c(All(role)));

    public void NewDay(Role role) => role.Send(new group_purchase_update_s2c(All(role)));

    public bool Sells(recharge_protoItem product) => RowOf(product) is not null;

    public void Check(Role role, recharge_protoItem product) =>
        Refusal.If(PurchasesOf(role, product).Counts.GetValueOrDefault(product.chargeid) >= RowOf(product)!.limit, Refusal.SoldOut);

    public void Deliver(Role role, recharge_protoItem product)
    {
        var row = RowOf(product)!;
        PurchasesOf(role, product).Take(product.chargeid, 1, int.MaxValue);
        var goods = RewardLists.Pack(row.rewards, row.rewards_count);
        role.Receive(Mail.NoRoom, goods);
        role.Send(new group_purchase_package_update_s2c(ToWire(role, product)));
        role.Send(new group_purchase_rewards_s2c(product.chargeid, goods));
    }

    group_purchase_protoItem? RowOf(recharge_protoItem product) => game.Table<group_purchase_proto>().Find(Role.KeyOfProduct(product.chargeid));

    g_p_data[] All(Role role) => [.. role.Products.Where(Sells).Select(product => ToWire(role, product))];

    g_p_data ToWire(Role role, recharge_protoItem product) =>
        new(product.chargeid, (byte)Math.Min(byte.MaxValue, PurchasesOf(role, product).Counts.GetValueOrDefault(product.chargeid)), SecondsUntilReset(product));

    static PacksBought PurchasesOf(Role role, recharge_protoItem product) => (ChargeDefine.ChargeType)product.type switch
    {
        ChargeDefine.ChargeType.EVERYDAY => role.Today<PacksBought>(),
        ChargeDefine.ChargeType.EVERYWEEK => role.Week<PacksBought>(),
        ChargeDefine.ChargeType.EVERYMONTH => role.Month<PacksBought>(),
        _ => role.State<PacksBought>(),
    };

    /// <summary>Returns 0 if the limit is never reset.</summary>
    int SecondsUntilReset(recharge_protoItem product)
    {
        var today = game.Date.Date;
        DateTime? next = (ChargeDefine.ChargeType)product.type switch
        {
            ChargeDefine.ChargeType.EVERYDAY => today.AddDays(1),
            ChargeDefine.ChargeType.EVERYWEEK => today.AddDays(8 - game.Weekday),
            ChargeDefine.ChargeType.EVERYMONTH => new DateTime(today.Year, today.Month, 1).AddMonths(1),
            _ => null,
        };
        return next is { } time ? game.RealSecondsOf((int)(time - game.Date).TotalSeconds) : 0;
    }
}
