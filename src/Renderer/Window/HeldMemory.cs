using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Without a graphics card the driver takes and frees tens of megabytes for each picture. They stay with the program, so that
/// the system need not clear them anew.
/// </summary>
static class HeldMemory
{
    const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    const int Megabyte = 1 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(TrimThreshold, 256 * Megabyte);
            _ = mallopt(TopPad, 32 * Megabyte);
            // The library takes no more than this.
            _ = mallopt(MapThreshold, 32 * Megabyte);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
    }

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
