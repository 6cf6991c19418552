using System.Diagnostics;
using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Photographs take a while. While a game runs, each frame makes one, and more only as long as that is quick, so that a
/// window full of new faces does not stop it; what holds them is painted beside the game. Otherwise all is made at once.
/// </summary>
sealed class PhotoQueue : IDisposable
{
    static readonly TimeSpan quick = TimeSpan.FromMilliseconds(8), full = TimeSpan.FromMilliseconds(15);
    /// <summary>So many frames may pass a photograph on because the game had much to do in them.</summary>
    const int MaxDelays = 3;
    /// <summary>A frame may have time for several small photographs. More painters would push each other's lands out, of which few are kept.</summary>
    const int SmallPainters = 2;
    /// <summary>Pixels of a photograph that takes up to a hundred megabytes while it is drawn: the others wait for the next frame.</summary>
    public const int Large = 500_000;

    readonly int home = Environment.CurrentManagedThreadId;
    readonly CancellationTokenSource closing = new();
    readonly TaskScheduler large = Painters(1), small = Painters(SmallPainters);
    /// <summary>What is being painted beside the game, and how it is shown then.</summary>
    readonly Dictionary<object, (Task Painted, Action Show)> painting = [];
    /// <summary>What painters wait for, the largest first: its lack is seen most.</summary>
    readonly PriorityQueue<Order, int> asked = new();
    /// <summary>What the graphics card draws: read in the next frame, nobody waits for it.</summary>
    readonly List<(Order Order, Func<SKBitmap> Read)> drawn = [];

    sealed class Order(Func<Func<SKBitmap>> photograph, int pixels) : TaskCompletionSource<SKBitmap>(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public Func<Func<SKBitmap>> Photograph => photograph;
        public bool IsLarge => pixels > Large;

        /// <summary>What fails does so where somebody waits for it.</summary>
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

    long started, stepped;
    int delays;

    static TaskScheduler Painters(int count) => new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, count).ConcurrentScheduler;

    public bool OneAFrame { get; set; }

    /// <summary>Somebody still waits for a photograph.</summary>
    public bool IsBusy => painting.Count > 0 || asked.Count > 0 || drawn.Count > 0;

    /// <summary>The game runs and has done little in this frame so far.</summary>
    public bool HasTime => OneAFrame && !IsBusy && Stopwatch.GetElapsedTime(stepped) <= quick;

    /// <summary>Whether a photograph may be made now.</summary>
    /// <param name="land">The scene that it shows.</param>
    public bool TryUse(string? land) => !OneAFrame || (land is null || Scenery.IsAtHand(land, 0)) && IsFree();

    bool IsFree()
    {
        if (delays > 0) return false;
        if (started != 0) return Stopwatch.GetElapsedTime(started) <= quick;
        started = Stopwatch.GetTimestamp();
        return true;
    }

    /// <summary>Paints beside the game, and shows it when a frame begins. What fails there fails in that frame, where somebody hears of it.</summary>
    /// <param name="key">What is on its way already is not begun again.</param>
    /// <param name="land">The scene that it shows.</param>
    /// <param name="isLarge">Waits for no small ones.</param>
    public void Paint<T>(object key, string? land, bool isLarge, Func<T> paint, Action<T> show)
    {
        if (painting.ContainsKey(key)) return;
        var task = Task.Factory.StartNew(() =>
        {
            if (land is not null) Scenery.Prepare(land, 0);
            return paint();
        }, closing.Token, TaskCreationOptions.None, isLarge ? large : small);
        painting[key] = (task, () => show(task.GetAwaiter().GetResult()));
    }

    /// <summary>Only the window's own thread can take photographs: others wait for a frame with time for one.</summary>
    /// <param name="photograph">Draws it, and gives what reads it.</param>
    public SKBitmap Ask(Func<Func<SKBitmap>> photograph, int pixels = 0)
    {
        if (Environment.CurrentManagedThreadId == home) return photograph()();
        var order = new Order(photograph, pixels);
        using var end = closing.Token.Register(() => order.TrySetCanceled());
        lock (asked) asked.Enqueue(order, -pixels);
        return order.Task.GetAwaiter().GetResult();
    }

    /// <summary>The game's own work of a frame begins.</summary>
    public void BeginStep() => stepped = Stopwatch.GetTimestamp();

    public void BeginFrame()
    {
        started = 0;
        delays = stepped != 0 && Stopwatch.GetElapsedTime(stepped) > full && delays < MaxDelays ? delays + 1 : 0;
        stepped = 0;
        foreach (var (order, read) in drawn) order.Try(() => order.TrySetResult(read()));
        drawn.Clear();
        while (asked.Count > 0 && TryUse(null))
        {
            var order = Next();
            order.Try(() => drawn.Add((order, order.Photograph())));
            if (order.IsLarge) break;
        }
        foreach (var (key, (painted, show)) in painting)
        {
            if (!painted.IsCompleted) continue;
            painting.Remove(key);
            show();
        }
    }

    Order Next()
    {
        lock (asked) return asked.Dequeue();
    }

    public void Dispose() => closing.Cancel();
}
