using SkiaSharp;

namespace Renderer;

/// <summary>
/// Pictures of objects and buildings, rendered from 3D models. The option "who=KIT" names the model. The sprite's colour replaces the main colour of
/// the model.
/// </summary>
static class ObjectPainter
{
    public static void PaintOutlinedObject(Easel easel, SpriteStyle style, SKRect box)
    {
        var edge = Math.Clamp(box.ShortSide / 30, 1.4f, 3);
        Paint(easel, style, box, new PhotoOutline(edge, easel.Tokens.Sprite.Tile.Shadow));
    }

    /// <summary>Paints an object without an outline or a shadow, for large sprites.</summary>
    public static void PaintPlainObject(Easel easel, SpriteStyle style, SKRect box) => Paint(easel, style, box, null);

    static void Paint(Easel easel, SpriteStyle style, SKRect box, PhotoOutline? ink)
    {
        if (easel.Studio is null) return;
        var main = style.Tone.Face;
        if (!Engine.ArtBook.Shared.HasKit(style.Options["who"]))
        {
            ScenePainter.PaintPlaceholder(easel, style, box);
            return;
        }
        // Small photographs are taken at twice the size and scaled down, so that they stay sharp.
        var size = PhotoSize.Of(box, Math.Max(2, easel.Scale));
        using var photo = easel.Studio.Take(style.Options["who"], new Engine.Color(main.Red, main.Green, main.Blue), size);
        PhotoPainter.Draw(easel, photo, box, easel.Tokens.Ink, ink);
    }
}
