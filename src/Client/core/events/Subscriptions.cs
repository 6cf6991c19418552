namespace Client;

/// <summary>The event subscriptions of a window, a cell or a manager, and other actions to run when it ends.</summary>
sealed class Subscriptions
{
    readonly List<Action> ends = [];
    List<Action>? refreshes;

    public int Add(Event news, Action listener) => Subscribe(news, _ => listener());
    public int Add<T1>(Event<T1> news, Action<T1> listener) => Subscribe(news, about => listener(news.First(about)));
    public int Add<T1, T2>(Event<T1, T2> news, Action<T1, T2> listener) => Subscribe(news, about => listener(news.First(about), news.Second(about)));
    public int Add<T1, T2, T3>(Event<T1, T2, T3> news, Action<T1, T2, T3> listener) => Subscribe(news, about => listener(news.First(about), news.Second(about), news.Third(about)));

    int Subscribe(Event news, ObserverListener listener)
    {
        // Keeps the current event bus: an owner may outlive the session, but must unregister from the instance with which it registered.
        var center = EventCenterManager.Instance;
        var handle = center.register(news.Type, listener);
        AtEnd(() => center.unregister(handle));
        return handle;
    }

    public void Add(Action listener, Event[] news)
    {
        foreach (var each in news) Add(each, listener);
    }

    public void Follow(Action action, Event[] news)
    {
        Add(action, news);
        action();
    }

    public void FollowOwned(WoxComponent owner, Action refresh, Event[] news)
    {
        if (refreshes?.Contains(refresh) == true) return;
        (refreshes ??= []).Add(refresh);
        var center = OwnedManager.Instance;
        var follower = center.Add(owner, refresh);
        AtEnd(() => center.Remove(follower));
        Add(() => center.ScheduleRefresh(follower), news);
    }

    public void AtEnd(Action undo) => ends.Add(undo);

    /// <summary>Runs the actions, latest first. If one throws, the next call continues with the others.</summary>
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
