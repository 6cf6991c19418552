using SkiaSharp;

namespace Renderer;

/// <summary>Wood with nails: a notice board that consists of several planks, and single planks as backgrounds for rows.</summary>
static class PlankPainter
{
    static readonly SKColor frame = new(0xFF5A3A30), wood = new(0xFFA66F47);
    static readonly float[] woodShades = [0.10f, 0.24f, 0.38f];

    public static void PaintBoard(Easel easel, SpriteStyle style, SKRect box)
    {
        const float width = 10, gap = 3, nailInside = 14;
        using var all = Outlines.RoundedBox(box, 10);
        easel.Shadow(all, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(all, easel.Tokens.Ink, 3);
        easel.Fill(all, frame);
        var inside = SKRect.Inflate(box, -width, -width);
        var number = 0;
        foreach (var plank in Rows(inside, 62, gap))
        {
            using var path = Outlines.RoundedBox(plank, 4);
            easel.Fill(path, wood.Mix(frame, woodShades[number++ % woodShades.Length]));
            foreach (var x in new[] { plank.Left + nailInside, plank.Right - nailInside })
            {
                using var nail = Outlines.Circle(new SKPoint(x, plank.MidY), 4);
                easel.Fill(nail, frame);
            }
        }
    }

    /// <summary>Paints a single plank. The option "rim=TONE" adds a line in this colour, and makes the wood lighter.</summary>
    public static void PaintPlank(Easel easel, SpriteStyle style, SKRect box)
    {
        const float corner = 9, lip = 6, cut = 3, nailInside = 16;
        var lit = style.Options.TryGetValue("rim", out var rim);
        SKColor Wood(uint color) => new SKColor(color).Mix(SKColors.Black, lit ? 0 : 1 / 3f);
        var face = new SKRect(box.Left, box.Top, box.Right, box.Bottom - lip);
        using var body = Outlines.RoundedBox(box, corner);
        using var front = Outlines.RoundedBox(face, corner);
        easel.Shadow(body, easel.Tokens.Sprite.Sign.Shadow);
        easel.FillWidened(body, easel.Tokens.Ink, 3);
        easel.Fill(body, Wood(0xFF6B4433));
        easel.Fill(front, face, (Wood(0xFFB9825A), 0), (Wood(0xFF9A6746), 1));
        foreach (var row in Rows(face, 50, cut))
        {
            if (row.Bottom < face.Bottom - cut)
            {
                using var line = Outlines.Box(SKRect.Create(row.Left, row.Bottom, row.Width, cut));
                easel.Fill(line, Wood(0xFF5C3A2C));
            }
            foreach (var x in new[] { row.Left + nailInside, row.Right - nailInside })
            {
                using var nail = Outlines.Circle(new SKPoint(x, row.MidY), 4);
                easel.FillWidened(nail, easel.Tokens.Ink, 1.5f);
                easel.Fill(nail, Wood(0xFFD8BC98));
            }
        }
        if (lit) easel.PaintClipped(front, () => easel.Line(front, easel.Tokens.Tones[rim!].Face, 7));
    }

    /// <summary>Divides a box into rows of about the given height, with gaps between them.</summary>
    static IEnumerable<SKRect> Rows(SKRect box, float height, float gap)
    {
        var count = Math.Max(1, (int)MathF.Round(box.Height / height));
        var step = (box.Height + gap) / count;
        for (var i = 0; i < count; i++) yield return SKRect.Create(box.Left, box.Top + i * step, box.Width, step - gap);
    }
}
