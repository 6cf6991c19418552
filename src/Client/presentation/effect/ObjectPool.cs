namespace Client;

public abstract class BaseObjectNeedPool
{
    public abstract void Remove();

    /// <param name="isReuse">Whether the object leaves the pool. False if it enters the pool.</param>
    public abstract void setCachedOrReuse(bool isReuse);
}

/// <summary>A pool of unused objects, with a queue for each key. The object that has waited longest is reused first.</summary>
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
