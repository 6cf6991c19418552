namespace Client;

/// <summary>Rewards for which something is played first, if anybody is there to play it.</summary>
[NotForScripts]
public sealed class DeferredRewards
{
    rw[] waiting = [];

    /// <param name="tell">Whoever hears of it and plays something calls <see cref="Take"/> or <see cref="ShowAfter"/>. Without him they are shown at once.</param>
    public void Offer(rw[] rewards, Action tell)
    {
        if (!ItemManager.Instance.Gather(rewards)) waiting = rewards;
        tell();
        // The session may be over.
        Global.itemMgr?.ShowRewards(Take());
    }

    public rw[] Take()
    {
        var taken = waiting;
        waiting = [];
        return taken;
    }

    /// <summary>Also when its window is closed by then.</summary>
    public void ShowAfter(float seconds) => ItemManager.Instance.ShowAfter(seconds, Take());
}
