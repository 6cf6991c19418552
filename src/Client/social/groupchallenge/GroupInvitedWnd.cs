/*
 * Lists the invitations the player has received, lets the player accept or refuse them, and
 * switches automatic refusal on and off. GroupInvitedWnd rebuilds the whole grid when an
 * invitation comes or goes, while a GroupInvitedCell redraws itself when its own invitation is
 * updated. The cell also counts down once a second and disables its buttons when the invitation
 * expires. Answers go to GroupChallengeManager, whose events then bring the list up to date.
 */
namespace Client;

public sealed partial class GroupInvitedWnd : BaseWnd
{
    [Node("Bottom/RejectBtn")] Node m_rejectBtn;
    [Node("Bottom/ShowTips/bg")] Node m_optionBtn;
    [Node("Bottom/ShowTips/bg/icon")] Node m_optionIcon;
    [Node("Content")] Node m_content;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("NoneNode")] Node m_none;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "GROUP_INVITE_BTN_STR").SiblingIndex = 0;

    protected override void registEvent()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GroupInvitedCell>();
        m_grid.init();
        m_rejectBtn.OnClick(static () => Groups.send_group_challenge_refuse_all_invite_c2s());
        m_optionBtn.OnClick(OnClickOption);
        Subscribe(ShowList, Event.GROUP_INVITED_CLOSEALL, Event.GROUP_INVITED_ADD, Event.GROUP_INVITED_DELETE, Event.GROUP_CHALLENGE_REINIT);
    }

    protected override void initWnd()
    {
        ShowList();
        m_optionIcon.Active = Groups.InviteType;
    }

    void ShowList()
    {
        var invites = Groups.GetInviteList();
        // Newest first, because the operands are swapped: timestamps 5, 9 and 7 come out as 9, 7,
        // 5.
        invites.Sort(static (one, other) => other.p_timestamp.CompareTo(one.p_timestamp));
        (m_none.Active, m_content.Active) = (invites.Count == 0, invites.Count > 0);
        m_grid.SetData([.. invites]);
    }

    void OnClickOption()
    {
        // The flag is flipped before it is read, so the request and the icon both follow the new
        // value. True means that invitations are refused automatically.
        Groups.InviteType = !Groups.InviteType;
        if (Groups.InviteType) Groups.send_group_challenge_auto_refuse_all_invite_c2s();
        else Groups.send_group_challenge_cancel_auto_refuse_all_invite_c2s();
        m_optionIcon.Active = Groups.InviteType;
    }
}

[Template("GroupChallenge/GroupInvitedCell")]
public sealed partial class GroupInvitedCell : NewQorBaseCell<GCInviteVo>
{
    [Node("bg")] Node m_bg;
    [Node("bg/bgline/titleLb")] UILabel m_titleLb;
    [Node("bg/bgline/foesLb")] UILabel m_foesLb;
    [Node("bg/bgline/timeLb")] UILabel m_timeLb;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/levelBg/Label")] UILabel m_levelLb;
    [Node("bg/IconNode")] Node m_portrait;
    [Node("bg/IconNode/Icon")] UISprite m_icon;
    [Node("bg/IconNode/IconBg")] UISprite m_iconBg;
    [Node("bg/AcceptBtn")] UISprite m_acceptBtn;
    [Node("bg/DestroyBtn")] UISprite m_destroyBtn;

    /// <summary>
    /// Starts as true to keep the one-second callback away from m_data until initCell has run.
    /// After expiry it stops the callback from redrawing a text that no longer changes.
    /// </summary>
    bool m_istimeout = true;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public override object? GetDataId() => m_data?.p_role.roleid;

    protected override void registEvent()
    {
        m_bg.GetOrAdd<QorDragScrollView>();
        m_portrait.OnClick(() => RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.p_role.roleid));
        m_acceptBtn.Node.OnClick(() => Answer(Groups.OnAgreeInvite));
        m_destroyBtn.Node.OnClick(() => Answer(Groups.send_group_challenge_refuse_invite_c2s));
        Subscribe(Event.GROUP_INVITED_UPDATE, role =>
        {
            // The event reaches all cells, so each compares the role with its own inviter. A cell
            // without data compares null and ignores it.
            if (role == m_data?.p_role.roleid) initCell();
        });
        EverySecond(() =>
        {
            if (!m_istimeout) ShowTime();
        });
    }

    protected override void initCell()
    {
        var role = m_data.p_role;
        m_titleLb.Text = Groups.getEntracneStr(m_data.p_entracne);
        m_nameLb.Text = role.rolename;
        m_levelLb.Text = Text("CIRCUIT_LEVEL_STR", role.rolelevel);
        m_foesLb.Text = Groups.StrengthText(m_data.p_entracne);
        RoleUtil.SetPortrait(m_icon, m_iconBg, role);
        // Cleared because the cell may have shown an expired invitation before. ShowTime sets the
        // real value straight away.
        m_istimeout = false;
        ShowTime();
    }

    /// <summary>
    /// Gets the remaining time and the expiry flag from one call, so the text and the buttons
    /// cannot disagree. Expired buttons turn grey and also lose their hit box, since the colour
    /// alone would not stop clicks.
    /// </summary>
    void ShowTime()
    {
        var left = m_data.getLeftTime(out m_istimeout);
        m_timeLb.Text = m_istimeout ? Text("RECRUIT_LOST_STR") : left;
        foreach (var button in (UISprite[])[m_acceptBtn, m_destroyBtn])
        {
            button.Color = m_istimeout ? ColorDefine.SYSTEM_GRAY : ColorDefine.WHITE;
            button.Node.Get<HitBox>()!.Enabled = !m_istimeout;
        }
    }

    void Answer(Action<long> answer)
    {
        // Checks the time again, because the buttons are refreshed only once a second and may
        // still be enabled just after the invitation has expired.
        if (m_data.GetLeftTime() < 1) Notify("GROUP_INVITELOST_STR");
        else answer(m_data.p_role.roleid);
    }
}
