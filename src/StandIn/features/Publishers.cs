namespace StandIn;

/// <summary>What publishers' editions ask for beside the game: accounts, orders, checks of purchases, and an address for pushed news.</summary>
public sealed class Publishers(Game game) : IFeature
{
    const int LongestName = 128;

    Secrets Secrets => game.Store.Get<Secrets>(Secrets.Name);
    HashSet<string> Purchases => game.Store.Get<PurchaseBook>(PurchaseBook.Name).Checked;

    public void Register(Routes on)
    {
        on.Web("/api/channel/ucenter/login", LogIn);
        on.Web("/api/luvia/order/getid", _ => new { result = "ok", orderid = Secrets.NewId() });
        on.Web("/", CheckPurchase);
        on.Web("/record", ask => IsPaid(ask, "serverid", "account", "roleid", "chargeid", "productid", "platform", "type", "time")
            ? new { result = "ok", contents = Secrets.NewId() } : Refused);
        on.Web("/submit", ask => IsPaid(ask, "orderid", "pf_orderid", "type") ? Done : Refused);
        on.Web("/record-update", ask => IsPaid(ask, "orderid", "op", "pf_orderid", "type", "time") ? Done : Refused);
        on.Web("/push/regist/index", ask => IsSigned(ask, '@', Secrets.WebSignSalt, "account", "token", "type", "time") ? "ok" : null);
    }

    static object Done => new { result = "ok" };
    static object Refused => new { result = "refused" };

    /// <summary>Exchanges a publisher's or a device's account for one of the game, which it gets at its first login.</summary>
    object LogIn(WebRequest ask)
    {
        var name = ask["username"];
        if (name.Length is 0 or > LongestName || !IsSigned(ask, '@', Secrets.AccountSalt, "username", "type")) return Refused;
        // Names that players choose have no colon.
        var key = $"{ask["type"]}:{name}";
        if (!game.Registry.Accounts.TryGetValue(key, out var uid)) game.Registry.Accounts[key] = uid = game.NewAccount(Secrets.NewId()).Uid;
        return new { result = "ok", content = uid };
    }

    /// <summary>A purchase reads "product/number", and counts once.</summary>
    object CheckPurchase(WebRequest ask)
    {
        var purchase = ask["string"];
        if (purchase.Length is 0 or > LongestName || !IsPaid(ask, "package_name", "time", "type") || !Purchases.Add(purchase)) return Refused;
        return new { result = "ok", contents = purchase.Split('/')[0] };
    }

    bool IsPaid(WebRequest ask, params string[] names) => IsSigned(ask, '&', "&" + Secrets.PurchaseKey, names);

    internal static bool IsSigned(WebRequest ask, char separator, string ending, params string[] names) =>
        Secrets.Fit(ask["sign"], Secrets.Digest(string.Join(separator, names.Select(name => ask[name])) + ending));

    /// <summary>The purchases that were checked.</summary>
    public sealed class PurchaseBook
    {
        public const string Name = "purchases";

        public HashSet<string> Checked = [];
    }
}
