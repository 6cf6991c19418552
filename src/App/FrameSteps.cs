namespace App;

/// <summary>
/// Runs the steps of a simulated player, one per frame. A step can return a text that says what it is waiting for, or a series of further steps,
/// which run before the next step. All other steps return null.
/// </summary>
sealed class FrameSteps(IEnumerable<object?> steps)
{
    readonly Stack<IEnumerator<object?>> running = new([steps.GetEnumerator()]);

    /// <summary>What the current step is waiting for, or null.</summary>
    public string? PendingCondition { get; private set; }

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
            PendingCondition = series.Current as string;
            return true;
        }
        return false;
    }

    public static IEnumerable<object?> Wait(int frames) => Enumerable.Repeat<object?>(null, frames);
}
