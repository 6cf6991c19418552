using Raylib_cs;
using SkiaSharp;

namespace Renderer;

/// <summary>The picture in the window.</summary>
public static unsafe class Screenshot
{
    /// <summary>What has been drawn since the frame began. The caller disposes it.</summary>
    public static SKBitmap Take()
    {
        Rlgl.DrawRenderBatchActive();
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var pixels = Rlgl.ReadScreenPixels(width, height);
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        new ReadOnlySpan<byte>(pixels, width * height * 4).CopyTo(bitmap.GetPixelSpan());
        Raylib.MemFree(pixels);
        return bitmap;
    }

    public static void Save(string file)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var picture = Take();
        using var packed = picture.Encode(SKEncodedImageFormat.Png, 90);
        // Whoever looks at the file, or saves it at the same time, sees a whole picture.
        var part = $"{file}.{Environment.ProcessId}";
        File.WriteAllBytes(part, packed.AsSpan());
        File.Move(part, file, overwrite: true);
    }
}
