namespace Client;

public sealed class ChatData
{
    public event Action<ChatVo>? onAdded;

    /// <summary>
    /// Raised for each new chat line. Each listener is an open chat view, and returns whether it shows the line. If there are several listeners, only
    /// the last one's result is used.
    /// </summary>
    public event Func<ChatVo, bool>? onChatTest;

    readonly Dictionary<ChatChannelType, List<ChatVo>> m_dataDict = new() { [ChatChannelType.WORLD] = [], [ChatChannelType.PRIVATE] = [], [ChatChannelType.GUILD] = [], [ChatChannelType.TEAM] = [] };
    readonly Dictionary<long, List<ChatVo>> m_privateDict = [];
    readonly List<chat_private_role> m_privateRoleList = [];
    List<ChatVo> m_alldata = [];

    /// <summary>The name of the other player in the current private conversation. Empty before the first conversation.</summary>
    public string rolename { get; set; } = "";

    public long PartnerId { get; private set; }

    public void SetPartner(display_role partner) => (PartnerId, rolename) = (partner.roleid, partner.rolename);

    public ChatChannelType currrentspeakChannel { get; set; } = ChatChannelType.WORLD;
    public ChatChannelType currrentshowChannel { get; set; } = ChatChannelType.WORLD;

    /// <param name="isinit">Whether the line is part of the history, which the server sends at login. A private line from the history only counts as
    /// new if the player has not read its conversation yet, according to the server.</param>
    public void addData(ChatVo? vo, bool isinit)
    {
        if (vo is null) return;
        addToChannel(vo, vo.type);
        m_alldata.Add(vo);
        onAdded?.Invoke(vo);
        vo.p_isnew = onChatTest?.Invoke(vo) != true && !(isinit && vo.type == ChatChannelType.PRIVATE && !TestPrevateIsNew(vo.PartnerId));
        if (vo.p_isnew) Event.CHAT_NEW.Publish(vo);
    }

    /// <summary>Returns the lines of a channel. If the player has no group, the team channel only contains system messages.</summary>
    public List<ChatVo> getChatData(ChatChannelType type)
    {
        var lines = m_dataDict.GetValueOrDefault(type) ?? [];
        if (type != ChatChannelType.TEAM) return lines;
        var isInTeam = GroupChallengeManager.Instance.GetGroupId() != 0;
        return lines.FindAll(line => isInTeam || line.issystem);
    }

    public List<ChatVo> getPrivateData(long roleId) => m_privateDict.GetValueOrDefault(roleId) ?? [];

    /// <summary>
    /// Returns the latest lines for a small chat view. For the world channel, returns the lines of all channels, except broadcasts to the guild or
    /// the team.
    /// </summary>
    public List<ChatVo> getLastMainUIData(ChatChannelType type, int maxShowNum) => !m_dataDict.ContainsKey(type) ? []
        : [.. m_alldata.Where(line => type == ChatChannelType.WORLD ? !line.getIsTeamBroadCast() : line.type == type).TakeLast(maxShowNum)];

    public List<chat_private_role> getPrivateList() => m_privateRoleList;

    public void initPrivateData(chat_private_role[] roles)
    {
        m_privateRoleList.Clear();
        m_privateRoleList.AddRange(roles);
        m_privateRoleList.Sort(ChatVo.CompareChatPrivateRole);
    }

    [ForScripts] public void addPrivateRole(chat_private_role role)
    {
        if (getPrivateRole(role.from_role.roleid) is { } previous) m_privateRoleList.Remove(previous);
        m_privateRoleList.Add(role);
        m_privateRoleList.Sort(ChatVo.CompareChatPrivateRole);
    }

    public chat_private_role? getPrivateRole(long roleid) => m_privateRoleList.Find(role => role.from_role.roleid == roleid);

    [ForScripts] public void updatePrivateRoleLastTime(long roleId, int lastTime) => getPrivateRole(roleId)?.last_time = lastTime;

    public bool getPrivateHasNotRead() => m_privateRoleList.Exists(IsUnread);

    /// <summary>Whether the private conversation with a player was already unread at login.</summary>
    public bool TestPrevateIsNew(long privateRoleId) => getPrivateRole(privateRoleId) is { } role && IsUnread(role);

    public bool HasNewMessagesFrom(long roleid) => getPrivateData(roleid).Exists(line => line.p_isnew && line.roleid == roleid);

    public bool HasNewPrivateMessages() => m_privateDict.Keys.Any(HasNewMessagesFrom);

    public void MarkPrivateAsRead(long roleid)
    {
        if (getPrivateData(roleid).FindLast(static line => line.p_isnew) is not { } latest) return;
        foreach (var line in getPrivateData(roleid)) line.p_isnew = false;
        Event.CHAT_OLD.Publish(latest);
    }

    public void clearDataByChanel(ChatChannelType type)
    {
        m_dataDict.Remove(type);
        m_alldata = m_alldata.FindAll(line => line.type != type);
    }

    [ForScripts] public void clearAllData()
    {
        foreach (var lines in m_dataDict.Values) lines.Clear();
        m_alldata.Clear();
    }

    static bool IsUnread(chat_private_role role) => role.has_read == 0;

    void addToChannel(ChatVo vo, ChatChannelType type)
    {
        var lines = type == ChatChannelType.PRIVATE ? ListOf(m_privateDict, vo.PartnerId) : ListOf(m_dataDict, type);
        while (lines.Count > ChatDefine.MAX_SHOW_NUM)
        {
            m_alldata.Remove(lines[0]);
            lines.RemoveAt(0);
        }
        lines.Add(vo);
    }

    static List<ChatVo> ListOf<T>(Dictionary<T, List<ChatVo>> lists, T key) where T : notnull
    {
        if (!lists.TryGetValue(key, out var list)) lists[key] = list = [];
        return list;
    }
}
