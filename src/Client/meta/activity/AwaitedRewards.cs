namespace Client;

/// <summary>Rewards that are shown once something has been played for them, also if its window is closed by then; at once when nothing plays.</summary>
[NotForScripts]
public sealed class AwaitedRewards
{
    rw[] waiting = [];

    /// <param name="tell">Whoever hears of it and plays something calls <see cref="Take"/> or <see cref="ShowAfter"/>.</param>
    public void Offer(rw[] rewards, Action tell)
    {
        if (ItemManager.Instance.IsGathering) Show(rewards);
        else waiting = rewards;
        tell();
        Show(Take());
    }

    public rw[] Take()
    {
        var taken = waiting;
        waiting = [];
        return taken;
    }

    public void ShowAfter(float seconds) => ShowAfter(seconds, Take());

    public static void ShowAfter(float seconds, rw[] rewards)
    {
        if (rewards.Length > 0) GameStart.Instance.DelayCall(seconds, () => Show(rewards));
    }

    // The session may be over.
    static void Show(rw[] rewards) => Global.itemMgr?.ShowRewards(rewards, (int)RewardGetDefine.RewardGetType.FROM_COMMON);
}
