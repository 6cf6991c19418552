namespace Shared;

public enum FriendType
{
    NONE = 0,
    FRIEND = 1,
    /// <summary>A recent contact, with whom the user has chatted.</summary>
    STRANGER = 2,
    BLACKLIST = 3,
}

public enum FriendGiftType
{
    UNRECEIVERED = 0,
    CANRECEIVERED = 1,
    HADRECEIVERED = 2,
}

/// <summary>The list to which a player belongs in the friends window.</summary>
public enum FriendVoType
{
    FRIEND = 0,
    /// <summary>A player whom the game suggests as a friend.</summary>
    REQUEST = 1,
    /// <summary>A player who has sent a friend request.</summary>
    RECEIVE = 2,
    /// <summary>A suggested player who is on the current page.</summary>
    REQUESTUSE = 3,
    /// <summary>A player from an earlier page of suggestions.</summary>
    REQUESTBEDDATA = 4,
}

/// <summary>When a friend's data changes, the server identifies each changed value by one of these keys.</summary>
public static class FriendDefance
{
    public const uint FRIEND_UPDATE_KEY_ONLINE = 3001, FRIEND_UPDATE_KEY_LEVEL = 3002, FRIEND_UPDATE_KEY_ICON = 3003, FRIEND_UPDATE_KEY_REC_TAG = 3004,
        FRIEND_UPDATE_KEY_SEND_TAG = 3005, FRIEND_UPDATE_KEY_OFFLINETIME = 3006, FRIEND_UPDATE_KEY_FRAME = 3007, FRIEND_UPDATE_KEY_BE_LIKED_TIMES = 3008,
        FRIEND_UPDATE_KEY_NAME = 5001;
}

/// <summary>Constants that only scripts use. The game uses the keys in <see cref="FriendDefance"/>.</summary>
public static class FriendDefine
{
    public const uint FRIEND_UPDATE_KEY_ONLINE = 3001, FRIEND_UPDATE_KEY_TITLE = 3002, FRIEND_UPDATE_KEY_LEVEL = 3003, FRIEND_UPDATE_KEY_FIGHTFORCE = 3004,
        FRIEND_UPDATE_KEY_ICON_ID = 3005, FRIEND_UPDATE_KEY_PHY_REC_TAG = 3006, FRIEND_UPDATE_KEY_PHY_SEND_TAG = 3007, FRIEND_UPDATE_KEY_LAST_ONLINE_TAG = 3008,
        FRIEND_UPDATE_KEY_FRAME = 3009, FRIEND_UPDATE_KEY_NAME = 5001;
    public const int FRIEND_MAX_NUM = 100;

    public enum FriendType { NORELATION = 0, FRIEND = 1, STRANGE = 2, BLACK = 3, ENEMY = 4 }
    public enum FriendEnemySubType { ROBMINE = 1, GUILDESCORT = 2, TREASURECHIP = 3 }
    public enum FriendOptType { AGREE = 1, REFUSE = 2 }
    public enum FriendIsOnLine { UnOnLine = 0, OnLine = 1 }
    public enum FriendReceiveGiftTag { CANNOTRECEIVE = 0, CANRECEIVE = 1, HADRECEIVE = 2 }
    public enum FriendSendGiftTag { HADNOTSEND = 0, HADSEND = 1 }
    public enum FriendListShowType { INFO = 0, GIFT = 1 }
    public enum FriendTagType { FRIENDLIST = 0, APPLYFRIEND = 1, ADDFRIEND = 2, STRANGER = 3, BLACK = 4 }
    public enum FriendTipUpdateType { APPLYFRIEND = 0, CHAT = 1, GIFT = 2, INVENT = 3 }
    public enum FriendSubMitTag { UNSUBMIT = 0, SUBMIT = 1 }
    public enum CheakOtherType { NULL = 0, ENEMY = 1, FORCE = 2, LEAGUE = 3, CROSS_SERVICES = 4 }
}
