namespace Client;

/// <summary>The chat of the group with which the player explores Undertown.</summary>
[Template("GroupChallenge/GroupChatWnd")]
public sealed partial class GroupChatWnd : BaseWnd
{
    const ChatChannelType m_chattype = ChatChannelType.TEAM;
    const int LineWidth = 766;

    [Asset(PathManager.CHAT_CELL_PATH)] Template m_ChatCellGo;
    [Node("Panel")] Node panel;

    NewChatPanel m_chatPanel = null!;

    public override void SetFrame(Template frame) => AddFrame(frame, "TEAM_CHAT_STR");

    protected override void OnArguments() => ChatManager.Instance.currentspeakChannel = m_chattype;

    protected override void init()
    {
        m_chatPanel = panel.Add<NewChatPanel>();
        m_chatPanel.p_maxwidth = LineWidth;
        m_chatPanel.setChatTestFunc(ChatTest);
    }

    protected override void onInitLoadCompleted() => m_chatPanel.SetNode(m_ChatCellGo);

    protected override void initWnd() => m_chatPanel.setData([ChatManager.Instance.data, m_chattype]);

    /// <summary>Whether this window shows a new chat line. If so, the line does not count as unread.</summary>
    public bool ChatTest(ChatVo? chat) => chat?.type == m_chattype;
}
