namespace Client;

/// <summary>Friends. Nobody has made any yet.</summary>
public sealed partial class FriendManager : BaseManager<FriendManager>
{
    /// <summary>Somebody wants to be a friend, has written, or has sent a gift.</summary>
    public bool GetFriendTipShow() => false;

    public bool GetIsSelfFriend(long roleId) => false;

    /// <summary>Opens the talk with another player.</summary>
    public void OpenTalkWnd(long roleId) => FlyWordManager.Instance.showNotOpen();
}
