using SkiaSharp;

namespace Renderer;

static class AbacusPainter
{
    /// <summary>Paints two horizontal rails with a post at each end. The beads are drawn on top of the rails.</summary>
    public static void PaintRails(Easel easel, SpriteStyle style, SKRect box)
    {
        var tone = easel.Tokens.Tones["cream"];
        foreach (var fraction in new[] { 0.29f, 0.71f })
        {
            var middle = box.Top + box.Height * fraction;
            PaintRod(easel, new SKRect(box.Left + 8, middle - 4, box.Right - 8, middle + 4));
        }
        foreach (var left in new[] { box.Left, box.Right - 18 })
            BeadPainter.PaintBead(easel, new SpriteStyle { Shape = "bead", Tone = tone, Width = 18, Height = box.Height, Options = plain }, SKRect.Create(left, box.Top, 18, box.Height));
    }

    static readonly Dictionary<string, string> plain = new() { ["plain"] = "1" };

    /// <summary>Paints the whole abacus: a thick plate with a round well, through which the rods run.</summary>
    public static void PaintAbacus(Easel easel, SpriteStyle style, SKRect box)
    {
        const float lip = 7, rod = 8, apart = 18;
        var (plate, tone) = (easel.Tokens.Plate, easel.Tokens.Tones["petrol"]);
        var scoop = easel.Tokens.Sprite.Plate.Scoop["panel"];
        var face = new SKRect(box.Left, box.Top, box.Right, box.Bottom - lip);
        using var body = Outlines.ScoopedBox(box, scoop);
        using var front = Outlines.ScoopedBox(face, scoop);
        easel.Shadow(body, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(body, tone.Edge, 3);
        easel.Fill(body, tone.Lip);
        easel.Fill(front, face, (plate.Top, 0), (tone.Face, 0.5f), (plate.Face, 1));
        using var line = Outlines.ScoopedBox(face, scoop, 5);
        easel.Line(line, easel.Tokens.Line.Alpha(0.8f), 2.5f);
        var hollow = new SKRect(box.Left + 15, box.Top + 25, box.Right - 15, box.Bottom - 19);
        using var well = Outlines.Pill(hollow);
        easel.Fill(well, easel.Tokens.Well);
        easel.PaintClipped(well, () =>
        {
            foreach (var middle in new[] { hollow.MidY - apart, hollow.MidY + apart })
                PaintRod(easel, new SKRect(hollow.Left, middle - rod / 2, hollow.Right, middle + rod / 2));
        });
    }

    static void PaintRod(Easel easel, SKRect box)
    {
        var tone = easel.Tokens.Tones["cream"];
        using var path = Outlines.Box(box);
        easel.FillWidened(path, tone.Edge, 1.5f);
        easel.Fill(path, box, (tone.Light, 0), (tone.Face, 0.5f), (tone.Lip, 1));
    }

    /// <summary>Paints the light around linked beads. It is white, so that code can tint it.</summary>
    public static void PaintChain(Easel easel, SpriteStyle style, SKRect box)
    {
        using var band = Outlines.Pill(box);
        easel.FillBlurred(band, SKColors.White.Alpha(0.6f), 18);
        using var inner = Outlines.Pill(SKRect.Inflate(box, -3, -3));
        easel.Fill(inner, SKColors.White.Alpha(0.55f));
        easel.Line(inner, SKColors.White, 6);
    }

    /// <summary>Paints the link between two beads, in the middle of the box. It is white, so that code can tint it.</summary>
    public static void PaintLink(Easel easel, SpriteStyle style, SKRect box)
    {
        var inside = SKRect.Create(box.MidX - 17, box.MidY - 10, 34, 20);
        using var link = Outlines.Pill(inside);
        easel.FillWidened(link, new SKColor(90, 90, 90), 3);
        easel.Fill(link, inside, (SKColors.White, 0), (SKColors.White, 0.5f), (new SKColor(190, 190, 190), 1));
    }

    /// <summary>Paints a glass cell that represents one unit of energy.</summary>
    public static void PaintEnergyCell(Easel easel, SpriteStyle style, SKRect box)
    {
        var inside = SKRect.Inflate(box, -1, -1);
        using var glass = Outlines.RoundedBox(inside, Math.Min(5, inside.Height / 4));
        easel.Fill(glass, inside, (style.Tone.Face, 0), (style.Tone.Face, 0.5f), (style.Tone.Lip, 1));
        easel.PaintClipped(glass, () =>
        {
            using var gloss = Outlines.Box(new SKRect(inside.Left, inside.Top, inside.Right, inside.Top + inside.Height * 0.36f));
            easel.Fill(gloss, SKColors.White.Alpha(easel.Tokens.Sprite.Bar.Gloss));
        });
    }

    public static void PaintRun(Easel easel, SpriteStyle style, SKRect box)
    {
        using var band = Outlines.Pill(box);
        easel.FillBlurred(band, easel.Tokens.Text.Amber.Alpha(0.7f), 14);
        using var inner = Outlines.Pill(SKRect.Inflate(box, -2, -2));
        easel.Fill(inner, style.Tone.Edge);
        easel.Line(inner, easel.Tokens.Text.Warm, 4);
    }

    public static void PaintBuff(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = box.ShortSide;
        using var tile = Outlines.RoundedBox(box, size * 0.24f);
        easel.FillWidened(tile, easel.Tokens.Ink, 2);
        easel.Fill(tile, style.Tone.Face);
        using var field = Outlines.RoundedBox(SKRect.Inflate(box, -size * 0.09f, -size * 0.09f), size * 0.17f);
        easel.Fill(field, style.Tone.Edge);
        using var icon = Icons.Place(style.Icon!, size * 0.66f, box.Center);
        easel.Fill(icon, style.Tone.Light);
    }

    /// <summary>Paints one lamp of a row that shows a count. Options: "state=off" for a dark lamp, "round" for a round lamp.</summary>
    public static void PaintLamp(Easel easel, SpriteStyle style, SKRect box)
    {
        var lit = !style.Is("state", "off");
        using var glass = Outlines.RoundedBox(SKRect.Inflate(box, -2, -2), style.Has("round") ? box.Height / 2 : box.Height * 0.24f);
        easel.FillWidened(glass, easel.Tokens.Ink, 2);
        if (lit) easel.Fill(glass, glass.Bounds, (style.Tone.Light, 0), (style.Tone.Face, 1));
        else easel.Fill(glass, easel.Tokens.Well);
        easel.Line(glass, easel.Tokens.Line.Alpha(lit ? 0.55f : 0.4f), 1.25f);
        if (!lit) return;
        using var glint = Outlines.Circle(new SKPoint(box.Left + box.Width * 0.38f, box.Top + box.Height * 0.36f), box.Height * 0.11f);
        easel.Fill(glint, SKColors.White.Alpha(0.85f));
    }
}
