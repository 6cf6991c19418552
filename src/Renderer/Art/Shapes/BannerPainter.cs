using SkiaSharp;

namespace Renderer;

/// <summary>A guild's banner and the crest on it.</summary>
static class BannerPainter
{
    public static void PaintBanner(Easel easel, SpriteStyle style, SKRect box)
    {
        var (tone, ember) = (style.Tone, easel.Tokens.Tones["ember"]);
        var shade = tone.Face.Mix(tone.Lip, 0.55f);
        using var cloth = NotchedBox(box, 0, box.Top);
        easel.Shadow(cloth, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(cloth, tone.Edge, 3);
        easel.FillHorizontalGradient(cloth, box, (shade, 0), (tone.Light.Mix(tone.Face, 0.45f), 0.26f), (tone.Face, 0.52f), (tone.Light.Mix(tone.Face, 0.6f), 0.84f), (shade, 1));
        using var seam = NotchedBox(box, Math.Min(11, box.Width * 0.07f), box.Top - 8);
        easel.PaintClipped(cloth, () => easel.Line(seam, ember.Light, 3.5f));
        PaintRod(easel, ember, box);
    }

    /// <summary>Returns a box with a notch in the middle of its lower edge. An inset moves the whole outline inwards by the same distance.</summary>
    static SKPath NotchedBox(SKRect box, float inset, float top)
    {
        var (half, notch) = (box.Width / 2, box.Width * 0.16f);
        // Moves the slanted lower edge up by more than the sides move in, so that the distance between the two outlines is the same everywhere.
        var up = inset * MathF.Sqrt(half * half + notch * notch) / half;
        var corner = box.Bottom - notch * inset / half - up;
        return Outlines.Polygon(new SKPoint(box.Left + inset, top), new SKPoint(box.Right - inset, top), new SKPoint(box.Right - inset, corner),
            new SKPoint(box.MidX, box.Bottom - notch - up), new SKPoint(box.Left + inset, corner));
    }

    static void PaintRod(Easel easel, Tone ember, SKRect box)
    {
        var thick = Math.Clamp(box.Width * 0.09f, 8, 16);
        var rod = new SKRect(box.Left - thick * 0.85f, box.Top - thick / 2, box.Right + thick * 0.85f, box.Top + thick / 2);
        using var path = Outlines.Pill(rod);
        easel.FillWidened(path, ember.Edge, 2.5f);
        easel.Fill(path, rod, (ember.Light, 0), (ember.Face, 0.5f), (ember.Lip, 1));
    }

    /// <summary>
    /// Paints the background of a guild's emblem, in the shape of the style's icon. Option "plain": only a white area, which code can tint. Option
    /// "flat": only the light and shadow that are drawn on top of this area.
    /// </summary>
    public static void PaintCrest(Easel easel, SpriteStyle style, SKRect box)
    {
        const float field = 0.98f;
        if (style.Has("plain"))
        {
            using var white = IconOutline(style, box, field);
            easel.Fill(white, SKColors.White);
            return;
        }
        if (style.Has("flat"))
        {
            using var light = IconOutline(style, box, field);
            easel.Fill(light, light.Bounds, (SKColors.White.Alpha(0.3f), 0), (SKColors.White.Alpha(0), 0.5f), (SKColors.Black.Alpha(0), 0.5f), (SKColors.Black.Alpha(0.22f), 1));
            return;
        }
        var ember = easel.Tokens.Tones["ember"];
        using var rim = IconOutline(style, box, 1.16f);
        easel.Shadow(rim, easel.Tokens.Sprite.Bead.Shadow);
        easel.FillWidened(rim, ember.Edge, box.ShortSide * 0.03f);
        easel.Fill(rim, rim.Bounds, (easel.Tokens.Tones["cream"].Light, 0), (ember.Light, 0.45f), (ember.Face, 1));
        using var ground = IconOutline(style, box, 0.94f);
        easel.Fill(ground, ground.Bounds, (easel.Tokens.Plate.Low, 0), (easel.Tokens.Plate.Top, 1));
    }

    static SKPath IconOutline(SpriteStyle style, SKRect box, float size) =>
        Icons.Place(style.Icon!, box.ShortSide * size, box.Center);
}
