using SkiaSharp;

namespace Renderer;

static class PaperPainter
{
    const float OutlineWidth = 2.5f, CornerRadius = 7;

    /// <summary>Paints a sheet whose lower right corner is folded over.</summary>
    public static void PaintNote(Easel easel, SpriteStyle style, SKRect box)
    {
        const float fold = 24;
        var tone = easel.Tokens.Tones["cream"];
        var (right, low) = (new SKPoint(box.Right, box.Bottom - fold), new SKPoint(box.Right - fold, box.Bottom));
        using var sheet = Outlines.Polygon(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Top), right, low, new SKPoint(box.Left, box.Bottom));
        easel.Shadow(sheet, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(sheet, easel.Tokens.Ink, OutlineWidth);
        easel.Fill(sheet, box, (tone.Light, 0), (tone.Light.Mix(tone.Face, 0.55f), 1));
        using var corner = Outlines.Polygon(right, new SKPoint(low.X, right.Y), low);
        easel.Fill(corner, tone.Lip.Mix(tone.Face, 0.35f));
        easel.Line(corner, easel.Tokens.Ink, 2);
    }

    public static void PaintPaper(Easel easel, SpriteStyle style, SKRect box)
    {
        var tone = easel.Tokens.Tones["cream"];
        using var sheet = Outlines.RoundedBox(box, CornerRadius);
        easel.Shadow(sheet, easel.Tokens.Sprite.Sign.Shadow);
        easel.FillWidened(sheet, easel.Tokens.Ink, OutlineWidth);
        easel.Fill(sheet, box, (tone.Light, 0), (tone.Light.Mix(tone.Face, 0.45f), 1));
    }

    /// <summary>Paints a sheet with the striped border of an airmail letter.</summary>
    public static void PaintLetter(Easel easel, SpriteStyle style, SKRect box)
    {
        const float border = 11, stripe = 22;
        PaintPaper(easel, style, box);
        using var sheet = Outlines.RoundedBox(box, CornerRadius);
        using var inside = Outlines.Box(SKRect.Inflate(box, -border, -border));
        using var edge = Outlines.Combine(sheet, inside, SKPathOp.Difference);
        easel.PaintClipped(edge, () =>
        {
            var tones = new[] { easel.Tokens.Tones["tomato"], easel.Tokens.Tones["sky"] };
            var number = 0;
            for (var x = box.Left - box.Height; x < box.Right; x += 2 * stripe)
            {
                using var band = Outlines.SlantedBand(box, x + box.Height / 2, stripe, box.Height);
                easel.Fill(band, tones[number++ % tones.Length].Face);
            }
        });
    }
}
