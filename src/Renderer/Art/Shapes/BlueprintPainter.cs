using SkiaSharp;

namespace Renderer;

/// <summary>Blueprints for robots, and the plugs of their chips.</summary>
static class BlueprintPainter
{
    public static void PaintBlueprint(Easel easel, SpriteStyle style, SKRect box)
    {
        const float square = 24, border = 9;
        using var sheet = Outlines.RoundedBox(box, 8);
        easel.Shadow(sheet, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(sheet, easel.Tokens.Ink, 3);
        easel.Fill(sheet, box, (new SKColor(0xFF2C6C96), 0), (new SKColor(0xFF1D4A70), 1));
        easel.PaintClipped(sheet, () =>
        {
            for (var x = box.Left + square; x < box.Right; x += square) PaintGridLine(easel, new SKPoint(x, box.Top), new SKPoint(x, box.Bottom));
            for (var y = box.Top + square; y < box.Bottom; y += square) PaintGridLine(easel, new SKPoint(box.Left, y), new SKPoint(box.Right, y));
        });
        using var frame = Outlines.RoundedBox(SKRect.Inflate(box, -border, -border), 3);
        easel.Line(frame, SKColors.White.Alpha(0.45f), 2);
    }

    static void PaintGridLine(Easel easel, SKPoint from, SKPoint to)
    {
        using var line = Outlines.Polygon(from, to);
        easel.Line(line, SKColors.White.Alpha(0.08f), 1);
    }

    /// <summary>Paints the prongs of a plug, one above the other. Option "text=N": the number of prongs. There is space for four.</summary>
    public static void PaintPlug(Easel easel, SpriteStyle style, SKRect box)
    {
        const float gap = 3;
        if (!int.TryParse(style.Text, out var count)) return;
        var step = box.Height / 4;
        for (var i = 0; i < count; i++)
        {
            var prong = SKRect.Create(box.Left, box.MidY + (i - count / 2f) * step + gap / 2, box.Width, step - gap);
            using var path = Outlines.RoundedBox(prong, 2.5f);
            easel.FillWidened(path, easel.Tokens.Ink, 2);
            easel.Fill(path, prong, (style.Tone.Light, 0), (style.Tone.Face, 1));
        }
    }
}
