using SkiaSharp;

namespace Renderer;

/// <summary>Lines on maps that show the possible routes.</summary>
static class RoutePainter
{
    /// <summary>Paints a dashed line. It is white, so that code can tint it.</summary>
    public static void PaintDashedLine(Easel easel, SpriteStyle style, SKRect box)
    {
        foreach (var stroke in DivideIntoDashes(box))
        {
            using var path = Outlines.Pill(stroke);
            easel.FillWidened(path, easel.Tokens.Ink, 2);
            easel.Fill(path, SKColors.White);
        }
    }

    /// <summary>Paints a trodden path with a dashed line along it. The line has the style's tone. Option "plain": no line.</summary>
    public static void PaintPath(Easel easel, SpriteStyle style, SKRect box)
    {
        using var strip = Outlines.Pill(SKRect.Inflate(box, -1.5f, -1.5f));
        easel.Fill(strip, new SKColor(0xFFEFCF98));
        easel.Line(strip, new SKColor(0xFF8F9A4E), 3);
        if (style.Has("plain")) return;
        var high = box.Height / 3;
        foreach (var stroke in DivideIntoDashes(new SKRect(box.Left + high, box.MidY - high / 2, box.Right - high, box.MidY + high / 2)))
        {
            using var path = Outlines.Pill(SKRect.Inflate(stroke, -1, -1));
            easel.FillWidened(path, easel.Tokens.Ink.Alpha(0.8f), 1);
            easel.Fill(path, style.Tone.Face);
        }
    }

    /// <summary>
    /// Returns the dashes of a dashed line, evenly distributed over the box. The length of a dash is twice its height. The gaps are at least three
    /// quarters as long as a dash.
    /// </summary>
    static IEnumerable<SKRect> DivideIntoDashes(SKRect box)
    {
        var length = box.Height * 2;
        var count = Math.Max(1, (int)(box.Width / (length * 1.75f)));
        var step = box.Width / count;
        for (var i = 0; i < count; i++) yield return SKRect.Create(box.Left + (i + 0.5f) * step - length / 2, box.Top, length, box.Height);
    }

    /// <summary>Paints an arc with an arrowhead from the lower left to the lower right, like the path of a thrown ball.</summary>
    public static void PaintArc(Easel easel, SpriteStyle style, SKRect box)
    {
        const float width = 11, ink = 4;
        var color = new SKColor(0xFFFFD500);
        using var curve = new SKPathBuilder();
        curve.MoveTo(box.Left, box.Bottom);
        curve.CubicTo(box.Left + box.Width * 0.25f, box.Top - box.Height * 0.3f, box.Left + box.Width * 0.75f, box.Top - box.Height * 0.3f, box.Right - 16, box.Bottom - 22);
        using var path = curve.Detach();
        using var head = Outlines.Polygon(new SKPoint(box.Right, box.Bottom), new SKPoint(box.Right - 50, box.Bottom - 16), new SKPoint(box.Right - 10, box.Bottom - 50));
        PaintDashedPath(easel, path, easel.Tokens.Ink, width + 2 * ink);
        easel.FillWidened(head, easel.Tokens.Ink, ink + 2);
        PaintDashedPath(easel, path, color, width);
        easel.FillWidened(head, color, 2);
    }

    static void PaintDashedPath(Easel easel, SKPath path, SKColor color, float width)
    {
        using var dashes = SKPathEffect.CreateDash([24, 17], 0);
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, PathEffect = dashes,
        };
        easel.Canvas.DrawPath(path, paint);
    }
}
