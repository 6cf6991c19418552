namespace StandIn;

/// <summary>Handles purchases of all products. Also delivers the packs of gold, which can only be bought with real money.</summary>
public sealed class Purchases : IFeature, IProductSeller
{
    public sealed class GoldPacks : PurchaseCounts;

    public void Register(Routes on)
    {
        on.Msg<group_purchase_buy_c2s>(static (role, ask) => role.BuyProduct(ask.chargeid));
        on.Msg<charge_recharge_wnd_c2s>((role, _) => role.Send(new charge_recharge_wnd_s2c(ProductsOnSale(role))));
    }

    public bool Sells(recharge_protoItem product) => IsOfType(product, ChargeDefine.ChargeType.NORMAL);

    /// <summary>Refuses payment in gold, since these products are packs of gold.</summary>
    public void Check(Role role, recharge_protoItem product) => throw new Refusal(Refusal.Failed);

    public void Deliver(Role role, recharge_protoItem product)
    {
        // Omits the bonus gold if the player has already bought this pack as often as allowed. This can happen if two payments arrive at the same
        // time.
        var extra = IsLimitReached(role, product) ? 0 : product.givegoldnum;
        role.State<GoldPacks>().Take(product.chargeid, 1, int.MaxValue);
        role.Give(ResourceTypeDefine.GOLD, product.getgoldnum + extra);
        if (product.limit > 0) role.Send(new charge_recharge_wnd_update_s2c(ProductsOnSale(role)));
    }

    /// <summary>
    /// Returns the products in the gold shop. Once the player has bought a pack as often as allowed, the next pack takes its place.
    /// </summary>
    int[] ProductsOnSale(Role role)
    {
        recharge_protoItem[] products = [.. role.Products];
        var successors = products.Select(static row => row.nextId).ToHashSet();
        return
        [
            .. products.Where(row => Sells(row) && !successors.Contains(row.chargeid)).Select(row => row.nextId > 0 && IsLimitReached(role, row) ? row.nextId : row.chargeid),
            .. products.Where(static row => IsOfType(row, ChargeDefine.ChargeType.MONTH)).Select(static row => row.chargeid),
        ];
    }

    static bool IsLimitReached(Role role, recharge_protoItem product) =>
        product.limit > 0 && role.State<GoldPacks>().Counts.GetValueOrDefault(product.chargeid) >= product.limit;

    static bool IsOfType(recharge_protoItem product, ChargeDefine.ChargeType kind) => product.type == (int)kind;
}
