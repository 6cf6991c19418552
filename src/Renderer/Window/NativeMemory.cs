using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Without a graphics card a driver asks for some ten megabytes in each frame and gives them back. The C library of Linux hands
/// them on to the system at once, and getting them anew took half of a picture's time.
/// </summary>
static unsafe class NativeMemory
{
    const int TrimThreshold = -1, MapThreshold = -3;
    const int Kept = 128 << 20, LargestInHeap = 32 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library) || !NativeLibrary.TryGetExport(library, "mallopt", out var place)) return;
        var set = (delegate* unmanaged<int, int, int>)place;
        set(TrimThreshold, Kept);
        set(MapThreshold, LargestInHeap);
    }
}
