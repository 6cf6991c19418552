using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

public static class Browser
{
    /// <summary>Without a limit, a server's scripts could open thousands of pages.</summary>
    const int MaxPagesPerMinute = 20;
    const long MillisecondsPerMinute = 60_000;

    static readonly Queue<long> openTimes = new();

    /// <summary>The function that opens an address in the system's browser. Tests replace it.</summary>
    public static Action<string> Opener { get; set; } = Start;

    /// <summary>Opens a web address. Refuses anything else, since the system could open it as a file or start it as a program.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)
        {
            Log.Error($"\"{address}\" is not a web address");
            return false;
        }
        var now = Environment.TickCount64;
        while (openTimes.TryPeek(out var first) && now - first > MillisecondsPerMinute) openTimes.Dequeue();
        if (openTimes.Count >= MaxPagesPerMinute)
        {
            Log.Error($"{address} was not opened: the limit is {MaxPagesPerMinute} pages a minute");
            return false;
        }
        openTimes.Enqueue(now);
        try
        {
            Opener(uri.AbsoluteUri);
            return true;
        }
        catch (Exception e) when (e is Win32Exception or PlatformNotSupportedException)
        {
            Log.Error($"cannot open {address} in a browser: {e.Message}");
            return false;
        }
    }

    internal static void Reset() => openTimes.Clear();

    static void Start(string address) => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
}
