using System.Numerics;
using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Pages of pictures that are painted as they are asked for. Rows of like height are filled from left to right.
/// </summary>
sealed class Atlas : IDisposable
{
    public const int PageSize = 2048;
    const int Gap = 2;

    public sealed class Page : IDisposable
    {
        public readonly SKBitmap Bitmap = new(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul);
        public readonly List<Row> Rows = [];
        public int Used;
        /// <summary>The rows of pixels that the graphics card does not know yet.</summary>
        public int DirtyFrom = PageSize, DirtyTo;

        /// <summary>Brings the memory in, too, which takes most of the time.</summary>
        public Page() => Bitmap.Erase(SKColor.Empty);

        public void Dispose() => Bitmap.Dispose();
    }

    public sealed record Row(int Top, int Height)
    {
        public int Left;
    }

    readonly List<Page> pages = [];
    /// <summary>Made beside the game as soon as the last page is half full, so that nobody waits for it.</summary>
    Task<Page>? next;

    public IReadOnlyList<Page> Pages => pages;

    /// <summary>Where a picture lies.</summary>
    public readonly record struct Spot(int Page, int Left, int Top, int Width, int Height)
    {
        public Vector4 Uv => new Vector4(Left, Top, Left + Width, Top + Height) / PageSize;
    }

    /// <summary>Paints a picture of a size and tells where it went. The canvas starts at its upper left corner.</summary>
    public Spot Paint(int width, int height, Action<SKCanvas> paint)
    {
        var (page, left, top) = Place(Math.Min(width, PageSize - Gap), Math.Min(height, PageSize - Gap));
        var spot = new Spot(page, left, top, width, height);
        Paint(spot, paint);
        return spot;
    }

    /// <summary>Puts another picture in the place of one.</summary>
    public void Replace(Spot spot, SKBitmap picture) => Paint(spot, canvas =>
    {
        canvas.Clear();
        canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default);
        picture.Dispose();
    });

    void Paint(in Spot spot, Action<SKCanvas> paint)
    {
        var page = pages[spot.Page];
        using (var canvas = new SKCanvas(page.Bitmap))
        {
            canvas.ClipRect(SKRect.Create(spot.Left, spot.Top, spot.Width, spot.Height));
            canvas.Translate(spot.Left, spot.Top);
            paint(canvas);
        }
        page.DirtyFrom = Math.Min(page.DirtyFrom, spot.Top);
        page.DirtyTo = Math.Max(page.DirtyTo, spot.Top + spot.Height);
    }

    (int Page, int Left, int Top) Place(int width, int height)
    {
        for (var i = 0; ; i++)
        {
            if (i == pages.Count) pages.Add(TakeNext());
            if (FindRow(pages[i], width, height) is not { } row) continue;
            var left = row.Left;
            row.Left += width + Gap;
            if (i == pages.Count - 1 && pages[i].Used > PageSize / 2) next ??= Task.Run(static () => new Page());
            return (i, left, row.Top);
        }
    }

    Page TakeNext()
    {
        var page = next?.Result ?? new Page();
        next = null;
        return page;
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
        page.Used += rounded + Gap;
        return fresh;
    }

    public void Dispose()
    {
        foreach (var page in pages) page.Dispose();
        next?.ContinueWith(static made => made.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        next = null;
        pages.Clear();
    }
}
