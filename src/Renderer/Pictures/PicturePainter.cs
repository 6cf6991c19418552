using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>Paints the pictures that exist by name only when they are first shown, as the theme says.</summary>
sealed class PicturePainter(UiArt art)
{
    /// <summary>What has an edge beyond its box stands this far inside the picture.</summary>
    const float Inset = 3;

    readonly Dictionary<(string, int, int), WeakReference<byte[]>> painted = [];

    /// <summary>
    /// A picture that some other widget still shows is not painted a second time: photographs take a while. One whose turn
    /// has not come yet is left without pixels.
    /// </summary>
    public void Paint(Picture picture)
    {
        var key = (picture.Name, picture.Width, picture.Height);
        if (!painted.TryGetValue(key, out var known) || !known.TryGetTarget(out var pixels))
        {
            var isFirst = picture.Name == FirstPicture.Name;
            if (isFirst && FirstPicture.Read(art.Theme, picture) is { } kept)
            {
                Show(kept);
                return;
            }
            var style = art.Theme.FindPicture(picture.Name, picture.Width, picture.Height);
            var shape = Shapes.Get(style.Shape);
            if (shape.IsPhoto && !isFirst && !art.Darkroom.TryUse(shape.Land?.Invoke(style), asksAgain: true)) return;
            using var bitmap = Paint(style, shape, picture.Width, picture.Height);
            pixels = bitmap.Bytes;
            if (isFirst) FirstPicture.Keep(art.Theme, picture, pixels);
        }
        Show(pixels);

        void Show(byte[] made)
        {
            painted[key] = new WeakReference<byte[]>(made);
            picture.Pixels = made;
            picture.Version++;
        }
    }

    SKBitmap Paint(SpriteStyle style, Shape shape, int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColor.Empty);
        using var canvas = new SKCanvas(bitmap);
        var inset = shape.Margin > 0 ? Inset : 0;
        shape.Paint(art.EaselOn(canvas, art.Studio), style, SKRect.Inflate(new SKRect(0, 0, width, height), -inset, -inset));
        return bitmap;
    }
}
