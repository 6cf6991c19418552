using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Hears the left button on Windows, where the library gives nobody its own ear: it reads the messages that the window's
/// thread takes. Keys need none of this, since the library keeps them in a row.
/// </summary>
static unsafe class WindowsButton
{
    const int MessagesTaken = 3, Removed = 1;
    const uint Down = 0x201, Up = 0x202, DownTwice = 0x203;

    static WindowInput? listener;

    /// <summary>To be called by the window's own thread. False when this is no such system, or when it refuses.</summary>
    public static bool Tell(WindowInput input)
    {
        if (!OperatingSystem.IsWindows()) return false;
        listener = input;
        return SetWindowsHookExW(MessagesTaken, &OnMessage, 0, GetCurrentThreadId()) != 0;
    }

    [UnmanagedCallersOnly]
    static nint OnMessage(int code, nint isRemoved, nint message)
    {
        if (code >= 0 && isRemoved == Removed)
        {
            var kind = ((Message*)message)->Kind;
            if (kind is Down or DownTwice or Up) listener?.OnButton(kind != Up);
        }
        return CallNextHookEx(0, code, isRemoved, message);
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Message
    {
        public nint Window;
        public uint Kind;
    }

    [DllImport("user32.dll")]
    static extern nint SetWindowsHookExW(int kind, delegate* unmanaged<int, nint, nint, nint> listener, nint module, uint thread);

    [DllImport("user32.dll")]
    static extern nint CallNextHookEx(nint hook, int code, nint isRemoved, nint message);

    [DllImport("kernel32.dll")]
    static extern uint GetCurrentThreadId();
}
