namespace Client;

/// <summary>The chat: lines come and go, and whoever shows a channel hears of them.</summary>
public sealed partial class ChatManager : BaseManager<ChatManager>
{
    readonly ChatPacket m_packet;
    readonly List<ChatMiniPanel> m_registPanels = [];

    /// <summary>All that was said.</summary>
    public ChatData data { get; } = new();

    public ChatManager()
    {
        m_packet = new ChatPacket(this);
        VoiceChatInput.Begin();
        regist<GroupChatWnd>(WndNameDefine.GROUP_CHAT_WND);
    }

    /// <summary>Where the player's words go.</summary>
    public ChatChannelType currentspeakChannel
    {
        get => data.currrentspeakChannel;
        set => data.currrentspeakChannel = value;
    }

    public ChatChannelType currrentshowChannel
    {
        get => data.currrentshowChannel;
        set => data.currrentshowChannel = value;
    }

    /// <summary>The channel of a tab.</summary>
    public ChatChannelType getTypeWithIndex(int index) => index switch
    {
        0 => ChatChannelType.SYSTEM,
        1 => ChatChannelType.WORLD,
        _ => ChatChannelType.GUILD,
    };

    public int getIndexWithType(ChatChannelType currentspeakChannel) => currentspeakChannel switch
    {
        ChatChannelType.WORLD => 1,
        ChatChannelType.GUILD => 2,
        _ => 0,
    };

    public void addChat(ChatVo vo, bool isinit)
    {
        data.addData(vo, isinit);
        foreach (var panel in m_registPanels.ToArray()) panel.addChatInfo(vo);
    }

    /// <summary>Only the servers' copy of the line is shown.</summary>
    public void send_chat_c2s(ChatVo vo)
    {
        const byte plain = 1;
        _ = int.TryParse(LoginData.Instance.serverID, out var server);
        ChatPacket.send_chat_c2s((int)vo.type, server, vo.roleid, vo.content, [""], plain, "");
    }

    /// <summary>What the player has typed, as it may be sent; none when nothing is left of it or a filter holds it back. The player hears of the former.</summary>
    public string? Prepare(string typed)
    {
        var text = StringUtils.StripEmojiSymbols(StringUtils.StripMarks(typed));
        if (text.Length == 0)
        {
            FlyWordManager.Instance.showSystemTips(Text("CHAT_LANGUAGE_PLEASE_INPUT_ROLENAME"));
            return null;
        }
        return onWordFilter(text) ? StringUtils.getArabicSupportStr(text) : null;
    }

    /// <summary>The line may be sent. Filters come with scripts.</summary>
    public bool onWordFilter(string word) => !DebugManager.getInstance().onWordFilter(word) && !ElvaChatManager.onWordFilter(word);

    /// <summary>The panel hears each new line, and the latest ones at once.</summary>
    public void registListener(ChatMiniPanel panel)
    {
        m_registPanels.Add(panel);
        foreach (var line in getLastMainUIData(panel.ChannelType, panel.MaxShowNum)) panel.addChatInfo(line);
    }

    public void unRegistListener(ChatMiniPanel panel) => m_registPanels.Remove(panel);

    public List<ChatVo> getLastMainUIData(ChatChannelType type, int maxShowNum) => data.getLastMainUIData(type, maxShowNum);
    public bool getPrivateHasNotRead() => data.getPrivateHasNotRead();
    public bool TestPrevateIsNew(long privateRoleId) => data.TestPrevateIsNew(privateRoleId);
    public void clearDataByChanel(ChatChannelType type) => data.clearDataByChanel(type);

    /// <summary>Somebody has written, and the player has not looked.</summary>
    public bool HaveNewChatWithId(long roleid) => data.HasNewFrom(roleid);

    public bool HaveNewPrevateChat() => data.HasNewPrivate();

    /// <summary>To be told whenever the player's group is another one.</summary>
    public void updateTeamData()
    {
        if (GroupChallengeManager.Instance.GetGroupId() == 0) clearDataByChanel(ChatChannelType.TEAM);
    }

    public void recv_chat_s2c(chat_s2c msg) => addChat(new ChatVo(msg.info), false);

    public void recv_chat_info_init_s2c(chat_info_init_s2c msg)
    {
        data.initPrivateData(msg.private_list);
        foreach (var info in msg.info_list) addChat(new ChatVo(info), true);
    }

    public void recv_chat_failed_s2c(chat_failed_s2c msg)
    {
        if (msg.errno != ChatDefine.GM_CMD_SUCC) FlyWordManager.Instance.showSystemError(msg.errno, true);
    }

    /// <summary>Nobody asks whether a name exists.</summary>
    public void recv_chat_check_rolename_res_s2c(chat_check_rolename_res_s2c msg) { }
}
