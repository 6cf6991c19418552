using Engine;
using Pictures;
using Raylib_cs;

namespace Renderer.Tests;

/// <summary>A window without an interface, for tests of scenes.</summary>
static class Stage
{
    public const int Width = 1334, Height = 750;

    public static void Run(Action<SceneRenderer> test) => PictureTest.Run(() =>
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "pictures");
        try
        {
            using var renderer = new SceneRenderer();
            test(renderer);
        }
        finally
        {
            Raylib.CloseWindow();
        }
    });

    /// <summary>Draws the window once and reads it back, top row first.</summary>
    public static unsafe Shot Draw(SceneRenderer renderer, World world)
    {
        Raylib.BeginDrawing();
        renderer.Draw(world);
        Rlgl.DrawRenderBatchActive();
        var image = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        Raylib.UnloadImage(image);
        return new Shot(Width, Height, pixels);
    }

    /// <summary>Reads what cameras drew into a target, top row first.</summary>
    public static unsafe Shot Read(RenderTarget target)
    {
        var data = Rlgl.ReadTexturePixels(Textures.Of(target), target.Width, target.Height, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new ReadOnlySpan<byte>(data, target.Width * target.Height * 4).ToArray();
        Raylib.MemFree(data);
        return new Shot(target.Width, target.Height, pixels);
    }
}

/// <summary>A picture for the eye, saved among the build's artifacts, and for checks of single pixels.</summary>
sealed record Shot(int Width, int Height, byte[] Pixels)
{
    public Engine.Color At(int x, int y)
    {
        var p = (y * Width + x) * 4;
        return new Engine.Color(Pixels[p], Pixels[p + 1], Pixels[p + 2], Pixels[p + 3]);
    }

    public void Save(string name)
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "..", "..", "..", "pictures");
        Directory.CreateDirectory(folder);
        using var stream = File.Create(Path.Combine(folder, name + ".png"));
        using var image = Picture();
        using var png = image.Encode(SkiaSharp.SKEncodedImageFormat.Png, 90);
        png.SaveTo(stream);
    }

    public unsafe SkiaSharp.SKImage Picture()
    {
        fixed (byte* data = Pixels)
            return SkiaSharp.SKImage.FromPixelCopy(new SkiaSharp.SKImageInfo(Width, Height, SkiaSharp.SKColorType.Rgba8888, SkiaSharp.SKAlphaType.Unpremul), (nint)data);
    }
}
