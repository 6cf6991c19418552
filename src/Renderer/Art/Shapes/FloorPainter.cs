using SkiaSharp;

namespace Renderer;

/// <summary>The floors that players can lay on the tiles of their city. Neighbouring tiles with the same floor join without a seam.</summary>
static class FloorPainter
{
    const int Cells = 8;

    /// <summary>Paints a texture with 8 × 8 cells, one for each kind of floor. The first cell is empty, for tiles without a floor.</summary>
    public static void PaintAtlas(Easel easel, SpriteStyle style, SKRect box)
    {
        var size = box.Width / Cells;
        Action<Easel, SKRect>[] floors = [static (_, _) => { }, PaintCobbles, PaintBoards, PaintSlabs];
        for (var i = 0; i < floors.Length; i++)
        {
            var cell = SKRect.Create(box.Left + i % Cells * size, box.Top + i / Cells * size, size, size);
            easel.Canvas.Save();
            easel.Canvas.ClipRect(cell);
            floors[i](easel, cell);
            easel.Canvas.Restore();
        }
    }

    /// <summary>Paints the frame around a chosen tile into the upper left quarter of the box. The other quarters stay transparent.</summary>
    public static void PaintSelection(Easel easel, SpriteStyle style, SKRect box)
    {
        var cell = SKRect.Create(box.Left, box.Top, box.Width / 2, box.Height / 2);
        using var frame = Outlines.RoundedBox(SKRect.Inflate(cell, -cell.Width * 0.08f, -cell.Width * 0.08f), cell.Width * 0.16f);
        easel.Fill(frame, style.Tone.Face.Alpha(0.3f));
        easel.Line(frame, style.Tone.Face, cell.Width * 0.06f);
    }

    static void PaintCobbles(Easel easel, SKRect cell)
    {
        const int rows = 4, across = 3;
        PaintGround(easel, cell, new SKColor(0xFF8C775F));
        var (wide, high) = (cell.Width / across, cell.Height / rows);
        for (var row = 0; row < rows; row++)
        {
            // Every other row is shifted by half a stone. A stone that is cut off at one side of the tile continues at the other.
            for (var i = row % 2 == 0 ? 0 : -1; i < across; i++)
            {
                var shift = row % 2 == 0 ? 0 : wide / 2;
                PaintStone(easel, SKRect.Create(cell.Left + i * wide + shift, cell.Top + row * high, wide, high), new SKColor(0xFFD8C19C), (row * 5 + (i + across) % across * 3) % 4, high * 0.36f);
            }
        }
    }

    static void PaintBoards(Easel easel, SKRect cell)
    {
        const int count = 4;
        PaintGround(easel, cell, new SKColor(0xFF6E4630));
        var high = cell.Height / count;
        for (var i = 0; i < count; i++)
        {
            // Puts the joint between two boards at a different position in each row. A board that is cut off at one side of the tile continues in the
            // next tile.
            var joint = cell.Left + cell.Width * (i * 0.37f + 0.2f) % cell.Width;
            PaintStone(easel, SKRect.Create(joint - cell.Width, cell.Top + i * high, cell.Width, high), new SKColor(0xFFC98B58), i * 3 % 4, 3);
            PaintStone(easel, SKRect.Create(joint, cell.Top + i * high, cell.Width, high), new SKColor(0xFFC98B58), i * 3 % 4, 3);
        }
    }

    static void PaintSlabs(Easel easel, SKRect cell)
    {
        PaintGround(easel, cell, new SKColor(0xFF7C7F98));
        PaintStone(easel, cell, new SKColor(0xFFC9CBD8), 1, cell.Width * 0.07f);
    }

    static void PaintGround(Easel easel, SKRect cell, SKColor color)
    {
        using var path = Outlines.RoundedBox(cell, 0);
        easel.Fill(path, color);
    }

    /// <param name="tone">From 0 to 3. Higher values are a little darker.</param>
    static void PaintStone(Easel easel, SKRect area, SKColor color, int tone, float radius)
    {
        const float gap = 2.5f, edge = 3;
        var box = SKRect.Inflate(area, -gap, -gap);
        using var whole = Outlines.RoundedBox(box, radius);
        using var top = Outlines.RoundedBox(new SKRect(box.Left, box.Top, box.Right, box.Bottom - edge), radius);
        var face = color.Mix(new SKColor(0xFF5A4A50), tone * 0.05f);
        easel.Fill(whole, face.Mix(new SKColor(0xFF5A4A50), 0.3f));
        easel.Fill(top, face);
    }
}
