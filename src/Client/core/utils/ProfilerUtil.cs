using System.Diagnostics;

namespace Client;

/// <summary>Marks sections of work for a profiler that listens to the activity source "Client".</summary>
public static class ProfilerUtil
{
    public static bool isEnable;

    static readonly ActivitySource source = new(nameof(Client));
    static readonly Stack<Activity?> samples = new();

    public static void start(string tags)
    {
        if (isEnable) samples.Push(source.StartActivity("[Custom]" + tags));
    }

    public static void end()
    {
        if (isEnable && samples.TryPop(out var sample)) sample?.Dispose();
    }
}
