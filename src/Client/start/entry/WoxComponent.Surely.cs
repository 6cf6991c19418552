namespace Client;

// The part of the base class that needs the game's main component.
public abstract partial class WoxComponent
{
    /// <summary>
    /// Runs an action after some seconds, even if the node is inactive or another window covers it. The call is only cancelled at the end of the
    /// component or the session.
    /// </summary>
    public void CallSurely(float time, Action action) => GameStart.Instance.DelayCall(time, () =>
    {
        // A closed window still exists until the end of the frame.
        if (!IsDestroyed && Node.GetInParents<BaseWnd>() is not { IsDestory: true }) action();
    });
}
