using SkiaSharp;

namespace Renderer;

/// <summary>
/// The tiles on which the player's items are shown. Options: "quality=1..6" for the colour; "beads" to show the quality as a row of beads on the rim,
/// too; "icon=NAME"; "round" for items that would otherwise differ from others only in colour.
/// </summary>
static class TilePainter
{
    public static void PaintTile(Easel easel, SpriteStyle style, SKRect box)
    {
        var quality = QualityOf(easel, style);
        var field = PaintBody(easel, style, box, box.ShortSide * (style.Has("round") ? 0.5f : easel.Tokens.Sprite.Tile.Radius));
        using (field)
        {
            easel.PaintSheen(field, field.Bounds, easel.Tokens.Sprite.Tile.Sheen);
        }
        if (style.Icon is not null)
        {
            var size = box.ShortSide * easel.Tokens.Sprite.Tile.Icon;
            IconPainter.PaintIconAt(easel, style, new SKPoint(box.MidX, box.MidY - 1), size);
        }
        if (style.Has("beads") && quality > 1) PaintRimBeads(easel, box, quality);
    }

    /// <summary>Paints the tall tile behind a hero's portrait, with rays.</summary>
    public static void PaintCard(Easel easel, SpriteStyle style, SKRect box)
    {
        var quality = easel.Tokens.Qualities[$"{QualityOf(easel, style)}"];
        using var field = PaintBody(easel, style, box, 16);
        easel.PaintClipped(field, () =>
        {
            var inside = field.Bounds;
            using var rays = Outlines.Rays(new SKPoint(inside.MidX, inside.Top + inside.Height * 0.42f), inside.Height, 16);
            easel.Fill(rays, quality.Rim.Alpha(0.16f));
        });
    }

    /// <summary>Paints an empty slot for a hero's card, with the silhouette of a person. Option "plain": without this silhouette.</summary>
    public static void PaintEmptySlot(Easel easel, SpriteStyle style, SKRect box)
    {
        var well = easel.Tokens.Well;
        var petrol = easel.Tokens.Tones["petrol"];
        var cream = easel.Tokens.Line;
        using var field = Outlines.RoundedBox(box, 16);
        easel.Fill(field, box, (petrol.Edge.Alpha(0.9f), 0), (petrol.Lip.Alpha(0.92f), 0.6f), (well.Alpha(0.92f), 1));
        if (!style.Has("plain")) easel.PaintClipped(field, () => PaintPersonSilhouette(easel, box, petrol.Face.Alpha(0.5f)));
        easel.Line(field, easel.Tokens.Ink, 3);
        using var stitches = SKPathEffect.CreateDash([14, 10], 0);
        using var paint = new SKPaint { IsAntialias = true, Color = cream.Alpha(0.5f), Style = SKPaintStyle.Stroke, StrokeWidth = 2.5f, StrokeCap = SKStrokeCap.Round, PathEffect = stitches };
        using var seam = Outlines.RoundedBox(SKRect.Inflate(box, -9, -9), 10);
        easel.Canvas.DrawPath(seam, paint);
    }

    static void PaintPersonSilhouette(Easel easel, SKRect box, SKColor color)
    {
        using var head = Outlines.Circle(new SKPoint(box.MidX, box.Top + box.Height * 0.47f), box.Width * 0.31f);
        using var shoulders = Outlines.RoundedBox(SKRect.Create(box.MidX - box.Width * 0.28f, box.Top + box.Height * 0.6f, box.Width * 0.56f, box.Height), box.Width * 0.2f);
        using var both = Outlines.Combine(head, shoulders, SKPathOp.Union);
        easel.Fill(both, color);
    }

    /// <summary>
    /// Paints a gradient over the lower part of a hero's portrait, from transparent to the card's background colour, so that the name below is
    /// readable. Option "plain": to white instead.
    /// </summary>
    public static void PaintShade(Easel easel, SpriteStyle style, SKRect box)
    {
        var low = style.Has("plain") ? SKColors.White : easel.Tokens.Qualities[$"{QualityOf(easel, style)}"].Low;
        using var all = Outlines.RoundedBox(box, 10);
        easel.Fill(all, box, (low.Alpha(0), 0), (low, 0.55f), (low, 1));
    }

    static int QualityOf(Easel easel, SpriteStyle style) => Math.Clamp(style.Number("quality", 1), 1, easel.Tokens.Qualities.Count);

