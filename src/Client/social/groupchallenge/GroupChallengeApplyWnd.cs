/*
 * Lets the player pick several others from a list and invite them all to the group at once.
 * Opening the window requests the list, and the reply arrives as an event that fills the grid or
 * shows the empty notice. The window owns the selection, while the cells only report taps and ask
 * whether their player is selected.
 */
namespace Client;

/// <summary>A list of players whom the leader of a group can invite.</summary>
public sealed partial class GroupChallengeApplyWnd : BaseWnd
{
    [Node("NormalNode")] Node m_normal;
    [Node("NormalNode/Content/Node")] QorGridList m_grid;
    [Node("NormalNode/ApplyBtn")] Node m_applyBtn;
    [Node("NoneGo")] Node m_none;

    readonly List<long> m_chosenRoles = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GROUP_INVITE_TITLE_STR").SiblingIndex = 0;

    /// <summary>
    /// Hidden until the reply arrives, because only then is it known whether there is anybody to
    /// list.
    /// </summary>
    protected override void init() => m_normal.Active = false;

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node =>
        {
            // Contains and OnChoose work on the same list, so every cell shows and changes the
            // window's single selection.
            var cell = node.GetOrAdd<GroupChallengeApplyCell>();
            (cell.IsChosen, cell.Choose) = (m_chosenRoles.Contains, OnChoose);
        };
        m_grid.init();
        m_applyBtn.OnClick(OnClickApply);
        // The subscription comes before the request, so the reply cannot arrive without a
        // listener.
        Subscribe(Event.GROUP_CHALLENGE_APPLY, Show);
        GroupChallengeManager.Instance.send_group_challenge_invite_range_c2s();
    }

    /// <summary>Shows the players who can be invited. Those who are online come first, because their offline time is 0.</summary>
    void Show(gc_invite_range[] range)
    {
        // OrderBy is stable: players with equal values, such as all who are online, keep the order
        // in which they were received.
        gc_invite_range[] list = [.. range.OrderBy(static one => one.offline_timestamp)];
        (m_normal.Active, m_none.Active) = (list.Length > 0, list.Length == 0);
        m_grid.SetData([.. list]);
    }

    void OnChoose(long role)
    {
        // Remove returns false if the role is not in the list, and only then is it added. A first
        // tap therefore selects the player, a second one deselects, and no role is listed twice.
        if (!m_chosenRoles.Remove(role)) m_chosenRoles.Add(role);
    }

    void OnClickApply()
    {
        // Sends all selected roles in one request, then hides the window without waiting for a
        // reply.
        GroupChallengeManager.Instance.send_group_challenge_invite_c2s([.. m_chosenRoles]);
        PopWindowManager.Instance.hide(MyWndname, true);
    }
}

/// <summary>A player who can be invited. A tap selects or deselects the player.</summary>
[Template("GroupChallenge/GroupChallengeApplyCell")]
public sealed partial class GroupChallengeApplyCell : NewQorBaseCell<gc_invite_range>
{
    static readonly Color offlineColor = new(159, 159, 159);

    /// <summary>Whether a player is selected. The window stores the selection, since cells are reused for different players.</summary>
    public Func<long, bool> IsChosen = static _ => false;
    public Action<long> Choose = static _ => { };

    [Node("bg")] Node m_bg;
    [Node("bg/IconNode/Icon")] UISprite m_icon;
    [Node("bg/IconNode/IconBg")] UISprite m_iconBg;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/LevelLb")] UILabel m_levelLb;
    [Node("bg/FriendBtn")] Node m_friend;
    [Node("bg/onlineLb")] UILabel m_onlineLb;
    [Node("bg/ChooseGo")] Node m_choose;

    public override object? GetDataId() => m_data?.role.roleid;

    protected override void registEvent()
    {
        m_bg.GetOrAdd<QorDragScrollView>();
        m_bg.OnClick(() =>
        {
            // Choose changes the selection first, and IsChosen then reads the result. In the
            // reverse order the mark would show the state before the tap.
            Choose(m_data.role.roleid);
            m_choose.Active = IsChosen(m_data.role.roleid);
        });
    }

    protected override void initCell()
    {
        var role = m_data.role;
        (m_nameLb.Text, m_levelLb.Text) = (role.rolename, Text("COMMON_BIG_LEVEL_STR", role.rolelevel));
        RoleUtil.SetPortrait(m_icon, m_iconBg, role);
        (m_friend.Active, m_choose.Active) = (m_data.friend_tag == 1, IsChosen(role.roleid));
        var isOnline = m_data.offline_timestamp == 0;
        m_onlineLb.Text = isOnline ? Text("FRIEND_ONLINE_STR") : ServerDataTimeManager.Instance.getofflineTimeByTimeStamp(m_data.offline_timestamp);
        m_onlineLb.Color = isOnline ? ColorDefine.GREEN : offlineColor;
    }
}
