namespace Client;

/// <summary>The root of the managers. Each enters <see cref="Global.m_managerList"/> when it is made.</summary>
public class IBaseManager
{
    Listening? listening;

    public IBaseManager()
    {
        if (!Global.isSessionOpen) throw new InvalidOperationException($"{GetType().Name} is asked for between two sessions: nothing would clean it up");
        // Scripts may need a manager before the first batch; it then opens the session's list.
        (Global.m_managerList ??= []).Add(this);
    }

    public virtual void doClean() => listening?.End();

    /// <summary>Hears an event until the session ends.</summary>
    protected int Listen(Event news, Action listener) => Held.Add(news, listener);
    protected void Listen(Action listener, params Event[] news) => Held.Add(listener, news);
    protected int Listen<T1>(Event<T1> news, Action<T1> listener) => Held.Add(news, listener);
    protected int Listen<T1, T2>(Event<T1, T2> news, Action<T1, T2> listener) => Held.Add(news, listener);
    protected int Listen<T1, T2, T3>(Event<T1, T2, T3> news, Action<T1, T2, T3> listener) => Held.Add(news, listener);

    /// <summary>Does something now and again at each of some events.</summary>
    protected void Follow(Action action, params Event[] news) => Held.Follow(action, news);

    /// <summary>Undoes something when the session ends.</summary>
    protected void AtEnd(Action undo) => Held.AtEnd(undo);

    Listening Held => listening ??= new();

    public virtual bool reset() => false;
}
