namespace App;

/// <summary>
/// Runs the steps of a simulated player, frame by frame. A step waits for the next frame, and can say what it is waiting for with a text. It can also
/// be a series of other steps.
/// </summary>
sealed class FrameSteps(IEnumerable<object?> steps)
{
    readonly Stack<IEnumerator<object?>> running = new([steps.GetEnumerator()]);

    /// <summary>What the current step is waiting for, or null.</summary>
    public string? Expected { get; private set; }

    public bool MoveNext()
    {
        while (running.TryPeek(out var series))
        {
            if (!series.MoveNext())
            {
                running.Pop();
                continue;
            }
            if (series.Current is IEnumerable<object?> inner)
            {
                running.Push(inner.GetEnumerator());
                continue;
            }
            Expected = series.Current as string;
            return true;
        }
        return false;
    }

    public static IEnumerable<object?> Wait(int frames) => Enumerable.Repeat<object?>(null, frames);
}
