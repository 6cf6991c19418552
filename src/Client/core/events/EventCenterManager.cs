namespace Client;

/// <summary>Receives an event's arguments. Their types depend on the event.</summary>
public delegate void ObserverListener(object?[] list);

public readonly record struct EventJobStruct(int p_handler, EventCenterType p_eventtype, ObserverListener p_listener);

/// <summary>
/// The event bus between features. Listeners run in the order of registration. A listener that is added while an event is being dispatched only
/// receives later events.
/// </summary>
public sealed class EventCenterManager : BaseManager<EventCenterManager>
{
    const int MAX_HANDLER_INDEX = 10_000_000;

    readonly Dictionary<int, EventJobStruct> m_observers = [];
    readonly Dictionary<EventCenterType, List<EventJobStruct>> byType = [];
    readonly List<EventJobStruct> m_loopAdd = [];
    readonly List<int> m_loopDel = [];
    int m_hander_index;

    /// <summary>The number of dispatches in progress. Listeners can publish further events.</summary>
    int depth;

    bool m_isLooping => depth > 0;

    public int Count => m_observers.Count;

    public int register(EventCenterType evnettype, ObserverListener listener)
    {
        var job = new EventJobStruct(GetHandlerIndex(), evnettype, listener);
        if (m_isLooping) m_loopAdd.Add(job);
        else Add(job);
        return job.p_handler;
    }

    public void unregister(int handler)
    {
        if (m_isLooping) m_loopDel.Add(handler);
        else Remove(handler);
    }

    /// <summary>Calls all listeners of an event. If a listener throws an exception, the remaining ones are not called.</summary>
    public void disPatch(EventCenterType eventtype, params object?[] list)
    {
        depth++;
        try
        {
            NotifyListeners(eventtype, list);
        }
        finally
        {
            depth--;
            // Changes the lists of listeners only after the outermost dispatch. Until that moment, a dispatch is still reading these lists.
            if (!m_isLooping) ApplyChanges();
        }
    }

    void NotifyListeners(EventCenterType eventtype, object?[] list)
    {
        if (!byType.TryGetValue(eventtype, out var jobs)) return;
        foreach (var job in jobs)
        {
            if (m_loopDel.Count == 0 || !m_loopDel.Contains(job.p_handler)) job.p_listener(list);
        }
    }

    void ApplyChanges()
    {
        foreach (var job in m_loopAdd) Add(job);
        m_loopAdd.Clear();
        foreach (var handler in m_loopDel) Remove(handler);
        m_loopDel.Clear();
    }

    void Add(EventJobStruct job)
    {
        if (!m_observers.TryAdd(job.p_handler, job)) return;
        if (!byType.TryGetValue(job.p_eventtype, out var jobs)) byType[job.p_eventtype] = jobs = [];
        jobs.Add(job);
    }

    void Remove(int handler)
    {
        if (!m_observers.Remove(handler, out var job)) return;
        byType[job.p_eventtype].RemoveAll(other => other.p_handler == handler);
    }

    int GetHandlerIndex()
    {
        do
        {
            if (m_hander_index > MAX_HANDLER_INDEX) m_hander_index = 0;
            m_hander_index++;
        }
        while (m_observers.ContainsKey(m_hander_index));
        return m_hander_index;
    }
}
