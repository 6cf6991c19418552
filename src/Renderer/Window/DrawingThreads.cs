using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

/// <summary>
/// Without a graphics card, the driver shares each picture among all cores, and waits for the last of them. Simple pictures are
/// done as soon by a few, with less work; on a busy machine much sooner.
/// </summary>
static class DrawingThreads
{
    const int Few = 5;
    const string Setting = "LP_NUM_THREADS";

    /// <summary>Before a window opens, which is when the driver asks. What the player has set himself stays.</summary>
    public static void Choose(SceneQuality quality)
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable(Setting) is not null || Environment.ProcessorCount <= Few) return;
        try
        {
            _ = quality.PerVertexLighting ? setenv(Setting, $"{Few}", 1) : unsetenv(Setting);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
    }

    [DllImport("libc.so.6")]
    static extern int setenv(string name, string value, int overwrites);

    [DllImport("libc.so.6")]
    static extern int unsetenv(string name);
}
