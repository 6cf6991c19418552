namespace Client;

/// <summary>
/// The event subscriptions of a window, a cell or a manager. The owner cancels them with <see cref="End"/>. Further clean-up actions can be
/// registered with <see cref="AtEnd"/>.
/// </summary>
sealed class Subscriptions
{
    readonly List<Action> endActions = [];
    List<Action>? refreshes;

    public int Add(Event source, Action listener) => Subscribe(source, _ => listener());
    public int Add<T1>(Event<T1> source, Action<T1> listener) => Subscribe(source, args => listener(source.First(args)));
    public int Add<T1, T2>(Event<T1, T2> source, Action<T1, T2> listener) => Subscribe(source, args => listener(source.First(args), source.Second(args)));
    public int Add<T1, T2, T3>(Event<T1, T2, T3> source, Action<T1, T2, T3> listener) => Subscribe(source, args => listener(source.First(args), source.Second(args), source.Third(args)));

    int Subscribe(Event source, ObserverListener listener)
    {
        // Remembers the current event bus, so that the listener is later unregistered from the same one. If the owner still exists in the next
        // session, EventCenterManager.Instance is a different event bus by then.
        var center = EventCenterManager.Instance;
        var handle = center.register(source.Type, listener);
        AtEnd(() => center.unregister(handle));
        return handle;
    }

    public void Add(Action listener, Event[] events)
    {
        foreach (var each in events) Add(each, listener);
    }

    public void RunNowAndOn(Action action, Event[] events)
    {
        Add(action, events);
        action();
    }

    public void RefreshOnChange(WoxComponent owner, Action refresh, Event[] events)
    {
        if (refreshes?.Contains(refresh) == true) return;
        (refreshes ??= []).Add(refresh);
        var center = BelongingsManager.Instance;
        var follower = center.Add(owner, refresh);
        AtEnd(() => center.Remove(follower));
        Add(() => center.ScheduleRefresh(follower), events);
    }

    public void AtEnd(Action undo) => endActions.Add(undo);

    /// <summary>
    /// Runs all actions that were registered for the end of the owner, latest first. If one of them throws an exception, calling this method again
    /// continues with the others.
    /// </summary>
    public void End()
    {
        while (endActions.Count > 0)
        {
            var undo = endActions[^1];
            endActions.RemoveAt(endActions.Count - 1);
            undo();
        }
    }
}
