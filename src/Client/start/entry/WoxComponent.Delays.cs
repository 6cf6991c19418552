namespace Client;

// Methods that need GameStart, the game's main component.
public abstract partial class WoxComponent
{
    /// <summary>
    /// Runs an action after some seconds, even if the node is inactive or covered by a window. Only destroying the component or ending the session
    /// cancels the action.
    /// </summary>
    public void CallLaterEvenIfInactive(float time, Action action) => GameStart.Instance.DelayCall(time, () =>
    {
        // Does not run the action if the window has been closed in this frame. Such a window still exists until the end of the frame.
        if (!IsDestroyed && Node.GetInParents<BaseWnd>() is not { IsDestory: true }) action();
    });
}
