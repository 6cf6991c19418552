using SkiaSharp;

namespace Renderer;

/// <summary>Icons, text and light effects.</summary>
static class IconPainter
{
    /// <summary>Paints an icon in the style's tone with a dark outline, as on the tiles of items.</summary>
    public static void PaintIcon(Easel easel, SpriteStyle style, SKRect box) =>
        PaintIconAt(easel, style, box.Center, box.ShortSide);

    public static void PaintIconAt(Easel easel, SpriteStyle style, SKPoint center, float size)
    {
        using var path = Icons.Place(style.Icon!, size, center);
        var edge = Math.Clamp(size / 20, 1.5f, 3);
        easel.FillWidened(path, easel.Tokens.Ink, edge);
        var box = path.Bounds;
        easel.Fill(path, box, (style.Tone.Light, 0), (style.Tone.Face, 0.85f), (style.Tone.Face, 1));
    }

    /// <summary>Paints an icon without an outline, so that code can tint it. Options: color, alpha.</summary>
    public static void PaintPlainIcon(Easel easel, SpriteStyle style, SKRect box)
    {
        using var path = Icons.Place(style.Icon!, box.ShortSide, box.Center);
        easel.Fill(path, easel.ColorOf(style, style.Tone.Light));
    }

    /// <summary>Paints one star of a row. It fills the width of its box, so that there are no gaps between the stars.</summary>
    public static void PaintStar(Easel easel, SpriteStyle style, SKRect box)
    {
        using var path = Icons.Place("Star", box.ShortSide * 1.12f, box.Center);
        easel.FillWidened(path, style.Tone.Edge.Mix(style.Tone.Lip, 0.4f), 1.6f);
        easel.Fill(path, path.Bounds, (easel.Tokens.Text.Warm, 0), (style.Tone.Light, 0.4f), (style.Tone.Face, 1));
    }

    /// <summary>Paints an icon with a cream rim.</summary>
    public static void PaintPin(Easel easel, SpriteStyle style, SKRect box) =>
        PaintPinAt(easel, style, box.Center, box.ShortSide);

    public static void PaintPinAt(Easel easel, SpriteStyle style, SKPoint center, float size)
    {
        var scale = size / 48;
        var rim = easel.Tokens.Sprite.Pin.Rim / 2 * scale;
        using var path = Icons.Place(style.Icon!, size * 0.95f, center);
        easel.FillBlurred(path, SKColors.Black.Alpha(0.4f), 4 * scale, 3 * scale);
        easel.FillWidened(path, style.Tone.Edge, rim + 2.6f * scale);
        easel.FillWidened(path, easel.Tokens.Line, rim + 0.4f * scale);
        easel.FillWidened(path, style.Tone.Edge, 0.9f * scale);
        easel.Fill(path, path.Bounds, (style.Tone.Light, 0), (style.Tone.Face, 0.7f), (style.Tone.Face, 1));
    }

    public static void PaintBeadWithIcon(Easel easel, SpriteStyle style, SKRect box)
    {
        BeadPainter.PaintBead(easel, style, box);
        var pressed = style.Is("state", "pressed") ? easel.Tokens.Sprite.Bead.Pressed.Down : 0;
        var center = new SKPoint(box.MidX, box.MidY - easel.Tokens.Sprite.Bead.Lip / 2 + pressed + 1);
        using var path = Icons.Place(style.Icon!, box.ShortSide * (box.Height < 40 ? 0.68f : 0.6f), center);
        var dark = style.Tone == easel.Tokens.Tones["cream"];
        easel.Canvas.Save();
        easel.Canvas.Translate(0, 2.5f);
        easel.Fill(path, style.Tone.Lip);
        easel.Canvas.Restore();
        easel.Fill(path, dark ? style.Tone.Edge : easel.Tokens.Tones["cream"].Light);
    }

    /// <summary>Paints letters or digits with an outline. Option: text=…</summary>
    public static void PaintText(Easel easel, SpriteStyle style, SKRect box)
    {
        using var letters = easel.Text(style.Text, box.Height * 0.95f, box.Center);
        easel.FillWidened(letters, style.Tone.Edge, Math.Max(2, box.Height * 0.09f));
        easel.Fill(letters, letters.Bounds, (easel.Tokens.Tones["cream"].Light, 0.1f), (style.Tone.Light, 0.55f), (style.Tone.Face, 1));
    }

