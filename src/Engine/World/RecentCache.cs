namespace Engine;

/// <summary>
/// A cache for values that are slow to create. Keeps the most recently used values. Older values stay available only while other code refers to them.
/// </summary>
/// <param name="max">The number of values to keep even if no other code refers to them.</param>
sealed class RecentCache<TKey, TValue>(int max) where TKey : notnull where TValue : class
{
    sealed class Entry
    {
        /// <summary>Keeps the value in memory. Null if the value is not among the most recently used ones.</summary>
        public Lazy<TValue>? Recent;
        public WeakReference<TValue>? Weak;
        public long LastUse;

        public bool IsReady => Recent is { IsValueCreated: true };
    }

    readonly Dictionary<TKey, Entry> entries = [];
    long useCount;

    /// <summary>
    /// Returns the value for a key, and creates it if necessary. Can be called from any thread. Waits if another thread is creating the value.
    /// </summary>
    public TValue Get(TKey key, Func<TValue> factory)
    {
        Lazy<TValue> found;
        lock (entries)
        {
            if (!entries.TryGetValue(key, out var entry)) entries[key] = entry = new Entry();
            entry.LastUse = ++useCount;
            if (entry.Recent is null)
            {
                entry.Recent = entry.Weak?.TryGetTarget(out var alive) == true ? new Lazy<TValue>(alive) : new Lazy<TValue>(factory);
                Trim();
            }
            found = entry.Recent;
        }
        try
        {
            return found.Value;
        }
        catch
        {
            // Removes the failed entry, so that the next call tries again.
            lock (entries)
            {
                if (entries.TryGetValue(key, out var failed) && failed.Recent == found) entries.Remove(key);
            }
            throw;
        }
    }

    /// <summary>Whether the value is ready, so that Get returns immediately.</summary>
    public bool Has(TKey key)
    {
        lock (entries) return entries.TryGetValue(key, out var entry) && (entry.IsReady || entry.Weak?.TryGetTarget(out _) == true);
    }

    void Trim()
    {
        var tooMany = entries.Values.Count(static entry => entry.Recent is not null) - max;
        if (tooMany <= 0) return;
        // Does not release values that are still being created, since a thread is waiting for each of them.
        foreach (var old in entries.Values.Where(static entry => entry.IsReady).OrderBy(static entry => entry.LastUse).Take(tooMany))
            (old.Weak, old.Recent) = (new WeakReference<TValue>(old.Recent!.Value), null);
        foreach (var (key, entry) in entries)
        {
            if (entry.Recent is null && entry.Weak?.TryGetTarget(out _) != true) entries.Remove(key);
        }
    }
}
