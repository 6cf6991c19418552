using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Engine;

/// <summary>
/// Limits which hosts the game may contact, and which files it may read through a URL. This class checks the addresses, because a server's scripts
/// can replace the game's methods and pass any address, but cannot change this class.
/// </summary>
public static class NetworkAccess
{
    /// <summary>
    /// The allowed hosts that are not in the configuration: those that the game's own services have named, and the IP addresses of game servers.
    /// </summary>
    static readonly ConcurrentDictionary<string, bool> allowed = new(StringComparer.OrdinalIgnoreCase);

    static Func<string, bool>? isConfigured;
    static string configurationFile = "";

    /// <summary>
    /// Restricts the game to the allowed hosts. Called when the configuration has been read. Until then, every host is allowed. Afterwards, the
    /// configuration file can no longer be read through a URL, since it contains secret keys.
    /// </summary>
    /// <param name="isConfigured">Returns whether the configuration names a host.</param>
    public static void Restrict(Func<string, bool> isConfigured, string configuration) =>
        (NetworkAccess.isConfigured, configurationFile) = (isConfigured, Path.GetFullPath(configuration));

    public static void Allow(string host) => allowed[host] = true;

    public static bool IsAllowed(string host) => isConfigured is not { } ask || allowed.ContainsKey(host) || ask(host);

    /// <summary>Also allows the IP addresses of an allowed host. Game servers identify the host of their push channel by its IP address.</summary>
    public static async void Resolve(string host)
    {
        if (isConfigured is null || !IsAllowed(host)) return;
        try
        {
            foreach (var address in await Dns.GetHostAddressesAsync(host).ConfigureAwait(false)) Allow($"{address}");
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            // Ignores the error. The addresses are only needed for a push channel, and the game opens no push channel to a host that it cannot reach.
            return;
        }
    }

    /// <summary>
    /// Whether a file is game content: in the package or in a subfolder of the data folder. Files directly in the data folder do not count, since
    /// they contain the player's logins and keys.
    /// </summary>
    internal static bool IsContentFile(string path) =>
        path != configurationFile && (IsBelow(path, App.PackageFolder) || path == App.ConfigurationFile ||
            (IsBelow(path, App.DataFolder) && Path.GetDirectoryName(path) != Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.DataFolder))));

    internal static bool IsBelow(string path, string folder) =>
        folder.Length > 0 && path.StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Turns the check off and forgets all hosts. Tests need this, since they start the game many times in one process.</summary>
    public static void Reset()
    {
        allowed.Clear();
        (isConfigured, configurationFile) = (null, "");
    }
}
