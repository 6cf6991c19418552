using SkiaSharp;

namespace Renderer;

/// <summary>Turns an image with a transparent sky into a night scene: darkens it, and paints stars and the moon behind it.</summary>
static class NightSky
{
    public static void Paint(SKCanvas canvas, int width, int height)
    {
        BlendGradient(canvas, height, SKBlendMode.Modulate, 0xFF5B7FA8, 0xFFB4B8BE, 0xFFFFE0B4, 0xFFB08A68);
        DrawStars(canvas, width, height);
        DrawMoon(canvas, new SKPoint(width * 0.84f, height * 0.123f), height * 0.046f);
        BlendGradient(canvas, height, SKBlendMode.DstOver, 0xFF14273F, 0xFF3F6E86, 0xFF6E8F86, 0xFF6E8F86);
    }

    /// <summary>The gradient is vertical. The blend mode decides whether it tints the painted parts or fills the transparent ones.</summary>
    static void BlendGradient(SKCanvas canvas, int height, SKBlendMode how, params uint[] colors)
    {
        using var shader = SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(0, height),
            [.. colors.Select(static c => new SKColor(c))], [0, 0.4f, 0.75f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = how };
        canvas.DrawPaint(paint);
    }

    static void DrawStars(SKCanvas canvas, int width, int height)
    {
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.DstOver };
        var dice = new Random(7);
        for (var i = 0; i < 70; i++)
        {
            var high = dice.NextSingle();
            paint.Color = SKColors.White.Alpha((1 - high) * 0.8f);
            canvas.DrawCircle(dice.NextSingle() * width, high * height * 0.4f, 0.6f + dice.NextSingle(), paint);
        }
    }

    static void DrawMoon(SKCanvas canvas, SKPoint center, float radius)
    {
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.DstOver };
        foreach (var (x, y, size) in new[] { (-0.3f, -0.2f, 0.16f), (0.26f, 0.3f, 0.22f), (0.32f, -0.36f, 0.12f) })
        {
            paint.Color = new SKColor(0xFFF2CF98);
            canvas.DrawCircle(center.X + x * radius, center.Y + y * radius, size * radius, paint);
        }
        foreach (var (size, color) in new (float, uint)[] { (1, 0xFFFFE7B8), (1.35f, 0x40FFE7B8), (1.75f, 0x24FFE7B8) })
        {
            paint.Color = new SKColor(color);
            canvas.DrawCircle(center, size * radius, paint);
        }
    }
}
