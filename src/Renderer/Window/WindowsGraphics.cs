using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Asks a Windows machine for what the window will need. Remote desktops, virtual machines and systems that were just installed often have only the OpenGL
/// that Windows itself brings.
/// </summary>
static unsafe class WindowsGraphics
{
    const string Graphics = "opengl32.dll", Drawing = "gdi32.dll", System = "user32.dll";

    public static bool HasOpenGl33()
    {
        KeepPixelsFine();
        var window = MakeWindow();
        var surface = GetDC(window);
        try
        {
            return CanDraw(surface);
        }
        catch (DllNotFoundException)
        {
            return false;
        }
        finally
        {
            _ = ReleaseDC(window, surface);
            DestroyWindow(window);
        }
    }

    /// <summary>It is never shown. Drivers draw only in a window that shares its surface with no other one, which none of the ready-made kinds promises.</summary>
    static nint MakeWindow()
    {
        const uint ownSurface = 0x20, leavesOthersAlone = 0x06000000;
        const string kind = "Trial of OpenGL";
        fixed (char* name = kind)
        {
            var described = new WindowKind { Style = ownSurface, Answer = NativeLibrary.GetExport(NativeLibrary.Load(System), "DefWindowProcW"), Name = name };
            _ = RegisterClass(ref described);
        }
        return CreateWindowEx(0, kind, "", leavesOthersAlone, 0, 0, 1, 1, 0, 0, 0, 0);
    }

    /// <summary>A program says so before its first window, which is the one below. Afterwards Windows would blow up its pictures on a fine screen.</summary>
    static void KeepPixelsFine()
    {
        const nint eachScreen = -4;
        try
        {
            SetProcessDpiAwarenessContext(eachScreen);
        }
        catch (EntryPointNotFoundException)
        {
            // The oldest Windows 10 knows only one screen.
        }
    }

    static bool CanDraw(nint surface)
    {
        const uint toWindow = 4, openGl = 0x20, doubled = 1;
        var format = new PixelFormat { Size = (ushort)sizeof(PixelFormat), Version = 1, Flags = toWindow | openGl | doubled, ColorBits = 24 };
        if (!SetPixelFormat(surface, ChoosePixelFormat(surface, ref format), ref format)) return false;
        // Only while there is an old one does the driver make a new one.
        var old = wglCreateContext(surface);
        if (old == 0) return false;
        try
        {
            return wglMakeCurrent(surface, old) && MakesNewOne(surface);
        }
        finally
        {
            wglMakeCurrent(0, 0);
            wglDeleteContext(old);
        }
    }

    static bool MakesNewOne(nint surface)
    {
        const int major = 0x2091, minor = 0x2092, profile = 0x9126, core = 1;
        var create = (delegate* unmanaged<nint, nint, int*, nint>)wglGetProcAddress("wglCreateContextAttribsARB");
        if (create is null) return false;
        var wanted = stackalloc int[] { major, 3, minor, 3, profile, core, 0 };
        var context = create(surface, 0, wanted);
        if (context == 0) return false;
        wglDeleteContext(context);
        return true;
    }

    [StructLayout(LayoutKind.Explicit, Size = 72)]
    struct WindowKind
    {
        [FieldOffset(0)] public uint Style;
        [FieldOffset(8)] public nint Answer;
        [FieldOffset(64)] public char* Name;
    }

    [StructLayout(LayoutKind.Explicit, Size = 40)]
    struct PixelFormat
    {
        [FieldOffset(0)] public ushort Size;
        [FieldOffset(2)] public ushort Version;
        [FieldOffset(4)] public uint Flags;
        [FieldOffset(9)] public byte ColorBits;
    }

    [DllImport(System, EntryPoint = "RegisterClassW")]
    static extern ushort RegisterClass(ref WindowKind kind);

    [DllImport(System, EntryPoint = "CreateWindowExW", CharSet = CharSet.Unicode)]
    static extern nint CreateWindowEx(uint look, string kind, string title, uint style, int x, int y, int width, int height, nint parent, nint menu, nint program, nint data);

    [DllImport(System)]
    static extern bool SetProcessDpiAwarenessContext(nint awareness);

    [DllImport(System)]
    static extern bool DestroyWindow(nint window);

    [DllImport(System)]
    static extern nint GetDC(nint window);

    [DllImport(System)]
    static extern int ReleaseDC(nint window, nint surface);

    [DllImport(Drawing)]
    static extern int ChoosePixelFormat(nint surface, ref PixelFormat wanted);

    [DllImport(Drawing)]
    static extern bool SetPixelFormat(nint surface, int number, ref PixelFormat format);

    [DllImport(Graphics)]
    static extern nint wglCreateContext(nint surface);

    [DllImport(Graphics)]
    static extern bool wglDeleteContext(nint context);

    [DllImport(Graphics)]
    static extern bool wglMakeCurrent(nint surface, nint context);

    [DllImport(Graphics, CharSet = CharSet.Ansi)]
    static extern nint wglGetProcAddress(string name);
}
