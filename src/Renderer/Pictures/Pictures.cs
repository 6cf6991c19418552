using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>Paints the pictures that exist by name only: a colour of their own, a soft ground and a silhouette.</summary>
public static class Pictures
{
    static readonly string[] figures = ["ShieldSword", "Castle", "Sprout", "Compass", "Robot", "ChessKnight", "Campfire", "PineTree", "TreasureChest", "Flask"];

    public static void Paint(Picture picture)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap)) Paint(canvas, picture.Name, SKRect.Create(picture.Width, picture.Height));
        picture.Pixels = bitmap.Bytes;
        picture.Version++;
    }

    static void Paint(SKCanvas canvas, string name, SKRect box)
    {
        var seed = name.Aggregate(17u, static (hash, letter) => hash * 31 + letter);
        var hue = seed % 360;
        using var shader = SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(0, box.Height),
            [SKColor.FromHsl(hue, 35, 42), SKColor.FromHsl((hue + 25) % 360, 40, 18)], SKShaderTileMode.Clamp);
        using var ground = new SKPaint { Shader = shader };
        canvas.DrawRect(box, ground);
        var size = Math.Min(box.Width, box.Height);
        using var rays = Outlines.Rays(new SKPoint(box.MidX, box.MidY), box.Width + box.Height, 14);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.Alpha(0.06f) };
        canvas.DrawPath(rays, light);
        using var figure = Icons.Place(figures[seed / 360 % figures.Length], size * 0.6f, new SKPoint(box.MidX, box.MidY));
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.FromHsl(hue, 45, 72, 210) };
        canvas.DrawPath(figure, paint);
    }
}
