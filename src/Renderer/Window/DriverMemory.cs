using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Keeps memory that a software driver has freed. Without a graphics card, the driver allocates and frees tens of megabytes for each picture, and the
/// system would have to clear them each time.
/// </summary>
static class DriverMemory
{
    const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    const int InLargePages = 14, Given = 23;
    const nint Megabyte = 1 << 20, LargePage = 2 * Megabyte;
    /// <summary>Just below the largest size that the C library allocates from its heap.</summary>
    const nint Block = 31 * Megabyte;
    const int Blocks = 8;
    const nint Usual = 96 * Megabyte, Growth = 60 * Megabyte, Step = 30 * Megabyte;

    /// <summary>The memory of the process when some was last given back, in bytes.</summary>
    static long held = long.MaxValue / 2;
    /// <summary>The memory of the process when some was last given back after a garbage collection, in bytes.</summary>
    static long cleared = long.MaxValue / 2;
    /// <summary>Whether a garbage collection was started in the background. The memory that it frees must still be given back.</summary>
    static bool isCollecting;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(TrimThreshold, (int)(2 * Blocks * Block));
            _ = mallopt(TopPad, (int)(32 * Megabyte));
            _ = mallopt(MapThreshold, (int)(32 * Megabyte));
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // The system uses another C library.
        }
    }

    /// <summary>
    /// Makes the system provide the memory that a software driver needs, in the background during the start. On a virtual machine, getting a page may
    /// take ten times as long as filling it, and the first picture of each place would wait for thousands of pages.
    /// </summary>
    public static void Fill()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            if (!IsDrawnByProcessor) return;
            var blocks = new nint[Blocks];
            for (var i = 0; i < Blocks; i++) blocks[i] = malloc(Block);
            foreach (var block in blocks) free(block);
            Task.Run(() =>
            {
                foreach (var block in blocks.Where(static block => block != 0)) Prefault(block);
            });
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // The system provides the memory page by page instead.
        }
    }

    /// <summary>
    /// Gives memory back to the system when it has grown, since opening many windows in one place frees as much as a change of place. Giving back a
    /// little at a time takes a few milliseconds.
    /// </summary>
    /// <param name="isStill">Whether nothing moves, so that a short pause of the game is not visible.</param>
    public static void GiveBackGrowth(bool isStill)
    {
        var now = Environment.WorkingSet;
        (held, cleared) = (Math.Min(held, now), Math.Min(cleared, now));
        if (isCollecting)
        {
            isCollecting = false;
            Textures.SweepGone();
            GiveBack();
            return;
        }
        var hasGrown = now > cleared + Growth;
        if (hasGrown) Collect(isStill);
        if (hasGrown || now > held + Step) Trim();
        if (hasGrown) cleared = held;
    }

    /// <summary>While something moves, the collection runs in the background, and its memory is given back at the next call.</summary>
    static void Collect(bool isStill)
    {
        isCollecting = !isStill;
        if (!isStill)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            return;
        }
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Textures.SweepGone();
    }

    /// <summary>
    /// Gives back the gaps between allocated blocks. Small photographs take parts of the gap that a large one has left, so the next large one does
    /// not fit there and needs new memory.
    /// </summary>
    public static void GiveBackGaps()
    {
        if (Environment.WorkingSet > held + Step) Trim();
    }

    /// <summary>Gives memory back after the game has freed its own.</summary>
    public static void GiveBack()
    {
        Trim();
        cleared = held;
    }

    /// <summary>Gives free memory back to the system, except for the amount that pictures usually need.</summary>
    static void Trim()
    {
        try
        {
            if (OperatingSystem.IsLinux()) _ = malloc_trim(IsDrawnByProcessor ? Usual : 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // The system uses another C library.
        }
        held = Environment.WorkingSet;
    }

    /// <summary>Whether the processor draws, since there is no graphics card. Only known once a window is open.</summary>
    public static bool IsDrawnByProcessor => OperatingSystem.IsLinux() && Gl.Driver is var name
        && (name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal));

    /// <summary>Makes the system provide memory for a block now. This does not change its content, since the block may be in use again.</summary>
    static void Prefault(nint block)
    {
        var from = (block + LargePage - 1) / LargePage * LargePage;
        var length = (block + Block) / LargePage * LargePage - from;
        _ = madvise(from, length, InLargePages);
        _ = madvise(from, length, Given);
    }

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nint kept);

    [DllImport("libc.so.6")]
    static extern nint malloc(nint size);

    [DllImport("libc.so.6")]
    static extern void free(nint block);

    [DllImport("libc.so.6")]
    static extern int madvise(nint start, nint length, int advice);
}
