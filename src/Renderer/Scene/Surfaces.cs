namespace Renderer;

/// <summary>Lends out surfaces by size and purpose, and drops those that nobody asked for in a while.</summary>
sealed class Surfaces : IDisposable
{
    readonly Dictionary<(string, int, int), Surface> all = [];

    public Surface? Get(string purpose, int width, int height, long frame, bool withDepth = false)
    {
        if (!all.TryGetValue((purpose, width, height), out var surface))
        {
            if (Surface.Make(width, height, withDepth) is not { } made) return null;
            all[(purpose, width, height)] = surface = made;
        }
        surface.LastUse = frame;
        return surface;
    }

    public void Sweep(long olderThan)
    {
        foreach (var (key, surface) in all.Where(s => s.Value.LastUse < olderThan).ToArray())
        {
            surface.Dispose();
            all.Remove(key);
        }
    }

    public void Dispose() => Sweep(long.MaxValue);
}
