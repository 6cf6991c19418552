using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>The relays through which game servers may be reached. It lives as long as the program.</summary>
public sealed class ServerGateMgr
{
    const float ListLimit = 10, ProbeLimit = 5;

    /// <summary>Milliseconds within which a gate is good enough not to look further.</summary>
    const int Fast = 3000;

    static ServerGateMgr? m_instance;

    public static ServerGateMgr Instance => m_instance ??= new ServerGateMgr();

    readonly List<GateDomain> domains = [];

    /// <summary>Requests go through a gate.</summary>
    public bool isOpen { get; private set; } = true;

    /// <summary>Asks which gates there are. Without an answer the game does without them.</summary>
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
        }, _ => done(), ListLimit);
    }

    public string? getBestDomain()
    {
        domains.Rank();
        return domains.FirstOrDefault()?.ip;
    }

    public List<string> getDomainList() => [.. domains.Select(domain => domain.ip)];

    public void setDomainConnectTime(string doMain, int time) => domains.Measured(doMain, time);

    public void setDomainDisconnect(string? doMain) => domains.Failed(doMain);

    /// <summary>The gate in use has failed.</summary>
    public void serverDiscountHook() => setDomainDisconnect(getBestDomain());

    /// <summary>Measures in milliseconds how long a gate takes to answer.</summary>
    [NotForScripts]
    public void checkServerConnected(string host, Action<string, int> callback)
    {
        var start = TimeUtils.GetTimeStampMS(false);
        var url = host + "/checklink";
        WebLoader.Instance.loadText(url, answer => callback(host, answer.Text == "ok" ? TimeUtils.GetTimeStampMS(false) - start : RankedHost.timeout), error =>
        {
            Log.Warning($"url:{url} error:{error}");
            callback(host, RankedHost.timeout);
        }, ProbeLimit);
    }

    /// <summary>Measures gates until one is fast. Says whether there are any.</summary>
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
            if (time <= Fast) callback(true);
            else checkServerConnectedOneByOne(callback, curIndex + 1);
        });
    }

    /// <summary>Measures all gates, one after the other. Says whether there are any.</summary>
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

    /// <summary>For tests: these gates are in use, or none.</summary>
    internal void Use(params string[] gates)
    {
        Set(gates);
        isOpen = gates.Length > 0;
    }

    void Set(IEnumerable<string> gates)
    {
        domains.Clear();
        domains.AddRange(gates.Select(gate => new GateDomain { ip = gate }));
    }

    void Read(string text)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject reply || $"{reply["isopen"]}" != "1" || reply["gates"] is not JsonArray { Count: > 0 } gates) return;
            var hosts = gates.Select(gate => $"{gate!["host"]}").ToArray();
            if (hosts.FirstOrDefault(host => !IsSafe(host)) is { } bad) throw new FormatException($"\"{bad}\" is no safe address");
            Use(hosts);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException or NullReferenceException or FormatException)
        {
            LoggerHelper.Error($"The gates cannot be read, the game does without: {e.Message}");
        }
    }

    /// <summary>Nobody on the way can read what goes there: all that the player does, and who he is.</summary>
    internal static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback));
}
