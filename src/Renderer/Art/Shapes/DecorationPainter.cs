using SkiaSharp;

namespace Renderer;

/// <summary>Awnings for shops, sparks for rewards, and a spotlight that highlights a part of the screen.</summary>
static class DecorationPainter
{
    /// <summary>Paints stars around the middle of the box. The middle itself stays empty.</summary>
    public static void PaintSparks(Easel easel, SpriteStyle style, SKRect box)
    {
        const float free = 0.42f;
        var dice = new Engine.Dice((int)(box.Width * 31 + box.Height));
        var count = (int)(box.Width * box.Height / 7000);
        while (count > 0)
        {
            var (x, y) = (dice.Next() * 2 - 1, dice.Next() * 2 - 1);
            if (x * x + y * y is > 1 or < free * free) continue;
            count--;
            var size = dice.Next();
            var color = dice.Below(3) switch { 0 => SKColors.White, 1 => easel.Tokens.Text.Warm, _ => style.Tone.Light };
            PaintSpark(easel, new SKPoint(box.MidX + x * box.Width / 2, box.MidY + y * box.Height / 2), 3 + 15 * size * size, color);
        }
    }

    static void PaintSpark(Easel easel, SKPoint center, float size, SKColor color)
    {
        using var halo = Outlines.Circle(center, size * 0.6f);
        easel.FillBlurred(halo, color.Alpha(0.5f), size);
        using var star = Outlines.Star(center, 4, size, size * 0.22f);
        easel.Fill(star, color);
    }

    /// <summary>Paints stripes with round ends. The stripes alternate between the style's colour and cream.</summary>
    public static void PaintAwning(Easel easel, SpriteStyle style, SKRect box)
    {
        var count = Math.Max(1, (int)MathF.Round(box.Width / (box.Height * 2 / 3)) / 2 * 2 + 1);
        var width = box.Width / count;
        var stripes = new SKPath[count];
        for (var i = 0; i < count; i++) stripes[i] = StripeOutline(SKRect.Create(box.Left + i * width, box.Top, width, box.Height));
        foreach (var stripe in stripes) easel.Shadow(stripe, easel.Tokens.Sprite.Plate.Shadow with { Blur = 12, Y = 5 });
        foreach (var stripe in stripes) easel.FillWidened(stripe, easel.Tokens.Ink, 2.5f);
        for (var i = 0; i < count; i++)
        {
            var tone = i % 2 == 0 ? style.Tone : easel.Tokens.Tones["cream"];
            easel.Fill(stripes[i], box, (tone.Light, 0), (tone.Face, 0.5f), (tone.Face, 0.62f), (tone.Face.Mix(tone.Lip, 0.45f), 0.67f), (tone.Face, 0.74f), (tone.Face, 1));
            stripes[i].Dispose();
        }
    }

    static SKPath StripeOutline(SKRect box)
    {
        using var round = Outlines.Pill(new SKRect(box.Left, box.Bottom - box.Width, box.Right, box.Bottom));
        using var straight = Outlines.Box(new SKRect(box.Left, box.Top, box.Right, box.Bottom - box.Width / 2));
        return Outlines.Combine(round, straight, SKPathOp.Union);
    }

    /// <summary>Paints a dark area with an oval hole, to highlight a part of the screen. Option "plain": the hole is a rounded rectangle.</summary>
    public static void PaintSpotlight(Easel easel, SpriteStyle style, SKRect box)
    {
        const float inset = 26, soft = 8;
        var inside = SKRect.Inflate(box, -inset, -inset);
        using var hole = style.Has("plain") ? Outlines.RoundedBox(inside, 22) : Outlines.Oval(inside);
        easel.Canvas.SaveLayer();
        using (var all = new SKPaint { Color = easel.ColorOf(style, style.Tone.Edge) }) easel.Canvas.DrawRect(SKRect.Inflate(box, 2, 2), all);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, soft / 2);
        using var clear = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.DstOut, MaskFilter = blur };
        easel.Canvas.DrawPath(hole, clear);
        easel.Canvas.Restore();
    }
}
