namespace Client;

/// <summary>Rewards that are shown after an animation, if a window plays one.</summary>
[NotForScripts]
public sealed class DeferredRewards
{
    rw[] waiting = [];

    /// <param name="tell">Notifies the windows. A window that plays an animation calls <see cref="Take"/> or <see cref="ShowAfter"/>. Otherwise the
    /// rewards are shown immediately.</param>
    public void Offer(rw[] rewards, Action tell)
    {
        if (!ItemManager.Instance.Gather(rewards)) waiting = rewards;
        tell();
        // The manager is null if the session has ended.
        Global.itemMgr?.ShowRewards(Take());
    }

    public rw[] Take()
    {
        var taken = waiting;
        waiting = [];
        return taken;
    }

    /// <summary>Shows the rewards after a delay, even if the window is closed by then.</summary>
    public void ShowAfter(float seconds) => ItemManager.Instance.ShowAfter(seconds, Take());
}
