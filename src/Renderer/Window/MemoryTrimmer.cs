using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Returns freed memory to the system. The C library would keep most of it, and a software driver frees tens of megabytes with each large image.
/// Without this, the game takes 130 MB more after half an hour.
/// </summary>
static class MemoryTrimmer
{
    const long Megabyte = 1 << 20;

    /// <summary>The growth after which freed memory is returned, and after which garbage is collected as well.</summary>
    const long TrimGrowth = 30 * Megabyte, CollectGrowth = 60 * Megabyte;

    /// <summary>The free memory that a software driver may keep for the next images.</summary>
    const nint DriverReserve = 96 << 20;

    /// <summary>The memory of the process after the last trim, in bytes.</summary>
    static long trimmedSize = long.MaxValue / 2;
    /// <summary>The memory of the process after the last garbage collection and trim, in bytes.</summary>
    static long collectedSize = long.MaxValue / 2;
    /// <summary>Whether a garbage collection was started in the background. The memory that it frees must still be returned.</summary>
    static bool isCollecting;

    /// <summary>
    /// Returns memory if the process has grown, since opening many windows in one place frees as much as a change of place. A little at a time takes a
    /// few milliseconds.
    /// </summary>
    /// <param name="isUnchanged">Whether nothing moves, so that a short pause of the game is not visible.</param>
    public static void TrimAfterGrowth(bool isUnchanged)
    {
        var now = Environment.WorkingSet;
        (trimmedSize, collectedSize) = (Math.Min(trimmedSize, now), Math.Min(collectedSize, now));
        if (isCollecting)
        {
            isCollecting = false;
            Textures.SweepGone();
            TrimCollected();
            return;
        }
        var needsCollection = now > collectedSize + CollectGrowth;
        if (needsCollection) Collect(isUnchanged);
        if (needsCollection || now > trimmedSize + TrimGrowth) Trim();
        if (needsCollection) collectedSize = trimmedSize;
    }

    /// <summary>While something moves, the collection runs in the background, and its memory is returned at the next call.</summary>
    static void Collect(bool isUnchanged)
    {
        isCollecting = !isUnchanged;
        if (isCollecting)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            return;
        }
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Textures.SweepGone();
    }

    /// <summary>
    /// Returns the gap that a large photograph has left. Small ones would take parts of it, so the next large one would not fit there and need new
    /// memory.
    /// </summary>
    public static void TrimAfterPhotograph()
    {
        if (Environment.WorkingSet > trimmedSize + TrimGrowth) Trim();
    }

    /// <summary>Returns memory after a garbage collection.</summary>
    public static void TrimCollected()
    {
        Trim();
        collectedSize = trimmedSize;
    }

    static void Trim()
    {
        try
        {
            if (OperatingSystem.IsLinux()) _ = malloc_trim(Gl.IsSoftware ? DriverReserve : 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // The system uses another C library.
        }
        trimmedSize = Environment.WorkingSet;
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nint kept);
}
