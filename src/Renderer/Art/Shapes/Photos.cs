using SkiaSharp;

namespace Renderer;

/// <summary>The ink that stands out behind a photograph.</summary>
/// <param name="Sharp">Leaves out what is more air than picture, such as light.</param>
sealed record InkBehind(float Width, ShadowTokens? Shadow, bool Sharp = false);

/// <summary>Puts photographs into sprites.</summary>
static class Photos
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly byte[] sharpAlpha = [.. Enumerable.Range(0, 256).Select(static a => (byte)(a < 90 ? 0 : 255))];
    static readonly byte[] same = [.. Enumerable.Range(0, 256).Select(static v => (byte)v)];

    public static void Draw(Easel easel, SKBitmap photo, SKRect box, SKColor ink, InkBehind? behind = null)
    {
        using var image = SKImage.FromBitmap(photo);
        if (behind is not null) DrawInk(easel, image, box, ink, behind);
        easel.Canvas.DrawImage(image, box, smooth);
    }

    static void DrawInk(Easel easel, SKImage image, SKRect box, SKColor ink, InkBehind behind)
    {
        using var sharp = behind.Sharp ? SKImageFilter.CreateColorFilter(SKColorFilter.CreateTable(sharpAlpha, same, same, same)) : null;
        using var grown = SKImageFilter.CreateDilate(behind.Width, behind.Width, sharp);
        using var color = SKColorFilter.CreateBlendMode(ink, SKBlendMode.SrcIn);
        using var inked = SKImageFilter.CreateColorFilter(color, grown);
        using var shaded = behind.Shadow is { } shadow
            ? SKImageFilter.CreateDropShadow(0, shadow.Y, shadow.Blur / 2, shadow.Blur / 2, SKColors.Black.Alpha(shadow.Alpha), inked) : null;
        using var paint = new SKPaint { IsAntialias = true, ImageFilter = shaded ?? inked };
        easel.Canvas.DrawImage(image, box, smooth, paint);
    }
}
