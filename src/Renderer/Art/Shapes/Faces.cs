using SkiaSharp;

namespace Renderer;

/// <summary>
/// Pictures of people. Options: who=NAME, view=head|half|whole. Without a window to photograph them in, a plain head
/// stands for everyone.
/// </summary>
static class Faces
{
    /// <summary>The figure alone, on clear ground.</summary>
    public static void Figure(Easel easel, SpriteStyle style, SKRect box)
    {
        if (easel.Studio is null)
        {
            using var head = Icons.Place("Account", Math.Min(box.Width, box.Height), new SKPoint(box.MidX, box.MidY));
            easel.Fill(head, style.Tone.Light);
            return;
        }
        var view = Enum.Parse<Portrait>(style.Options.GetValueOrDefault("view", "head"), true);
        using var photo = easel.Studio.Take(Sitters.Find(style.Options["who"]), view, (int)box.Width, (int)box.Height);
        using var image = SKImage.FromBitmap(photo);
        easel.Canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>A head in a round frame. Option: plain for no frame.</summary>
    public static void Medal(Easel easel, SpriteStyle style, SKRect box)
    {
        var side = Math.Min(box.Width, box.Height);
        var square = SKRect.Create(box.MidX - side / 2, box.MidY - side / 2, side, side);
        var inside = SKRect.Inflate(square, -side * 0.05f, -side * 0.05f);
        using var circle = Outlines.Pill(inside);
        easel.Shadow(circle, easel.Tokens.Sprite.Bead.Shadow);
        // Friends stand before the town's colour, others before their own.
        var ground = style.Tone == easel.Tokens.Tones["tomato"] ? style.Tone : easel.Tokens.Tones["petrol"];
        easel.Fill(circle, inside, (ground.Lip, 0), (ground.Edge, 1));
        easel.Within(circle, () => Figure(easel, style, inside));
        easel.Line(circle, easel.Tokens.Ink, side * 0.12f);
        easel.Line(circle, style.Tone.Face, side * 0.065f);
    }
}
