namespace Client;

/// <summary>The base class of all managers. Each manager adds itself to <see cref="Global.m_managerList"/> when it is created.</summary>
public class IBaseManager
{
    Subscriptions? subscriptions;

    public IBaseManager()
    {
        if (!Global.isSessionOpen) throw new InvalidOperationException($"{GetType().Name} cannot be created between two sessions: nothing would clean it up");
        // Creates the list if necessary, because scripts can create a manager before the game creates the first ones.
        (Global.m_managerList ??= []).Add(this);
        AddHandlers();
    }

    /// <summary>
    /// Registers the manager's "recv_" methods as handlers for messages. Generated code overrides this method. It is called before the constructor of
    /// the manager's own class runs.
    /// </summary>
    protected virtual void AddHandlers() { }

    public virtual void doClean() => subscriptions?.End();

    /// <summary>The manager's event subscriptions, which are cancelled when the session ends.</summary>
    private protected Subscriptions Subscriptions => subscriptions ??= new();

    public virtual bool reset() => false;
}
