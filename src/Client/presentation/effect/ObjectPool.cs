namespace Client;

/// <summary>Something that can wait in a pool for its next use.</summary>
public abstract class BaseObjectNeedPool
{
    /// <summary>Ends it for good.</summary>
    public abstract void Remove();

    /// <param name="isReuse">It leaves the pool; else it enters it.</param>
    public abstract void setCachedOrReuse(bool isReuse);
}

/// <summary>Keeps objects by a key. Those that have waited longest go first.</summary>
public abstract class ObjectPool
{
    readonly Dictionary<int, Queue<BaseObjectNeedPool>> m_availableItems = [];

    public BaseObjectNeedPool? obtain(int key) => m_availableItems.TryGetValue(key, out var waiting) && waiting.TryDequeue(out var first) ? first : null;

    public void cache(int key, BaseObjectNeedPool? temobject)
    {
        if (temobject is null) return;
        if (!m_availableItems.TryGetValue(key, out var waiting)) m_availableItems[key] = waiting = [];
        waiting.Enqueue(temobject);
        temobject.setCachedOrReuse(false);
    }

    public int getCacheObjectNum(int key) => m_availableItems.GetValueOrDefault(key)?.Count ?? 0;

    public void purgeCached()
    {
        foreach (var waiting in m_availableItems.Values)
        {
            foreach (var each in waiting) each.Remove();
        }
        m_availableItems.Clear();
    }
}
