namespace Client;

public sealed partial class ChatManager : BaseManager<ChatManager>
{
    readonly List<ChatMiniPanel> m_registPanels = [];

    public ChatData data { get; } = new();

    public ChatManager()
    {
        GameInterface.openLink = ChatLinks.Open;
        VoiceChatInput.EnsureCreated();
        regist<GroupChatWnd>(WndNameDefine.GROUP_CHAT_WND);
    }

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

    /// <summary>Sends a chat line to the server. The line only appears in the chat when the server sends it back.</summary>
    public void send_chat_c2s(ChatVo vo)
    {
        const byte plain = 1;
        _ = int.TryParse(LoginData.Instance.serverID, out var server);
        ChatPacket.send_chat_c2s((int)vo.type, server, vo.roleid, vo.content, [""], plain, "");
    }

    /// <summary>
    /// Removes formatting tags and emojis from a text that the player has typed. If nothing is left, shows a hint and returns null. Also returns null
    /// if a filter rejects the text.
    /// </summary>
    public string? Prepare(string typed)
    {
        var text = StringUtils.StripEmojiSymbols(TextRules.StripTags(typed));
        // StripEmojiSymbols does not remove the invisible characters U+FE0F and U+200D, which are part of many emojis.
        if (text.All(static letter => char.IsWhiteSpace(letter) || letter is '\uFE0F' or '\u200D'))
        {
            Notify("CHAT_LANGUAGE_PLEASE_INPUT_ROLENAME");
            return null;
        }
        return onWordFilter(text) ? StringUtils.getArabicSupportStr(text) : null;
    }

    /// <summary>Whether the word filters accept a text. Scripts provide the filters.</summary>
    public bool onWordFilter(string word) => !DebugManager.getInstance().onWordFilter(word) && !ElvaChatManager.onWordFilter(word);

    /// <summary>Registers a panel for new chat lines, and immediately passes it the latest ones.</summary>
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

    public bool HaveNewChatWithId(long roleid) => data.HasNewMessagesFrom(roleid);

    public bool HaveNewPrevateChat() => data.HasNewPrivateMessages();

    /// <summary>Clears the team channel if the player has left the group. Must be called whenever the group changes.</summary>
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

    /// <summary>Ignores the message, since the client never sends the request for it.</summary>
    public void recv_chat_check_rolename_res_s2c(chat_check_rolename_res_s2c msg) { }
}
