/*
 * Lists the entrances from the configuration table and leads the player to the right place after a
 * tap. The window fills the grid with entrance numbers, refreshes the time every second, and
 * updates the dots when invitations or records change. Each cell looks up its own row and decides
 * whether a tap returns to the running group, shows a reason for refusal or opens the entrance's
 * information.
 */
namespace Client;

/// <summary>Shows the entrances of Undertown and the time until it opens or closes. Has buttons for records, invitations and the shop.</summary>
public sealed partial class GroupChallengeEntranceWnd : BaseWnd
{
    [Node("top")] Node m_topform;
    [Node("top/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("contentview/content")] QorGridList m_grid;
    [Node("bottom/recordBtn")] Node m_recordBtn;
    [Node("bottom/recordBtn/tips")] Node m_recordtips;
    [Node("bottom/inviteBtn")] Node m_inviteBtn;
    [Node("bottom/inviteBtn/tips")] Node m_invitetips;
    [Node("bottom/shopBtn")] Node m_shopBtn;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    protected override void init()
    {
        AddTitleBar(m_topform, "GROUP_TITLE_STR", ExplainDefine.ExplainType.GROUP_LOG).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_grid.OnCreateCell += static cell => cell.GetOrAdd<GroupChallengeEntranceCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        m_recordBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_LOG_WND));
        m_inviteBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_INVITED_WND));
        m_shopBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.COMMON_SHOP_WND, [MallType.Group]));
        // All these events lead to one method that recalculates both dots from the current data,
        // so neither their order nor repeats matter.
        Subscribe(ShowDots, Event.GROUP_INVITED_CLOSEALL, Event.GROUP_INVITED_ADD, Event.GROUP_INVITED_DELETE, Event.GROUP_CHALLENGE_REINIT,
            Event.GROUP_RECORD_ADD, Event.GROUP_RECORD_DELETE, Event.GROUP_RECORD_UPDATE, Event.GROUP_LOGRECORDCHANEG);
        EverySecond(ShowTime);
    }

    protected override void initWnd()
    {
        // Rows are sorted by their order column, but only their number is passed on. The cell uses
        // that number both to find the row and as its ID.
        m_grid.SetData([.. group_challenge_entrance_proto.Instance._table.OrderBy(static row => row.order).Select(static row => (object)row.Number)]);
        ShowTime();
        ShowDots();
    }

    protected override void realCloseWndSelfAll() => Groups.BackFromGroupChange();

    void ShowTime()
    {
        // While the activity runs, the text counts down to its end, otherwise to its next opening.
        // The key and the seconds are chosen together so that they cannot disagree.
        var (key, seconds) = Groups.GetIsInActivity() ? ("GROUP_LEFT_TIME_STR", Groups.GetActivityLeftTime()) : ("CHALLENGE_LOOP_OPEN_LEFT_TIME", Groups.GetActivieyOpenLeftTime());
        // The time is coloured before it is inserted into the sentence, and the sentence is then
        // wrapped in its own colour. The time thus keeps its highlight inside the text.
        var time = HtmlUtils.getUIColorText(ServerDataTimeManager.Instance.getHaveDayInfoTime(seconds), ColorDefine.FinishConditionHTMLColor);
        m_lefttimeLb.Text = HtmlUtils.getUIColorText(Text(key, time), ColorDefine.NEW_WHITE_HTML);
    }

    /// <summary>
    /// One pending invitation is enough for the first dot. The second depends on whether a record
    /// still has a reward to collect.
    /// </summary>
    void ShowDots() => (m_invitetips.Active, m_recordtips.Active) = (Groups.GetInviteList().Count > 0, Groups.haveLogReward());
}

/// <summary>An entrance to Undertown. If the entrance is locked, a tap shows how far the story must progress to unlock it.</summary>
[Template("GroupChallenge/GroupChallengeEntranceCell")]
public sealed partial class GroupChallengeEntranceCell : NewQorBaseCell<int>
{
    [Node("iconsp")] UISprite m_iconSp;
    [Node("iconsp/namebgsp/nameLb")] UILabel m_nameLb;
    [Node("iconsp/locknode")] Node m_lockform;

    public override object GetDataId() => m_data;

    protected override void registEvent()
    {
        m_iconSp.Node.GetOrAdd<QorDragScrollView>();
        m_iconSp.Node.OnClick(OnClickCell);
    }

    protected override void initCell()
    {
        // If the table has no row with this number, the cell is left as it is.
        if (group_challenge_entrance_proto.Instance.FindById(m_data) is not { } row) return;
        (m_iconSp.SpriteName, m_nameLb.Text) = (row.icon, Text(row.name));
        m_lockform.Active = GroupChallengeManager.Instance.GetIsLocked(m_data);
    }

    void OnClickCell()
    {
        var groups = GroupChallengeManager.Instance;
        // The order of these checks matters. The entrance of the player's own group comes first,
        // so the player can return to it even after the activity has ended. For other entrances, a
        // closed activity is reported before a lock, and only an open, unlocked entrance leads to
        // the information window.
        if (groups.GetIsInGroupChallenge() && groups.GetGroupChallengeEntrance() == m_data) groups.OnGoEnterGroupChallenge(false, 0);
        else if (!groups.GetIsInActivity()) Notify("COMMON_ACTIVITY_UNOPEN_TIP");
        else if (groups.GetIsLocked(m_data))
            Notify("GROUP_AREA_LOCK_TIP_STR", group_challenge_entrance_proto.Instance.FindById(m_data)!.need_steptask);
        else PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_INFO_WND, [m_data]);
    }
}
