namespace Client;

/// <summary>Holds rewards back while a window plays an animation for them.</summary>
[NotForScripts]
public sealed class DeferredRewards
{
    rw[] pendingRewards = [];

    /// <summary>Lets a window play an animation before the rewards are shown. If no window takes the rewards, shows them immediately.</summary>
    /// <param name="tell">Notifies the windows. A window that plays an animation calls <see cref="Take"/> or <see cref="ShowAfter"/>.</param>
    public void Offer(rw[] rewards, Action tell)
    {
        if (!ItemManager.Instance.TryGather(rewards)) pendingRewards = rewards;
        tell();
        // The manager is null if the session has ended. In this case, the rewards are not shown.
        Global.itemMgr?.ShowRewards(Take());
    }

    public rw[] Take()
    {
        var taken = pendingRewards;
        pendingRewards = [];
        return taken;
    }

    /// <summary>Shows the rewards after a delay, even if the window is closed by then.</summary>
    public void ShowAfter(float seconds) => ItemManager.Instance.ShowAfter(seconds, Take());
}
