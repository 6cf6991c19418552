using System.Text.Json;
using System.Text.RegularExpressions;

namespace StandIn;

/// <summary>Registers accounts and hands out signed logins.</summary>
public sealed partial class AccountService(Game game) : IFeature
{
    // What the client knows the reasons of a refusal by.
    const int NameProblem = -1, WrongForm = -2, WrongPassword = -3;

    const int LongestPassword = 64;

    Secrets Secrets => game.Store.Get<Secrets>(Secrets.Name);

    public void Register(Routes on)
    {
        on.Web("/regist/regist", ask => Create(ask["account"], ask["password"], isGuest: false));
        on.Web("/regist/visit", ask => Create(ask["account"], ask["password"], isGuest: true));
        on.Web("/regist/bind", Bind);
        on.Web("/login/client", LogIn);
    }

    object Create(string name, string password, bool isGuest)
    {
        if (!IsSound(name, password)) return Refuse(WrongForm);
        if (game.Registry.Accounts.ContainsKey(Key(name))) return Refuse(NameProblem);
        var account = game.NewAccount(Secrets.NewId());
        (account.Name, account.Password, account.IsGuest) = (name, PasswordDigest.Of(password), isGuest);
        game.Registry.Accounts[Key(name)] = account.Uid;
        return Grant(account.Uid);
    }

    /// <summary>A guest takes a name and a password and keeps everything else.</summary>
    object Bind(WebRequest ask)
    {
        var (name, password) = (ask["account"], ask["password"]);
        if (!IsSound(name, password)) return Refuse(WrongForm);
        if (Find(ask["oldaccount"]) is not { IsGuest: true } guest || !guest.Password.Fits(ask["oldpassword"])) return Refuse(WrongPassword);
        if (game.Registry.Accounts.ContainsKey(Key(name))) return Refuse(NameProblem);
        game.Registry.Accounts.Remove(Key(guest.Name));
        game.Registry.Accounts[Key(name)] = guest.Uid;
        (guest.Name, guest.Password, guest.IsGuest) = (name, PasswordDigest.Of(password), false);
        return Grant(guest.Uid);
    }

    object LogIn(WebRequest ask)
    {
        if (!IsSound(ask["account"], ask["password"])) return Refuse(WrongForm);
        if (Find(ask["account"]) is not { } account) return Refuse(NameProblem);
        if (!account.Password.Fits(ask["password"])) return Refuse(WrongPassword);
        var time = $"{game.Now}";
        return Grant(JsonSerializer.Serialize(new { uid = account.Uid, time, sign = Secrets.Digest(account.Uid + time + Secrets.LoginPassword) }));
    }

    Account? Find(string name) => game.Registry.Accounts.TryGetValue(Key(name), out var uid) ? game.Store.Get<Account>(Account.DocumentOf(uid)) : null;

    /// <summary>Two names that differ only in case would be taken for one another.</summary>
    static string Key(string name) => name.ToLowerInvariant();

    static bool IsSound(string name, string password) => Name().IsMatch(name) && password.Length is > 0 and <= LongestPassword;

    static object Grant(string info) => new { result = "ok", info };
    static object Refuse(int reason) => new { result = "error", info = reason };

    /// <summary>Letters of any language, with the marks that belong to them.</summary>
    [GeneratedRegex(@"\A[\p{L}\p{M}\p{Nd}_]{5,16}\z")]
    private static partial Regex Name();
}
