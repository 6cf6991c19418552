namespace Client;

/// <summary>A manager with one instance per session, which is created on first use and dropped when the session ends.</summary>
public abstract class BaseManager<T> : IBaseManager where T : BaseManager<T>, new()
{
    static T? m_instance;

    /// <summary>
    /// Creates the manager on first use, which is impossible between two sessions. Code that may run then, such as "onDestroyed", uses the manager's
    /// field in <see cref="Global"/> instead: <c>Global.soundMgr?.playSceneSound()</c>.
    /// </summary>
    public static T Instance => m_instance ??= new T();

    public sealed override void doClean()
    {
        base.doClean();
        m_instance = null;
    }

    public sealed override bool reset() => true;
}
