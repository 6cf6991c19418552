using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

/// <summary>
/// Limits the threads of a software driver. It divides each picture among all cores and waits for the last of them. A few threads draw simple
/// pictures just as fast, with less work, and much faster on a busy machine.
/// </summary>
static class DrawingThreads
{
    const int Few = 5;
    const string Setting = "LP_NUM_THREADS";

    /// <summary>Must be called before a window opens, since the driver reads the setting then. A value that the player has set is kept.</summary>
    public static void Choose(SceneQuality quality)
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable(Setting) is not null || Environment.ProcessorCount <= Few) return;
        try
        {
            _ = quality.PerVertexLighting ? setenv(Setting, $"{Few}", 1) : unsetenv(Setting);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // The system uses another C library, without these functions.
        }
    }

    [DllImport("libc.so.6")]
    static extern int setenv(string name, string value, int overwrites);

    [DllImport("libc.so.6")]
    static extern int unsetenv(string name);
}
