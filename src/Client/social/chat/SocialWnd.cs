namespace Client;

/// <summary>The chat window, with tabs for system messages, the world and the guild.</summary>
[Template("Mail/SocialWnd")]
public sealed partial class SocialWnd : BaseWnd
{
    const string Chosen = "fenye_anniu1", Others = "fenye_anniu";

    [Asset("Chat/NewChatPanel")] Template m_ChatPanelGo;
    [Asset(PathManager.CHAT_CELL_PATH)] Template m_ChatCellGo;

    [Node("Tab")] Node m_tabnode;
    [Node("Tab/{0..2}")] Node[] tabs;

    WoxIconTab m_tab = null!;
    NewChatPanel? m_chatPanel;
    int m_currentTab;

    public override void SetFrame(Template frame) => AddFrame(frame, "TALK_TITLE_STR");

    protected override void init()
    {
        m_tab = m_tabnode.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        foreach (var (i, tab) in tabs.Index())
        {
            var label = tab.Child("Label").Get<UILabel>()!;
            label.Text = Text($"TALK_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(tab) { p_titleLb = label, p_tabsp = [tab.Get<UISprite>()!], p_chosestr = [Chosen], p_unchosestr = [Others] }));
        }
        m_tab.OnTabChange += onSelectTab;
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