    /// <summary>
    /// Paints the dark outline, the coloured rim and the inner field of a tile. Returns the path around the inner field, which the caller must
    /// dispose.
    /// </summary>
    static SKPath PaintBody(Easel easel, SpriteStyle style, SKRect box, float radius)
    {
        var (tile, quality) = (easel.Tokens.Sprite.Tile, easel.Tokens.Qualities[$"{QualityOf(easel, style)}"]);
        using var body = Outlines.RoundedBox(box, radius);
        easel.Shadow(body, tile.Shadow);
        easel.FillWidened(body, easel.Tokens.Ink, tile.Edge);
        easel.Fill(body, quality.Lip);
        var face = new SKRect(box.Left, box.Top, box.Right, box.Bottom - tile.Lip);
        using var rim = Outlines.RoundedBox(face, radius);
        easel.Fill(rim, face, (quality.Rim.Mix(SKColors.White, 0.75f), 0), (quality.Rim, Math.Min(0.5f, 10 / face.Height)), (quality.Rim, 1));
        var inside = SKRect.Inflate(face, -tile.Rim, -tile.Rim);
        var field = Outlines.RoundedBox(inside, Math.Max(2, radius - tile.Rim));
        using var shader = SKShader.CreateRadialGradient(new SKPoint(inside.MidX, inside.Top + inside.Height * 0.4f),
            Math.Max(inside.Width, inside.Height) * 0.72f, [quality.Ground, quality.Low], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        easel.Canvas.DrawPath(field, paint);
        easel.Line(field, easel.Tokens.Ink.Alpha(0.55f), 1.5f);
        return field;
    }

    static void PaintRimBeads(Easel easel, SKRect box, int count)
    {
        var radius = easel.Tokens.Sprite.Tile.Bead * Math.Clamp(box.Width / 84, 0.75f, 1.2f);
        var step = radius * 2.5f;
        var (width, y) = (step * (count - 1), box.Top + 1.5f);
        var left = box.MidX - width / 2;
        using var back = Outlines.Pill(new SKRect(left - radius - 3, y - radius - 3, left + width + radius + 3, y + radius + 3));
        easel.Fill(back, easel.Tokens.Ink);
        for (var i = 0; i < count; i++)
        {
            using var bead = Outlines.Circle(new SKPoint(left + i * step, y), radius);
            easel.Fill(bead, easel.Tokens.Text.Warm);
        }
    }

    /// <summary>Paints the warm frame and glow around a chosen tile.</summary>
    public static void PaintSelection(Easel easel, SpriteStyle style, SKRect box)
    {
        var radius = Math.Min(16, box.ShortSide * 0.24f);
        using var outer = Outlines.RoundedBox(SKRect.Inflate(box, 7.5f, 7.5f), radius + 7);
        using var inner = Outlines.RoundedBox(SKRect.Inflate(box, 3, 3), radius + 3);
        using var frame = Outlines.Combine(outer, inner, SKPathOp.Difference);
        using var hollow = Outlines.RoundedBox(SKRect.Inflate(box, 4, 4), radius + 4);
        easel.Canvas.Save();
        easel.Canvas.ClipPath(hollow, SKClipOperation.Difference, true);
        easel.FillBlurred(outer, easel.Tokens.Text.Amber.Alpha(0.85f), 16);
        easel.Canvas.Restore();
        easel.Fill(frame, easel.Tokens.Text.Warm);
    }

    /// <summary>Paints only the rim of a tile. With the option "quality=1..6", the rim has the colour of this item quality.</summary>
    public static void PaintFrame(Easel easel, SpriteStyle style, SKRect box)
    {
        var tile = easel.Tokens.Sprite.Tile;
        var radius = box.ShortSide * tile.Radius;
        var color = style.Has("quality") ? easel.Tokens.Qualities[$"{QualityOf(easel, style)}"].Rim : style.Tone.Light;
        using var path = Outlines.RoundedBox(SKRect.Inflate(box, -tile.Rim / 2, -tile.Rim / 2), Math.Min(radius, 18));
        easel.Line(path, easel.Tokens.Ink, tile.Rim + tile.Edge * 2);
        easel.Line(path, color, tile.Rim);
    }

    /// <summary>Paints a dark layer over items that are locked or have been claimed.</summary>
    public static void PaintVeil(Easel easel, SpriteStyle style, SKRect box)
    {
        using var path = Outlines.RoundedBox(SKRect.Inflate(box, 2.5f, 2.5f), Math.Min(18, box.ShortSide * easel.Tokens.Sprite.Tile.Radius + 2));
        easel.Fill(path, easel.Tokens.Ink.Alpha(0.62f));
    }
}
