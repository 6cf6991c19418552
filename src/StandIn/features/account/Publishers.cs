namespace StandIn;

/// <summary>
/// Handles web requests from the editions of the game that publishers distribute: accounts, orders, purchase checks and registration for push
/// messages.
/// </summary>
public sealed class Publishers(Game game) : IFeature
{
    const int MaxNameLength = 128;

    Secrets Secrets => game.Store.Get<Secrets>(Secrets.Name);
    HashSet<string> Purchases => game.Store.Get<PurchaseBook>(PurchaseBook.Name).UsedReceipts;

    public void Register(Routes on)
    {
        on.Web("/api/channel/ucenter/login", LogIn);
        on.Web("/api/luvia/order/getid", _ => new { result = "ok", orderid = Secrets.NewId() });
        on.Web("/", CheckPurchase);
        on.Web("/record", ask => IsSignedByStore(ask, "serverid", "account", "roleid", "chargeid", "productid", "platform", "type", "time")
            ? new { result = "ok", contents = Secrets.NewId() } : RefusedResponse);
        on.Web("/submit", ask => IsSignedByStore(ask, "orderid", "pf_orderid", "type") ? OkResponse : RefusedResponse);
        on.Web("/record-update", ask => IsSignedByStore(ask, "orderid", "op", "pf_orderid", "type", "time") ? OkResponse : RefusedResponse);
        on.Web("/push/regist/index", ask => IsSigned(ask, '@', Secrets.WebSignSalt, "account", "token", "type", "time") ? "ok" : null);
    }

    static object OkResponse => new { result = "ok" };
    static object RefusedResponse => new { result = "refused" };

    /// <summary>
    /// Returns the ID of the game account that belongs to a device or to a publisher's account. Creates the game account at the first login.
    /// </summary>
    object LogIn(WebRequest ask)
    {
        var name = ask["username"];
        if (name.Length is 0 or > MaxNameLength || !IsSigned(ask, '@', Secrets.AccountSalt, "username", "type")) return RefusedResponse;
        // The colon keeps these keys apart from the names that players choose, which cannot contain a colon.
        var key = $"{ask["type"]}:{name}";
        if (game.Registry.Accounts.TryGetValue(key, out var known)) return new { result = "ok", content = known };
        var uid = game.Registry.Accounts[key] = game.NewAccount(Secrets.NewId()).Uid;
        return new { result = "ok", content = uid };
    }

    /// <summary>
    /// Delivers the product of a valid receipt. Each receipt counts only once, although the store sends it again until it gets a response.
    /// </summary>
    object CheckPurchase(WebRequest ask)
    {
        if (!IsSignedByStore(ask, "package_name", "time", "type") || Receipt.Read(ask["string"], Secrets) is not { } receipt || !game.Registry.Roles.ContainsValue(receipt.Role))
            return RefusedResponse;
        var role = game.Role(receipt.Role);
        if (role.Product(receipt.ChargeId) is not { } product || receipt.Product != LaunchConfiguration.ProductOf(product.store_id)) return RefusedResponse;
        var before = role[RoleKey.Gold];
        if (Purchases.Add(receipt.Number)) role.Deliver(product);
        var gold = role[RoleKey.Gold] - before;
        // Counts only gold that was paid for, without the bonus.
        role.ChangeBoughtGold(product.getgoldnum > 0 ? Math.Min(gold, product.getgoldnum) : gold);
        role.Send(new charge_success_s2c(receipt.ChargeId, (int)gold));
        return new { result = "ok", contents = receipt.Product };
    }

    bool IsSignedByStore(WebRequest ask, params string[] names) => IsSigned(ask, '&', "&" + Secrets.StoreKey, names);

    internal static bool IsSigned(WebRequest ask, char separator, string ending, params string[] names) =>
        Secrets.Fit(ask["sign"], Secrets.Digest(string.Join(separator, names.Select(name => ask[name])) + ending));

    /// <summary>A store's receipt: the product, a unique purchase number and the buyer. A signature at the end proves that it is genuine.</summary>
    sealed record Receipt(string Product, string Number, int ChargeId, long Role)
    {
        public static Receipt? Read(string text, Secrets secrets)
        {
            const int parts = 4, words = 3;
            if (text.Split('/') is not { Length: parts } receipt || !Secrets.Fit(receipt[^1], Secrets.Digest($"{string.Join('&', receipt[..^1])}&{secrets.StoreKey}")))
                return null;
            return receipt[2].Split(',') is { Length: words } info && int.TryParse(info[1], out var charge) && long.TryParse(info[2], out var role) ? new(receipt[0], receipt[1], charge, role) : null;
        }
    }

    public sealed class PurchaseBook
    {
        public const string Name = "purchases";

        [JsonPropertyName("Checked")] public HashSet<string> UsedReceipts = [];
    }
}
