using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// The text that other programs share with this one. On Linux each of them is asked for it, and the library would wait without an end for one that hangs or
/// has a whole book to tell. So the question is asked here, and given up soon.
/// </summary>
static unsafe class SystemClipboard
{
    const string Library = "libX11.so.6";
    const int Answered = 31, EventSize = 24, MostWords = 1 << 18;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(0.5);

    static nint display, window, ours;

    public static string Read()
    {
        if (!OperatingSystem.IsLinux() || !Open()) return Raylib.GetClipboardText_() ?? "";
        var owner = Owner;
        if (owner == 0) return "";
        // The library has what it has been given itself.
        return owner == ours ? Raylib.GetClipboardText_() ?? "" : Ask();
    }

    public static void Write(string text)
    {
        Raylib.SetClipboardText(text);
        if (OperatingSystem.IsLinux() && Open()) ours = Owner;
    }

    static nint Owner => XGetSelectionOwner(display, Atom("CLIPBOARD"));

    /// <summary>A connection of its own: the window's events stay where they are.</summary>
    static bool Open()
    {
        if (display != 0) return true;
        display = XOpenDisplay(0);
        if (display != 0) window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
        return display != 0;
    }

    static string Ask()
    {
        var answer = stackalloc nint[EventSize];
        // Whoever was given up last time may have answered since.
        while (XCheckTypedWindowEvent(display, window, Answered, answer) != 0) { }
        XConvertSelection(display, Atom("CLIPBOARD"), Atom("UTF8_STRING"), Atom("TINHOLM_TEXT"), window, 0);
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < patience; Thread.Sleep(2))
        {
            if (XCheckTypedWindowEvent(display, window, Answered, answer) != 0) return Take();
        }
        return "";
    }

    /// <summary>What does not come in one piece has no room in any field.</summary>
    static string Take()
    {
        if (XGetWindowProperty(display, window, Atom("TINHOLM_TEXT"), 0, MostWords, 1, 0, out var type, out _, out _, out _, out var text) != 0) return "";
        var taken = type == Atom("UTF8_STRING") ? Marshal.PtrToStringUTF8(text) ?? "" : "";
        if (text != 0) _ = XFree(text);
        return taken;
    }

    static nint Atom(string name) => XInternAtom(display, name, 0);

    [DllImport(Library)]
    internal static extern nint XOpenDisplay(nint name);

    [DllImport(Library)]
    internal static extern nint XDefaultRootWindow(nint display);

    [DllImport(Library)]
    internal static extern nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint border, nint borderColor, nint color);

    [DllImport(Library)]
    internal static extern nint XInternAtom(nint display, [MarshalAs(UnmanagedType.LPUTF8Str)] string name, int onlyKnown);

    [DllImport(Library)]
    static extern nint XGetSelectionOwner(nint display, nint selection);

    [DllImport(Library)]
    static extern int XConvertSelection(nint display, nint selection, nint type, nint property, nint window, nint time);

    [DllImport(Library)]
    static extern int XCheckTypedWindowEvent(nint display, nint window, int kind, nint* found);

    [DllImport(Library)]
    static extern int XGetWindowProperty(nint display, nint window, nint property, nint from, nint words, int deletes, nint wanted,
        out nint type, out int format, out nint count, out nint left, out nint text);

    [DllImport(Library)]
    static extern int XFree(nint data);
}
