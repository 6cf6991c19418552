using SkiaSharp;

namespace Renderer;

/// <summary>Paints single glyphs in white. If an outline is requested, paints a thicker glyph, which is drawn behind the normal one.</summary>
static class GlyphPainter
{
    /// <param name="scale">The number of pixels to paint for each interface unit.</param>
    public static Region? Paint(Atlas atlas, FontFace face, ushort glyph, float size, float outline, float shift, float scale)
    {
        size = size * scale;
        outline = outline * scale;
        shift = shift * scale;
        using var font = new SKFont(face.Typeface, size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
        using var path = font.GetGlyphPath(glyph);
        var bounds = path is { IsEmpty: false } ? path.TightBounds : BitmapBoundsOf(font, glyph);
        if (bounds.IsEmpty) return null;
        bounds.Offset(shift, 0);
        var margin = outline / 2 + 1;
        var box = new SKRectI((int)MathF.Floor(bounds.Left - margin), (int)MathF.Floor(bounds.Top - margin),
            (int)MathF.Ceiling(bounds.Right + margin), (int)MathF.Ceiling(bounds.Bottom + margin));
        var spot = atlas.Paint(box.Width, box.Height, canvas =>
        {
            canvas.Translate(shift - box.Left, -box.Top);
            // Thickens fonts that only come in a light weight, to match the interface's own fonts.
            if (path is { IsEmpty: false }) DrawPath(canvas, path, outline + (face.IsLight ? size / 22 : 0));
            else if (outline == 0) DrawBitmap(canvas, font, glyph);
        });
        return new Region { Page = spot.Page, Uv = spot.Uv, Outset = new Vector4(-box.Left, -box.Top, box.Right, box.Bottom) / scale };
    }

    static void DrawPath(SKCanvas canvas, SKPath path, float outline)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = SKColors.White, StrokeWidth = outline, StrokeJoin = SKStrokeJoin.Round,
            Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Draws coloured glyphs such as emojis. They are bitmaps without an outline.</summary>
    static void DrawBitmap(SKCanvas canvas, SKFont font, ushort glyph)
    {
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([glyph], font);
        using var blob = builder.Build();
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.DrawText(blob, 0, 0, paint);
    }

    static SKRect BitmapBoundsOf(SKFont font, ushort glyph)
    {
        font.GetGlyphWidths([glyph], out var bounds);
        return bounds[0];
    }
}
