using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Returns freed memory to the operating system. The C library would keep most of it, and a software graphics driver frees tens of megabytes with
/// each large image. Without this class, the game would use 130 MB more after half an hour.
/// </summary>
static class MemoryTrimmer
{
    const long Megabyte = 1 << 20;

    /// <summary>The growth of the process, in bytes, after which freed memory is returned to the system.</summary>
    const long TrimGrowth = 30 * Megabyte;
    /// <summary>The growth of the process, in bytes, after which garbage is collected.</summary>
    const long CollectGrowth = 60 * Megabyte;

    /// <summary>
    /// The amount of free memory, in bytes, that is not returned to the system if the game uses a software graphics driver. The driver needs this
    /// memory for the next images.
    /// </summary>
    const nint DriverReserve = 96 << 20;

    /// <summary>The memory of the process after the last trim, in bytes. Starts above any possible size, and is lowered at the first check.</summary>
    static long trimmedSize = long.MaxValue / 2;
    /// <summary>The memory of the process after the last garbage collection and trim, in bytes.</summary>
    static long collectedSize = long.MaxValue / 2;
    /// <summary>
    /// Whether a garbage collection is running in the background. The memory that the collection frees is returned to the system at the next check.
    /// </summary>
    static bool isCollecting;

    /// <summary>
    /// Returns freed memory to the system if the process has grown. Called regularly, not only when the scene changes, since opening many windows
    /// also leaves much freed memory in the process. Returning a little at a time only takes a few milliseconds.
    /// </summary>
    /// <param name="isUnchanged">Whether nothing on the screen moves, so that a short pause of the game is not visible.</param>
    public static void TrimAfterGrowth(bool isUnchanged)
    {
        var now = Environment.WorkingSet;
        (trimmedSize, collectedSize) = (Math.Min(trimmedSize, now), Math.Min(collectedSize, now));
        if (isCollecting)
        {
            isCollecting = false;
            Textures.SweepUnused();
            TrimCollected();
            return;
        }
        var needsCollection = now > collectedSize + CollectGrowth;
        if (needsCollection) Collect(isUnchanged);
        if (needsCollection || now > trimmedSize + TrimGrowth) Trim();
        if (needsCollection) collectedSize = trimmedSize;
    }

    /// <summary>
    /// Collects garbage. If something on the screen moves, this happens in the background, so that the game does not pause. The freed memory is then
    /// returned to the system at the next check.
    /// </summary>
    static void Collect(bool isUnchanged)
    {
        isCollecting = !isUnchanged;
        if (isCollecting)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            return;
        }
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Textures.SweepUnused();
    }

    /// <summary>
    /// Returns memory to the system after a large image has been rendered. This must happen immediately, since small objects would soon occupy parts
    /// of this memory.
    /// </summary>
    public static void TrimAfterPhotograph()
    {
        if (Environment.WorkingSet > trimmedSize + TrimGrowth) Trim();
    }

    public static void TrimCollected()
    {
        Trim();
        collectedSize = trimmedSize;
    }

    static void Trim()
    {
        if (OperatingSystem.IsLinux()) _ = malloc_trim(Gl.IsSoftware ? DriverReserve : 0);
        trimmedSize = Environment.WorkingSet;
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nint kept);
}
