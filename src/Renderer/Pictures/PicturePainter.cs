using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>Paints the pictures that exist by name only when they are first shown, as the theme says.</summary>
sealed class PicturePainter(UiArt art)
{
    /// <summary>What has an edge beyond its box stands this far inside the picture.</summary>
    const float Inset = 3;

    readonly Dictionary<Key, WeakReference<byte[]>> painted = [];
    readonly Dictionary<Key, Task<byte[]>> making = [];
    Task last = Task.CompletedTask;

    readonly record struct Key(string Name, int Width, int Height);

    /// <summary>
    /// A picture that some other widget still shows is not painted a second time: photographs take a while. One that is not
    /// ready yet is left without pixels.
    /// </summary>
    public void Paint(Picture picture)
    {
        var key = new Key(picture.Name, picture.Width, picture.Height);
        if (!painted.TryGetValue(key, out var known) || !known.TryGetTarget(out var pixels))
        {
            if (PixelsOf(key, picture) is not { } made) return;
            painted[key] = new WeakReference<byte[]>(pixels = made);
        }
        picture.Pixels = pixels;
        picture.Version++;
    }

    byte[]? PixelsOf(Key key, Picture picture)
    {
        var isFirst = key.Name == FirstPicture.Name;
        if (isFirst && FirstPicture.Read(art.Theme, picture) is { } kept) return kept;
        var style = art.Theme.FindPicture(key.Name, key.Width, key.Height);
        var shape = Shapes.Get(style.Shape);
        if (shape.IsPhoto && !isFirst && art.Darkroom.OneAFrame) return MadeAside(key, style, shape);
        var pixels = Paint(style, shape, key);
        if (isFirst) FirstPicture.Keep(art.Theme, picture, pixels);
        return pixels;
    }

    /// <summary>Beside the game, but for the photograph itself. One after the other, as they were asked for.</summary>
    byte[]? MadeAside(Key key, SpriteStyle style, Shape shape)
    {
        if (!making.TryGetValue(key, out var task))
        {
            foreach (var (left, _) in making.Where(static each => each.Value.IsCompleted)) making.Remove(left);
            making[key] = task = last.ContinueWith(_ =>
            {
                if (shape.Land?.Invoke(style) is { } land) Scenery.Prepare(land, 0);
                return Paint(style, shape, key);
            }, TaskScheduler.Default);
            last = task;
        }
        if (!task.IsCompleted)
        {
            art.Darkroom.IsAwaited = true;
            return null;
        }
        making.Remove(key);
        return task.GetAwaiter().GetResult();
    }

    unsafe byte[] Paint(SpriteStyle style, Shape shape, Key key)
    {
        var info = new SKImageInfo(key.Width, key.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new byte[info.BytesSize];
        fixed (byte* start = pixels)
        {
            using var surface = SKSurface.Create(info, (nint)start);
            var inset = shape.Margin > 0 ? Inset : 0;
            shape.Paint(art.EaselOn(surface.Canvas, art.Studio), style, SKRect.Inflate(new SKRect(0, 0, key.Width, key.Height), -inset, -inset));
        }
        return pixels;
    }
}
