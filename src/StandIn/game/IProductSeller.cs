namespace StandIn;

/// <summary>A feature that sells what has a charge id. <see cref="Role.BuyProduct"/> takes the price and calls it.</summary>
public interface IProductSeller
{
    bool Sells(recharge_protoItem product);

    /// <summary>Refuses what the role may not buy now. What was paid with money has not come this way.</summary>
    void Check(Role role, recharge_protoItem product);

    /// <summary>
    /// Hands out one and tells the client, its state first. It has been paid: nothing may refuse here, so give by <see cref="Role.Receive"/>, also
    /// when the offer has ended meanwhile.
    /// </summary>
    void Deliver(Role role, recharge_protoItem product);
}

/// <summary>A feature that wants to know which packs were bought.</summary>
public interface IPurchaseListener
{
    /// <param name="gold">What it cost, or what it brought when it was paid with money.</param>
    /// <param name="product">None for a pack without a charge id.</param>
    void Count(Role role, int gold, recharge_protoItem? product);
}

// What has a charge id.
public sealed partial class Role
{
    /// <summary>Sells a product for gold, as the request of its feature asks. It is refused when it is not on sale, or too dear.</summary>
    /// <param name="seller">Whose request it is: other features' products are refused.</param>
    public void BuyProduct(int chargeid, IProductSeller? seller = null)
    {
        if (Product(chargeid) is not { marlusegoldnum: > 0 } product || seller?.Sells(product) == false) throw new Refusal(Refusal.Failed);
        SellerOf(product).Check(this, product);
        PayBoughtGold(product.marlusegoldnum);
        Deliver(product);
    }

    /// <summary>The role could buy it now, if it had the gold.</summary>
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

    /// <summary>Hands out what has been paid.</summary>
    public void Deliver(recharge_protoItem product)
    {
        SellerOf(product).Deliver(this, product);
        CountPurchase(product);
    }

    /// <summary>For whoever sells a product in a way of his own.</summary>
    public void CountPurchase(recharge_protoItem product) => CountPurchase(product.marlusegoldnum > 0 ? product.marlusegoldnum : product.getgoldnum, product);

    public void CountPurchase(int gold, recharge_protoItem? product = null)
    {
        foreach (var feature in Game.Features.OfType<IPurchaseListener>()) feature.Count(this, gold, product);
    }

    /// <summary>What a charge id stands for. The editions that sell have the same products.</summary>
    public recharge_protoItem? Product(int chargeid) => Game.Table<recharge_proto>().Find(KeyOfProduct(chargeid));

    /// <summary>All that has a charge id, in the order of the table.</summary>
    public IEnumerable<recharge_protoItem> Products => Game.Table<recharge_proto>()._table.Where(static row => row.id == KeyOfProduct(row.chargeid));

    /// <summary>The id of a product's row in any table of products.</summary>
    public static string KeyOfProduct(int chargeid) => $"{(int)PlatformChannelType.Test}_{chargeid}";

    IProductSeller SellerOf(recharge_protoItem product) => Game.Features.OfType<IProductSeller>().FirstOrDefault(seller => seller.Sells(product)) ?? throw new Refusal(Refusal.NotThere);
}
