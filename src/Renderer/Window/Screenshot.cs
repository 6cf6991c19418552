using Raylib_cs;
using SkiaSharp;

namespace Renderer;

/// <summary>The picture in the window.</summary>
public static class Screenshot
{
    /// <summary>Saves what has been drawn since the frame began.</summary>
    public static unsafe void Save(string file)
    {
        Rlgl.DrawRenderBatchActive();
        var image = Raylib.LoadImageFromScreen();
        try
        {
            if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
            var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
            using var picture = SKImage.FromPixelCopy(info, (nint)image.Data);
            using var data = picture.Encode(SKEncodedImageFormat.Png, 90);
            using var stream = File.Create(file);
            data.SaveTo(stream);
        }
        finally
        {
            Raylib.UnloadImage(image);
        }
    }
}
