namespace Client;

/// <summary>The root of the managers. Each enters <see cref="Global.m_managerList"/> when it is made.</summary>
public class IBaseManager
{
    // Scripts may need a manager before the first batch; it then opens the session's list.
    public IBaseManager() => (Global.m_managerList ??= []).Add(this);

    Listening? listening;

    public virtual void doClean() => listening?.End();

    /// <summary>Hears an event until the session ends.</summary>
    protected int Listen(EventCenterType type, ObserverListener listener) => (listening ??= new()).Add(type, listener);

    public virtual bool reset() => false;
}
