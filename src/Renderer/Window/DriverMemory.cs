using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Without a graphics card the driver takes and frees tens of megabytes for each picture. They stay with the program, so that
/// the system need not clear them anew.
/// </summary>
static class DriverMemory
{
    const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    const int InLargePages = 14, Given = 23;
    const nint Megabyte = 1 << 20, LargePage = 2 * Megabyte;
    /// <summary>The library takes nothing larger from its own store.</summary>
    const nint Block = 31 * Megabyte;
    const int Blocks = 8;
    const nint Usual = 96 * Megabyte, Growth = 60 * Megabyte, Step = 30 * Megabyte;

    /// <summary>By the whole program, when it last gave something back.</summary>
    static long held = long.MaxValue / 2;
    /// <summary>The same when the game's own memory had been cleared up before.</summary>
    static long cleared = long.MaxValue / 2;
    /// <summary>What a collection beside the game finds is still to be given back.</summary>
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
            // Another C library, which has its own ways.
        }
    }

    /// <summary>
    /// Where the processor draws, what a game needs of it is brought in at once, beside the start. On a virtual machine, being given
    /// a page may take ten times as long as filling it, and the first picture of each place would wait for thousands.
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
                foreach (var block in blocks.Where(static block => block != 0)) BringIn(block);
            });
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // It comes page by page.
        }
    }

    /// <summary>Many windows in one place leave as much free as a change of place does. Little at a time takes a few milliseconds.</summary>
    /// <param name="isStill">Nobody would see the game halt for a moment.</param>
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

    /// <summary>While something moves, it happens beside the game, and what it finds is given back next time.</summary>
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
    /// A large photograph leaves gaps, and others take a little of each: the next one no longer fits in and takes as much anew.
    /// </summary>
    public static void GiveBackGaps()
    {
        if (Environment.WorkingSet > held + Step) Trim();
    }

    /// <summary>For whoever has cleared up.</summary>
    public static void GiveBack()
    {
        Trim();
        cleared = held;
    }

    /// <summary>What lies free in between goes back to the system, and of the rest at the end so much stays as pictures usually take.</summary>
    static void Trim()
    {
        try
        {
            if (OperatingSystem.IsLinux()) _ = malloc_trim(IsDrawnByProcessor ? Usual : 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
        held = Environment.WorkingSet;
    }

    /// <summary>Whether there is no graphics card. Known once a window is open.</summary>
    public static bool IsDrawnByProcessor => OperatingSystem.IsLinux() && Gl.Driver is var name
        && (name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal));

    /// <summary>Changes nothing about what lies there by now.</summary>
    static void BringIn(nint block)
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
