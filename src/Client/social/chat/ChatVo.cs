namespace Client;

public sealed class ChatVo : BaseTranslatVo
{
    /// <summary>The ID of the sender. In a private line that the client is about to send, this is the ID of the recipient instead.</summary>
    public long roleid;
    public string rolename = "";
    public int iconid;
    public int frame;
    public int title;
    public ChatChannelType type;
    public bool isSelf;
    /// <summary>Whether the line was made from a broadcast template. Only such lines may contain links.</summary>
    public bool issystem;
    public long p_privateRoleId;
    public bool p_isnew;

    public ChatVo() { }

    /// <summary>Creates a chat line from a server message. Removes formatting tags, which players could misuse.</summary>
    public ChatVo(chat_info info)
    {
        roleid = info.from_role.roleid;
        rolename = TextRules.StripTags(info.from_role.rolename);
        iconid = info.from_role.icon;
        frame = info.from_role.frame;
        title = info.from_role.title;
        type = (ChatChannelType)info.type;
        p_privateRoleId = info.to_roleid;
        content = TextRules.StripTags(info.msginfo);
        isSelf = MainCharManager.Instance.getIsSelf(roleid);
        if (type == ChatChannelType.SYSTEM) rolename = Text("Chat_0001");
    }

    public long PartnerId => isSelf ? p_privateRoleId : roleid;

    public bool getIsTeamBroadCast() => issystem && type is ChatChannelType.GUILD or ChatChannelType.TEAM;

    /// <summary>Compares private conversations for sorting: unread ones come first, then those with the latest messages.</summary>
    public static int CompareChatPrivateRole(chat_private_role other1, chat_private_role other2) =>
        (other1.has_read, other2.last_time).CompareTo((other2.has_read, other1.last_time));
}
