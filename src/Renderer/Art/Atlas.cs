using System.Numerics;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Plans pages of pictures that are painted as they are asked for. Rows of like height are filled from left to right. The pages
/// themselves lie with the graphics card alone: what was painted waits here until it is sent there.
/// </summary>
sealed class Atlas : IDisposable
{
    public const int PageSize = 2048;
    /// <summary>Clear pixels around each picture: where it is drawn larger or smaller, its edge takes from them.</summary>
    const int Rim = 1;
    /// <summary>The longest side of a picture.</summary>
    public const int MostPixels = PageSize - 2 * Rim;

    public sealed class Page
    {
        public readonly List<Row> Rows = [];
        public int Used;
        /// <summary>What the graphics card does not know yet, by its upper left corner. Who takes one disposes it.</summary>
        public readonly Queue<(int Left, int Top, SKBitmap Picture)> Fresh = [];
    }

    public sealed record Row(int Top, int Height)
    {
        public int Left;
    }

    readonly List<Page> pages = [];

    public IReadOnlyList<Page> Pages => pages;

    /// <summary>Where a picture lies.</summary>
    public readonly record struct Spot(int Page, int Left, int Top, int Width, int Height)
    {
        public Vector4 Uv => new Vector4(Left, Top, Left + Width, Top + Height) / PageSize;
    }

    /// <summary>Paints a picture of a size and tells where it went. The canvas starts at its upper left corner.</summary>
    /// <param name="joins">It is painted beyond its sides, too: its edge stays as it is, and no light falls between it and the next.</param>
    public Spot Paint(int width, int height, Action<SKCanvas> paint, bool joins = false)
    {
        (width, height) = (Math.Min(width, MostPixels), Math.Min(height, MostPixels));
        var (page, left, top) = Place(width + 2 * Rim, height + 2 * Rim);
        var picture = new SKBitmap(width + 2 * Rim, height + 2 * Rim, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Clear();
            if (!joins) canvas.ClipRect(SKRect.Create(Rim, Rim, width, height));
            canvas.Translate(Rim, Rim);
            paint(canvas);
        }
        pages[page].Fresh.Enqueue((left, top, picture));
        return new Spot(page, left + Rim, top + Rim, width, height);
    }

    /// <summary>Puts another picture of the same size in the place of one.</summary>
    public void Replace(Spot spot, SKBitmap picture) => pages[spot.Page].Fresh.Enqueue((spot.Left, spot.Top, picture));

    (int Page, int Left, int Top) Place(int width, int height)
    {
        for (var i = 0; ; i++)
        {
            if (i == pages.Count) pages.Add(new Page());
            if (FindRow(pages[i], width, height) is not { } row) continue;
            var left = row.Left;
            row.Left += width;
            return (i, left, row.Top);
        }
    }

    static Row? FindRow(Page page, int width, int height)
    {
        foreach (var row in page.Rows)
        {
            // A little waste in a row costs less than many rows.
            if (row.Height >= height && row.Height <= height + height / 4 + 4 && row.Left + width <= PageSize) return row;
        }
        var rounded = Math.Min((height + 7) / 8 * 8, PageSize - page.Used);
        if (rounded < height) return null;
        var fresh = new Row(page.Used, rounded);
        page.Rows.Add(fresh);
        page.Used += rounded;
        return fresh;
    }

    public void Dispose()
    {
        foreach (var page in pages)
        {
            while (page.Fresh.TryDequeue(out var waiting)) waiting.Picture.Dispose();
        }
        pages.Clear();
    }
}
