using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>Tells before a window opens whether the machine can show one. Opening it anyway would end the process.</summary>
public static unsafe class Display
{
    // Looked up once: the connection serves one thread at a time.
    static readonly Lazy<string?> missing = new(Find);
    static nint connection;

    /// <summary>What is missing, in one line; null when nothing is.</summary>
    public static string? Missing() => missing.Value;

    static string? Find()
    {
        if (OperatingSystem.IsWindows()) return WindowsGraphics.HasOpenGl33() ? null : WindowException.NoOpenGl;
        if (!OperatingSystem.IsLinux()) return null;
        var screen = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(screen) && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
            return "This desktop shows programs for Wayland alone. Install XWayland (xwayland), then log in again.";
        if (string.IsNullOrEmpty(screen))
            return "There is no display: DISPLAY is not set. Start it on a desktop, with xvfb-run, or with --headless.";
        if (!NativeLibrary.TryLoad("libX11.so.6", out var x11)) return "The library libX11.so.6 is missing. Install libx11-6.";
        if (!NativeLibrary.TryLoad("libGL.so.1", out var gl)) return "The library libGL.so.1 is missing. Install libgl1.";
        if (!CanOpen(x11)) return $"The display \"{screen}\" does not answer.";
        return HasOpenGl33(x11, gl) ? null : WindowException.NoOpenGl;
    }

    /// <summary>Somebody is there, though he touches neither mouse nor keys.</summary>
    public static void ResetScreenSaver()
    {
        if (connection == 0 || !NativeLibrary.TryLoad("libX11.so.6", out var x11)) return;
        ((delegate* unmanaged<nint, int>)NativeLibrary.GetExport(x11, "XResetScreenSaver"))(connection);
        ((delegate* unmanaged<nint, int>)NativeLibrary.GetExport(x11, "XFlush"))(connection);
    }

    static bool CanOpen(nint x11)
    {
        // Stays open: a virtual display starts anew, and refuses everyone meanwhile, when its last guest leaves.
        if (connection == 0) connection = ((delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(x11, "XOpenDisplay"))(0);
        return connection != 0;
    }

    /// <summary>Makes a drawing context as the window will, with errors answered instead of ending the process.</summary>
    static bool HasOpenGl33(nint x11, nint gl)
    {
        const int major = 0x2091, minor = 0x2092, profile = 0x9126, core = 1;
        var setHandler = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(x11, "XSetErrorHandler");
        var sync = (delegate* unmanaged<nint, int, int>)NativeLibrary.GetExport(x11, "XSync");
        var free = (delegate* unmanaged<nint*, int>)NativeLibrary.GetExport(x11, "XFree");
        var chooseConfig = (delegate* unmanaged<nint, int, int*, int*, nint*>)NativeLibrary.GetExport(gl, "glXChooseFBConfig");
        var addressOf = (delegate* unmanaged<byte*, nint>)NativeLibrary.GetExport(gl, "glXGetProcAddressARB");
        var destroy = (delegate* unmanaged<nint, nint, void>)NativeLibrary.GetExport(gl, "glXDestroyContext");
        delegate* unmanaged<nint, nint, nint, int, int*, nint> create;
        fixed (byte* name = "glXCreateContextAttribsARB\0"u8)
            create = (delegate* unmanaged<nint, nint, nint, int, int*, nint>)addressOf(name);

        var before = setHandler((nint)(delegate* unmanaged[Cdecl]<nint, nint, int>)&IgnoreError);
        try
        {
            int count;
            var configs = chooseConfig(connection, 0, null, &count);
            if (configs is null || count == 0 || create is null) return false;
            var wanted = stackalloc int[] { major, 3, minor, 3, profile, core, 0 };
            var context = create(connection, configs[0], 0, 1, wanted);
            sync(connection, 0);
            free(configs);
            if (context == 0) return false;
            destroy(connection, context);
            return true;
        }
        finally
        {
            setHandler(before);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int IgnoreError(nint display, nint error) => 0;
}
