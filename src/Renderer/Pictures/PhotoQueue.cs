using System.Diagnostics;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Schedules photographs, which are pictures of 3D scenes for the interface. Normally takes only one photograph per frame, or more if there is time,
/// so that a window with many new faces does not stall the game. Other threads paint the images that contain the photographs. If a script controls
/// the game instead of a player, or if the game only takes a screenshot, everything is painted immediately.
/// </summary>
sealed class PhotoQueue : IDisposable
{
    static readonly TimeSpan timeLimit = TimeSpan.FromMilliseconds(8), full = TimeSpan.FromMilliseconds(15);
    /// <summary>The maximum number of consecutive frames in which photographs are postponed because the game is busy.</summary>
    const int MaxDelays = 3;
    /// <summary>
    /// The number of threads that paint small images. This number is low, because each image can show a different 3D scene, and the cache only has
    /// space for a few scenes.
    /// </summary>
    const int SmallImageThreads = 2;
    /// <summary>Photographs with more pixels need so much memory that the next photograph waits for the next frame.</summary>
    public const int LargePixelCount = 500_000;

    readonly int windowThreadId = Environment.CurrentManagedThreadId;
    readonly CancellationTokenSource cancellation = new();
    readonly TaskScheduler largeImageScheduler = MakeScheduler(1), smallImageScheduler = MakeScheduler(SmallImageThreads);
    /// <summary>Images that are being painted on other threads, each with the function that shows the result.</summary>
    readonly Dictionary<object, (Task Painted, Action Show)> pendingImages = [];
    /// <summary>Photographs that other threads wait for. The largest come first, because their absence is the most visible.</summary>
    readonly PriorityQueue<PhotoRequest, int> requests = new();
    /// <summary>
    /// Rendered photographs whose pixels are still on the graphics card. The pixels are read in the next frame, so that no thread has to wait.
    /// </summary>
    readonly List<(PhotoRequest Order, Func<SKBitmap> Read)> renderedPhotos = [];

    sealed class PhotoRequest(Func<Func<SKBitmap>> photograph, int pixels) : TaskCompletionSource<SKBitmap>(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public Func<Func<SKBitmap>> Photograph => photograph;
        public bool IsLarge => pixels > LargePixelCount;

        /// <summary>
        /// Runs one step of taking the photograph. If the step fails, the exception is thrown on the thread that waits for the photograph.
        /// </summary>
        public void Try(Action step)
        {
            try
            {
                step();
            }
            catch (Exception e)
            {
                TrySetException(e);
            }
        }
    }

    long photosBeganAt, stepBeganAt;
    int delays;

    static TaskScheduler MakeScheduler(int count) => new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, count).ConcurrentScheduler;

    public bool TakesOnePerFrame { get; set; }

    public bool IsBusy => pendingImages.Count > 0 || requests.Count > 0 || renderedPhotos.Count > 0;

    /// <summary>
    /// Whether the current frame has time for extra work. Always false if a script controls the game, since <see cref="TakesOnePerFrame"/> is false
    /// in this case.
    /// </summary>
    public bool HasTime => TakesOnePerFrame && !IsBusy && Stopwatch.GetElapsedTime(stepBeganAt) <= timeLimit;

    /// <summary>Whether there is time to paint an image with a photograph in this frame. All images of a frame share one time limit.</summary>
    /// <param name="land">The scene that the photograph shows, or null.</param>
    /// <param name="isLarge">Whether the image is large. In large windows, such an image takes half a second.</param>
    public bool HasTimeFor(string? land, bool isLarge = false) =>
        !TakesOnePerFrame || !isLarge && (land is null || Scenery.IsCached(land, 0)) && IsWithinTimeLimit();

    bool IsWithinTimeLimit()
    {
        if (delays > 0) return false;
        if (photosBeganAt != 0) return Stopwatch.GetElapsedTime(photosBeganAt) <= timeLimit;
        photosBeganAt = Stopwatch.GetTimestamp();
        return true;
    }

    /// <summary>Paints on another thread, and shows the result when a frame begins. Exceptions are thrown in that frame.</summary>
    /// <param name="key">Identifies the image. Nothing happens if it is being painted already.</param>
    /// <param name="land">The name of the 3D scene that the image shows, or null if the image shows no scene.</param>
    /// <param name="isLarge">Whether the image is large. Large images have their own thread, so that they do not wait for small ones.</param>
    public void Paint<T>(object key, string? land, bool isLarge, Func<T> paint, Action<T> show)
    {
        if (pendingImages.ContainsKey(key)) return;
        var task = Task.Factory.StartNew(() =>
        {
            if (land is not null) Scenery.Prepare(land, 0);
            return paint();
        }, cancellation.Token, TaskCreationOptions.None, isLarge ? largeImageScheduler : smallImageScheduler);
        pendingImages[key] = (task, () => show(task.GetAwaiter().GetResult()));
    }

    /// <summary>
    /// Returns a photograph of a 3D scene. Only the window's thread can render photographs, so calls from all other threads wait until the window's
    /// thread has time.
    /// </summary>
    /// <param name="photograph">Renders the photograph and returns a function that reads its pixels.</param>
    public SKBitmap RequestPhoto(Func<Func<SKBitmap>> photograph, int pixels = 0)
    {
        if (Environment.CurrentManagedThreadId == windowThreadId) return photograph()();
        var order = new PhotoRequest(photograph, pixels);
        using var end = cancellation.Token.Register(() => order.TrySetCanceled());
        lock (requests) requests.Enqueue(order, -pixels);
        return order.Task.GetAwaiter().GetResult();
    }

    /// <summary>Must be called before the world is updated. If the update takes too long, photographs are postponed.</summary>
    public void BeginStep() => stepBeganAt = Stopwatch.GetTimestamp();

    public void BeginFrame()
    {
        photosBeganAt = 0;
        delays = stepBeganAt != 0 && Stopwatch.GetElapsedTime(stepBeganAt) > full && delays < MaxDelays ? delays + 1 : 0;
        stepBeganAt = 0;
        foreach (var (order, read) in renderedPhotos) order.Try(() => order.TrySetResult(read()));
        renderedPhotos.Clear();
        while (requests.Count > 0 && HasTimeFor(null))
        {
            var order = Next();
            order.Try(() => renderedPhotos.Add((order, order.Photograph())));
            if (order.IsLarge) break;
        }
        foreach (var (key, (painted, show)) in pendingImages)
        {
            if (!painted.IsCompleted) continue;
            pendingImages.Remove(key);
            show();
        }
    }

    PhotoRequest Next()
    {
        lock (requests) return requests.Dequeue();
    }

    public void Dispose() => cancellation.Cancel();
}
