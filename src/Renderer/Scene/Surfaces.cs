namespace Renderer;

/// <summary>Lends out surfaces by size and purpose, and drops those that nobody asked for in a while.</summary>
sealed class Surfaces : IDisposable
{
    readonly Dictionary<(string Purpose, int, int), Surface> all = [];
    /// <summary>Those that only photographs have needed so far.</summary>
    readonly HashSet<(string Purpose, int, int)> forPhotographs = [];
    bool isPhotograph;

    public Surface? Get(string purpose, int width, int height, long frame, bool withDepth = false)
    {
        var key = (purpose, width, height);
        if (!all.TryGetValue(key, out var surface))
        {
            // The photograph before had another size.
            if (isPhotograph) DropPhotographs(purpose);
            if (Surface.Make(width, height, withDepth) is not { } made) return null;
            all[key] = surface = made;
            if (isPhotograph) forPhotographs.Add(key);
        }
        else if (!isPhotograph) forPhotographs.Remove(key);
        surface.LastUse = frame;
        return surface;
    }

    /// <summary>
    /// Draws a picture of a size that may never be asked for again. What it needs stays for the next one: the driver gives it back late,
    /// and several photographs in a row would each take tens of megabytes anew.
    /// </summary>
    public void ForPhotograph(Action draw)
    {
        isPhotograph = true;
        try
        {
            draw();
        }
        finally
        {
            isPhotograph = false;
        }
    }

    /// <summary>Nobody waits for a photograph any more.</summary>
    /// <param name="purpose">None for all.</param>
    public void DropPhotographs(string? purpose = null)
    {
        foreach (var key in forPhotographs)
        {
            if (purpose is null || key.Purpose == purpose) Drop(key);
        }
    }

    public void Sweep(long olderThan)
    {
        foreach (var (key, surface) in all)
        {
            if (surface.LastUse < olderThan) Drop(key);
        }
    }

    void Drop((string, int, int) key)
    {
        forPhotographs.Remove(key);
        if (all.Remove(key, out var surface)) surface.Dispose();
    }

    public void Dispose() => Sweep(long.MaxValue);
}
