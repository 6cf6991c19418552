namespace Client;

// The part of the base class that needs the game's main component.
public abstract partial class WoxComponent
{
    /// <summary>
    /// Runs an action after some seconds, even if the node is inactive or covered by a window. Only the end of the component or of the session
    /// cancels it.
    /// </summary>
    public void CallSurely(float time, Action action) => GameStart.Instance.DelayCall(time, () =>
    {
        // Skips the action if the window is closed, since the window still exists until the end of the frame.
        if (!IsDestroyed && Node.GetInParents<BaseWnd>() is not { IsDestory: true }) action();
    });
}
