/*
 * Fills the tabs of recent contacts and of grouped friends and ignored players, and keeps one
 * player selected. After init has built the lists, tabs and right panel, initWnd opens a tab
 * through setChooseTab, which resets the selection and calls Refresh. Refresh reads the current
 * data from FriendManager. Tab changes, clicks, additions and deletions end in ShowChoice, which
 * highlights m_chooseFriend and passes it to FriendInfoRightCon.
 */
using static Client.Event;

namespace Client;

/// <summary>The list in which a player was selected.</summary>
public enum FriendInfoType { RECENTLY = 0, FRIEND = 1, BLACK = 2 }

/// <summary>Shows the lists of recent conversations, friends and ignored players. The selected player is shown next to them.</summary>
[Template("Friend/FriendInfoCon")]
public sealed partial class FriendInfoCon : BaseWnd
{
    /// <summary>
    /// These numbers index both the tabs and the dots, so they must match the order of the titles
    /// passed to TabRow.Create.
    /// </summary>
    const int Recent = 0, Friends = 1;

    /// <summary>
    /// The player to open the window with, or 0 for none. onSelectTab clears it, so a later return
    /// to the recent tab selects the first contact.
    /// </summary>
    [Argument] long m_friendid;

    [Node("Content/Node")] QorGridList m_grid;
    [Node("Content/recontlyNode")] QorGridList m_recentgrid;
    [Node("Content/InfoCell")] Node m_infoCell;
    [Node] Node BottomNode;
    [Node("BottomNode/Label")] UILabel m_numLb;
    [Node("BottomNode/gatherGo/Sprite")] UISprite m_gatherSp;
    [Node("Tab")] Node m_tabnode;
    [Node("Tab/{0,1}/completeSp")] Node[] dots;
    [Node] Node RightNode;

    WoxIconTab m_tab = null!;
    FriendInfoRightCon m_rightCon = null!;
    FriendVo? m_chooseFriend;
    List<FriendInfoData> m_Friendlist = [];
    int m_currentTab;

    static FriendManager Manager => FriendManager.Instance;

    protected override void OnArguments()
    {
        if (m_friendid != 0) m_currentTab = Recent;
    }

    protected override void init()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<FriendTitleCell>().Prepare(m_grid, m_infoCell, ClickCell);
        m_grid.init();
        m_recentgrid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<FriendinfoCell>();
            cell.setIsrecentLy(true);
            cell.setClickFunc(ClickCell);
        };
        m_recentgrid.init();
        m_tab = TabRow.Create(m_tabnode, onSelectTab, null, "FRIEND_RECENTLY_STR", "FRIEND_TITLE_0");
        m_rightCon = RightNode.Add<FriendInfoRightCon>();
    }

    protected override void registEvent()
    {
        m_gatherSp.Node.OnClick(ClickGather);
        Subscribe(Refresh, FRIEND_ADD);
        Subscribe(FRIEND_DELETE, DeleteFriend);
        Subscribe(UpdateGather, FRIEND_UPDATE, CHAT_NEW, CHAT_OLD);
    }

    protected override void initWnd() => setChooseTab(m_currentTab);

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        m_recentgrid.showOrHide(index == Recent);
        m_grid.showOrHide(index != Recent);
        BottomNode.Active = index != Recent;
        (m_chooseFriend, m_Friendlist) = (null, []);
        if (index == Recent)
        {
            var recent = Manager.getRecentlyData();
            // Without a requested player, this takes the first contact in sorted order. A
            // requested player who is not a recent contact gives null, so nobody is selected.
            m_chooseFriend = m_friendid == 0 ? recent.FirstOrDefault() : recent.Find(friend => friend.p_roleid == m_friendid);
        }
        Refresh();
    }

    /// <summary>
    /// Updates the lists. Keeps the selected player, if the list still contains this player. Also keeps groups expanded or collapsed.
    /// </summary>
    public override void Refresh()
    {
        var (chosen, shown) = (m_chooseFriend, m_Friendlist);
        if (m_currentTab == Recent) m_recentgrid.SetData([.. Manager.getRecentlyData()], 0, false, false);
        else
        {
            m_Friendlist = Manager.getFriendList();
            // getFriendList builds new groups on each call, so the expanded state is copied from
            // the group with the same p_index. Once setChooseTab has emptied m_Friendlist nothing
            // matches, and the defaults apply: friends expanded, ignored players collapsed.
            foreach (var group in m_Friendlist) group.p_isOpen = shown.Find(before => before.p_index == group.p_index)?.p_isOpen ?? group.p_isOpen;
            m_grid.SetData([.. m_Friendlist], 0, false, false);
        }
        // A full reload replaces the FriendVo objects, so the old reference may be outdated. The
        // type is needed too, because a player can be both friend and recent contact.
        m_chooseFriend = chosen is null ? null : Manager.getFriendDataById(chosen.p_type, chosen.p_roleid);
        UpdateGather();
        ShowChoice();
    }

    void onSelectTab(int index)
    {
        if (index == m_currentTab) return;
        m_friendid = 0;
        setChooseTab(index);
    }

    void ClickCell(FriendVo friend)
    {
        m_chooseFriend = friend;
        ShowChoice();
    }

    void ShowChoice()
    {
        foreach (var cell in m_recentgrid.GetAllCells().OfType<FriendinfoCell>()) cell.ChooseItem(m_chooseFriend);
        foreach (var group in m_grid.GetAllCells().OfType<FriendTitleCell>()) group.UpdateChoose(m_chooseFriend);
        var isIgnored = m_chooseFriend?.p_type == FriendType.BLACKLIST;
        m_numLb.Text = isIgnored
            ? Text("FRIEND_BLACK_NUM", Manager.getFriendNum(FriendType.BLACKLIST), Manager.getMaxBlack())
            : Text("FRIEND_NUM_STR", Manager.getFriendNum(FriendType.FRIEND), Manager.getMaxFriend());
        // The values follow the order of the [Argument] fields in FriendInfoRightCon. An ignored
        // player is also passed with FRIEND, and the panel recognises this case by p_type.
        m_rightCon.setData([m_chooseFriend, m_currentTab == Recent ? FriendInfoType.RECENTLY : FriendInfoType.FRIEND]);
    }

    void DeleteFriend(long roleid, byte type)
    {
        if (m_chooseFriend?.p_roleid == roleid && (int)m_chooseFriend.p_type == type) m_chooseFriend = null;
        Refresh();
    }

    void UpdateGather()
    {
        dots[Friends].Active = Manager.HaveNewGift() || Manager.getFriendWithType(FriendType.FRIEND).Exists(HasWritten);
        dots[Recent].Active = Manager.getRecentlyData().Exists(HasWritten);
        // The button counts gifts from all listed players, but the dot above only those from
        // friends, so the button can be lit without the dot.
        m_gatherSp.Color = Manager.GiftNotReceive() ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
    }

    static bool HasWritten(FriendVo friend) => ChatManager.Instance.HaveNewChatWithId(friend.p_roleid);

    void ClickGather()
    {
        if (Manager.GiftNotReceive()) Manager.send_friend_recv_all_gift_c2s();
        else Notify("FRIEND_GIFTALL_STR");
    }
}
