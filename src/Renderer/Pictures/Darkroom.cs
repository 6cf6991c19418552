using System.Diagnostics;

namespace Renderer;

/// <summary>
/// Photographs take a while. While a game runs, each frame makes one, and more only as long as that is quick, so that a
/// window full of new faces does not stop it; otherwise all are made at once.
/// </summary>
sealed class Darkroom
{
    static readonly TimeSpan quick = TimeSpan.FromMilliseconds(8);

    readonly Queue<Action> waiting = [];
    long started;
    bool isAsked;

    public bool OneAFrame { get; set; }

    /// <summary>Somebody still waits for a photograph.</summary>
    public bool IsBusy => isAsked || waiting.Count > 0;

    /// <summary>Whether a photograph may be made now.</summary>
    /// <param name="asksAgain">It asks in every frame until its turn comes, and goes before those that wait.</param>
    public bool TryUse(bool asksAgain = false)
    {
        if (!OneAFrame) return true;
        if (started == 0) started = Stopwatch.GetTimestamp();
        else if (Stopwatch.GetElapsedTime(started) > quick)
        {
            isAsked |= asksAgain;
            return false;
        }
        return true;
    }

    /// <summary>Keeps one for a later frame.</summary>
    public void Wait(Action photograph) => waiting.Enqueue(photograph);

    public void BeginFrame()
    {
        started = 0;
        var hasGuest = isAsked;
        isAsked = false;
        while (!hasGuest && waiting.TryPeek(out var next) && TryUse())
        {
            waiting.Dequeue();
            next();
        }
    }

    public void Clear() => waiting.Clear();
}
