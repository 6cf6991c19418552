using System.Text.Json;
using System.Text.RegularExpressions;

namespace StandIn;

public sealed partial class AccountService(Game game) : IFeature
{
    // The error codes that the client expects

    /// <summary>The account's name is unknown (at a login) or already taken (at a registration).</summary>
    const int NameProblem = -1;
    const int InvalidInput = -2, WrongPassword = -3;

    const int MaxPasswordLength = 64;

    readonly PasswordCheck passwords = new();

    Secrets Secrets => game.Store.Get<Secrets>(Secrets.Name);

    public void Register(Routes on)
    {
        on.Web("/regist/regist", WithValidation(ask => Create(ask, isGuest: false)), PreparePasswordHash);
        on.Web("/regist/visit", WithValidation(ask => Create(ask, isGuest: true)), PreparePasswordHash);
        on.Web("/regist/bind", WithValidation(Bind), ask => Compare(ask, ask["oldaccount"], ask["oldpassword"], () => Hash(ask)));
        on.Web("/login/client", WithValidation(LogIn), ask => Compare(ask, ask["account"], ask["password"]));
    }

    /// <summary>
    /// Returns the slow part of a registration, which hashes the new password. If the account already exists but has no characters, the client may be
    /// repeating its request because the first response was lost. In this case, the password is compared with the account's password instead.
    /// </summary>
    Func<Task>? PreparePasswordHash(WebRequest ask) => Find(ask["account"]) is { Roles.Count: 0 } ? Compare(ask, ask["account"], ask["password"])
        : IsSigned(ask) && IsValid(ask) && !IsTaken(ask) ? () => Hash(ask) : null;

    /// <summary>Hashes the new password on another thread. Hashing is slow on purpose, and other requests must not wait for it.</summary>
    static async Task Hash(WebRequest ask) => ask.NewPassword = await Task.Run(() => PasswordDigest.Of(ask["password"]));

    Func<Task>? Compare(WebRequest ask, string account, string password, Func<Task>? next = null)
    {
        if (!IsSigned(ask) || !IsValid(ask) || Find(account)?.Password is not { } kept) return null;
        return async () =>
        {
            ask.IsProven = await passwords.Matches(Key(account), kept, password);
            if (ask.IsProven && next is not null) await next();
        };
    }

    object Create(WebRequest ask, bool isGuest)
    {
        if (ask.IsProven) return Grant(Find(ask["account"])!.Uid);
        // There is no hashed password if the name was taken when the request arrived. In this case, the registration is refused, even if the name has
        // become free since.
        if (IsTaken(ask) || ask.NewPassword is not { } password) return Refuse(NameProblem);
        var account = game.NewAccount(Secrets.NewId());
        account.Name = ask["account"];
        account.Password = password;
        account.IsGuest = isGuest;
        account.Telephone = ask["mobile"];
        game.Registry.Accounts.Take(account.Name, account.Uid);
        return Grant(account.Uid);
    }

    /// <summary>Gives a guest account a name and a password. The account keeps its characters.</summary>
    object Bind(WebRequest ask)
    {
        if (!ask.IsProven || Find(ask["oldaccount"]) is not { IsGuest: true } guest) return Refuse(WrongPassword);
        if (IsTaken(ask)) return Refuse(NameProblem);
        guest.Name = ask["account"];
        guest.Password = ask.NewPassword!;
        guest.IsGuest = false;
        guest.Telephone = ask["mobile"];
        game.Registry.Accounts.Take(guest.Name, guest.Uid);
        return Grant(guest.Uid);
    }

    object LogIn(WebRequest ask)
    {
        if (Find(ask["account"]) is not { } account) return Refuse(NameProblem);
        if (!ask.IsProven) return Refuse(WrongPassword);
        var time = $"{game.Now}";
        return Grant(JsonSerializer.Serialize(new { uid = account.Uid, time, sign = Secrets.Digest(account.Uid + time + Secrets.LoginPassword) }));
    }

    /// <summary>Only calls the handler for signed and valid requests.</summary>
    static Func<WebRequest, object?> WithValidation(Func<WebRequest, object> answer) =>
        ask => !IsSigned(ask) ? null : IsValid(ask) ? answer(ask) : Refuse(InvalidInput);

    static bool IsSigned(WebRequest ask) => ask.IsOwn("account", "time");

    bool IsTaken(WebRequest ask) => game.Registry.Accounts.ContainsKey(Key(ask["account"]));

    Account? Find(string name) => game.Registry.Accounts.TryGetValue(Key(name), out var uid) ? game.Store.Get<Account>(Account.DocumentOf(uid)) : null;

    /// <summary>Ignores case, since players would confuse names that differ only in case.</summary>
    static string Key(string name) => name.ToLowerInvariant();

    static bool IsValid(WebRequest ask) =>
        Name().IsMatch(ask["account"]) && ask["password"].Length is > 0 and <= MaxPasswordLength && ask["mobile"].Length <= MaxPasswordLength;

    static object Grant(string info) => new { result = "ok", info };
    static object Refuse(int reason) => new { result = "error", info = reason };

    /// <summary>Matches names of 5 to 16 characters: letters of any language with their combining marks, digits and underscores.</summary>
    [GeneratedRegex(@"\A[\p{L}\p{M}\p{Nd}_]{5,16}\z")]
    private static partial Regex Name();
}
