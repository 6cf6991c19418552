using System.Text.RegularExpressions;

namespace StandIn;

/// <summary>Handles logins, and finds the account that has signed a request.</summary>
public sealed partial class LoginService(Game game, Secrets secrets)
{
    // Reasons for the end of a session. The client has a text for each.
    internal const int SessionEnded = 1, UsedElsewhere = 2;

    /// <summary>The server ID that test editions send.</summary>
    const string AnyServer = "0";

    /// <summary>
    /// Publishers that verify their players themselves. Logins from these publishers need special treatment: the signature does not include the time,
    /// and players of two publishers can have the same ID.
    /// </summary>
    static readonly string[] verifyingPublishers = ["GooglePlay", "Orrin"];

    public IEnumerable<base_message> Enter(user_auth_c2s login)
    {
        var values = login.elems.DistinctBy(static each => each.key).ToDictionary(static each => each.key, static each => each.value as string ?? "");
        var (uid, time) = (values.GetValueOrDefault(LoginDefine.OPENID, ""), values.GetValueOrDefault(LoginDefine.LOGINTIME, ""));
        var edition = values.GetValueOrDefault(LoginDefine.PLATFORMNAME, "");
        var proof = uid + (verifyingPublishers.Contains(edition) ? "" : time) + secrets.LoginPassword;
        if (!Secrets.Fit(values.GetValueOrDefault(LoginDefine.SIGNATURE, ""), Secrets.Digest(proof))) return [new user_auth_fail_s2c(Refusal.InvalidLogin)];
        var accountId = StoredIdOf(uid, edition);
        if ((game.FindAccount(accountId) ?? CreateOnFirstLogin(accountId, edition)) is not { } account) return [new user_auth_fail_s2c(Refusal.InvalidLogin)];
        if (values.GetValueOrDefault(LoginDefine.SERVERID) is not (AnyServer or ServerList.Id)) return [new user_auth_fail_s2c(Refusal.InvalidLogin)];

        if (!game.LoginQueue.IsOpen) return [new user_auth_fail_s2c(Refusal.ServerIsClosed)];
        // Counts the players in the game who have at least this account's level. Ignores the account's own session, since the new login replaces it.
        var level = account.Roles.Select(LevelOf).DefaultIfEmpty().Max();
        var playing = game.Channels.Keys.Count(role => role != account.ActiveRole && LevelOf(role) >= level);
        if (game.LoginQueue.TryEnter(accountId, level, playing, game.Now) is > 0 and var queuePosition) return [new join_game_wait_queue_s2c(queuePosition)];

        game.EndSession(account);
        account.Session = Secrets.NewId();
        // Stores the edition that the client has sent, but never changes an account from an edition that sells gold to one that does not. In editions
        // that sell gold, some purchases require bought gold. Players could avoid this requirement by logging in with the name of a different
        // edition.
        if (!account.CanBuyGold() || Account.IsGoldSoldIn(edition)) account.Edition = edition;
        if (Enum.TryParse<ELanguage>(values.GetValueOrDefault(LoginDefine.LAN), out var language) && Enum.IsDefined(language)) account.Language = language;
        // Sends the list of roles after the session, since the client needs the session to sign requests about roles.
        return [new user_auth_succese_s2c("", uid, account.Session), new player_role_list_s2c([.. account.Roles.Select(role => game.Role(role).Summary())])];
    }

    long LevelOf(long role) => game.Role(role)[RoleKey.Level];

    /// <summary>Returns the account that has signed a request. Null if it has no session or the signature is wrong.</summary>
    public Account? Find(user_request_info_c2s info) =>
        AccountsWithId(info.account).FirstOrDefault(account => account.Session.Length > 0 && IsSigned(info, account.Session));

    public int EndReason(user_request_info_c2s info) =>
        AccountsWithId(info.account).Any(account => account.PreviousSession.Length > 0 && IsSigned(info, account.PreviousSession)) ? UsedElsewhere : SessionEnded;

    /// <summary>Returns the role for which a client opens the push channel, or null if the client's login is invalid.</summary>
    public Role? Find(tcp_connect_c2s login) =>
        AccountsWithId(login.account).Any(account => account.Session.Length > 0 && account.ActiveRole == login.roleid && Secrets.Fit(login.sign, account.Session))
            ? game.Role(login.roleid) : null;

    /// <summary>Whether a login on another device has ended the session with which a client opens the push channel.</summary>
    public bool IsUsedElsewhere(tcp_connect_c2s login) =>
        AccountsWithId(login.account).Any(account => account.PreviousSession.Length > 0 && Secrets.Fit(login.sign, account.PreviousSession));

    static bool IsSigned(user_request_info_c2s info, string session) => Secrets.Fit(info.sign, Secrets.Digest($"{info.key}#{session}"));

    /// <summary>
    /// Returns the ID under which an account is stored. This is normally the player's ID. A digest is used instead if an account of a different
    /// publisher already has the player's ID, or if earlier versions could not use this ID as the name of a file.
    /// </summary>
    string StoredIdOf(string uid, string edition)
    {
        if (!verifyingPublishers.Contains(edition) || !PublisherName().IsMatch(uid)) return uid;
        var isOthers = game.FindAccount(uid) is { } first && first.Edition != edition && verifyingPublishers.Contains(first.Edition);
        return isOthers || !PublisherId().IsMatch(uid) ? IdDigestOf(edition, uid) : uid;
    }

    static string IdDigestOf(string publisher, string uid) => Secrets.Digest($"{publisher}:{uid}");

    /// <summary>
    /// Returns all accounts of players with this ID. Players of different publishers can have the same ID. The caller must use the session to find
    /// the right account.
    /// </summary>
    IEnumerable<Account> AccountsWithId(string uid) =>
        verifyingPublishers.Select(publisher => IdDigestOf(publisher, uid)).Prepend(uid).Select(game.FindAccount).OfType<Account>();

    /// <summary>Creates an account when a player logs in through a publisher for the first time. Returns null for all other players.</summary>
    Account? CreateOnFirstLogin(string uid, string edition)
    {
        if (edition is not ("GooglePlay" or "Orrin" or "Brindle") || !PublisherId().IsMatch(uid)) return null;
        var account = game.NewAccount(uid);
        account.Edition = edition;
        return account;
    }

    /// <summary>Matches player IDs from publishers under which accounts are stored directly. Earlier versions used these IDs as names of files.</summary>
    [GeneratedRegex(@"\A[A-Za-z0-9-]{8,64}\z")]
    private static partial Regex PublisherId();

    /// <summary>Matches all player IDs that are accepted from publishers.</summary>
    [GeneratedRegex(@"\A[A-Za-z0-9_.:@+-]{1,128}\z")]
    private static partial Regex PublisherName();
}
