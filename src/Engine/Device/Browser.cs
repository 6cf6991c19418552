using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

/// <summary>Opens web pages outside the game.</summary>
public static class Browser
{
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

    static void Start(string address) => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
}
