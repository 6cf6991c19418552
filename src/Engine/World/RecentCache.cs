namespace Engine;

/// <summary>
/// A cache for values that are slow to create. Keeps the most recently used ones. Older ones stay available only while other code refers to them.
/// </summary>
/// <param name="max">The number of values to keep even if no other code refers to them.</param>
sealed class RecentCache<TKey, TValue>(int max) where TKey : notnull where TValue : class
{
    sealed class Entry
    {
        /// <summary>The value while it is among the most recently used ones, or else null.</summary>
        public Lazy<TValue>? Kept;
        public WeakReference<TValue>? Held;
        public long LastUse;

        public bool IsMade => Kept is { IsValueCreated: true };
    }

    readonly Dictionary<TKey, Entry> entries = [];
    long uses;

    /// <summary>
    /// Returns the value for a key, and creates it if necessary. Can be called from any thread. Waits if another thread is creating the value.
    /// </summary>
    public TValue Get(TKey key, Func<TValue> make)
    {
        Lazy<TValue> found;
        lock (entries)
        {
            if (!entries.TryGetValue(key, out var entry)) entries[key] = entry = new Entry();
            entry.LastUse = ++uses;
            if (entry.Kept is null)
            {
                entry.Kept = entry.Held?.TryGetTarget(out var held) == true ? new Lazy<TValue>(held) : new Lazy<TValue>(make);
                LetGo();
            }
            found = entry.Kept;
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
                if (entries.TryGetValue(key, out var failed) && failed.Kept == found) entries.Remove(key);
            }
            throw;
        }
    }

    /// <summary>Whether the value is ready, so that Get returns immediately.</summary>
    public bool Has(TKey key)
    {
        lock (entries) return entries.TryGetValue(key, out var entry) && (entry.IsMade || entry.Held?.TryGetTarget(out _) == true);
    }

    void LetGo()
    {
        var tooMany = entries.Values.Count(static entry => entry.Kept is not null) - max;
        if (tooMany <= 0) return;
        // Releases only finished values, since a thread is waiting for each that is being created.
        foreach (var old in entries.Values.Where(static entry => entry.IsMade).OrderBy(static entry => entry.LastUse).Take(tooMany))
            (old.Held, old.Kept) = (new WeakReference<TValue>(old.Kept!.Value), null);
        foreach (var (key, entry) in entries)
        {
            if (entry.Kept is null && entry.Held?.TryGetTarget(out _) != true) entries.Remove(key);
        }
    }
}
