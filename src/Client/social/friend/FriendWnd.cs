using static Client.Event;

namespace Client;

/// <summary>
/// The friends window, with panels for conversations, new friends and invitation codes. Each panel is created when its tab is first selected.
/// </summary>
public sealed partial class FriendWnd : BaseWnd
{
    const int Friends = 0, Add = 1, Codes = 2;
    /// <summary>The row of friend_common_proto that controls invitation codes. They are enabled if its value is 1.</summary>
    const string CodesEnabledKey = "6";

    [Argument] int m_currentTab;
    /// <summary>The player whose conversation opens along with the window. 0 for none.</summary>
    [Argument] long m_friendid = 0;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template m_tabGo;
    [Asset("Friend/InvitationPanel")] Template codesTemplate;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node] Node CentreNode;
    [Node("CentreNode/FriendNode")] Node m_infoConGo;
    [Node("CentreNode/AdditionNode")] Node m_addConGo;

    BaseIconTab m_iconTab = null!;
    FriendInfoCon? m_infoCon;
    FriendAddCon? m_addCon;
    InvitationPanel? m_invitationPanel;

    protected override void init() => AddTitleBar(titlePlace, "FRIEND_TITLE_0").setResType(ResourceTypeDefine.FRIEND_POINT);

    protected override void onInitLoadCompleted()
    {
        (string, string)[] tabs = [("FRIEND_TITLE_0", "yeqian_icon_haoyou"), ("FRIEND_TITLE_1", "yeqian_icon_tianjia"), ("FRIEND_TITLE_2", "yeqian_icon_duihuan")];
        m_iconTab = BaseIconTab.Create(m_tabGo, Node, setChooseTab, friend_common_proto.Instance.Find(CodesEnabledKey)?.value == 1 ? tabs : tabs[..Codes]);
    }

    protected override void registEvent()
    {
        Subscribe(UpdateFriendTips, FRIENFRECEIVE_ADD, FRIENFRECEIVE_DELATE, FRIEND_UPDATE, FRIEND_ADD, FRIEND_DELETE, CHAT_NEW, CHAT_OLD);
        Subscribe(UpdateChatTips, CHAT_NEW, CHAT_OLD);
    }

    protected override void initWnd()
    {
        // Passes the requested conversation to the panel if it already exists, since it may still show a different player.
        if (m_friendid != 0) m_infoCon?.setData([m_friendid]);
        m_iconTab.UpdateTab(m_currentTab);
        UpdateFriendTips();
        UpdateChatTips();
    }

    public override void Refresh()
    {
        m_infoCon?.Refresh();
        m_addCon?.Refresh();
        UpdateFriendTips();
    }

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        if (index is < Friends or > Codes) return;
        (m_infoConGo.Active, m_addConGo.Active) = (index == Friends, index == Add);
        m_invitationPanel?.Node.Active = index == Codes;
        if (index == Friends && m_infoCon is null)
        {
            m_infoCon = m_infoConGo.Add<FriendInfoCon>();
            m_infoCon.setData([m_friendid]);
        }
        if (index == Add && m_addCon is null)
        {
            m_addCon = m_addConGo.Add<FriendAddCon>();
            m_addCon.setData([]);
        }
        if (index == Codes && m_invitationPanel is null)
        {
            m_invitationPanel = codesTemplate.Create(CentreNode).Add<InvitationPanel>();
            m_invitationPanel.setData([]);
        }
    }

    void UpdateFriendTips()
    {
        m_iconTab.UpdateTips(Add, FriendManager.Instance.TesthaveReceive());
        m_iconTab.UpdateTips(Friends, FriendManager.Instance.HaveNewGift() || ChatManager.Instance.HaveNewPrevateChat());
    }

    /// <summary>Called when the window opens, and when messages have arrived or were read. Empty, so that scripts can add to it.</summary>
    void UpdateChatTips() { }
}
