using SkiaSharp;

namespace Renderer;

/// <summary>Paints pictures for which there is no image file. The theme defines the look of each picture by its name.</summary>
sealed class PicturePainter(UiArt art)
{
    /// <summary>The margin within the picture for shapes that are painted slightly larger than their box.</summary>
    const float Inset = 3;

    readonly Dictionary<Key, object> paintedTextures = [];

    /// <param name="Width">In interface units, like the height and the margin.</param>
    readonly record struct Key(string Name, int Width, int Height, int Margin, float Scale);

    /// <summary>
    /// Paints a picture. If another widget already shows the same picture, reuses this widget's texture, since painting is slow if the picture
    /// contains a rendered 3D scene.
    /// </summary>
    public void Paint(Picture picture)
    {
        var key = new Key(picture.Name, picture.Width, picture.Height, picture.Margin, art.Scale);
        var isFirst = key.Name == StartScreenCache.Name;
        if (paintedTextures.TryGetValue(key, out var known) && Textures.Share(known, picture)) return;
        var style = art.Theme.FindPicture(key.Name, key.Width, key.Height);
        var shape = Shapes.Get(style.Shape);
        var size = SizeOf(shape, key);
        if (isFirst && StartScreenCache.Read(art.Theme, size) is { } kept) paintedTextures[key] = Textures.UploadPainted(picture, size, kept);
        else PaintAnew();

        void PaintAnew()
        {
            // At the start, waits for the first picture, since there is nothing else to show.
            var mustWait = isFirst && picture.Handle is null;
            if (shape.IsPhoto && !mustWait && art.PhotoQueue.TakesOnePerFrame)
            {
                art.PhotoQueue.Paint(key, shape.FindScene?.Invoke(style), isLarge: true, () => Paint(style, shape, key, size), Show);
                return;
            }
            Show(Paint(style, shape, key, size));
        }

        void Show(SKBitmap made)
        {
            foreach (var (old, shown) in paintedTextures)
            {
                if (old.Scale != key.Scale || Textures.IsFreed(shown)) paintedTextures.Remove(old);
            }
            if (isFirst) StartScreenCache.Save(art.Theme, size, made.Bytes);
            using (made) paintedTextures[key] = Textures.UploadPainted(picture, size, made.GetPixelSpan());
        }
    }

    /// <summary>Returns the size of a picture in pixels. Textures of 3D objects have the same size in every window.</summary>
    SKSizeI SizeOf(Shape shape, Key key)
    {
        var (width, height) = (key.Width + 2 * key.Margin, key.Height + 2 * key.Margin);
        var scale = shape.IsOnObjects ? 1 : Math.Max(1, art.ScaleOf(shape, Math.Max(width, height)));
        return new SKSizeI((int)MathF.Round(width * scale), (int)MathF.Round(height * scale));
    }

    /// <summary>Paints a picture into a bitmap, whose memory is freed sooner than that of a large array.</summary>
    SKBitmap Paint(SpriteStyle style, Shape shape, Key key, SKSizeI size)
    {
        var made = new SKBitmap(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(made);
        canvas.Clear();
        var all = SKRect.Create(key.Width + 2 * key.Margin, key.Height + 2 * key.Margin);
        canvas.Scale(size.Width / all.Width, size.Height / all.Height);
        var inset = key.Margin > 0 ? key.Margin : shape.Margin > 0 ? Inset : 0;
        shape.Paint(art.CreateEasel(canvas, art.Studio), style, SKRect.Inflate(all, -inset, -inset));
        return made;
    }
}
