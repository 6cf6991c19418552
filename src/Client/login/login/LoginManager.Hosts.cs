namespace Client;

// Chooses the host for the connection to the selected server.
public sealed partial class LoginManager
{
    const float ProbeTimeout = 10;

    /// <summary>The text with which a working game server responds to a plain web request.</summary>
    const string ServerResponse = "request_get_method_not_open";

    public void serverDiscountHook(string ip) => CurServerVo?.setDomainDisconnect(ip);

    /// <summary>
    /// Chooses a host of the selected server: the first one if it answers, or else the best-ranked one. If the game uses gates, always chooses the
    /// first one. The callback receives whether a server is selected.
    /// </summary>
    public void checkServerConnectedOneByOne(Action<bool> callback)
    {
        if (CurServerVo is not { } server)
        {
            callback(false);
            return;
        }
        var first = HostsOf(server)[0];
        ServerGateMgr.Instance.checkServerConnectedOneByOne(GameStart.Instance.InThisSession<bool>(isGateOpen =>
        {
            if (isGateOpen) UseHost(server, first, callback);
            else checkServerConnected(first, server.serverPort, (_, time) =>
            {
                server.setDomainConnectTime(first, time);
                if (time < RankedHost.timeout) UseHost(server, first, callback);
                else checkServerConnected(callback);
            });
        }), 0);
    }

    /// <summary>
    /// Measures the response times of all hosts of the selected server, and then uses the best-ranked one, even if none has answered. If the game
    /// uses gates, measures nothing and uses the first host.
    /// </summary>
    public void checkServerConnected(Action<bool> callback)
    {
        if (CurServerVo is not { } server)
        {
            callback(false);
            return;
        }
        var hosts = HostsOf(server);
        ServerGateMgr.Instance.checkServerConnected(GameStart.Instance.InThisSession<bool>(isGateOpen =>
        {
            if (isGateOpen)
            {
                UseHost(server, hosts[0], callback);
                return;
            }
            var left = hosts.Count;
            foreach (var host in hosts)
                checkServerConnected(host, server.serverPort, (_, time) =>
                {
                    server.setDomainConnectTime(host, time);
                    if (--left == 0) UseHost(server, server.getBestDomain(), callback);
                });
        }));
    }

    /// <summary>Measures the response time of a host, in milliseconds.</summary>
    [NotForScripts]
    public void checkServerConnected(string host, string port, Action<string, int> callback)
    {
        if (host.Length == 0 || port.Length == 0)
        {
            callback(host, RankedHost.timeout);
            return;
        }
        var url = $"{(Setting(AppConfig.IS_DEBUG) == "1" ? "http" : "https")}://{host}:{port}/web_cmd";
        var start = TimeUtils.GetTimeStampMS(true);
        var measured = GameStart.Instance.InThisSession<int>(time => callback(host, time));
        WebLoader.Instance.loadText(url, answer =>
        {
            var isServer = answer.Text.Contains(ServerResponse);
            if (!isServer) LoggerHelper.Error($"{url} is not a game server", false);
            measured(isServer ? TimeUtils.GetTimeStampMS(true) - start : RankedHost.timeout);
        }, _ => measured(RankedHost.timeout), ProbeTimeout);
    }

    static List<string> HostsOf(ServerZoneVO server) => server.domains.Count > 0 ? server.getDomainList() : [server.serverDomain];

    static void UseHost(ServerZoneVO server, string host, Action<bool> callback)
    {
        NetWorkManager.Instance.SetHttpServer(host, server.serverPort);
        callback(true);
    }
}
