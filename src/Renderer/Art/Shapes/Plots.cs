using SkiaSharp;

namespace Renderer;

/// <summary>The floors of a guild's plots, each a quarter of the picture: wild, next to be opened, open.</summary>
static class Plots
{
    const int Corners = 6;

    public static void Floors(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = box.Width / 2;
        Floor(easel, SKRect.Create(box.Left, box.Top, size, size), new SKColor(0xFF55665C), new SKColor(0xFF7C9A70), null);
        Floor(easel, SKRect.Create(box.Left + size, box.Top, size, size), new SKColor(0xFF8A5744), new SKColor(0xFFE3C27A), new SKColor(0xFFFFE38C));
        Floor(easel, SKRect.Create(box.Left, box.Top + size, size, size), new SKColor(0xFF8A5744), new SKColor(0xFFA6CB5E), null);
    }

    /// <param name="ring">A line within, for what can be had now.</param>
    static void Floor(Easel easel, SKRect cell, SKColor edge, SKColor face, SKColor? ring)
    {
        easel.Canvas.Save();
        easel.Canvas.ClipRect(cell);
        using var ground = Outlines.Rounded(cell, 0);
        using var plot = Hexagon(cell, 0.93f);
        easel.Fill(ground, edge);
        easel.Fill(plot, face);
        if (ring is { } color)
        {
            using var line = Hexagon(cell, 0.8f);
            easel.Line(line, color, cell.Width * 0.04f);
        }
        easel.Canvas.Restore();
    }

    static SKPath Hexagon(SKRect cell, float reach)
    {
        using var path = new SKPathBuilder();
        for (var corner = 0; corner < Corners; corner++)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / Corners);
            var point = new SKPoint(cell.MidX + cos * reach * cell.Width / 2, cell.MidY + sin * reach * cell.Height / 2);
            if (corner == 0) path.MoveTo(point);
            else path.LineTo(point);
        }
        path.Close();
        return path.Detach();
    }
}
