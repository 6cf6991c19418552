using SkiaSharp;

namespace Renderer;

/// <summary>The pieces of a battle's counting frame.</summary>
static class Board
{
    /// <summary>Two rails between posts, for beads to sit on.</summary>
    public static void Rails(Easel easel, SpriteStyle style, SKRect box)
    {
        var tone = easel.Tokens.Tones["cream"];
        foreach (var part in new[] { 0.29f, 0.71f })
        {
            var middle = box.Top + box.Height * part;
            var rail = new SKRect(box.Left + 8, middle - 4, box.Right - 8, middle + 4);
            using var path = Outlines.Box(rail);
            easel.Grown(path, tone.Edge, 1.5f);
            easel.Fill(path, rail, (tone.Light, 0), (tone.Face, 0.5f), (tone.Lip, 1));
        }
        foreach (var left in new[] { box.Left, box.Right - 18 })
            Beads.Bead(easel, new SpriteStyle { Shape = "bead", Tone = tone, Width = 18, Height = box.Height, Options = plain }, SKRect.Create(left, box.Top, 18, box.Height));
    }

    static readonly Dictionary<string, string> plain = new() { ["plain"] = "1" };

    /// <summary>The band behind beads that are held together.</summary>
    public static void Run(Easel easel, SpriteStyle style, SKRect box)
    {
        using var band = Outlines.Pill(box);
        easel.Blurred(band, easel.Tokens.Text.Amber.Alpha(0.7f), 14);
        using var inner = Outlines.Pill(SKRect.Inflate(box, -2, -2));
        easel.Fill(inner, style.Tone.Edge);
        easel.Line(inner, easel.Tokens.Text.Warm, 4);
    }

    /// <summary>A small tile for what works on someone in battle.</summary>
    public static void Buff(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = Math.Min(box.Width, box.Height);
        using var tile = Outlines.Rounded(box, size * 0.24f);
        easel.Grown(tile, easel.Tokens.Ink, 2);
        easel.Fill(tile, style.Tone.Face);
        using var field = Outlines.Rounded(SKRect.Inflate(box, -size * 0.09f, -size * 0.09f), size * 0.17f);
        easel.Fill(field, style.Tone.Edge);
        using var icon = Icons.Place(style.Icon!, size * 0.66f, new SKPoint(box.MidX, box.MidY));
        easel.Fill(icon, style.Tone.Light);
    }

    /// <summary>A lamp of a row that counts: lit, or with state=off dark.</summary>
    public static void Lamp(Easel easel, SpriteStyle style, SKRect box)
    {
        var lit = !style.Is("state", "off");
        using var glass = Outlines.Rounded(SKRect.Inflate(box, -2, -2), style.Has("round") ? box.Height / 2 : box.Height * 0.24f);
        easel.Grown(glass, easel.Tokens.Ink, 2);
        if (lit) easel.Fill(glass, glass.Bounds, (style.Tone.Light, 0), (style.Tone.Face, 1));
        else easel.Fill(glass, easel.Tokens.Well);
        easel.Line(glass, easel.Tokens.Line.Alpha(lit ? 0.55f : 0.4f), 1.25f);
        if (!lit) return;
        using var glint = Outlines.Circle(new SKPoint(box.Left + box.Width * 0.38f, box.Top + box.Height * 0.36f), box.Height * 0.11f);
        easel.Fill(glint, SKColors.White.Alpha(0.85f));
    }
}
