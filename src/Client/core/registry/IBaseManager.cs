namespace Client;

/// <summary>The root of the managers. Each enters <see cref="Global.m_managerList"/> when it is made.</summary>
public class IBaseManager
{
    // Scripts may need a manager before the first batch; it then opens the session's list.
    public IBaseManager() => (Global.m_managerList ??= []).Add(this);

    public virtual void doClean() { }

    public virtual bool reset() => false;
}
