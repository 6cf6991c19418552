namespace Client;

/// <summary>What a window, a cell or a manager listens to, so that it all ends with its owner.</summary>
sealed class Listening
{
    readonly List<(EventCenterManager Center, int Handle)> handles = [];

    public int Add(EventCenterType type, ObserverListener listener)
    {
        // An owner that outlives the session still takes leave of the center it came to.
        var center = EventCenterManager.Instance;
        var handle = center.register(type, listener);
        handles.Add((center, handle));
        return handle;
    }

    public void End()
    {
        foreach (var (center, handle) in handles) center.unregister(handle);
        handles.Clear();
    }
}
