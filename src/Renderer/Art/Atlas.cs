using SkiaSharp;

namespace Renderer;

/// <summary>Packs painted images into texture pages. Keeps their pixels only until the graphics card has them.</summary>
sealed class Atlas : IDisposable
{
    public const int PageSize = 2048;
    /// <summary>
    /// The width of the clear border around each image. It is needed because drawing an image at another size also samples pixels just outside its
    /// edge.
    /// </summary>
    const int Padding = 1;
    public const int MaxImageSize = PageSize - 2 * Padding;

    public sealed class Page
    {
        public readonly List<Row> Rows = [];
        public int Used;
        /// <summary>
        /// Painted images that are not on the graphics card yet, with their upper left corners. The code that takes an image from the queue must
        /// dispose it.
        /// </summary>
        public readonly Queue<(int Left, int Top, SKBitmap Picture)> Uploads = [];
        /// <summary>Images to copy from the previous pages.</summary>
        public readonly List<Move> Moves = [];
    }

    /// <summary>Describes how to copy an image from a previous page. The positions and the size include the clear border around the image.</summary>
    public readonly record struct Move(Page From, (int Left, int Top) Start, (int Left, int Top) Target, (int Width, int Height) Size);

    public sealed record Row(int Top, int Height)
    {
        public int Left;
    }

    readonly List<Page> pages = [], previous = [];

    public IReadOnlyList<Page> Pages => pages;

    /// <summary>
    /// The pages that were in use before <see cref="Restart"/>. They are kept until everything that is still shown has been copied from them.
    /// </summary>
    public IReadOnlyList<Page> Previous => previous;

    /// <summary>The number of pages that the visible images needed after the last <see cref="Restart"/>.</summary>
    public int Needed { get; private set; }

    public readonly record struct Slot(int Page, int Left, int Top, int Width, int Height)
    {
        public Vector4 Uv => new Vector4(Left, Top, Left + Width, Top + Height) / PageSize;

        /// <param name="uv">The left, top, right and bottom edges of the slot, as fractions of the page size.</param>
        public static Slot At(int page, Vector4 uv)
        {
            var (left, top) = ((int)(uv.X * PageSize), (int)(uv.Y * PageSize));
            return new Slot(page, left, top, (int)(uv.Z * PageSize) - left, (int)(uv.W * PageSize) - top);
        }
    }

    /// <summary>Paints an image and returns its slot. The canvas starts at the image's upper left corner.</summary>
    /// <param name="joins">Whether the painting may extend into the border, so that no gap shows between images that touch.</param>
    public Slot Paint(int width, int height, Action<SKCanvas> paint, bool joins = false)
    {
        (width, height) = (Math.Min(width, MaxImageSize), Math.Min(height, MaxImageSize));
        var (page, left, top) = Reserve(width + 2 * Padding, height + 2 * Padding);
        var picture = new SKBitmap(width + 2 * Padding, height + 2 * Padding, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Clear();
            if (!joins) canvas.ClipRect(SKRect.Create(Padding, Padding, width, height));
            canvas.Translate(Padding, Padding);
            paint(canvas);
        }
        pages[page].Uploads.Enqueue((left, top, picture));
        return new Slot(page, left + Padding, top + Padding, width, height);
    }

    public void Replace(Slot spot, SKBitmap picture) => pages[spot.Page].Uploads.Enqueue((spot.Left, spot.Top, picture));

    /// <summary>
    /// Starts again with empty pages. Images that are still needed must be copied with <see cref="Take"/> before the next frame. All others are lost.
    /// </summary>
    public void Restart()
    {
        previous.AddRange(pages);
        pages.Clear();
    }

    public Slot Take(Slot spot)
    {
        var (width, height) = (spot.Width + 2 * Padding, spot.Height + 2 * Padding);
        var (page, left, top) = Reserve(width, height);
        pages[page].Moves.Add(new Move(previous[spot.Page], (spot.Left - Padding, spot.Top - Padding), (left, top), (width, height)));
        return spot with { Page = page, Left = left + Padding, Top = top + Padding };
    }

    /// <summary>Drops the previous pages. Must only be called after all images that are still shown have been copied.</summary>
    public void DropPrevious()
    {
        Needed = pages.Count;
        ClearPages(previous);
    }

    (int Page, int Left, int Top) Reserve(int width, int height)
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
            // Accepts a row that is slightly higher than the image. This wastes a little space, but a separate row for each height would waste more.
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
        ClearPages(pages);
        ClearPages(previous);
    }

    static void ClearPages(List<Page> pages)
    {
        foreach (var page in pages)
        {
            while (page.Uploads.TryDequeue(out var waiting)) waiting.Picture.Dispose();
        }
        pages.Clear();
    }
}
