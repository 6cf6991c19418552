using SkiaSharp;

namespace Renderer;

/// <summary>Recessed fields for amounts, text input and progress bars.</summary>
static class WellPainter
{
    /// <summary>Paints a recessed field for an amount or a progress bar. Option "round": round ends.</summary>
    public static void PaintWell(Easel easel, SpriteStyle style, SKRect box)
    {
        var well = easel.Tokens.Sprite.Well;
        var radius = CornerRadiusOf(easel, style, box);
        var low = box;
        low.Offset(0, well.Low.Y);
        using var below = Outlines.RoundedBox(low, radius);
        using var hollow = Outlines.RoundedBox(box, radius);
        using var light = Outlines.Combine(below, hollow, SKPathOp.Difference);
        easel.Fill(light, SKColors.White.Alpha(well.Low.Alpha));
        easel.Fill(hollow, easel.Tokens.Well.Alpha(well.Alpha));
        using var inner = Outlines.RoundedBox(SKRect.Inflate(box, -0.75f, -0.75f), radius);
        easel.Line(inner, SKColors.Black.Alpha(0.25f), 1.5f);
    }

    /// <summary>
    /// Paints a recessed field with a line around it. Options: "round" for round ends, "state=focus|wrong|open". The state "open" is for menus, which
    /// must be opaque because they cover other texts.
    /// </summary>
    public static void PaintField(Easel easel, SpriteStyle style, SKRect box)
    {
        var (color, width) = style.Options.GetValueOrDefault("state") switch
        {
            "focus" => (easel.Tokens.Text.Amber, 3.5f),
            "wrong" => (easel.Tokens.Text.Bad, 3.5f),
            _ => (easel.Tokens.Line.Alpha(0.5f), 2),
        };
        using var path = Outlines.RoundedBox(SKRect.Inflate(box, -width / 2, -width / 2), CornerRadiusOf(easel, style, box) - width / 2);
        easel.Fill(path, easel.Tokens.Well.Alpha(style.Options.GetValueOrDefault("state") == "open" ? 1 : 0.92f));
        easel.Line(path, color, width);
    }

    static float CornerRadiusOf(Easel easel, SpriteStyle style, SKRect box) =>
        style.Has("round") ? box.Height / 2 : Math.Min(easel.Tokens.Sprite.Well.Radius, box.Height / 2);

    public static void PaintBar(Easel easel, SpriteStyle style, SKRect box)
    {
        var width = easel.Tokens.Sprite.Bar.Line;
        using var path = Outlines.Pill(SKRect.Inflate(box, -width / 2, -width / 2));
        easel.Fill(path, easel.Tokens.Well);
        easel.Line(path, easel.Tokens.Line.Alpha(0.55f), width);
    }

    public static void PaintBarFill(Easel easel, SpriteStyle style, SKRect box)
    {
        var bar = easel.Tokens.Sprite.Bar;
        var inset = Math.Min(bar.Inset, box.Height / 5);
        using var path = Outlines.Pill(SKRect.Inflate(box, -inset, -inset));
        var inside = path.Bounds;
        easel.Fill(path, inside, (style.Tone.Face, 0), (style.Tone.Face, 0.45f), (style.Tone.Lip, 1));
        var gloss = new SKRect(inside.Left, inside.Top, inside.Right, inside.Top + inside.Height * 0.36f);
        easel.PaintClipped(path, () =>
        {
            using var paint = new SKPaint { Color = SKColors.White.Alpha(bar.Gloss) };
            easel.Canvas.DrawRect(gloss, paint);
        });
    }

    /// <summary>Paints a checkbox. Option: state=on for the tick.</summary>
    public static void PaintCheckbox(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = box.ShortSide;
        using var path = Outlines.RoundedBox(SKRect.Inflate(box, -1.25f, -1.25f), size * 0.25f);
        easel.Fill(path, easel.Tokens.Well);
        easel.Line(path, easel.Tokens.Line.Alpha(0.6f), 2.5f);
        if (!style.Is("state", "on")) return;
        using var tick = Icons.Place("CheckBold", size * 0.8f, box.Center);
        easel.Fill(tick, easel.Tokens.Text.Good);
    }
}
