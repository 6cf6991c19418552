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
        /// Images that are not on the graphics card yet, with their upper left corners. Some are still being painted. The code that takes an image
        /// from the queue must dispose it.
        /// </summary>
        public readonly Queue<(int Left, int Top, Lazy<SKBitmap> Picture)> Uploads = [];
        /// <summary>Images to copy from the previous pages.</summary>
        public readonly List<Move> Moves = [];
    }

    /// <summary>Describes how to copy an image from a previous page. The areas include the clear border around the image.</summary>
    public readonly record struct Move(Page From, SKRectI Source, SKRectI Target);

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
    /// <param name="isParallel">Whether another thread may paint the image while the interface asks for the next one.</param>
    public Slot Paint(int width, int height, Action<SKCanvas> paint, bool joins = false, bool isParallel = false)
    {
        (width, height) = (Math.Min(width, MaxImageSize), Math.Min(height, MaxImageSize));
        var (page, left, top) = Reserve(width + 2 * Padding, height + 2 * Padding);
        // If no other thread has begun with the image when it is needed, the thread that needs it paints it.
        var picture = new Lazy<SKBitmap>(PaintPicture);
        if (isParallel) Task.Run(() => picture.Value);
        else _ = picture.Value;
        pages[page].Uploads.Enqueue((left, top, picture));
        return new Slot(page, left + Padding, top + Padding, width, height);

        SKBitmap PaintPicture()
        {
            var picture = new SKBitmap(width + 2 * Padding, height + 2 * Padding, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(picture);
            canvas.Clear();
            if (!joins) canvas.ClipRect(SKRect.Create(Padding, Padding, width, height));
            canvas.Translate(Padding, Padding);
            paint(canvas);
            return picture;
        }
    }

    public void Replace(Slot spot, SKBitmap picture) => pages[spot.Page].Uploads.Enqueue((spot.Left, spot.Top, new Lazy<SKBitmap>(picture)));

    /// <summary>
    /// Starts again with empty pages. Images that are still needed must be copied with <see cref="Take"/> before the next frame. All others are lost.
    /// </summary>
    public void Restart()
    {
        previous.AddRange(pages);
        pages.Clear();
    }

    /// <summary>Copies an image from a previous page.</summary>
    public Slot Take(Slot spot) => Take(spot, spot.Width, spot.Height);

    /// <summary>Copies an image from a previous page, and stretches it to another size.</summary>
    public Slot Take(Slot spot, int width, int height)
    {
        (width, height) = (Math.Min(width, MaxImageSize), Math.Min(height, MaxImageSize));
        var (page, left, top) = Reserve(width + 2 * Padding, height + 2 * Padding);
        var taken = new Slot(page, left + Padding, top + Padding, width, height);
        pages[page].Moves.Add(new Move(previous[spot.Page], BoundsOf(spot), BoundsOf(taken)));
        return taken;

        static SKRectI BoundsOf(Slot slot) => SKRectI.Create(slot.Left - Padding, slot.Top - Padding, slot.Width + 2 * Padding, slot.Height + 2 * Padding);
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
            while (page.Uploads.TryDequeue(out var waiting)) waiting.Picture.Value.Dispose();
        }
        pages.Clear();
    }
}
