namespace Client;

/// <summary>A host with the time that it took to answer.</summary>
public abstract class RankedHost
{
    /// <summary>Stands for a host that was not measured or does not answer.</summary>
    public const int timeout = 99999999;

    /// <summary>Its address, as requests begin with it.</summary>
    public string ip = "";

    /// <summary>Milliseconds.</summary>
    public int resp_time { get; private set; } = timeout;

    public void setRespTime(int time) => resp_time = Math.Max(1, time);

    /// <summary>When it failed last although it had answered, counted by failures; 0 for one that never did.</summary>
    internal int FailedAt;

    internal bool Answers => resp_time < timeout / 2;
}

/// <summary>A relay: scheme, host and port.</summary>
public sealed class GateDomain : RankedHost;

/// <summary>One of the names of a game server, without scheme and port.</summary>
public sealed class ServerDomain : RankedHost;

/// <summary>Which of several hosts to use.</summary>
static class HostRanking
{
    /// <summary>
    /// Puts the fastest first, and for the rest keeps the order. One that has failed comes after all others that answer: it may be quick to say that it is there,
    /// and lead nowhere.
    /// </summary>
    public static void Rank<T>(this List<T> hosts) where T : RankedHost
    {
        var ranked = hosts.OrderBy(static host => !host.Answers).ThenBy(static host => host.Answers ? host.FailedAt : 0).ThenBy(static host => host.resp_time).ToArray();
        hosts.Clear();
        hosts.AddRange(ranked);
    }

    public static void Measured<T>(this List<T> hosts, string address, int time) where T : RankedHost =>
        hosts.Find(host => host.ip == address)?.setRespTime(time);

    /// <summary>The host goes last. All others come a little forward, so that among those never measured another one is next.</summary>
    public static void Failed<T>(this List<T> hosts, string? address) where T : RankedHost
    {
        var failures = hosts.Select(static host => host.FailedAt).DefaultIfEmpty().Max() + 1;
        foreach (var host in hosts)
        {
            if (host.ip == address) host.FailedAt = failures;
            host.setRespTime(host.ip == address ? RankedHost.timeout : host.resp_time - 1);
        }
    }
}
