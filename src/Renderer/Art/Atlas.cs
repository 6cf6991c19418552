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
    public const int MaxPixels = PageSize - 2 * Rim;

    public sealed class Page
    {
        public readonly List<Row> Rows = [];
        public int Used;
        /// <summary>What the graphics card does not know yet, by its upper left corner. Who takes one disposes it.</summary>
        public readonly Queue<(int Left, int Top, SKBitmap Picture)> Fresh = [];
        /// <summary>What comes from pages of before.</summary>
        public readonly List<Move> Moves = [];
    }

    /// <summary>From a page to another, by the upper left corners of a picture with its rim.</summary>
    public readonly record struct Move(Page From, (int Left, int Top) Start, (int Left, int Top) Target, (int Width, int Height) Size);

    public sealed record Row(int Top, int Height)
    {
        public int Left;
    }

    readonly List<Page> pages = [], previous = [];

    public IReadOnlyList<Page> Pages => pages;

    /// <summary>Those of before <see cref="Restart"/>, until all that is still shown has moved.</summary>
    public IReadOnlyList<Page> Previous => previous;

    /// <summary>How many pages took all that was shown when they last began anew.</summary>
    public int Needed { get; private set; }

    /// <summary>Where a picture lies.</summary>
    public readonly record struct Slot(int Page, int Left, int Top, int Width, int Height)
    {
        public Vector4 Uv => new Vector4(Left, Top, Left + Width, Top + Height) / PageSize;

        /// <param name="uv">As a spot has told it.</param>
        public static Slot At(int page, Vector4 uv)
        {
            var (left, top) = ((int)(uv.X * PageSize), (int)(uv.Y * PageSize));
            return new Slot(page, left, top, (int)(uv.Z * PageSize) - left, (int)(uv.W * PageSize) - top);
        }
    }

    /// <summary>Paints a picture of a size and tells where it went. The canvas starts at its upper left corner.</summary>
    /// <param name="joins">It is painted beyond its sides, too: its edge stays as it is, and no light falls between it and the next.</param>
    public Slot Paint(int width, int height, Action<SKCanvas> paint, bool joins = false)
    {
        (width, height) = (Math.Min(width, MaxPixels), Math.Min(height, MaxPixels));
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
        return new Slot(page, left + Rim, top + Rim, width, height);
    }

    /// <summary>Puts another picture of the same size in the place of one.</summary>
    public void Replace(Slot spot, SKBitmap picture) => pages[spot.Page].Fresh.Enqueue((spot.Left, spot.Top, picture));

    /// <summary>What is not moved before the next picture is lost.</summary>
    public void Restart()
    {
        previous.AddRange(pages);
        pages.Clear();
    }

    /// <summary>Takes a picture over from a page of before.</summary>
    public Slot Take(Slot spot)
    {
        var (width, height) = (spot.Width + 2 * Rim, spot.Height + 2 * Rim);
        var (page, left, top) = Place(width, height);
        pages[page].Moves.Add(new Move(previous[spot.Page], (spot.Left - Rim, spot.Top - Rim), (left, top), (width, height)));
        return spot with { Page = page, Left = left + Rim, Top = top + Rim };
    }

    /// <summary>All that is shown has moved.</summary>
    public void LeaveFormer()
    {
        Needed = pages.Count;
        Empty(previous);
    }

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
        Empty(pages);
        Empty(previous);
    }

    static void Empty(List<Page> pages)
    {
        foreach (var page in pages)
        {
            while (page.Fresh.TryDequeue(out var waiting)) waiting.Picture.Dispose();
        }
        pages.Clear();
    }
}
