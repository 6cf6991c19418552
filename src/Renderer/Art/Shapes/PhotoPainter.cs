using System.Runtime.InteropServices;
using SkiaSharp;

namespace Renderer;

/// <summary>The dark outline that is painted behind a photograph.</summary>
/// <param name="ExcludesGlow">If true, mostly transparent parts of the photograph, such as a glow, get no outline.</param>
sealed record PhotoOutline(float Width, ShadowStyle? Shadow, bool ExcludesGlow = false);

static class PhotoPainter
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    /// <summary>If <see cref="PhotoOutline.ExcludesGlow"/> is true, pixels with a lower alpha get no outline.</summary>
    const byte AlphaThreshold = 90;

    public static void Draw(Easel easel, SKBitmap photo, SKRect box, SKColor ink, PhotoOutline? behind = null)
    {
        using var image = ImageOf(photo);
        if (behind is not null) DrawOutline(easel, image, box, ink, behind);
        easel.Canvas.DrawImage(image, box, smooth);
    }

    /// <summary>Turns a bitmap into an image. Makes the bitmap immutable, since the image would otherwise have to copy it.</summary>
    public static SKImage ImageOf(SKBitmap finished)
    {
        finished.SetImmutable();
        return SKImage.FromBitmap(finished);
    }

    static void DrawOutline(Easel easel, SKImage image, SKRect box, SKColor ink, PhotoOutline behind)
    {
        var scale = easel.Scale;
        var width = (int)MathF.Round(behind.Width * scale);
        // Rounds like PhotoSize. If the sizes differed by a pixel, Skia would have to scale the image, which takes ten times as long.
        using var shape = ShapeOf(image, (int)MathF.Round(box.Width * scale), (int)MathF.Round(box.Height * scale), width);
        if (behind.ExcludesGlow) ApplyThreshold(shape.GetPixelSpan());
        Dilate(shape.GetPixelSpan(), 1, width);
        Dilate(shape.GetPixelSpan(), shape.RowBytes, width);
        using var shaded = behind.Shadow is { } shadow
            ? SKImageFilter.CreateDropShadow(0, shadow.Y, shadow.Blur / 2, shadow.Blur / 2, SKColors.Black.Alpha(shadow.Alpha)) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = ink, ImageFilter = shaded };
        using var edge = ImageOf(shape);
        easel.Canvas.DrawImage(edge, SKRect.Create(box.Left - width / scale, box.Top - width / scale, shape.Width / scale, shape.Height / scale), SKSamplingOptions.Default, paint);
    }

    static SKBitmap ShapeOf(SKImage image, int width, int height, int margin)
    {
        var shape = new SKBitmap(new SKImageInfo(width + 2 * margin, height + 2 * margin, SKColorType.Alpha8, SKAlphaType.Premul));
        shape.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(shape);
        canvas.DrawImage(image, SKRect.Create(margin, margin, width, height), smooth);
        return shape;
    }

    static void ApplyThreshold(Span<byte> shape)
    {
        foreach (ref var pixel in shape) pixel = pixel < AlphaThreshold ? (byte)0 : (byte)255;
    }

    /// <summary>
    /// Gives each pixel the highest value among its neighbours in the same row or column. Skia's own filter takes a hundred times as long.
    /// </summary>
    /// <param name="step">The distance to the next pixel: 1 within a row, the row's length within a column.</param>
    static void Dilate(Span<byte> shape, int step, int times)
    {
        var before = shape.ToArray().AsSpan();
        for (var distance = step; distance <= step * times; distance += step)
        {
            ApplyMaximum(shape[distance..], before[..^distance]);
            ApplyMaximum(shape[..^distance], before[distance..]);
        }
    }

    static void ApplyMaximum(Span<byte> pixels, ReadOnlySpan<byte> by)
    {
        var many = MemoryMarshal.Cast<byte, Vector<byte>>(pixels);
        var byMany = MemoryMarshal.Cast<byte, Vector<byte>>(by);
        for (var i = 0; i < many.Length; i++) many[i] = Vector.Max(many[i], byMany[i]);
        for (var i = many.Length * Vector<byte>.Count; i < pixels.Length; i++) pixels[i] = Math.Max(pixels[i], by[i]);
    }
}
