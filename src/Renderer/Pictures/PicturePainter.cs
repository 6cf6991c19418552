using System.Numerics;
using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Paints the pictures that exist by name only, when they are first shown: people by themselves, places as backdrops,
/// and for any other name a ground in a colour of its own with a silhouette.
/// </summary>
sealed class PicturePainter(PhotoStudio studio)
{
    const string People = "roletexture/", Places = "codeLoad/";

    static readonly string[] figures = ["ShieldSword", "Castle", "Sprout", "Compass", "Robot", "ChessKnight", "Campfire", "PineTree", "TreasureChest", "Flask"];

    readonly record struct View(string Scene, string Mood, Vector3 From, Vector3 To, float FieldOfView);

    static readonly View[] views =
    [
        new("town", "city", new(-25, 30, -25), new(0.6f, 0, 0.6f), 30),
        new("battle", "battle", new(-0.7f, 4.6f, -13.6f), new(0.05f, 1.8f, 1), 30),
        new("town", "city", new(3, 5, -20), new(0, 3, 4), 40),
        new("town", "battle", new(-16, 8, -14), new(2, 2, 2), 36),
    ];

    public void Paint(Picture picture)
    {
        using var bitmap = Paint(picture.Name, picture.Width, picture.Height);
        picture.Pixels = bitmap.Bytes;
        picture.Version++;
    }

    SKBitmap Paint(string name, int width, int height)
    {
        var bare = Path.GetFileNameWithoutExtension(name);
        if (name.Contains(People)) return studio.Take(Sitters.Find(bare), width > height ? Portrait.Head : Portrait.Half, width, height);
        if (bare.StartsWith("login", StringComparison.OrdinalIgnoreCase)) return PaintLogin(width, height);
        if (name.Contains(Places) && width >= 400) return Take(views[Seed.Of(bare) % views.Length], width, height);
        return PaintSilhouette(bare, width, height);
    }

    SKBitmap Take(View view, int width, int height, Action<World>? people = null) =>
        studio.Take(view.Scene, view.Mood, view.From, view.To, view.FieldOfView, people ?? (static _ => { }), width, height);

    /// <summary>The town at night with its heroes before the gate.</summary>
    SKBitmap PaintLogin(int width, int height)
    {
        var picture = Take(new View("town", "battle", new(0, 3.2f, -21), new(0, 2.4f, 0), 34), width, height, static world =>
        {
            var names = ArtBook.Shared.Heroes.Keys.ToArray();
            for (var i = 0; i < 10; i++)
            {
                var node = new Node(names[i], world: world) { LocalPosition = new(i * 1.25f - 5.6f, 0, -11 + i % 2 * 0.9f), LocalAngles = new(0, 180, 0) };
                Figure.Build(node, Cast.Hero(names[i], 0));
            }
        });
        using var canvas = new SKCanvas(picture);
        using var night = SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(0, height),
            [new SKColor(0xFF2C4A6E), new SKColor(0xFF7F93A8), new SKColor(0xFFFFE3BD), new SKColor(0xFF8A7A6A)], [0, 0.35f, 0.7f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = night, BlendMode = SKBlendMode.Multiply };
        canvas.DrawRect(0, 0, width, height, paint);
        return picture;
    }

    static SKBitmap PaintSilhouette(string name, int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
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
