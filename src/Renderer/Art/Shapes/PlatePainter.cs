using SkiaSharp;

namespace Renderer;

/// <summary>Plates, which are the backgrounds of windows and panels, and signs, which are buttons that lead to another part of the game.</summary>
static class PlatePainter
{
    /// <summary>Windows have faint arcs around each corner.</summary>
    const float MaxArcRadius = 150;
    const int ArcsPerCorner = 5;

    /// <summary>
    /// Paints a plate. Options: "scoop=small|panel|window" for the size of the corners, "rim=TONE" for a coloured line, "flat" for no shadow.
    /// </summary>
    public static void PaintPlate(Easel easel, SpriteStyle style, SKRect box)
    {
        var (plate, colors) = (easel.Tokens.Sprite.Plate, easel.Tokens.Plate);
        var scoop = Math.Min(plate.Scoop[style.Options.GetValueOrDefault("scoop", "panel")], box.ShortSide / 5);
        using var face = Outlines.ScoopedBox(box, scoop);
        using var edge = Outlines.ScoopedBox(box, scoop, -plate.Edge);
        if (!style.Has("flat")) easel.Shadow(edge, plate.Shadow);
        easel.Fill(edge, colors.Edge);
        var fade = Math.Min(plate.Fade / box.Height, 0.5f);
        easel.Fill(face, box, (colors.Top, 0), (colors.Face, fade), (colors.Face, 1 - fade), (colors.Low, 1));
        using var light = Outlines.Polygon(new SKPoint(box.Left + scoop + 2, box.Top + 1.5f), new SKPoint(box.Right - scoop - 2, box.Top + 1.5f));
        easel.Line(light, easel.Tokens.Line.Alpha(plate.Light.Alpha), plate.Light.Width);
        if (style.Is("scoop", "window")) easel.PaintClipped(face, () => PaintCornerArcs(easel, box));
        var rim = style.Options.TryGetValue("rim", out var tone) ? easel.Tokens.Tones[tone].Light : easel.Tokens.Line;
        PaintCreamLine(easel, box, scoop, plate.Line, rim);
    }

    /// <summary>Repeats the curve of each scooped corner further inwards, in lines that get fainter and fainter.</summary>
    static void PaintCornerArcs(Easel easel, SKRect box)
    {
        var step = Math.Min(MaxArcRadius, box.ShortSide / 2) / (ArcsPerCorner + 1);
        ReadOnlySpan<SKPoint> corners = [new(box.Left, box.Top), new(box.Right, box.Top), new(box.Left, box.Bottom), new(box.Right, box.Bottom)];
        foreach (var corner in corners)
        {
            for (var wave = 1; wave <= ArcsPerCorner; wave++)
            {
                using var arc = Outlines.Circle(corner, (wave + 1) * step);
                easel.Line(arc, easel.Tokens.Line.Alpha(0.13f * (1 - wave / (ArcsPerCorner + 1f))), 2.5f);
            }
        }
    }

    /// <summary>Returns the size of the corners, which must not be stretched. In windows, this includes the faint arcs around the corners.</summary>
    public static Vector2 Caps(SpriteStyle style, Tokens tokens) => new(style.Is("scoop", "window") ? MaxArcRadius + 2 : tokens.Sprite.Plate.Slice);

    static void PaintCreamLine(Easel easel, SKRect box, float scoop, LineStyle line, SKColor color)
    {
        var inset = line.Inset * Math.Min(1, box.ShortSide / 44);
        using var path = Outlines.ScoopedBox(box, scoop, inset);
        easel.Line(path, color.Alpha(line.Alpha), line.Width);
    }

    /// <summary>
    /// Paints a button that leads to another part of the game. Options: "state=pressed|off"; "scoop=small|panel|window" for the size of the concave
    /// corners.
    /// </summary>
    public static void PaintSign(Easel easel, SpriteStyle style, SKRect box) => PaintThickPlate(easel, style, box, true);

    /// <summary>Paints a tab at the left edge of the screen. The option "chosen" makes the tab's line brighter.</summary>
    public static void PaintTab(Easel easel, SpriteStyle style, SKRect box) => PaintThickPlate(easel, style, box, false);

    static void PaintThickPlate(Easel easel, SpriteStyle style, SKRect box, bool isSign)
    {
        var sign = easel.Tokens.Sprite.Sign;
        var pressed = style.Is("state", "pressed");
        var down = pressed ? easel.Tokens.Sprite.Bead.Pressed.Down : 0;
        var lip = sign.Lip - down;
        var face = new SKRect(box.Left, box.Top + down, box.Right, box.Bottom - lip);
        var wanted = style.Options.TryGetValue("scoop", out var named) ? easel.Tokens.Sprite.Plate.Scoop[named] : sign.Scoop;
        var scoop = Math.Min(wanted, face.Height / 4);
        var low = face;
        low.Offset(0, lip);
        using var facePath = Outlines.ScoopedBox(face, scoop);
        using var lipPath = Outlines.ScoopedBox(low, scoop);
        using var body = Outlines.Combine(facePath, lipPath, SKPathOp.Union);
        if (!pressed) easel.Shadow(body, sign.Shadow);
        easel.FillWidened(body, style.Tone.Edge, sign.Edge);
        easel.Fill(body, style.Tone.Lip);
        easel.Fill(facePath, face, (style.Tone.Light, 0), (style.Tone.Face, 0.62f), (style.Tone.Face, 1));
        if (isSign) easel.PaintSheen(facePath, face, sign.Sheen);
        // Makes the line fainter on tabs that are not chosen and on disabled signs.
        var alpha = style.Is("state", "off") ? 0.3f : isSign || style.Has("chosen") ? sign.Line.Alpha : 0.55f;
        easel.PaintClipped(facePath, () => PaintCreamLine(easel, face, scoop, sign.Line with { Alpha = alpha }, easel.Tokens.Line));
    }

