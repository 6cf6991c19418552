using System.Diagnostics;
using Engine;

namespace Renderer;

/// <summary>
/// Photographs take a while. While a game runs, each frame makes one, and more only as long as that is quick, so that a
/// window full of new faces does not stop it; otherwise all are made at once.
/// </summary>
sealed class Darkroom
{
    static readonly TimeSpan quick = TimeSpan.FromMilliseconds(8), full = TimeSpan.FromMilliseconds(15);
    /// <summary>So many frames may pass a photograph on because the game had much to do in them.</summary>
    const int MostDelays = 3;

    readonly Queue<(Action Photograph, string? Land)> waiting = [];
    Task making = Task.CompletedTask;
    long started, stepped;
    int delays;
    bool isAsked;

    public bool OneAFrame { get; set; }

    /// <summary>Somebody still waits for a photograph.</summary>
    public bool IsBusy => isAsked || waiting.Count > 0;

    /// <summary>Whether a photograph may be made now.</summary>
    /// <param name="land">The scene that it shows. It is built beside the game first.</param>
    /// <param name="asksAgain">It asks in every frame until its turn comes, and goes before those that wait.</param>
    public bool TryUse(string? land, bool asksAgain = false)
    {
        if (!OneAFrame || IsFree(land)) return true;
        isAsked |= asksAgain;
        return false;
    }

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

    /// <summary>The game's own work of a frame begins.</summary>
    public void BeginStep() => stepped = Stopwatch.GetTimestamp();

    public void BeginFrame()
    {
        started = 0;
        delays = stepped != 0 && Stopwatch.GetElapsedTime(stepped) > full && delays < MostDelays ? delays + 1 : 0;
        stepped = 0;
        var hasGuest = isAsked;
        isAsked = false;
        while (!hasGuest && waiting.TryPeek(out var next) && TryUse(next.Land))
        {
            waiting.Dequeue();
            next.Photograph();
        }
    }

    public void Clear() => waiting.Clear();
}
