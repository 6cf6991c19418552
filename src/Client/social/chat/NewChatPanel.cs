namespace Client;

[Template("Chat/NewChatPanel")]
public sealed partial class NewChatPanel : BaseWnd
{
    const float ScrollToEndSeconds = 0.2f;

    /// <summary>The maximum width of a chat line, in pixels.</summary>
    public int p_maxwidth = 610;

    [Argument] ChatData m_data;
    /// <summary>The channel that the panel shows. Stored here, because other chat views change ChatManager's current channel.</summary>
    [Argument] ChatChannelType channel;

    [Node("contentview/contentgrid")] QorGridList m_contentgrid;
    [Node("contentview/ToEndBtn")] Node ToEndBtn;
    [Node("contentview/ToEndBtn/Label")] UILabel toEndLb;
    [Node] Node InputNode;
    [Node] Node NoneGo;
    [Node] Node SysTemNode;
    [Node("SysTemNode/DesLb")] UILabel desLb;

    Func<ChatVo, bool>? TestNewChat;
    Template m_chatCellGo = null!;
    /// <summary>The number of new lines that have arrived while the player was reading older ones.</summary>
    int m_addnum;

    /// <summary>Sets the template for chat lines. Must be called before the first <see cref="BaseWnd.setData"/>.</summary>
    public void SetNode(Template cell) => m_chatCellGo = cell;

    /// <summary>
    /// Sets the function that returns whether the player can already see a line that has just arrived. Must be called before the first
    /// <see cref="BaseWnd.setData"/>.
    /// </summary>
    public void setChatTestFunc(Func<ChatVo, bool> test) => TestNewChat = test;

    protected override void OnArguments() => ChatManager.Instance.currrentshowChannel = channel;

    protected override void init()
    {
        m_contentgrid.cellTemplateObj = CreateHiddenCell(m_chatCellGo);
        m_contentgrid.OnCreateCell += node => node.GetOrAdd<NewChatCell>().p_maxwidth = p_maxwidth;
        m_contentgrid.OnPosChangeEndCall += DragItemHandle;
        m_contentgrid.init();
        InputNode.Add<ChatInputRow>().init(static text => ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatManager.Instance.currentspeakChannel, content = text }));
        m_data.onAdded += onAdded;
        m_data.onChatTest += TestNewChat;
        AtEnd(() =>
        {
            m_data.onAdded -= onAdded;
            m_data.onChatTest -= TestNewChat;
        });
    }

    protected override void registEvent() => ToEndBtn.OnClick(() => m_contentgrid.TweentoEnd(ScrollToEndSeconds));

    protected override void initWnd()
    {
        var reason = channel switch
        {
            ChatChannelType.SYSTEM => "TALK_SYSTEMDES_STR",
            ChatChannelType.GUILD when !GuildManager.Instance.isHaveGuild() => "GUILD_JOINONCE_STR",
            _ => "",
        };
        desLb.Text = Text(reason);
        (SysTemNode.Active, InputNode.Active) = (reason.Length > 0, reason.Length == 0);
        DragItemHandle();
        updateUI();
    }

    public void updateUI()
    {
        ChatVo[] lines = [.. m_data.getChatData(channel).TakeLast(ChatDefine.MAX_SHOW_NUM)];
        NoneGo.Active = lines.Length == 0;
        m_contentgrid.SetData(lines, 0, false, true);
        if (lines.Length > 0) m_contentgrid.DirectTweentoEnd();
        else DragItemHandle();
    }

    void onAdded(ChatVo line)
    {
        if (line.type != channel) return;
        NoneGo.Active = false;
        if (m_contentgrid.getCellsNum() >= ChatDefine.MAX_SHOW_NUM) m_contentgrid.RemoveChildCellByIndex(0);
        var isAtEnd = m_contentgrid.GetIsMoveToEnd;
        m_contentgrid.AddData(line, isfollow: false);
        if (isAtEnd || MainCharManager.Instance.getIsSelf(line.roleid))
        {
            m_contentgrid.DirectTweentoEnd();
            DragItemHandle();
            return;
        }
        toEndLb.Text = Text("TALK_NEW_STR", ++m_addnum);
        ToEndBtn.Active = true;
    }

    /// <summary>Hides the "new lines" button once the player has scrolled to the end of the list.</summary>
    void DragItemHandle()
    {
        if (m_contentgrid.getIsHaveDatas() && !m_contentgrid.GetIsMoveToEnd) return;
        m_addnum = 0;
        ToEndBtn.Active = false;
    }
}
