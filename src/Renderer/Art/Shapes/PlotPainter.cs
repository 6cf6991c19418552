using SkiaSharp;

namespace Renderer;

/// <summary>
/// The ground of a guild's plots in their three states: wild, ready to be opened, and opened. Each state is painted into a quarter of the sprite.
/// </summary>
static class PlotPainter
{
    const int Corners = 6, Patches = 9, Tufts = 16, Seed = 5;

    public static void PaintPlots(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = box.Width / 2;
        PaintPlot(easel, SKRect.Create(box.Left, box.Top, size, size), new(0xFF4C5F58), new(0xFF718F69), new(0xFF5C7A5C), null);
        PaintPlot(easel, SKRect.Create(box.Left + size, box.Top, size, size), new(0xFF7A4C40), new(0xFFC79C63), new(0xFFA97C50), new(0xFFFFCB6B));
        PaintPlot(easel, SKRect.Create(box.Left, box.Top + size, size, size), new(0xFF7A4C40), new(0xFF93BC54), new(0xFF6F9C44), null);
    }

    /// <param name="growth">The colour of the plants and of the darker patches of ground.</param>
    /// <param name="ring">The colour of a line inside the edge, for plots that can be opened now.</param>
    static void PaintPlot(Easel easel, SKRect cell, SKColor edge, SKColor face, SKColor growth, SKColor? ring)
    {
        easel.Canvas.Save();
        easel.Canvas.ClipRect(cell);
        using var ground = Outlines.RoundedBox(cell, 0);
        using var plot = Hexagon(cell, 0.93f);
        easel.Fill(ground, edge);
        easel.Fill(plot, face);
        easel.PaintClipped(plot, () => PaintGrowth(easel, cell, face, growth));
        if (ring is { } color)
        {
            using var line = Hexagon(cell, 0.8f);
            easel.Line(line, color, cell.Width * 0.04f);
        }
        easel.Canvas.Restore();
    }

    /// <summary>Paints darker and lighter patches on the ground, and then tufts of grass.</summary>
    static void PaintGrowth(Easel easel, SKRect cell, SKColor face, SKColor growth)
    {
        var dice = new Dice(Seed, 0);
        for (var i = 0; i < Patches; i++)
        {
            using var patch = Hexagon(RandomSquare(cell, ref dice, dice.Within(0.16f, 0.4f)), 1);
            easel.Fill(patch, face.Mix(i % 2 == 0 ? growth : SKColors.White, i % 2 == 0 ? 0.35f : 0.14f));
        }
        for (var i = 0; i < Tufts; i++)
        {
            var area = RandomSquare(cell, ref dice, 0.05f);
            using var tuft = Outlines.Polygon(new(area.Left, area.Top), new(area.MidX - area.Width * 0.2f, area.MidY), new(area.MidX, area.Top - area.Height * 0.3f),
                new(area.MidX + area.Width * 0.2f, area.MidY), new(area.Right, area.Top), new(area.MidX, area.Bottom));
            easel.Fill(tuft, face.Mix(growth, 0.7f));
        }
    }

    static SKRect RandomSquare(SKRect cell, ref Dice dice, float size) =>
        SKRect.Create(cell.Left + dice.Within(0.05f, 0.95f - size) * cell.Width, cell.Top + dice.Within(0.05f, 0.95f - size) * cell.Height, size * cell.Width, size * cell.Height);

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
