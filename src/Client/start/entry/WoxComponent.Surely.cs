namespace Client;

// What the game's own component sees to for all others.
public abstract partial class WoxComponent
{
    /// <summary>
    /// For what has to happen, though another window may cover the node meanwhile: the time goes on, and the action may find
    /// the node inactive. Only the end of the component or of the session drops it.
    /// </summary>
    public void CallSurely(float time, Action action) => GameStart.Instance.DelayCall(time, () =>
    {
        // A window that has just been closed stands until the end of the frame.
        if (!IsDestroyed && Node.GetInParents<BaseWnd>() is not { IsDestory: true }) action();
    });
}
