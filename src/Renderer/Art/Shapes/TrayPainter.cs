using SkiaSharp;

namespace Renderer;

/// <summary>Recessed panels with scooped corners, as backgrounds for rows and grids of items, and a frame for images.</summary>
static class TrayPainter
{
    /// <summary>
    /// Paints a recessed panel, as the background of a row or grid of items. Option "rim=TONE": a coloured line along the inner edge.
    /// </summary>
    public static void PaintTray(Easel easel, SpriteStyle style, SKRect box)
    {
        var (low, well) = (easel.Tokens.Plate.Low, easel.Tokens.Well);
        using var hollow = Outlines.ScoopedBox(box, CornerRadiusOf(easel, box));
        using var below = new SKPath(hollow);
        below.Transform(SKMatrix.CreateTranslation(0, 1.5f));
        using var light = Outlines.Combine(below, hollow, SKPathOp.Difference);
        easel.Fill(light, SKColors.White.Alpha(0.1f));
        easel.Fill(hollow, box, (low.Mix(well, 0.75f), 0), (low.Mix(well, 0.35f), Math.Min(0.5f, 12 / box.Height)), (low.Mix(well, 0.2f), 1));
        if (!style.Options.TryGetValue("rim", out var tone)) return;
        easel.PaintClipped(hollow, () => easel.Line(hollow, easel.Tokens.Tones[tone].Face, 6));
    }

    /// <summary>
    /// Paints a frame over an image. The frame covers the image's corners, so that they look concave, like the corners of windows and panels.
    /// </summary>
    public static void PaintImageFrame(Easel easel, SpriteStyle style, SKRect box)
    {
        var scoop = CornerRadiusOf(easel, box);
        using var all = Outlines.Box(box);
        using var window = Outlines.ScoopedBox(box, scoop);
        using var corners = Outlines.Combine(all, window, SKPathOp.Difference);
        easel.Fill(corners, easel.Tokens.Plate.Face);
        using var ink = Outlines.ScoopedBox(box, scoop, 1);
        easel.Line(ink, easel.Tokens.Ink, 5);
        using var line = Outlines.ScoopedBox(box, scoop, 5.75f);
        easel.Line(line, easel.Tokens.Line.Alpha(0.8f), 2.5f);
    }

    static float CornerRadiusOf(Easel easel, SKRect box) =>
        Math.Min(easel.Tokens.Sprite.Plate.Scoop["small"], box.ShortSide / 5);
}
