/*
 * Drives a corner notice that shows either an invitation, if the data carries one, or the start of
 * the player's own group. SetData chooses the layout and fills it, and OnUpdate then controls
 * visibility and the countdown. The buttons, a long enough swipe to the left and the end of the
 * time all lead to Close, which hands over to SmallTipsManager. Before that, the answer to an
 * invitation goes to GroupChallengeManager.
 */
namespace Client;

/// <summary>A notice in the corner of the screen, which the player can accept, refuse or swipe away.</summary>
[Template("SmallTips/SmallTips")]
public sealed partial class SmallTipUI : WoxComponent
{
    const float MinSwipeDistance = 20;

    [Node("LeftBottom/pos")] Node m_pos;
    [Node("LeftBottom/pos/bg")] Node m_bg;
    [Node("LeftBottom/pos/title/titleLb")] UILabel m_titleLb;
    [Node("LeftBottom/pos/title/timeLb")] UILabel m_timeLb;
    [Node("LeftBottom/pos/title/helpBtn")] Node m_helpBtn;
    [Node("LeftBottom/pos/action/suretBtn")] Node m_sureBtn;
    [Node("LeftBottom/pos/action/quitBtn")] Node m_quitBtn;
    [Node("LeftBottom/pos/invite")] Node m_invite;
    [Node("LeftBottom/pos/invite/nameLb")] UILabel m_nameLb;
    [Node("LeftBottom/pos/invite/targetbgsp/targetLb")] UILabel m_inviteTargetLb;
    [Node("LeftBottom/pos/invite/foesLb")] UILabel m_inviteFoesLb;
    [Node("LeftBottom/pos/invite/priceLb")] UILabel m_invitePriceLb;
    [Node("LeftBottom/pos/beforegroupstart")] Node m_start;
    [Node("LeftBottom/pos/beforegroupstart/targetbgsp/targetLb")] UILabel m_startTargetLb;
    [Node("LeftBottom/pos/beforegroupstart/typeLb")] UILabel m_typeLb;

    readonly IntervalTimer m_secondTimer = new();
    SmallTipsData? m_data;
    /// <summary>
    /// The resting position, saved in onCreated. MoveTo measures from it, so onCreated has to run
    /// before SetData.
    /// </summary>
    Vector3 startPosition;
    /// <summary>Negative to the left.</summary>
    float swipeDistance;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public SmallTipsData? GetData() => m_data;

    public void SetData(SmallTipsData data)
    {
        m_data = data;
        // Set here as well as in OnUpdate, so that a busy player does not see the invitation flash
        // up for a moment.
        m_pos.Active = IsVisible;
        MoveTo(0);
        (m_invite.Active, m_start.Active) = (data.p_data is not null, data.p_data is null);
        if (data.p_data is { } invite)
        {
            m_titleLb.Text = Text("GROUP_INVITE_TITLE_STR");
            m_nameLb.Text = invite.p_role.rolename;
            m_inviteTargetLb.Text = EntranceText(invite.p_entracne);
            (m_inviteFoesLb.Text, m_invitePriceLb.Text) = (Groups.StrengthText(invite.p_entracne), GroupChallengeManager.PriceText(invite.p_entracne));
        }
        else
        {
            (m_titleLb.Text, m_startTargetLb.Text) = (Text("GROUP_CHALLENGE_START_TITLE_STR"), EntranceText(Groups.GetGroupChallengeEntrance()));
            m_typeLb.Text = Text(Groups.GetIsInGroupTeamMode() ? "GROUP_MODEL_TEAM_STR" : "GROUP_MODEL_MATCH_STR");
        }
        ShowTime();
    }

    /// <summary>Returns a text such as "Undertown: Powder Cellar". The entrance's name alone might mean nothing to an invited player.</summary>
    static string EntranceText(int entrance) => $"{Text("Common_MAOHAO_Str", Text("GROUP_TITLE_STR"))} {Groups.getEntracneStr(entrance)}";

    protected override void onCreated()
    {
        startPosition = m_pos.LocalPosition;
        m_sureBtn.OnClick(OnClickSure);
        m_quitBtn.OnClick(OnClickQuit);
        var drags = DragEventListener.Get(m_bg);
        drags.onDragStart = _ => MoveTo(0);
        drags.onDrag = (_, delta) => MoveTo(swipeDistance + delta.X);
        drags.onDragEnd = _ => OnDragEnd();
        m_helpBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.GROUP_LOG]));
    }

    protected override void OnUpdate()
    {
        if (m_data is null) return;
        m_pos.Active = IsVisible;
        // Counts only the time on screen. The countdown below goes on while the notice is hidden,
        // so an invitation can expire without being seen.
        if (m_pos.Active) m_data.VisibleTime += World.Clock.Delta;
        if (m_secondTimer.Tick(World.Clock.Delta)) ShowTime();
    }

    /// <summary>
    /// Invitations are hidden while the player is busy, for example because the player's own group has set out. The notice that this group is starting
    /// is always visible.
    /// </summary>
    bool IsVisible => m_data?.p_data is null || !IsPlayerBusy;

    /// <summary>
    /// The stage test relies on the order of the enum: all stages after PREPARE count as busy. A
    /// missing head layer or main window does not.
    /// </summary>
    static bool IsPlayerBusy =>
        Groups.GetGroupChallengeStage() > (int)GroupChallengeDefine.Stage.PREPARE
        || !SceneManager.Instance.P_IsInMainCity || PopWindowManager.Instance.IsSceneCovered
        || BuildingCityManager.Instance.GetIsInBuildingEditor() || UIManager.Instance.mainUIHeadLayer is { Active: false }
        || UICenterManager.Instance.p_mainWnd?.ChoiceButtons is { ActiveInHierarchy: true };

    /// <summary>
    /// Needs m_data, so callers set or check it first. It may also close the notice, even straight
    /// from SetData if the time is already over.
    /// </summary>
    void ShowTime()
    {
        m_timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(m_data!.GetLeftTime());
        if (m_data.GetIsOverTime()) Close();
    }

    void OnClickSure()
    {
        if (m_data!.p_data is { } invite) Groups.OnAgreeInvite(invite.p_role.roleid);
        else Groups.OnGoEnterGroupChallenge(false, 0);
        Close();
    }

    void OnClickQuit()
    {
        if (m_data!.p_data is { } invite) Groups.send_group_challenge_refuse_invite_c2s(invite.p_role.roleid);
        // Refusing the start notice sends nothing and only closes it; the player stays in the
        // group.
        Close();
    }

    void OnDragEnd()
    {
        // A swipe to -25 dismisses the notice, while -20 or any move to the right lets it spring
        // back.
        if (-swipeDistance <= MinSwipeDistance)
        {
            MoveTo(0);
            return;
        }
        // Swiping sends a different request from the quit button, which refuses the invitation.
        if (m_data!.p_data is { } invite) Groups.send_group_challenge_delete_invite_float_c2s(invite.p_role.roleid);
        Close();
    }

    /// <summary>
    /// Keeps the raw distance but never shows the notice to the right of its resting place. After a
    /// drag of 30 to the right, the first 30 back to the left do not move it.
    /// </summary>
    void MoveTo(float x)
    {
        swipeDistance = x;
        m_pos.LocalPosition = startPosition with { X = startPosition.X + Math.Min(0, x) };
    }

    static void Close() => SmallTipsManager.Instance.DirectCloseSmallTips(ischangescene: false);
}
