namespace Renderer;

/// <summary>Provides framebuffers by purpose and size, and frees those that have not been used for a while.</summary>
sealed class FramebufferPool : IDisposable
{
    readonly Dictionary<(string, int, int), Framebuffer> all = [];
    /// <summary>The framebuffers that <see cref="ForOne"/> frees once it has drawn its image. Null at other times.</summary>
    List<(string, int, int)>? temporaryKeys;

    public Framebuffer? Get(string purpose, int width, int height, long frame, bool withDepth = false)
    {
        if (!all.TryGetValue((purpose, width, height), out var surface))
        {
            if (Framebuffer.Make(width, height, withDepth) is not { } made) return null;
            all[(purpose, width, height)] = surface = made;
            temporaryKeys?.Add((purpose, width, height));
        }
        surface.LastUse = frame;
        return surface;
    }

    /// <summary>Draws a single image whose size may never be needed again, and then frees the framebuffers that were made for it.</summary>
    public void ForOne(Action draw)
    {
        temporaryKeys = [];
        try
        {
            draw();
        }
        finally
        {
            foreach (var key in temporaryKeys) Drop(key);
            temporaryKeys = null;
        }
    }

    public void Sweep(long olderThan)
    {
        foreach (var (key, surface) in all)
        {
            if (surface.LastUse < olderThan) Drop(key);
        }
    }

    /// <summary>Frees the framebuffers for images of a certain size, including the larger ones for supersampling.</summary>
    public void Drop(string purpose, int width, int height)
    {
        foreach (var (name, wide, high) in all.Keys)
        {
            if (name == purpose && wide % width == 0 && wide / width * height == high) Drop((name, wide, high));
        }
    }

    void Drop((string, int, int) key)
    {
        if (all.Remove(key, out var surface)) surface.Dispose();
    }

    public void Dispose() => Sweep(long.MaxValue);
}
