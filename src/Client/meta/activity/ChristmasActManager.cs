namespace Client;

/// <summary>The winter festival, when a tree stands in the city. It has not come yet.</summary>
public sealed class ChristmasActManager : BaseManager<ChristmasActManager>
{
    const int Running = 1, Waiting = 0;

    /// <summary>As the servers put it: 1 while the festival lasts.</summary>
    public int ActState { get; set; }
    /// <summary>0 while a present waits.</summary>
    public int RewardState { get; set; } = 1;

    public bool GetIsInAct() => ActState == Running;
    public bool GetIsCanGetReward() => RewardState == Waiting;
}
