namespace Engine.Tests;

static class Memory
{
    /// <summary>
    /// Bytes that some work takes. A collection that other tests cause counts as a few thousand, so the best of some tries tells.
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