    /// <summary>Paints a dark stripe that fades out at both ends, for text over a scene.</summary>
    public static void PaintBand(Easel easel, SpriteStyle style, SKRect box)
    {
        var (dark, clear) = (style.Tone.Edge.Alpha(0.82f), style.Tone.Edge.Alpha(0));
        var fade = Math.Min(0.5f, box.Height * 1.5f / box.Width);
        using var shader = SKShader.CreateLinearGradient(new SKPoint(box.Left, 0), new SKPoint(box.Right, 0),
            [clear, dark, dark, clear], [0, fade, 1 - fade, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        easel.Canvas.DrawRect(box, paint);
    }

    /// <summary>Paints a dark gradient that gets stronger towards the bottom, for text at the lower edge of a scene.</summary>
    public static void PaintFade(Easel easel, SpriteStyle style, SKRect box)
    {
        var dark = style.Tone.Edge.Mix(easel.Tokens.Ink, 0.4f);
        using var all = Outlines.Box(SKRect.Inflate(box, 2, 0));
        easel.Fill(all, box, (dark.Alpha(0), 0), (dark.Alpha(0.55f), 0.55f), (dark.Alpha(0.85f), 1));
    }

    /// <summary>
    /// Paints a single colour. Options: "color=RRGGBB" or "color=NAME" for a colour from the tokens; "alpha=PERCENT"; "joins" for sprites that must
    /// touch each other without a gap.
    /// </summary>
    public static void PaintSolid(Easel easel, SpriteStyle style, SKRect box)
    {
        using var paint = new SKPaint { Color = easel.ColorOf(style, style.Tone.Face) };
        // Paints beyond the box, so that sprites with the option "joins" touch each other without a gap. In all other sprites, the additional part is
        // cut off.
        easel.Canvas.DrawRect(SKRect.Inflate(box, 2, 2), paint);
    }

    /// <summary>Paints the wall behind full-screen windows, with a pattern of faint arcs that looks like fish scales.</summary>
    public static void PaintWall(Easel easel, SpriteStyle style, SKRect box)
    {
        var wall = easel.Tokens.Wall;
        using var all = Outlines.Box(box);
        easel.Fill(all, box, (wall.Top, 0), (wall.Mid, 0.5f), (wall.Low, 1));
        using var scales = CreateScalePattern(easel, box);
        using var paint = new SKPaint { Shader = scales };
        easel.Canvas.DrawRect(box, paint);
    }

    static SKShader CreateScalePattern(Easel easel, SKRect box)
    {
        const float width = 96, step = 48;
        var line = easel.Tokens.Line.Alpha(0.045f);
        var tile = SKRect.Create(width, 2 * step);
        using var recorder = new SKPictureRecorder();
        var two = easel.On(recorder.BeginRecording(tile));
        for (var row = 0; row <= 3; row++)
        {
            for (var x = -(row % 2) * width / 2; x <= width + width / 2; x += width)
            {
                foreach (var radius in (ReadOnlySpan<float>)[width / 2, width / 3, width / 6])
                {
                    using var arc = Outlines.Arc(new SKPoint(x, row * step), radius, 180, 360);
                    two.Line(arc, line, 2);
                }
            }
        }
        using var picture = recorder.EndRecording();
        return picture.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, SKFilterMode.Linear, SKMatrix.CreateTranslation(box.Left, box.Top), tile);
    }

    public static void PaintLine(Easel easel, SpriteStyle style, SKRect box)
    {
        var color = easel.Tokens.Line;
        using var shader = SKShader.CreateLinearGradient(new SKPoint(box.Left, 0), new SKPoint(box.Right, 0),
            [color.Alpha(0), color.Alpha(0.5f), color.Alpha(0.5f), color.Alpha(0)], [0, 0.4f, 0.6f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        easel.Canvas.DrawRect(box, paint);
    }

    /// <summary>Paints a cream-coloured drop whose tip points down at a place, with an optional icon.</summary>
    public static void PaintBubble(Easel easel, SpriteStyle style, SKRect box)
    {
        var tone = easel.Tokens.Tones["cream"];
        var radius = Math.Min(box.Width / 2, box.Height * 0.44f);
        var center = new SKPoint(box.MidX, box.Top + radius);
        using var circle = Outlines.Circle(center, radius);
        using var tail = Outlines.Polygon(new SKPoint(center.X - radius * 0.32f, center.Y + radius * 0.9f),
            new SKPoint(center.X, box.Bottom), new SKPoint(center.X + radius * 0.32f, center.Y + radius * 0.9f));
        using var all = Outlines.Combine(circle, tail, SKPathOp.Union);
        easel.Shadow(all, easel.Tokens.Sprite.Bead.Shadow);
        easel.FillWidened(all, easel.Tokens.Ink, 2.5f);
        easel.Fill(all, box, (tone.Light, 0), (tone.Face, 0.8f), (tone.Face, 1));
        if (style.Icon is not null) IconPainter.PaintPinAt(easel, style, center, radius * 1.05f);
    }
}
