namespace Engine.Tests;

static class Memory
{
    /// <summary>
    /// Returns how many bytes an action allocates. Uses the lowest of several measurements, since garbage collections caused by other tests can add a
    /// few thousand bytes.
    /// </summary>
    public static long Of(Action work)
    {
        var min = long.MaxValue;
        for (var i = 0; i < 5 && min > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            min = Math.Min(min, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return min;
    }
}
