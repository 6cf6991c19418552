using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

/// <summary>Opens web pages outside the game.</summary>
public static class Browser
{
    /// <summary>More pages than somebody opens in a minute. Scripts of a server could otherwise open thousands.</summary>
    const int MostPages = 20;
    const long Minute = 60_000;

    static readonly Queue<long> opened = new();

    /// <summary>Hands an address to the system. Tests put their own here.</summary>
    public static Action<string> Opener { get; set; } = Start;

    /// <summary>Opens a web address. Anything else, which the system might take for a file or a program, is refused.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)
        {
            Log.Error($"\"{address}\" is no web address");
            return false;
        }
        var now = Environment.TickCount64;
        while (opened.TryPeek(out var first) && now - first > Minute) opened.Dequeue();
        if (opened.Count >= MostPages)
        {
            Log.Error($"{address} stays closed: {MostPages} pages were opened within a minute");
            return false;
        }
        opened.Enqueue(now);
        try
        {
            Opener(uri.AbsoluteUri);
            return true;
        }
        catch (Exception e) when (e is Win32Exception or PlatformNotSupportedException)
        {
            Log.Error($"no browser for {address}: {e.Message}");
            return false;
        }
    }

    internal static void Restore() => opened.Clear();

    static void Start(string address) => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
}
