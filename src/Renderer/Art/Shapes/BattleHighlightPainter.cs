using SkiaSharp;

namespace Renderer;

/// <summary>Paints the bands, bursts and splinters that appear at special moments of a battle, such as critical hits.</summary>
static class BattleHighlightPainter
{
    const float OutlineWidth = 5;

    /// <summary>Paints a band with speed lines.</summary>
    public static void PaintSpeedBand(Easel easel, SpriteStyle style, SKRect box)
    {
        var tone = style.Tone;
        using var band = Outlines.Box(box);
        easel.Shadow(band, easel.Tokens.Sprite.Plate.Shadow);
        easel.Fill(band, box, (tone.Lip, 0), (tone.Face, 0.25f), (tone.Face.Mix(tone.Light, 0.6f), 0.5f), (tone.Face, 0.75f), (tone.Lip, 1));
        easel.PaintClipped(band, () => PaintSpeedLines(easel, tone, box));
        foreach (var (edge, inwards) in new[] { (box.Top, 1), (box.Bottom, -1) })
        {
            PaintHorizontalLine(easel, box, edge + inwards * 9.5f, easel.Tokens.Tones["cream"].Light, 7);
            PaintHorizontalLine(easel, box, edge, easel.Tokens.Ink, 10);
        }
    }

    static void PaintHorizontalLine(Easel easel, SKRect box, float y, SKColor color, float width)
    {
        using var line = Outlines.Box(new SKRect(box.Left, y - width / 2, box.Right, y + width / 2));
        easel.Fill(line, color);
    }

    static void PaintSpeedLines(Easel easel, Tone tone, SKRect box)
    {
        var dice = new Engine.Dice((int)box.Height, 5);
        for (var y = box.Top + 4; y < box.Bottom; y += 5)
        {
            var length = dice.Within(250, 800);
            var left = box.Left + dice.Within(-0.2f, 1) * box.Width;
            var thick = dice.Within(1, 4.5f);
            using var line = Outlines.Polygon(new SKPoint(left, y), new SKPoint(left + length * 0.6f, y - thick), new SKPoint(left + length, y), new SKPoint(left + length * 0.6f, y + thick));
            var color = dice.Below(3) == 0 ? tone.Lip.Alpha(0.55f) : SKColors.White.Mix(tone.Light, 0.5f).Alpha(dice.Within(0.25f, 0.6f));
            easel.Fill(line, color);
        }
    }

    public static void PaintBurst(Easel easel, SpriteStyle style, SKRect box)
    {
        using var outer = JaggedStar(box, 1);
        using var inner = JaggedStar(box, 0.72f);
        easel.FillWidened(outer, easel.Tokens.Ink, Math.Clamp(box.Height / 75, 3, 10));
        easel.Fill(outer, box, (style.Tone.Face, 0), (style.Tone.Face.Mix(style.Tone.Lip, 0.7f), 1));
        easel.Fill(inner, box, (easel.Tokens.Text.Warm.Mix(style.Tone.Light, 0.2f), 0.1f), (style.Tone.Light, 0.6f), (style.Tone.Light, 1));
    }

    /// <summary>Returns a star with fifteen points of uneven length.</summary>
    static SKPath JaggedStar(SKRect box, float size)
    {
        const int count = 15;
        const float hollow = 0.57f;
        var dice = new Engine.Dice(3);
        Span<SKPoint> points = stackalloc SKPoint[count * 2];
        for (var i = 0; i < points.Length; i++)
        {
            var reach = (i % 2 == 0 ? dice.Within(0.84f, 1) : hollow) * size;
            var (sin, cos) = MathF.SinCos(MathF.PI * i / count);
            points[i] = new SKPoint(box.MidX + sin * reach * box.Width / 2, box.MidY - cos * reach * box.Height / 2);
        }
        return Outlines.Polygon(points);
    }

    /// <summary>Paints splinters that point outwards. The outer ones are larger.</summary>
    public static void PaintShards(Easel easel, SpriteStyle style, SKRect box)
    {
        const int count = 30;
        var dice = new Engine.Dice(11);
        for (var i = 0; i < count; i++)
        {
            var isOuter = i % 2 == 1;
            var angle = MathF.Tau * (i + dice.Within(-0.3f, 0.3f)) / count;
            var reach = (isOuter ? 0.95f : 0.74f) + dice.Within(-0.05f, 0.05f);
            var (sin, cos) = MathF.SinCos(angle);
            var center = new SKPoint(box.MidX + sin * reach * box.Width / 2, box.MidY - cos * reach * box.Height / 2);
            var length = (isOuter ? dice.Within(80, 110) : dice.Within(36, 56)) * box.Height / 860;
            PaintSplinter(easel, style.Tone, center, new SKPoint(center.X - box.MidX, center.Y - box.MidY), length, dice.Within(0.4f, 0.62f));
        }
    }

    static void PaintSplinter(Easel easel, Tone tone, SKPoint center, SKPoint away, float length, float slim)
    {
        var size = MathF.Sqrt(away.X * away.X + away.Y * away.Y);
        var (along, aside) = (new SKPoint(away.X / size * length, away.Y / size * length), new SKPoint(-away.Y / size * length * slim, away.X / size * length * slim));
        SKPoint tip = center + along, end = center - along;
        SKPoint left = center + aside + Scale(along, 0.35f), right = center - aside - Scale(along, 0.2f);
        using var all = Outlines.Polygon(tip, left, end, right);
        easel.FillWidened(all, easel.Tokens.Ink, OutlineWidth);
        easel.Fill(all, tone.Face);
        using var lit = Outlines.Polygon(tip, left, end);
        easel.Fill(lit, tone.Light.Mix(SKColors.White, 0.4f));
    }

    static SKPoint Scale(SKPoint way, float share) => new(way.X * share, way.Y * share);
}
