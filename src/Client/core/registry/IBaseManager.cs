namespace Client;

/// <summary>The root of the managers. Each enters <see cref="Global.m_managerList"/> when it is made.</summary>
public class IBaseManager
{
    Subscriptions? listening;

    public IBaseManager()
    {
        if (!Global.isSessionOpen) throw new InvalidOperationException($"{GetType().Name} is asked for between two sessions: nothing would clean it up");
        // Scripts may need a manager before the first batch; it then opens the session's list.
        (Global.m_managerList ??= []).Add(this);
    }

    public virtual void doClean() => listening?.End();

    /// <summary>What the manager hears, and what it has to undo, until the session ends.</summary>
    private protected Subscriptions Subscriptions => listening ??= new();

    public virtual bool reset() => false;
}
