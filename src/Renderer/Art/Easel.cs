using SkiaSharp;

namespace Renderer;

/// <summary>Paints the strokes and fills that all shapes are made of.</summary>
sealed class Easel(SKCanvas canvas, Tokens tokens, SKTypeface strong, PhotoStudio? studio)
{
    public SKCanvas Canvas => canvas;
    public Tokens Tokens => tokens;
    public PhotoStudio? Studio => studio;

    /// <summary>The number of pixels in a unit.</summary>
    public float Scale => canvas.TotalMatrix.ScaleX;

    /// <summary>Returns an easel with the same settings for another canvas.</summary>
    public Easel On(SKCanvas other) => new(other, tokens, strong, studio);

    public void Fill(SKPath path, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Fills a path with a gradient from the top of a box to its bottom. The position of each colour is from 0 to 1.</summary>
    public void Fill(SKPath path, SKRect box, params (SKColor Color, float At)[] colors) =>
        Fill(path, new SKPoint(box.Left, box.Top), new SKPoint(box.Left, box.Bottom), colors);

    public void FillHorizontalGradient(SKPath path, SKRect box, params (SKColor Color, float At)[] colors) =>
        Fill(path, new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Top), colors);

    void Fill(SKPath path, SKPoint from, SKPoint to, (SKColor Color, float At)[] colors)
    {
        using var shader = SKShader.CreateLinearGradient(from, to,
            [.. colors.Select(c => c.Color)], [.. colors.Select(c => c.At)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(path, paint);
    }

    public void Line(SKPath path, SKColor color, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Fills a path after widening it on every side.</summary>
    public void FillWidened(SKPath path, SKColor color, float by)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = color, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = by * 2, StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
    }

    public void Shadow(SKPath path, ShadowStyle shadow) => FillBlurred(path, SKColors.Black.Alpha(shadow.Alpha), shadow.Blur, shadow.Y);

    public void FillBlurred(SKPath path, SKColor color, float blur, float down = 0)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = filter };
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    public void PaintClipped(SKPath path, Action strokes)
    {
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
        strokes();
        canvas.Restore();
    }

    /// <summary>Paints a slanted band of light, like a reflection on enamel.</summary>
    public void PaintSheen(SKPath path, SKRect box, float alpha) => PaintClipped(path, () =>
    {
        using var band = Outlines.Polygon(
            new SKPoint(box.Left + box.Width * 0.55f, box.Top), new SKPoint(box.Left + box.Width * 0.82f, box.Top),
            new SKPoint(box.Left + box.Width * 0.45f, box.Bottom), new SKPoint(box.Left + box.Width * 0.18f, box.Bottom));
        Fill(band, SKColors.White.Alpha(alpha));
    });

    /// <summary>Reads the options color=RRGGBB (or a colour's name in the tokens) and alpha=percent.</summary>
    public SKColor ColorOf(SpriteStyle style, SKColor otherwise)
    {
        var name = style.Options.GetValueOrDefault("color", "");
        var color = tokens.Named.TryGetValue(name, out var named) || SKColor.TryParse(name, out named) ? named : otherwise;
        return color.Alpha(style.Number("alpha", 100) / 100f);
    }

    public SKPath Text(string text, float size, SKPoint center)
    {
        using var font = new SKFont(strong, size) { Subpixel = true };
        var path = font.GetTextPath(text, SKPoint.Empty);
        var middle = new SKPoint(path.TightBounds.MidX, -font.Metrics.CapHeight / 2);
        path.Transform(SKMatrix.CreateTranslation(center.X - middle.X, center.Y - middle.Y));
        return path;
    }
}

static class Colors
{
    public static SKColor Alpha(this SKColor color, float alpha) => color.WithAlpha((byte)(alpha * 255 + 0.5f));

    public static SKColor Mix(this SKColor a, SKColor b, float t) => new(
        (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t),
        (byte)(a.Blue + (b.Blue - a.Blue) * t), (byte)(a.Alpha + (b.Alpha - a.Alpha) * t));
}
