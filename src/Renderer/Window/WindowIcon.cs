using Raylib_cs;
using SkiaSharp;

namespace Renderer;

/// <summary>What a player finds the window by among all others. Macs take it from the program's file instead.</summary>
static unsafe class WindowIcon
{
    public static void Show(string file)
    {
        if (OperatingSystem.IsMacOS() || !File.Exists(file)) return;
        using var drawn = SKBitmap.Decode(file, new SKImageInfo(64, 64, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (drawn is null) return;
        Raylib.SetWindowIcon(new Image { Data = (void*)drawn.GetPixels(), Width = drawn.Width, Height = drawn.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }
}
