namespace Client;

/// <summary>A line of the chat.</summary>
public sealed class ChatVo : BaseTranslatVo
{
    /// <summary>Who says it. Of a private line that is being sent, who shall hear it.</summary>
    public long roleid;
    public string rolename = "";
    public int iconid;
    public int frame;
    public int title;
    public ChatChannelType type;
    public bool isSelf;
    /// <summary>The servers have made it from a template. Only such lines may hold links.</summary>
    public bool issystem;
    /// <summary>Who hears a private line.</summary>
    public long p_privateRoleId;
    /// <summary>It came while nobody looked.</summary>
    public bool p_isnew;

    public ChatVo() { }

    /// <summary>What others have written is shown as plain text.</summary>
    public ChatVo(chat_info info)
    {
        (roleid, rolename, iconid, frame, title) = (info.from_role.roleid, StringUtils.StripMarks(info.from_role.rolename), info.from_role.icon, info.from_role.frame, info.from_role.title);
        (type, p_privateRoleId, content) = ((ChatChannelType)info.type, info.to_roleid, StringUtils.StripMarks(info.msginfo));
        isSelf = MainCharManager.Instance.getIsSelf(roleid);
        if (type == ChatChannelType.SYSTEM) rolename = Text("Chat_0001");
    }

    /// <summary>With whom the player talks, in a private line.</summary>
    public long PartnerId => isSelf ? p_privateRoleId : roleid;

    /// <summary>News of the guild or the team.</summary>
    public bool getIsTeamBroadCast() => issystem && type is ChatChannelType.GUILD or ChatChannelType.TEAM;

    /// <summary>Who waits for an answer comes first, then who wrote last.</summary>
    public static int CompareChatPrivateRole(chat_private_role other1, chat_private_role other2) =>
        (other1.has_read, other2.last_time).CompareTo((other2.has_read, other1.last_time));
}
