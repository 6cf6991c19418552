using System.Collections.Concurrent;
using System.Diagnostics;
using Engine;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Photographs take a while. While a game runs, each frame makes one, and more only as long as that is quick, so that a
/// window full of new faces does not stop it; otherwise all are made at once.
/// </summary>
sealed class Darkroom : IDisposable
{
    static readonly TimeSpan quick = TimeSpan.FromMilliseconds(8), full = TimeSpan.FromMilliseconds(15);
    /// <summary>So many frames may pass a photograph on because the game had much to do in them.</summary>
    const int MostDelays = 3;

    readonly int home = Environment.CurrentManagedThreadId;
    readonly CancellationTokenSource closing = new();
    readonly Queue<(Action Photograph, string? Land)> waiting = [];
    /// <summary>What painters on other threads wait for.</summary>
    readonly ConcurrentQueue<Task<SKBitmap>> asked = [];
    Task making = Task.CompletedTask;
    long started, stepped;
    int delays;

    public bool OneAFrame { get; set; }

    /// <summary>A picture that this frame needs is being made.</summary>
    public bool IsAwaited { get; set; }

    /// <summary>Somebody still waits for a photograph.</summary>
    public bool IsBusy => IsAwaited || !asked.IsEmpty || waiting.Count > 0;

    /// <summary>The game runs and has done little in this frame so far.</summary>
    public bool HasTime => OneAFrame && !IsBusy && Stopwatch.GetElapsedTime(stepped) <= quick;

    /// <summary>Whether a photograph may be made now.</summary>
    /// <param name="land">The scene that it shows. It is built beside the game first.</param>
    public bool TryUse(string? land) => !OneAFrame || IsFree(land);

    bool IsFree(string? land)
    {
        if (delays > 0 || !IsAtHand(land)) return false;
        if (started != 0) return Stopwatch.GetElapsedTime(started) <= quick;
        started = Stopwatch.GetTimestamp();
        return true;
    }

    /// <summary>What cannot be made beside the game fails in it, where somebody hears of it.</summary>
    bool IsAtHand(string? land)
    {
        if (land is null || making.IsFaulted || Scenery.IsAtHand(land, 0)) return true;
        if (making.IsCompleted) making = Task.Run(() => Scenery.Prepare(land, 0));
        return false;
    }

    /// <summary>Keeps one for a later frame.</summary>
    public void Wait(Action photograph, string? land) => waiting.Enqueue((photograph, land));

    /// <summary>Only the window's own thread can take photographs: others wait for a frame with time for one.</summary>
    public SKBitmap Ask(Func<SKBitmap> photograph)
    {
        if (Environment.CurrentManagedThreadId == home) return photograph();
        var task = new Task<SKBitmap>(photograph, closing.Token);
        asked.Enqueue(task);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>The game's own work of a frame begins.</summary>
    public void BeginStep() => stepped = Stopwatch.GetTimestamp();

    public void BeginFrame()
    {
        started = 0;
        delays = stepped != 0 && Stopwatch.GetElapsedTime(stepped) > full && delays < MostDelays ? delays + 1 : 0;
        stepped = 0;
        IsAwaited = false;
        while (!asked.IsEmpty && TryUse(null) && asked.TryDequeue(out var photograph)) photograph.RunSynchronously();
        while (waiting.TryPeek(out var next) && TryUse(next.Land))
        {
            waiting.Dequeue();
            next.Photograph();
        }
    }

    public void Clear() => waiting.Clear();

    public void Dispose()
    {
        Clear();
        closing.Cancel();
    }
}