    public static void PaintRing(Easel easel, SpriteStyle style, SKRect box)
    {
        var radius = box.ShortSide / 2 - 3;
        using var path = Outlines.Circle(box.Center, radius);
        easel.Line(path, easel.Tokens.Ink, 11);
        easel.Line(path, style.Tone.Face, 6);
    }

    public static void PaintRays(Easel easel, SpriteStyle style, SKRect box)
    {
        var (center, radius) = (box.Center, box.ShortSide / 2);
        using var path = Outlines.Rays(center, radius, 12);
        FillRadialFade(easel, path, center, radius, style.Tone.Light, 0.5f);
    }

    public static void PaintGlow(Easel easel, SpriteStyle style, SKRect box)
    {
        var (center, radius) = (box.Center, box.ShortSide / 2);
        using var path = Outlines.Circle(center, radius);
        FillRadialFade(easel, path, center, radius, style.Tone.Light, 0.8f);
    }

    /// <summary>Paints one frame of a flash: a ring that expands and fades. It is white, so that code can tint it. Options: frame, frames.</summary>
    public static void PaintFlash(Easel easel, SpriteStyle style, SKRect box)
    {
        var progress = ProgressOf(style);
        var (center, half) = (box.Center, box.ShortSide / 2);
        using var glow = Outlines.Circle(center, half);
        FillRadialFade(easel, glow, center, half * (0.55f + 0.45f * progress), SKColors.White, 0.7f * (1 - progress));
        using var ring = Outlines.Circle(center, half * (0.35f + 0.55f * MathF.Sqrt(progress)));
        easel.Line(ring, SKColors.White.Alpha(1 - progress * progress), half * 0.16f * (1 - progress) + 1);
    }

    /// <summary>
    /// Paints one frame of an animation of lights that circle around an object. The lights are white, so that code can tint them. The option "frame"
    /// is the number of this frame, starting at 1, and "frames" is the total number.
    /// </summary>
    public static void PaintOrbit(Easel easel, SpriteStyle style, SKRect box)
    {
        const int lights = 3, steps = 8;
        var (center, half) = (box.Center, box.ShortSide / 2 * 0.86f);
        for (var i = 0; i < lights * steps; i++)
        {
            // Gives each light a tail that gets thinner. After the last frame, each light has reached the starting point of the next one, so that the
            // animation repeats smoothly.
            var tail = i % steps / (float)steps;
            var angle = (i / steps + ProgressOf(style) - tail * 0.7f) * 2 * MathF.PI / lights;
            var (sin, cos) = MathF.SinCos(angle);
            using var light = Outlines.Circle(new SKPoint(center.X + cos * half, center.Y + sin * half), half * 0.12f * (1 - tail));
            easel.Fill(light, SKColors.White.Alpha(0.9f * (1 - tail)));
        }
    }

    static float ProgressOf(SpriteStyle style) => (style.Number("frame", 1) - 1) / (float)style.Number("frames", 1);

    static void FillRadialFade(Easel easel, SKPath path, SKPoint center, float radius, SKColor color, float alpha)
    {
        using var shader = SKShader.CreateRadialGradient(center, radius, [color.Alpha(alpha), color.Alpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        easel.Canvas.DrawPath(path, paint);
    }

    /// <summary>Paints a placeholder for a name that the theme lacks: a coloured plate with the name's first letters.</summary>
    public static void PaintPlaceholder(Easel easel, SpriteStyle style, SKRect box)
    {
        var hue = style.Text.Aggregate(7u, static (hash, letter) => hash * 31 + letter) % 360;
        using var path = Outlines.RoundedBox(SKRect.Inflate(box, -2, -2), Math.Min(10, box.Height / 4));
        easel.Fill(path, SKColor.FromHsl(hue, 55, 42));
        easel.Line(path, SKColors.White, 2);
        var initials = style.Text.Length > 2 ? style.Text[..2] : style.Text;
        using var letters = easel.Text(initials, box.Height * 0.5f, box.Center);
        easel.Fill(letters, SKColors.White);
    }
}
