namespace Renderer;

/// <summary>
/// Photographs take a while. While a game runs, one is made in each frame, so that a window full of new faces does not stop
/// it; otherwise all are made at once.
/// </summary>
sealed class Darkroom
{
    readonly Queue<Action> waiting = [];
    bool isUsed;

    public bool OneAFrame { get; set; }

    /// <summary>Whether a photograph may be made now.</summary>
    public bool TryUse()
    {
        if (!OneAFrame) return true;
        if (isUsed) return false;
        return isUsed = true;
    }

    /// <summary>Keeps one for a frame that makes no other.</summary>
    public void Wait(Action photograph) => waiting.Enqueue(photograph);

    public void BeginFrame()
    {
        isUsed = false;
        while (waiting.TryPeek(out var next) && TryUse())
        {
            waiting.Dequeue();
            next();
        }
    }

    public void Clear() => waiting.Clear();
}
