namespace Client;

/// <summary>Friends. Nobody has made any yet.</summary>
public sealed partial class FriendManager : BaseManager<FriendManager>
{
    /// <summary>Somebody wants to be a friend, has written, or has sent a gift.</summary>
    public bool GetFriendTipShow() => false;
}
