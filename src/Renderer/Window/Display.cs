using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>Tells before a window opens whether the machine can show one. Opening it anyway would end the process.</summary>
public static class Display
{
    static nint connection;

    /// <summary>What is missing, in one line; null when nothing is.</summary>
    public static string? Missing()
    {
        if (!OperatingSystem.IsLinux()) return null;
        var screen = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(screen))
            return "There is no display: DISPLAY is not set. Start it on a desktop, with xvfb-run, or with --headless.";
        if (!NativeLibrary.TryLoad("libX11.so.6", out var x11)) return "The library libX11.so.6 is missing. Install libx11-6.";
        if (!NativeLibrary.TryLoad("libGL.so.1", out _)) return "The library libGL.so.1 is missing. Install libgl1.";
        return CanOpen(x11) ? null : $"The display \"{screen}\" does not answer.";
    }

    static unsafe bool CanOpen(nint x11)
    {
        // Stays open: a virtual display starts anew, and refuses everyone meanwhile, when its last guest leaves.
        if (connection == 0) connection = ((delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(x11, "XOpenDisplay"))(0);
        return connection != 0;
    }
}
