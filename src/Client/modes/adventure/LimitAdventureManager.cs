namespace Client;

/// <summary>The limited adventure. None has been fought yet.</summary>
public sealed partial class LimitAdventureManager : BaseManager<LimitAdventureManager>
{
    public LimitAdventureManager() => BattleManager.Instance.SetMode(BattleManager.BattleType.LIMIT_ADVENTURE, new LimitAdventureBattle(this));

    public int GetScore() => 0;

    /// <summary>When it closes.</summary>
    public SecondsLeft Closing { get; set; }

    public bool GetIsInActivity() => GetActLeftTime() > 0;

    public int GetActLeftTime() => Closing.Value;

    /// <summary>The row of limit_explore_proto that is open.</summary>
    public int GetEntranceId() => 0;

    /// <summary>A reward for the score waits.</summary>
    public bool GetLimitEntranceTipShow() => false;

    /// <summary>The level whose fight is prepared.</summary>
    public int GetLastLevelId() => 0;
}
