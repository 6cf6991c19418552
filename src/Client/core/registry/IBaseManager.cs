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
    protected int Listen(EventCenterType type, ObserverListener listener) => Held.Add(type, listener);
    protected int Listen(EventCenterType type, Action listener) => Held.Add(type, listener);
    protected void Listen(Action listener, params EventCenterType[] types) => Held.Add(listener, types);
    /// <summary>The same with the event's arguments as what they are; numbers of any kind fit.</summary>
    protected int Listen<T>(EventCenterType type, Action<T> listener) => Held.Add(type, listener);
    protected int Listen<T1, T2>(EventCenterType type, Action<T1, T2> listener) => Held.Add(type, listener);

    /// <summary>Tells all who listen to an event.</summary>
    protected static void Tell(EventCenterType news, params object?[] about) => EventCenterManager.Instance.disPatch(news, about);

    /// <summary>Does something now and again at each of some events.</summary>
    protected void Follow(Action action, params EventCenterType[] types) => Held.Follow(action, types);

    /// <summary>Undoes something when the session ends.</summary>
    protected void AtEnd(Action undo) => Held.AtEnd(undo);

    Listening Held => listening ??= new();

    public virtual bool reset() => false;
}
