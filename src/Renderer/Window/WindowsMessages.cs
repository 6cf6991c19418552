using System.Runtime.InteropServices;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// Hears the left button on Windows, and what is held while a key goes down. The library gives nobody its own ear there: this
/// reads the messages that the window's thread takes. The keys themselves need none of it, since the library keeps them in a row.
/// </summary>
static unsafe class WindowsMessages
{
    const int MessagesTaken = 3, Removed = 1;
    const uint KeyDown = 0x100, KeyDownWithAlt = 0x104, Down = 0x201, Up = 0x202, DownTwice = 0x203;
    const int Tab = 0x09, Enter = 0x0D, Shift = 0x10, Control = 0x11, Alt = 0x12, RightAlt = 0xA5;

    /// <summary>What was held at the last press of each key, by the system's numbers for keys.</summary>
    static readonly (bool Shift, bool Control, bool Alt)[] held = new (bool, bool, bool)[256];

    static WindowInput? listener;

    /// <summary>To be called by the window's own thread. False when this is no such system, or when it refuses.</summary>
    public static bool Tell(WindowInput input)
    {
        if (!OperatingSystem.IsWindows()) return false;
        listener = input;
        return SetWindowsHookExW(MessagesTaken, &OnMessage, 0, GetCurrentThreadId()) != 0;
    }

    /// <summary>Whether another key was down when this one was last pressed, even if both are up again.</summary>
    public static bool WereTogether(KeyboardKey key, KeyboardKey other)
    {
        var with = held[key switch { KeyboardKey.Tab => Tab, KeyboardKey.Enter => Enter, _ => (byte)key }]; // Letters have the same number everywhere.
        return other switch
        {
            KeyboardKey.LeftShift => with.Shift,
            KeyboardKey.LeftControl => with.Control,
            KeyboardKey.LeftAlt => with.Alt,
            _ => false,
        };
    }

    [UnmanagedCallersOnly]
    static nint OnMessage(int code, nint isRemoved, nint message)
    {
        if (code >= 0 && isRemoved == Removed)
        {
            var (kind, key) = (((Message*)message)->Kind, (byte)((Message*)message)->Key);
            if (kind is Down or DownTwice or Up) listener?.OnButton(kind != Up);
            // The right Alt key of many keyboards makes letters, and counts as both Control and Alt.
            if (kind is KeyDown or KeyDownWithAlt) held[key] = (IsDown(Shift), IsDown(Control) && !IsDown(RightAlt), IsDown(Alt));
        }
        return CallNextHookEx(0, code, isRemoved, message);
    }

    static bool IsDown(int key) => GetKeyState(key) < 0;

    [StructLayout(LayoutKind.Sequential)]
    struct Message
    {
        public nint Window;
        public uint Kind;
        public nint Key;
    }

    [DllImport("user32.dll")]
    static extern nint SetWindowsHookExW(int kind, delegate* unmanaged<int, nint, nint, nint> listener, nint module, uint thread);

    [DllImport("user32.dll")]
    static extern nint CallNextHookEx(nint hook, int code, nint isRemoved, nint message);

    [DllImport("user32.dll")]
    static extern short GetKeyState(int key);

    [DllImport("kernel32.dll")]
    static extern uint GetCurrentThreadId();
}
