using SkiaSharp;

namespace Renderer;

/// <summary>Paints pictures for which there is no image file. The theme defines the look of each picture by its name.</summary>
sealed class PicturePainter(UiArt art)
{
    /// <summary>The margin within the picture for shapes that are painted slightly larger than their box.</summary>
    const float Inset = 3;

    readonly Dictionary<Key, object> paintedTextures = [];

    readonly record struct Key(string Name, int Width, int Height, int Margin);

    /// <summary>
    /// Paints a picture. If another widget already shows the same picture, reuses this widget's texture, since painting is slow if the picture
    /// contains a rendered 3D scene.
    /// </summary>
    public void Paint(Picture picture)
    {
        var key = new Key(picture.Name, picture.Width, picture.Height, picture.Margin);
        var isFirst = key.Name == StartScreenCache.Name;
        if (paintedTextures.TryGetValue(key, out var known) && Textures.Share(known, picture)) return;
        if (isFirst && StartScreenCache.Read(art.Theme, picture) is { } kept) paintedTextures[key] = Textures.UploadPainted(picture, kept);
        else PaintAnew();

        void PaintAnew()
        {
            var style = art.Theme.FindPicture(key.Name, key.Width, key.Height);
            var shape = Shapes.Get(style.Shape);
            if (shape.IsPhoto && !isFirst && art.PhotoQueue.TakesOnePerFrame)
            {
                art.PhotoQueue.Paint(key, shape.FindScene?.Invoke(style), isLarge: true, () => Paint(style, shape, key), Show);
                return;
            }
            var made = Paint(style, shape, key);
            if (isFirst) StartScreenCache.Save(art.Theme, picture, made.Bytes);
            Show(made);
        }

        void Show(SKBitmap made)
        {
            foreach (var (old, shown) in paintedTextures)
            {
                if (Textures.IsFreed(shown)) paintedTextures.Remove(old);
            }
            using (made) paintedTextures[key] = Textures.UploadPainted(picture, made.GetPixelSpan());
        }
    }

    /// <summary>Paints a picture into a bitmap, whose memory is freed sooner than that of a large array.</summary>
    SKBitmap Paint(SpriteStyle style, Shape shape, Key key)
    {
        var made = new SKBitmap(key.Width + 2 * key.Margin, key.Height + 2 * key.Margin, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(made);
        canvas.Clear();
        var inset = key.Margin > 0 ? key.Margin : shape.Margin > 0 ? Inset : 0;
        shape.Paint(art.CreateEasel(canvas, art.Studio), style, SKRect.Inflate(new SKRect(0, 0, made.Width, made.Height), -inset, -inset));
        return made;
    }
}
