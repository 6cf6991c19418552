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

    static long last;

    public static void Keep()
    {
        if (last != 0 && Stopwatch.GetElapsedTime(last) < rhythm) return;
        last = Stopwatch.GetTimestamp();
        if (OperatingSystem.IsLinux()) Display.ResetScreenSaver();
        else if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(DisplayRequired);
    }

    [DllImport("kernel32.dll")]
    static extern uint SetThreadExecutionState(uint state);
}
