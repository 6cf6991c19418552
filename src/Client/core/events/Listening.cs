namespace Client;

/// <summary>What a window, a cell or a manager holds until its end: what it listens to, and what it has to undo.</summary>
sealed class Listening
{
    readonly List<Action> ends = [];
    List<Action>? refreshes;

    public int Add(EventCenterType type, ObserverListener listener)
    {
        // An owner that outlives the session still takes leave of the center it came to.
        var center = EventCenterManager.Instance;
        var handle = center.register(type, listener);
        AtEnd(() => center.unregister(handle));
        return handle;
    }

    public int Add(EventCenterType type, Action listener) => Add(type, _ => listener());
    public int Add<T>(EventCenterType type, Action<T> listener) => Add(type, list => listener(Passed.Maybe<T>(list, 0)!));
    public int Add<T1, T2>(EventCenterType type, Action<T1, T2> listener) => Add(type, list => listener(Passed.Maybe<T1>(list, 0)!, Passed.Maybe<T2>(list, 1)!));

    public void Add(Action listener, EventCenterType[] types)
    {
        foreach (var type in types) Add(type, listener);
    }

    public void Follow(Action action, EventCenterType[] types)
    {
        Add(action, types);
        action();
    }

    public void FollowOwned(WoxComponent owner, Action refresh, EventCenterType[] types)
    {
        if (refreshes?.Contains(refresh) == true) return;
        (refreshes ??= []).Add(refresh);
        var center = OwnedManager.Instance;
        var follower = center.Add(owner, refresh);
        AtEnd(() => center.Remove(follower));
        Add(() => center.Expect(follower), types);
    }

    public void AtEnd(Action undo) => ends.Add(undo);

    /// <summary>Undoes the latest first. One that fails keeps none of the others from the next call.</summary>
    public void End()
    {
        while (ends.Count > 0)
        {
            var undo = ends[^1];
            ends.RemoveAt(ends.Count - 1);
            undo();
        }
    }
}
