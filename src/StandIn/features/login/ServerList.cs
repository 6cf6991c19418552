namespace StandIn;

/// <summary>Sends clients the list of servers. It only contains this machine.</summary>
public sealed class ServerList(Game game) : IFeature
{
    public const string Id = "1";

    public void Register(Routes on)
    {
        on.Web("/servers", _ => new { server = new[] { new { groupname = "Tinholm", index = 1, serverlist = new[] { Server() } } } });
        on.Web("/servers/last", ask => AccountOf(ask) is { LastServer.Length: > 0 } account ? new { last_server = account.LastServer } : "[]");
        on.Web("/servers/chosen", Choose);
        on.Web("/servers/roles", ask => AccountOf(ask) is { Roles.Count: > 0 } ? new[] { new { server_id = Id } } : "[]");
        on.Web("/gates", _ => new { isopen = "0", gates = Array.Empty<object>() });
    }

    object Server()
    {
        var loginQueue = game.LoginQueue;
        return new
        {
            platform = "local", domain = "127.0.0.1", server = Id, servername = "SERVER_LANTERN_HILL_STR", uniqueserverid = Id, state = loginQueue.State,
            maintained_str = loginQueue.Notice, game_port = $"{game.Ports.Web}",
        };
    }

    object? Choose(WebRequest ask)
    {
        if (ask["last_server_id"] != Id || AccountOf(ask) is not { } account) return null;
        account.LastServer = Id;
        return "ok";
    }

    /// <summary>Returns the account that a request names. Clients send either its ID or its name.</summary>
    Account? AccountOf(WebRequest ask) => game.FindAccount(game.Registry.Accounts.GetValueOrDefault(ask["account"].ToLowerInvariant(), ask["account"]));
}
