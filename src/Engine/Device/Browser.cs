using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

public static class Browser
{
    /// <summary>The maximum number of pages per minute. Without a limit, a server's scripts could open thousands.</summary>
    const int MaxPages = 20;
    const long Minute = 60_000;

    static readonly Queue<long> opened = new();

    /// <summary>The function that opens an address in the system's browser. Tests replace it.</summary>
    public static Action<string> Opener { get; set; } = Start;

    /// <summary>Opens a web address. Refuses anything else, since the system could open it as a file or start it as a program.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)
        {
            Log.Error($"\"{address}\" is no web address");
            return false;
        }
        var now = Environment.TickCount64;
        while (opened.TryPeek(out var first) && now - first > Minute) opened.Dequeue();
        if (opened.Count >= MaxPages)
        {
            Log.Error($"{address} is not opened: more than {MaxPages} pages within a minute");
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

    internal static void Reset() => opened.Clear();

    static void Start(string address) => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
}
