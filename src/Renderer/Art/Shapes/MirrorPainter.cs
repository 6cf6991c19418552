using SkiaSharp;

namespace Renderer;

static class MirrorPainter
{
    const float CornerRadius = 16, PaneInset = 7;

    /// <summary>Paints a mirror. Option "rim=TONE": the colour of the frame, which is otherwise silver.</summary>
    public static void PaintMirror(Easel easel, SpriteStyle style, SKRect box)
    {
        using var frame = Outlines.ScoopedBox(box, CornerRadius);
        easel.Shadow(frame, easel.Tokens.Sprite.Sign.Shadow);
        easel.FillWidened(frame, easel.Tokens.Ink, 2.5f);
        var (light, face, lip) = style.Options.TryGetValue("rim", out var rim) && easel.Tokens.Tones[rim] is var tone
            ? (tone.Light, tone.Face, tone.Lip) : (new SKColor(0xFFF2F7FF), new SKColor(0xFFA9BBD6), new SKColor(0xFF6F84A8));
        easel.Fill(frame, box, (light, 0), (face, 0.5f), (lip, 1));
        using var pane = Outlines.ScoopedBox(box, CornerRadius, PaneInset);
        easel.Fill(pane, box, (new SKColor(0xFF2B4A7C), 0), (new SKColor(0xFF16274A), 1));
        easel.PaintClipped(pane, () =>
        {
            foreach (var (from, wide) in new[] { (0.6f, 0.16f), (0.8f, 0.05f) })
            {
                using var band = Outlines.SlantedBand(box, box.Left + from * box.Width, wide * box.Width, 0.62f * box.Height);
                easel.Fill(band, new SKColor(0xFFBFE4FF).Alpha(0.13f));
            }
        });
        easel.Line(pane, easel.Tokens.Ink, 2);
    }

    public static void PaintCracks(Easel easel, SpriteStyle style, SKRect box)
    {
        const int slivers = 11;
        using var pane = Outlines.ScoopedBox(box, CornerRadius, PaneInset);
        easel.Fill(pane, new SKColor(0xFF0B1730).Alpha(0.5f));
        var from = new SKPoint(box.Right - 0.55f * box.Height, box.MidY);
        easel.PaintClipped(pane, () =>
        {
            for (var i = 0; i < slivers; i++)
            {
                using var sliver = CrackOutline(from, i * MathF.Tau / slivers, (i % 2 == 0 ? 1.7f : 0.62f) * box.Height);
                easel.Fill(sliver, new SKColor(0xFFDDF1FF).Alpha(0.62f));
            }
        });
    }

    /// <summary>Returns a crack that starts wide, bends half way and ends in a point.</summary>
    static SKPath CrackOutline(SKPoint from, float angle, float length)
    {
        const float wide = 4, bend = 0.06f;
        var (sin, cos) = MathF.SinCos(angle);
        SKPoint At(float along, float aside) => new(from.X + cos * along - sin * aside, from.Y + sin * along + cos * aside);
        var middle = bend * length;
        return Outlines.Polygon(At(0, -wide / 2), At(length / 2, middle - wide / 4), At(length, 0), At(length / 2, middle + wide / 4), At(0, wide / 2));
    }
}
