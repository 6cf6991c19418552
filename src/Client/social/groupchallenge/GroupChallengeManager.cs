namespace Client;

/// <summary>Challenges that players take on together. None has begun yet.</summary>
public sealed partial class GroupChallengeManager : BaseManager<GroupChallengeManager>
{
    public GroupChallengeManager() => BattleManager.Instance.SetMode(BattleManager.BattleType.GROUP_CHALLENGE, new GroupBattle());

    /// <summary>The player's group; 0 for none.</summary>
    public int GetGroupId() => 0;

    /// <summary>The player takes part in one.</summary>
    public bool GetNeedNoticeShow() => false;

    /// <summary>What a fight has brought waits.</summary>
    public bool haveLogReward() => false;

    /// <summary>The players who have asked this one along.</summary>
    public List<long> Invitations { get; } = [];

    /// <summary>When it closes, and when it opens again.</summary>
    public SecondsLeft Closing { get; set; }
    public SecondsLeft Opening { get; set; }

    public bool GetIsInActivity() => GetActivityLeftTime() > 0;

    public int GetActivityLeftTime() => Closing.Value;

    public int GetActivieyOpenLeftTime() => Opening.Value;

    /// <summary>Opens the way to them.</summary>
    public void OnGoEnterGroupChallenge(bool isBack, int id) => FlyWordManager.Instance.showNotOpen();
}
