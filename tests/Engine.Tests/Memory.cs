namespace Engine.Tests;

static class Memory
{
    /// <summary>
    /// Returns the bytes that some work allocates. The lowest of several tries counts, since garbage collections caused by other tests add a few
    /// thousand.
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
