using System.Numerics;
using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Paints the pictures that exist by name only, when they are first shown: people by themselves, places as backdrops,
/// and for any other name a ground in a colour of its own with a silhouette.
/// </summary>
sealed class PicturePainter(UiArt art, PhotoStudio studio)
{
    const string People = "roletexture/", Places = "codeLoad/";

    static readonly string[] figures = ["ShieldSword", "Castle", "Sprout", "Compass", "Robot", "ChessKnight", "Campfire", "PineTree", "TreasureChest", "Flask"];

    static readonly Viewpoint[] views =
    [
        new("town", "city", new(-25, 30, -25), new(0.6f, 0, 0.6f), 30),
        new("battle", "battle", new(-0.7f, 4.6f, -13.6f), new(0.05f, 1.8f, 1), 30),
        new("town", "city", new(3, 5, -20), new(0, 3, 4), 40),
        new("town", "battle", new(-16, 8, -14), new(2, 2, 2), 36),
    ];

    readonly Dictionary<(string, int, int), WeakReference<byte[]>> painted = [];

    /// <summary>A picture that some other widget still shows is not painted a second time: photographs take a while.</summary>
    public void Paint(Picture picture)
    {
        var key = (picture.Name, picture.Width, picture.Height);
        if (!painted.TryGetValue(key, out var known) || !known.TryGetTarget(out var pixels))
        {
            using var bitmap = Paint(picture.Name, picture.Width, picture.Height);
            pixels = bitmap.Bytes;
            painted[key] = new WeakReference<byte[]>(pixels);
        }
        picture.Pixels = pixels;
        picture.Version++;
    }

    SKBitmap Paint(string name, int width, int height)
    {
        var bare = Path.GetFileNameWithoutExtension(name);
        if (name.Contains(People)) return studio.Take(Sitters.Find(bare), width > height ? Portrait.Head : Portrait.Half, width, height);
        if (bare.StartsWith("logo", StringComparison.OrdinalIgnoreCase)) return PaintLogo(width, height);
        if (bare.StartsWith("login", StringComparison.OrdinalIgnoreCase)) return NightPicture.Paint(studio, width, height);
        if (name.Contains(Places) && width >= 400) return studio.Take(views[Seed.Of(bare) % views.Length], width, height);
        return PaintSilhouette(bare, width, height);
    }

    SKBitmap PaintLogo(int width, int height)
    {
        var bitmap = Blank(width, height);
        using var canvas = new SKCanvas(bitmap);
        LogoPicture.Paint(art.EaselOn(canvas), width, height);
        return bitmap;
    }

    static SKBitmap Blank(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColor.Empty);
        return bitmap;
    }

    static SKBitmap PaintSilhouette(string name, int width, int height)
    {
        var bitmap = Blank(width, height);
        using var canvas = new SKCanvas(bitmap);
        var (seed, center) = (Seed.Of(name), new SKPoint(width / 2f, height / 2f));
        var hue = seed % 360;
        using var shader = SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(0, height),
            [SKColor.FromHsl(hue, 35, 42), SKColor.FromHsl((hue + 25) % 360, 40, 18)], SKShaderTileMode.Clamp);
        using var ground = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, width, height, ground);
        using var rays = Outlines.Rays(center, width + height, 14);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.Alpha(0.06f) };
        canvas.DrawPath(rays, light);
        using var figure = Icons.Place(figures[seed / 360 % figures.Length], Math.Min(width, height) * 0.6f, center);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.FromHsl(hue, 45, 72, 210) };
        canvas.DrawPath(figure, paint);
        return bitmap;
    }
}
