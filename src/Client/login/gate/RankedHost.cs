namespace Client;

public abstract class RankedHost
{
    /// <summary>Used as the response time of hosts that were not measured or do not answer.</summary>
    public const int timeout = 99999999;

    public string ip = "";

    /// <summary>The response time in milliseconds.</summary>
    public int resp_time { get; private set; } = timeout;

    public void setRespTime(int time) => resp_time = Math.Max(1, time);

    /// <summary>
    /// 0 if the host never failed. Failures are numbered across all hosts of the list, so a higher number is a more recent failure.
    /// </summary>
    internal int LastFailureNumber;

    internal bool IsResponding => resp_time < timeout / 2;
}

/// <summary>A relay to the game servers. Its address contains the scheme, host and port.</summary>
public sealed class GateDomain : RankedHost;

/// <summary>A host name of a game server, without scheme and port.</summary>
public sealed class ServerDomain : RankedHost;

static class HostRanking
{
    /// <summary>
    /// Sorts hosts by their response times, the fastest first. Hosts that have failed come after those that have not, because a host may answer
    /// quickly and still not work. Hosts that do not answer come last. Hosts with the same rank keep their order.
    /// </summary>
    public static void Rank<T>(this List<T> hosts) where T : RankedHost =>
        hosts.Refill(hosts.OrderBy(static host => !host.IsResponding).ThenBy(static host => host.IsResponding ? host.LastFailureNumber : 0).ThenBy(static host => host.resp_time));

    public static void SetResponseTime<T>(this List<T> hosts, string address, int time) where T : RankedHost =>
        hosts.Find(host => host.ip == address)?.setRespTime(time);

    /// <summary>
    /// Marks a host as failed and gives it the response time <see cref="RankedHost.timeout"/>, so that it is ranked last. Hosts that have not been
    /// measured have the same response time. To rank them before the failed host, the times of all other hosts are reduced by 1.
    /// </summary>
    public static void MarkFailed<T>(this List<T> hosts, string? address) where T : RankedHost
    {
        var failures = hosts.Select(static host => host.LastFailureNumber).DefaultIfEmpty().Max() + 1;
        foreach (var host in hosts)
        {
            if (host.ip == address) host.LastFailureNumber = failures;
            host.setRespTime(host.ip == address ? RankedHost.timeout : host.resp_time - 1);
        }
    }
}
