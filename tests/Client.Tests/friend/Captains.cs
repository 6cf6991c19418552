namespace Client.Tests.Social;

/// <summary>Sample data of other players, in the format that the server sends.</summary>
static class Captains
{
    public const long Me = 1;

    public static display_role Role(long id, string? name = null) => new(id, name ?? $"Captain {id}", 9, 0, 0, 0);

    public static f Of(long id, FriendType type = FriendType.FRIEND, bool isHere = false, int seen = 0, FriendGiftType gift = 0, int likes = 0) =>
        new(id, Role(id), (byte)type, 0, (byte)(isHere ? 1 : 0), 0, (byte)gift, seen, 0, likes);

    public static void SetFriends(params f[] captains) => FriendManager.Instance.recv_init_friend_s2c(new init_friend_s2c(captains, [], []));

    public static o Change(long id, uint key, object value) => new(id, [new kvobject { key = key, value = value }]);

    public static chat_info MessageFrom(long from, string text, ChatChannelType channel = ChatChannelType.WORLD, long to = 0) =>
        new((int)channel, to, Role(from), text, 0, 0);

    public static void Hear(long from, string text, ChatChannelType channel = ChatChannelType.WORLD, long to = 0) =>
        ChatManager.Instance.recv_chat_s2c(new chat_s2c(MessageFrom(from, text, channel, to)));

    public static void SetOwnPlayer() =>
        MainCharManager.Instance.initBaseData(new o(Me, [new kvobject { key = AttrKeyDefine.ATTR_NAME, value = "Ida" }]));
}
