namespace StandIn;

/// <summary>Moves an account's characters to another account, using a code and a password. A code works once.</summary>
public sealed class AccountTransfers(Game game) : IFeature
{
    const string Root = "/api/channel/ucenter/";
    const int Length = 10;
    const int CodeLifetime = Season.Week;
    const int MaxTries = 5;
    const string CodeAlphabet = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    Transfers Open => game.Store.Get<Transfers>("transfers");

    public void Register(Routes on)
    {
        on.Web(Root + "query", ask => AnswerIfSigned(ask, ["server_account"], account =>
            CodeOf(account) is { Code: var code, Transfer: var transfer } ? Ok(new { code, pass = transfer.Password, left_time = transfer.ExpiryTime - game.Now }) : Refuse("no-code")));
        on.Web(Root + "rand", ask => AnswerIfSigned(ask, ["server_account", "pass", "username", "type"], account => Issue(account, ask["pass"])));
        on.Web(Root + "usecode", ask => AnswerIfSigned(ask, ["server_account", "code", "pass", "username", "type"], account => Use(account, ask["code"], ask["pass"])));
        on.Web(Root + "clear", ask => AnswerIfSigned(ask, ["server_account"], account =>
        {
            if (CodeOf(account) is not { } found) return Refuse("no-code");
            Open.Codes.Remove(found.Code);
            return Ok("");
        }));
    }

    object Issue(Account account, string password)
    {
        if (password.Length is < 8 or > 16) return Refuse("bad-password");
        if (account.Roles.Count == 0) return Refuse("no-role");
        foreach (var (old, transfer) in Open.Codes.ToArray())
            if (transfer.ExpiryTime <= game.Now || (transfer.Account == account.Uid && transfer.UsedBy.Length == 0)) Open.Codes.Remove(old);
        var code = new string(System.Security.Cryptography.RandomNumberGenerator.GetItems<char>(CodeAlphabet, Length));
        Open.Codes[code] = new Transfer { Account = account.Uid, Password = password, ExpiryTime = game.Now + CodeLifetime };
        return Ok(code);
    }

    /// <summary>Moves the characters to the new account. The old account remains, without characters.</summary>
    object Use(Account account, string code, string password)
    {
        if (!Open.Codes.TryGetValue(code.Trim().ToUpperInvariant(), out var transfer) || transfer.ExpiryTime <= game.Now) return Refuse("wrong-code");
        if (transfer.Password != password)
        {
            // Removes the code after too many wrong passwords, so that nobody can guess the password.
            if (++transfer.Failures >= MaxTries) Open.Codes.Remove(code.Trim().ToUpperInvariant());
            return Refuse("wrong-code");
        }
        // Confirms a repeated request: the client sends it again if the first response was lost.
        if (transfer.UsedBy == account.Uid && account.Roles.Count > 0) return Ok("");
        if (transfer.UsedBy.Length > 0) return Refuse("wrong-code");
        if (transfer.Account == account.Uid) return Refuse("same-account");
        if (account.Roles.Count > 0) return Refuse("has-role");
        var old = game.Store.Get<Account>(Account.DocumentOf(transfer.Account));
        // Refuses the code if the characters have been deleted since it was issued.
        if (old.Roles.Count == 0) return Refuse("wrong-code");
        foreach (var role in old.Roles) game.Role(role).State<RoleRecord>().Account = account.Uid;
        (account.Roles, old.Roles) = (old.Roles, []);
        game.EndSession(old);
        transfer.UsedBy = account.Uid;
        return Ok("");
    }

    /// <summary>Answers only requests that are signed and name an existing account.</summary>
    object AnswerIfSigned(WebRequest ask, string[] names, Func<Account, object> answer)
    {
        if (!Publishers.IsSigned(ask, '@', game.Store.Get<Secrets>(Secrets.Name).AccountSalt, names)) return Refuse("wrong-sign");
        return game.Registry.Accounts.ContainsValue(ask["server_account"]) ? answer(game.Store.Get<Account>(Account.DocumentOf(ask["server_account"]))) : Refuse("no-account");
    }

    (string Code, Transfer Transfer)? CodeOf(Account account)
    {
        foreach (var (code, transfer) in Open.Codes)
            if (transfer.Account == account.Uid && transfer.UsedBy.Length == 0 && transfer.ExpiryTime > game.Now) return (code, transfer);
        return null;
    }

    static object Ok(object content) => new { result = "ok", content };
    static object Refuse(string reason) => new { result = "failed", reason };

    public sealed class Transfers
    {
        public SortedDictionary<string, Transfer> Codes = [];
    }

    public sealed class Transfer
    {
        public string Account = "";
        public string Password = "";
        [JsonPropertyName("Until")] public int ExpiryTime;
        public int Failures;
        /// <summary>The ID of the account that used the code. Empty if the code is unused.</summary>
        public string UsedBy = "";
    }
}
