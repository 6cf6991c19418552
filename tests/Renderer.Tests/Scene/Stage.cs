using Engine;
using Pictures;

namespace Renderer.Tests;

/// <summary>A window without an interface, for tests of scenes.</summary>
static class Stage
{
    public const int Width = 1334, Height = 750;

    public static void Run(Action<SceneRenderer> test, string? expectedError = null) => PictureTest.Run(() =>
    {
        using var window = new NativeWindow("pictures", Width, Height);
        using var renderer = new SceneRenderer();
        test(renderer);
    }, expectedError);

    /// <summary>Draws the world once and reads the pixels back, top row first.</summary>
    public static Shot Draw(SceneRenderer renderer, World world)
    {
        renderer.Draw(world, NativeWindow.CurrentSize.Width, NativeWindow.CurrentSize.Height);
        using var picture = Screenshot.Take();
        return new Shot(Width, Height, picture.Bytes);
    }

    /// <summary>Reads the pixels of a render target, top row first.</summary>
    public static unsafe Shot Read(RenderTarget target)
    {
        var pixels = new byte[target.Width * target.Height * 4];
        fixed (byte* data = pixels) Gl.ReadTexture(Textures.Of(target), data);
        return new Shot(target.Width, target.Height, pixels);
    }
}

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
