namespace Client;

/// <summary>The chat window, with tabs for system messages, the world and the guild.</summary>
[Template("Mail/SocialWnd")]
public sealed partial class SocialWnd : BaseWnd
{
    [Asset("Chat/NewChatPanel")] Template m_ChatPanelGo;
    [Asset(PathManager.CHAT_CELL_PATH)] Template m_ChatCellGo;

    [Node("Tab")] Node m_tabnode;

    WoxIconTab m_tab = null!;
    NewChatPanel? m_chatPanel;
    int m_currentTab;

    public override void SetFrame(Template frame) => AddFrame(frame, "TALK_TITLE_STR");

    protected override void init()
    {
        m_tab = TabRow.Create(m_tabnode, onSelectTab, ("fenye_anniu1", "fenye_anniu"), "TALK_TAB_0", "TALK_TAB_1", "TALK_TAB_2");
        base.init();
    }

    protected override void initWnd() => setChooseTab(ChatManager.Instance.getIndexWithType(ChatManager.Instance.currentspeakChannel));

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        ChatManager.Instance.currentspeakChannel = ChatManager.Instance.getTypeWithIndex(index);
        m_tab.OnSetSelected(index, true);
        UpdateChatPanel(index);
    }

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    void UpdateChatPanel(int currentTab)
    {
        if (m_chatPanel is null)
        {
            m_chatPanel = m_ChatPanelGo.Create(Node).Add<NewChatPanel>();
            m_chatPanel.SetNode(m_ChatCellGo);
        }
        m_chatPanel.setData([ChatManager.Instance.data, ChatManager.Instance.getTypeWithIndex(currentTab)]);
    }
}
