namespace StandIn;

/// <summary>A feature that sells products from the table recharge_proto.</summary>
public interface IProductSeller
{
    bool Sells(recharge_protoItem product);

    /// <summary>Refuses products that the role cannot buy now. Not called for purchases with real money.</summary>
    void Check(Role role, recharge_protoItem product);

    /// <summary>
    /// Gives the product to the role. Must notify the client of the new state before it sends anything else. The product is already paid for, so this
    /// method must not refuse it, even if the offer has ended. Use <see cref="Role.Receive"/> for items.
    /// </summary>
    void Deliver(Role role, recharge_protoItem product);
}

/// <summary>A feature that is notified when a player buys a pack, for example to reward players for their total spending.</summary>
public interface IPurchaseListener
{
    /// <param name="gold">The price in gold, or the gold that was included in a purchase for real money.</param>
    /// <param name="product">Null if the pack has no row in recharge_proto.</param>
    void Count(Role role, int gold, recharge_protoItem? product);
}

public sealed partial class Role
{
    /// <summary>Sells a product for gold. Refuses if the product is not on sale, or if the role has too little gold.</summary>
    /// <param name="seller">If given, only products of this feature are sold.</param>
    public void BuyProduct(int chargeid, IProductSeller? seller = null)
    {
        if (Product(chargeid) is not { marlusegoldnum: > 0 } product || seller?.Sells(product) == false) throw new Refusal(Refusal.Failed);
        SellerOf(product).Check(this, product);
        PayBoughtGold(product.marlusegoldnum);
        Deliver(product);
    }

    /// <summary>Whether the role could buy the product now if it had enough gold.</summary>
    public bool IsOnSale(recharge_protoItem product)
    {
        try
        {
            SellerOf(product).Check(this, product);
            return true;
        }
        catch (Refusal)
        {
            return false;
        }
    }

    public void Deliver(recharge_protoItem product)
    {
        SellerOf(product).Deliver(this, product);
        CountPurchase(product);
    }

    /// <summary>
    /// Notifies all features that count purchases. <see cref="Deliver"/> already does this, so only call it for products that were sold in another
    /// way.
    /// </summary>
    public void CountPurchase(recharge_protoItem product) => CountPurchase(product.marlusegoldnum > 0 ? product.marlusegoldnum : product.getgoldnum, product);

    public void CountPurchase(int gold, recharge_protoItem? product = null)
    {
        foreach (var feature in Game.Features.OfType<IPurchaseListener>()) feature.Count(this, gold, product);
    }

    /// <summary>
    /// Returns the product with this charge ID, or null if there is none. Reads the rows of the test edition, since all editions have the same
    /// products.
    /// </summary>
    public recharge_protoItem? Product(int chargeid) => Game.Table<recharge_proto>().Find(KeyOfProduct(chargeid));

    public IEnumerable<recharge_protoItem> Products => Game.Table<recharge_proto>()._table.Where(static row => row.id == KeyOfProduct(row.chargeid));

    public static string KeyOfProduct(int chargeid) => $"{(int)PlatformChannelType.Test}_{chargeid}";

    IProductSeller SellerOf(recharge_protoItem product) =>
        Game.Features.OfType<IProductSeller>().FirstOrDefault(seller => seller.Sells(product)) ?? throw new Refusal(Refusal.NotFound);
}
