using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>The gates, which are relays to the game servers. The same object is used until the program ends, even if the game restarts.</summary>
public sealed class ServerGateMgr
{
    const float ListTimeout = 10, ProbeTimeout = 5;

    /// <summary>If a gate responds within this many milliseconds, no further gates are measured.</summary>
    const int FastMilliseconds = 3000;

    static ServerGateMgr? m_instance;

    public static ServerGateMgr Instance => m_instance ??= new ServerGateMgr();

    readonly List<GateDomain> domains = [];

    public bool isOpen { get; private set; } = true;

    /// <summary>Requests the list of gates. If there is no response, the game connects to the servers directly.</summary>
    public void init(Action done)
    {
        isOpen = false;
        if (Setting(AppConfig.IS_DEBUG) == "1")
        {
            done();
            return;
        }
        if (domains.Count == 0) Set([AllowedServices.Gate, AllowedServices.Gate]);
        if (AllowedServices.GateList is not { } url)
        {
            done();
            return;
        }
        WebLoader.Instance.loadText(url, answer =>
        {
            Read(answer.Text);
            done();
        }, _ => done(), ListTimeout);
    }

    public string? getBestDomain()
    {
        domains.Rank();
        return domains.FirstOrDefault()?.ip;
    }

    public List<string> getDomainList() => [.. domains.Select(domain => domain.ip)];

    public void setDomainConnectTime(string doMain, int time) => domains.SetResponseTime(doMain, time);

    public void setDomainDisconnect(string? doMain) => domains.MarkFailed(doMain);

    public void serverDiscountHook() => setDomainDisconnect(getBestDomain());

    /// <summary>Measures the response time of a gate, in milliseconds.</summary>
    [NotForScripts]
    public void checkServerConnected(string host, Action<string, int> callback)
    {
        var start = TimeUtils.GetTimeStampMS(false);
        var url = host + "/checklink";
        WebLoader.Instance.loadText(url, answer => callback(host, answer.Text == "ok" ? TimeUtils.GetTimeStampMS(false) - start : RankedHost.timeout),
            _ => callback(host, RankedHost.timeout), ProbeTimeout);
    }

    /// <summary>
    /// Measures the response times of the gates until a fast one is found. The callback receives whether the game uses gates at all.
    /// </summary>
    public void checkServerConnectedOneByOne(Action<bool> callback, int curIndex)
    {
        if (!isOpen || curIndex >= domains.Count)
        {
            callback(isOpen);
            return;
        }
        checkServerConnected(domains[curIndex].ip, (host, time) =>
        {
            setDomainConnectTime(host, time);
            if (time <= FastMilliseconds) callback(true);
            else checkServerConnectedOneByOne(callback, curIndex + 1);
        });
    }

    /// <summary>
    /// Measures the response times of all gates (relays to the game servers), one after the other. Then calls back with true if the game uses gates,
    /// and with false if not.
    /// </summary>
    public void checkServerConnected(Action<bool> callback)
    {
        domains.Rank();
        var hosts = new Queue<string>(isOpen ? getDomainList() : []);
        Next();

        void Next()
        {
            if (!hosts.TryDequeue(out var host)) callback(isOpen);
            else checkServerConnected(host, (_, time) =>
            {
                setDomainConnectTime(host, time);
                Next();
            });
        }
    }

    /// <summary>An empty list switches gates off.</summary>
    internal void SetGates(params string[] gates)
    {
        Set(gates);
        isOpen = gates.Length > 0;
    }

    void Set(IEnumerable<string> gates) => domains.Refill(gates.Select(gate => new GateDomain { ip = gate }));

    void Read(string text)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject reply || $"{reply["isopen"]}" != "1" || reply["gates"] is not JsonArray { Count: > 0 } gates) return;
            var hosts = gates.Select(gate => $"{gate!["host"]}").ToArray();
            if (hosts.FirstOrDefault(host => !IsSecure(host)) is { } bad) throw new FormatException($"\"{bad}\" is not a secure (HTTPS) address");
            SetGates(hosts);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException or NullReferenceException or FormatException)
        {
            LoggerHelper.Error($"The list of gates cannot be read and is ignored: {e.Message}");
        }
    }

    /// <summary>
    /// Whether a connection to this address is encrypted or stays on this machine. On any other connection, other people could read who the player is
    /// and what the player does.
    /// </summary>
    internal static bool IsSecure(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback));
}
