using SkiaSharp;

namespace Renderer;

static class SpeechBubblePainter
{
    const float OutlineWidth = 3;
    /// <summary>Hides the edge of the bubble where the tail joins it.</summary>
    const float TailOverlap = 7;

    /// <summary>Paints a speech bubble. Option "rim=TONE": the colour of the bubble, which is otherwise cream.</summary>
    public static void PaintSpeechBubble(Easel easel, SpriteStyle style, SKRect box)
    {
        const float corner = 24, lip = 5;
        var tone = easel.Tokens.Tones[style.Options.GetValueOrDefault("rim", "cream")];
        using var body = Outlines.RoundedBox(box, corner);
        easel.Shadow(body, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(body, easel.Tokens.Ink, OutlineWidth);
        easel.Fill(body, tone.Lip);
        using var face = Outlines.RoundedBox(new SKRect(box.Left, box.Top, box.Right, box.Bottom - lip), corner);
        easel.Fill(face, box, (tone.Light, 0), (tone.Light, 0.5f), (tone.Light.Mix(tone.Face, 0.35f), 1));
    }

    /// <summary>
    /// Paints a tail that points down from a bubble to its speaker. The tail's upper end has no outline, so that it merges with the bubble.
    /// </summary>
    public static void PaintTail(Easel easel, SpriteStyle style, SKRect box)
    {
        var point = new SKPoint(box.Left + box.Width / 5, box.Bottom);
        using var path = Wedge(0);
        // Ends the tail's outline at the edge of the bubble.
        using var edge = Wedge(TailOverlap / box.Height);
        easel.Line(edge, easel.Tokens.Ink, OutlineWidth * 2);
        easel.Fill(path, easel.Tokens.Tones["cream"].Light.Mix(easel.Tokens.Tones["cream"].Face, 0.2f));

        SKPath Wedge(float from)
        {
            using var lines = new SKPathBuilder();
            lines.MoveTo(box.Left + (point.X - box.Left) * from, box.Top + box.Height * from);
            lines.LineTo(point);
            lines.LineTo(box.Right + (point.X - box.Right) * from, box.Top + box.Height * from);
            return lines.Detach();
        }
    }
}
