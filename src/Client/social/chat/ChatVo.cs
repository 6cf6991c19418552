namespace Client;

/// <summary>A line of the chat.</summary>
public sealed class ChatVo : BaseTranslatVo
{
    /// <summary>The sender. In a private line that is being sent, the recipient.</summary>
    public long roleid;
    public string rolename = "";
    public int iconid;
    public int frame;
    public int title;
    public ChatChannelType type;
    public bool isSelf;
    /// <summary>Whether the line was made from a broadcast template. Only such lines may contain links.</summary>
    public bool issystem;
    /// <summary>The recipient of a private line.</summary>
    public long p_privateRoleId;
    /// <summary>Whether the player has not seen the line yet.</summary>
    public bool p_isnew;

    public ChatVo() { }

    /// <summary>Creates a line from a server message, without the markup that players may have written.</summary>
    public ChatVo(chat_info info)
    {
        (roleid, rolename, iconid, frame, title) = (info.from_role.roleid, StringUtils.StripMarks(info.from_role.rolename), info.from_role.icon, info.from_role.frame, info.from_role.title);
        (type, p_privateRoleId, content) = ((ChatChannelType)info.type, info.to_roleid, StringUtils.StripMarks(info.msginfo));
        isSelf = MainCharManager.Instance.getIsSelf(roleid);
        if (type == ChatChannelType.SYSTEM) rolename = Text("Chat_0001");
    }

    /// <summary>The other player in a private conversation.</summary>
    public long PartnerId => isSelf ? p_privateRoleId : roleid;

    /// <summary>Whether the line is a broadcast to the guild or team.</summary>
    public bool getIsTeamBroadCast() => issystem && type is ChatChannelType.GUILD or ChatChannelType.TEAM;

    /// <summary>Sorts unread conversations first, then the latest ones.</summary>
    public static int CompareChatPrivateRole(chat_private_role other1, chat_private_role other2) =>
        (other1.has_read, other2.last_time).CompareTo((other2.has_read, other1.last_time));
}
