using SkiaSharp;

namespace Renderer;

/// <summary>Things and buildings as photographs of their kits, their main part in the tone. Option: who=KIT.</summary>
static class Things
{
    /// <summary>With an ink edge and a shadow, as on tiles.</summary>
    public static void Thing(Easel easel, SpriteStyle style, SKRect box)
    {
        var edge = Math.Clamp(Math.Min(box.Width, box.Height) / 30, 1.4f, 3);
        Paint(easel, style, box, new InkBehind(edge, easel.Tokens.Sprite.Tile.Shadow));
    }

    /// <summary>The thing alone, for large pictures.</summary>
    public static void Model(Easel easel, SpriteStyle style, SKRect box) => Paint(easel, style, box, null);

    static void Paint(Easel easel, SpriteStyle style, SKRect box, InkBehind? ink)
    {
        if (easel.Studio is null) return;
        var main = style.Tone.Face;
        if (!Engine.ArtBook.Shared.HasKit(style.Options["who"]))
        {
            Views.Poster(easel, style, box);
            return;
        }
        // Twice as large, as it loses little when it shrinks.
        using var photo = easel.Studio.Take(style.Options["who"], new Engine.Color(main.Red, main.Green, main.Blue), (int)box.Width * 2, (int)box.Height * 2);
        Photos.Draw(easel, photo, box, easel.Tokens.Ink, ink);
    }
}
