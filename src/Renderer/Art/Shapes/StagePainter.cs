using SkiaSharp;

namespace Renderer;

/// <summary>Shapes that highlight one figure or value of a window: a stage, a beam of light, and a radar chart.</summary>
static class StagePainter
{
    /// <summary>Paints an oval platform for a figure. Option "plain": the top has a single colour.</summary>
    public static void PaintDais(Easel easel, SpriteStyle style, SKRect box)
    {
        var lip = box.Height / 5;
        var top = new SKRect(box.Left, box.Top, box.Right, box.Bottom - lip);
        using var face = Outlines.Oval(top);
        using var body = CylinderOutline(top, lip);
        var (tone, plate) = (style.Tone, easel.Tokens.Plate);
        easel.Shadow(body, easel.Tokens.Sprite.Plate.Shadow);
        easel.FillWidened(body, easel.Tokens.Ink, 2.5f);
        easel.FillHorizontalGradient(body, box, (tone.Face, 0), (tone.Lip, 0.5f), (tone.Edge, 1));
        if (style.Has("plain")) easel.Fill(face, tone.Face);
        else easel.Fill(face, top, (plate.Low, 0), (plate.Face, 0.58f), (tone.Face, 1));
        using var rim = Outlines.Oval(SKRect.Inflate(top, -1.25f, -1.25f));
        easel.Line(rim, tone.Light, 2.5f);
        using var ring = Outlines.Oval(SKRect.Inflate(top, -top.Width * 0.07f, -top.Height * 0.1f));
        easel.Line(ring, easel.Tokens.Line.Alpha(0.5f), 2);
    }

    static SKPath CylinderOutline(SKRect top, float height)
    {
        var low = top;
        low.Offset(0, height);
        using var upper = Outlines.Oval(top);
        using var lower = Outlines.Oval(low);
        using var side = Outlines.Box(new SKRect(top.Left, top.MidY, top.Right, low.MidY));
        using var both = Outlines.Combine(upper, lower, SKPathOp.Union);
        return Outlines.Combine(both, side, SKPathOp.Union);
    }

    public static void PaintBeam(Easel easel, SpriteStyle style, SKRect box)
    {
        using var cone = Outlines.Polygon(
            new SKPoint(box.Left + box.Width * 0.3f, box.Top), new SKPoint(box.Left + box.Width * 0.62f, box.Top),
            new SKPoint(box.Right, box.Bottom), new SKPoint(box.Left, box.Bottom));
        var light = style.Tone.Light;
        using var shader = SKShader.CreateLinearGradient(new SKPoint(0, box.Top), new SKPoint(0, box.Bottom),
            [light.Alpha(0), light.Alpha(0.34f), light.Alpha(0)], [0, 0.25f, 1], SKShaderTileMode.Clamp);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, box.Width * 0.02f);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, MaskFilter = soft };
        easel.Canvas.DrawPath(cone, paint);
    }

    /// <summary>Paints a radar chart. Option: text=90-75-… in percent, clockwise from the top.</summary>
    public static void PaintRadarChart(Easel easel, SpriteStyle style, SKRect box)
    {
        var values = style.Text.Split('-').Select(static text => int.TryParse(text, out var percent) ? percent / 100f : 0).ToArray();
        if (values.Length < 3) return;
        var (center, radius) = (box.Center, box.ShortSide / 2);
        using var web = RadarOutline(center, radius, [.. values.Select(static _ => 1f)]);
        easel.FillWidened(web, easel.Tokens.Ink, 2.5f);
        easel.Fill(web, easel.Tokens.Well);
        var line = easel.Tokens.Line.Alpha(0.3f);
        foreach (var ring in (ReadOnlySpan<float>)[1 / 3f, 2 / 3f, 1])
        {
            using var path = RadarOutline(center, radius, [.. values.Select(_ => ring)]);
            easel.Line(path, line, 1.5f);
        }
        for (var i = 0; i < values.Length; i++)
        {
            using var spoke = Outlines.Polygon(center, RadarCorner(center, radius, i, values.Length));
            easel.Line(spoke, line, 1.5f);
        }
        using var area = RadarOutline(center, radius, values);
        easel.Fill(area, style.Tone.Face.Alpha(0.55f));
        easel.Line(area, style.Tone.Light, 2.5f);
    }

    static SKPath RadarOutline(SKPoint center, float radius, float[] values) =>
        Outlines.Polygon([.. values.Select((value, i) => RadarCorner(center, radius * value, i, values.Length))]);

    static SKPoint RadarCorner(SKPoint center, float radius, int number, int count)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * number / count);
        return new SKPoint(center.X + radius * sin, center.Y - radius * cos);
    }
}
