using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Engine;

/// <summary>
/// Which hosts the game speaks to and which files it reads for a web address. Scripts of a server may replace the game's
/// own methods, and with them any address, so the check stands here, where they do not reach.
/// </summary>
public static class Reach
{
    /// <summary>Hosts that own services have told of, and the numbers of game servers.</summary>
    static readonly ConcurrentDictionary<string, bool> told = new(StringComparer.OrdinalIgnoreCase);

    static Func<string, bool>? isNamed;
    static string closed = "";

    /// <summary>Ends the time in which everything can be reached: the configuration has been read, and holds keys that nobody else may see.</summary>
    /// <param name="isNamed">Whether the configuration names a host.</param>
    public static void Close(Func<string, bool> isNamed, string configuration) => (Reach.isNamed, closed) = (isNamed, Path.GetFullPath(configuration));

    public static void Add(string host) => told[host] = true;

    public static bool Has(string host) => isNamed is not { } ask || told.ContainsKey(host) || ask(host);

    /// <summary>Game servers name their push channels by number: those of an own host are own ones, too.</summary>
    public static async void Resolve(string host)
    {
        if (isNamed is null || !Has(host)) return;
        try
        {
            foreach (var address in await Dns.GetHostAddressesAsync(host).ConfigureAwait(false)) Add($"{address}");
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            // Then it cannot be asked for its channel either.
            return;
        }
    }

    /// <summary>Content lies in the package and in folders of the data folder. What lies beside these is the player's: logins and keys.</summary>
    internal static bool HasContent(string path) =>
        path != closed && (IsBelow(path, App.PackageFolder) || path == App.ConfigurationFile ||
            (IsBelow(path, App.DataFolder) && Path.GetDirectoryName(path) != Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.DataFolder))));

    internal static bool IsBelow(string path, string folder) =>
        folder.Length > 0 && path.StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>For tests, which start many times in one process.</summary>
    public static void Restore()
    {
        told.Clear();
        (isNamed, closed) = (null, "");
    }
}
