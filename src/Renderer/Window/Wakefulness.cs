using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Keeps the screen from going dark while the player only watches, such as a battle that fights itself. Systems count from
/// the last key or mouse: they are told again and again that somebody is there.
/// </summary>
static class Wakefulness
{
    /// <summary>Less than the shortest time after which a system darkens the screen.</summary>
    static readonly TimeSpan rhythm = TimeSpan.FromSeconds(30);

    const uint DisplayRequired = 2;

    const int LocalUser = 0;
    const uint Utf8 = 0x08000100;

    static readonly nint reason = OperatingSystem.IsMacOS() ? CFStringCreateWithCString(0, "The player watches\0"u8.ToArray(), Utf8) : 0;

    static long last;
    static uint assertion;

    public static void Keep()
    {
        if (last != 0 && Stopwatch.GetElapsedTime(last) < rhythm) return;
        last = Stopwatch.GetTimestamp();
        if (OperatingSystem.IsLinux()) Display.ResetScreenSaver();
        else if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(DisplayRequired);
        else if (OperatingSystem.IsMacOS()) _ = IOPMAssertionDeclareUserActivity(reason, LocalUser, ref assertion);
    }

    [DllImport("kernel32.dll")]
    static extern uint SetThreadExecutionState(uint state);

    [DllImport("/System/Library/Frameworks/IOKit.framework/IOKit")]
    static extern int IOPMAssertionDeclareUserActivity(nint name, int user, ref uint assertion);

    [DllImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    static extern nint CFStringCreateWithCString(nint allocator, byte[] text, uint encoding);
}
