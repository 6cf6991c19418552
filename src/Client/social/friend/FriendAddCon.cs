using static Client.Event;

namespace Client;

/// <summary>Shows suggested friends, and friend requests from other players.</summary>
[Template("Friend/FriendAdditionCon")]
public sealed partial class FriendAddCon : BaseWnd
{
    const int SuggestedTab = 0, RequestsTab = 1, NameLimit = 30;
    /// <summary>The minimum time, in seconds, before the next page of suggested players can be shown.</summary>
    const float animatortime = 1;

    [Node("NodeNode")] Node m_noneNode;
    [Node("BottomNode")] Node m_bottomNode;
    [Node("BottomNode/ReceiveNode")] Node m_receiveNode;
    [Node("BottomNode/ReceiveNode/Label")] UILabel m_friendnameLb;
    [Node("BottomNode/ReceiveNode/RefuseBtn")] Node m_refuseBtn;
    [Node("BottomNode/ReceiveNode/AddBtn")] Node m_addAllBtn;
    [Node("BottomNode/RequestNode")] Node m_RequestNode;
    [Node("BottomNode/RequestNode/InputNode")] UIInput m_ApplyInput;
    [Node("BottomNode/RequestNode/FindBtn")] Node m_findBtn;
    [Node("BottomNode/RequestNode/UpdateBtn")] Node m_updateBtn;
    [Node("ContentNode")] Node m_content;
    [Node("ContentNode/Node")] QorGridList m_grid;
    [Node("Tab")] Node m_tabnode;
    [Node("Tab/1/completeSp")] Node m_tips1;

    WoxIconTab m_tab = null!;
    int m_currentTab;
    /// <summary>Whether the cells are animated the next time the list is filled.</summary>
    bool m_isplay = true;
    /// <summary>How long the current page of suggested players has been shown, in seconds.</summary>
    float time = animatortime;

    static FriendManager Manager => FriendManager.Instance;

    protected override void init()
    {
        (m_ApplyInput.Limit, m_ApplyInput.Placeholder) = (NameLimit, Text("FRINED_SEARCH_STR"));
        m_grid.OnCreateCell += node => node.GetOrAdd<FriendAddCell>().setPlayAnimor(m_isplay);
        m_grid.init();
        m_tab = TabRow.Create(m_tabnode, onSelectTab, null, "FRIEND_ADD_1", "FRIEND_ADD_0");
    }

    protected override void registEvent()
    {
        m_findBtn.OnClick(OnclickFind);
        m_updateBtn.OnClick(OnclickUpdateBtn);
        m_addAllBtn.OnClick(static () => Manager.send_friend_agree_all_c2s());
        m_refuseBtn.OnClick(static () => Manager.send_friend_refuse_all_c2s());
        Subscribe(FRIENDREQUEST, () =>
        {
            if (m_currentTab == SuggestedTab) Show(Manager.getRequestList(out _));
        });
        Subscribe(FRIENFRECEIVE_ADD, () => ShowRequests(isNew: false));
        Subscribe(FRIENFRECEIVE_DELATE, () => ShowRequests(isNew: false));
        Subscribe(FRIEND_SEARCH, found =>
        {
            if (m_currentTab == SuggestedTab) Show(found.Select(static one => new FriendVo(one, FriendVoType.REQUEST)));
        });
        RunNowAndOn(changeFriendNum, FRIEND_ADD, FRIEND_DELETE);
    }

    protected override void initWnd() => setChooseTab(m_currentTab);

    public override void Refresh() => setChooseTab(m_currentTab);

    protected override void OnUpdate() => time += World.Clock.Delta;

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        m_tips1.Active = Manager.TesthaveReceive();
        if (index == RequestsTab)
        {
            ShowRequests(isNew: true);
            return;
        }
        m_noneNode.Active = false;
        m_bottomNode.Active = true;
        m_content.Active = true;
        m_RequestNode.Active = true;
        m_receiveNode.Active = false;
        UpdateRequestData();
    }

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    /// <summary>Shows the suggested players that the user has not seen yet. If too few of them are left, requests new ones instead.</summary>
    void UpdateRequestData()
    {
        var strangers = Manager.getRequestList(out var havedata);
        if (havedata) Show(strangers);
        else Manager.send_friend_query_recommend_c2s();
    }

    /// <param name="isNew">Whether to scroll to the start of the list.</param>
    void ShowRequests(bool isNew)
    {
        var asking = Manager.getReceiveList();
        m_tips1.Active = asking.Count > 0;
        if (m_currentTab != RequestsTab) return;
        m_noneNode.Active = asking.Count == 0;
        m_bottomNode.Active = asking.Count > 0;
        m_content.Active = asking.Count > 0;
        m_RequestNode.Active = false;
        m_receiveNode.Active = true;
        Show(asking, isNew);
    }

    void Show(IEnumerable<FriendVo> captains, bool isNew = true)
    {
        foreach (var cell in m_grid.GetAllCells().OfType<FriendAddCell>()) cell.setPlayAnimor(m_isplay);
        m_grid.SetData([.. captains], 0, isNew, isNew);
        m_isplay = false;
    }

    void changeFriendNum() => m_friendnameLb.Text = Text("FRIEND_NUM_STR", Manager.getFriendNum(FriendType.FRIEND), Manager.getMaxFriend());

    void OnclickFind()
    {
        if (m_ApplyInput.Value.Length == 0)
        {
            Notify("FRINED_SEARCH_STR");
            return;
        }
        Manager.send_friend_search_player_c2s(m_ApplyInput.Value);
        m_ApplyInput.Value = "";
    }

    void OnclickUpdateBtn()
    {
        if (time <= animatortime)
        {
            Notify("COMMON_QUICKLY_STR");
            return;
        }
        time = 0;
        m_isplay = true;
        m_ApplyInput.Value = "";
        Manager.UpdateRequestData();
        UpdateRequestData();
    }
}
