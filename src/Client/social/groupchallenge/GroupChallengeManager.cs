namespace Client;

/// <summary>Challenges that players take on together. None has begun yet.</summary>
public sealed partial class GroupChallengeManager : BaseManager<GroupChallengeManager>
{
    /// <summary>The player takes part in one.</summary>
    public bool GetNeedNoticeShow() => false;

    /// <summary>Opens the way to them.</summary>
    public void OnGoEnterGroupChallenge(bool isBack, int id) => FlyWordManager.Instance.showNotOpen();
}
