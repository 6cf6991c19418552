/*
 * Draws one place in the group's preparation window: a member with their heroes, a button to
 * invite someone, or a text while the server looks for players. SetBaseRoleCell has to run before
 * the first member is shown, because it creates the role cell and the hero cells that the later
 * updates fill. New data redraws the whole place, while OnMemberUpdate and OnMemberUpdateReady
 * refresh only the heroes or the ready mark. A click on a hero travels from the hero cell through
 * this cell, which checks whether it is allowed, to the callback of the owner.
 */
namespace Client;

/// <param name="p_memberdata">The member in this slot of the group. Null while the slot is free.</param>
public sealed record GroupChallengePrepareCellData(GCGroupMemberVo? p_memberdata);

/// <param name="p_herodata">The hero in this slot. Null while the slot is free.</param>
public sealed record GroupChallengePrepareHeroCellData(display_hero? p_herodata);

[Template("GroupChallenge/GroupMemberPlace")]
public sealed partial class GroupChallengePrepareCell : NewQorBaseCell<GroupChallengePrepareCellData>
{
    const int HeroWidth = 144, Dots = 3;
    const float DotTime = 0.6f;

    public Action<BaseData>? p_OnChooseHeroCell;

    [Node("bgsp")] UISprite m_bgSp;
    [Node("infonode")] Node m_infoform;
    [Node("infonode/rolepos")] Node m_rolepos;
    [Node("infonode/rolepos/readynode")] Node m_readyform;
    [Node("infonode/kickBtn")] Node m_kickBtn;
    [Node("infonode/rolenameLb")] UILabel m_rolenameLb;
    [Node("infonode/rolelevelLb")] UILabel m_rolelevelLb;
    [Node("infonode/heropos")] Node m_heropos;
    [Node("infonode/heropos/heroCell")] Node m_heroCellGo;
    [Node("addnode")] Node m_addform;
    [Node("matchnode")] Node m_matchform;
    [Node("matchnode/matchLb")] UILabel m_matchLb;

    /// <summary>
    /// Filled once by SetBaseRoleCell. The position in this list equals the position in the
    /// member's p_heros.
    /// </summary>
    readonly List<GroupChallengePrepareHeroCell> m_heroCells = [];
    BaseRoleCell m_roleCell = null!;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public GCGroupMemberVo? Member => m_data?.p_memberdata;

    public bool GetIsHadMemberData() => Member is not null;

    public void SetBaseRoleCell(Template role, Template hero)
    {
        m_roleCell = role.Create(m_rolepos).Add<BaseRoleCell>();
        m_roleCell.SetTouchEnable(false);
        // This node serves only as the pattern for the clones. They are copied from it while it is
        // hidden, so each has to be switched on below.
        m_heroCellGo.Active = false;
        for (var index = 0; index < GroupChallengePrepareWnd.MaxHeroes; index++)
        {
            var cell = m_heroCellGo.Clone(m_heropos).GetOrAdd<GroupChallengePrepareHeroCell>();
            // Places the cells side by side at x = 0, 144, 288 and so on.
            cell.Node.LocalPosition = new Vector3(HeroWidth * index, 0, 0);
            cell.Node.Active = true;
            cell.p_onChooseCell = OnChooseHeroData;
            cell.SetBaseHeroCell(hero);
            m_heroCells.Add(cell);
        }
    }

    public void OnMemberUpdateReady()
    {
        // Leaves the mark alone for a free place, where InitUI hides the whole info node anyway.
        if (Member is { } member) m_readyform.Active = member.GetIsReady();
    }

    public void OnMemberUpdate()
    {
        // Goes through the cells and not the heroes, so that leftover cells are emptied: with two
        // heroes, the third cell gets null.
        foreach (var (index, cell) in m_heroCells.Index()) cell.SetData(new GroupChallengePrepareHeroCellData(Member?.p_heros.ElementAtOrDefault(index)));
    }

    /// <summary>
    /// Marks the member's hero that is the same character as the given hero. Does nothing if the member has not brought this character.
    /// </summary>
    public void ShowSameTip(BaseData hero)
    {
        if (Member is not null) m_heroCells.Find(cell => cell.Proto == hero.getValueInt32(ATTR_PROTOID))?.ShowSameTip();
    }

    protected override void registEvent()
    {
        var dots = m_matchLb.Node.Add<LabelEllipsisTween>();
        dots.SetLable(m_matchLb);
        dots.PlayForwad(Text("GROUP_PREPARE_AUTO_STR"), Dots, DotTime);
        m_kickBtn.OnClick(OnClickKickOut);
        // The background covers occupied places too, so OnClickAdd has to check whether this one
        // is free.
        m_bgSp.Node.OnClick(OnClickAdd);
    }

    protected override void initCell() => InitUI();

    void InitUI()
    {
        // A member shows the info node. A free place shows the invite button to the leader of a
        // team, nothing to the team's other members, and the matching text outside team mode.
        var (isTeam, isLeader) = (Groups.GetIsInGroupTeamMode(), Groups.GetIsLeaderInGroupTeam());
        m_infoform.Active = Member is not null;
        m_addform.Active = Member is null && isTeam && isLeader;
        m_matchform.Active = Member is null && !isTeam;
        var isSelf = Member?.GetIsSelf() == true;
        m_bgSp.SpriteName = isSelf ? "jiugongge_duiwudikuang" : "jiugongge_duiwudikuang2";
        // Stops only after the nodes and the background are set, so a place that has just become
        // free loses its old look.
        if (Member is not { } member) return;
        m_roleCell.SetData(new BaseData(member.p_role));
        m_kickBtn.Active = isTeam && isLeader && !isSelf;
        (m_rolenameLb.Text, m_rolelevelLb.Text) = (member.p_role.rolename, Text("COMMON_LEVEL_DIAN_NUM_LB", member.p_role.rolelevel));
        m_rolenameLb.Color = m_rolelevelLb.Color = isSelf ? ColorDefine.NORMALORANGE : ColorDefine.NORMALWHITE;
        OnMemberUpdateReady();
        OnMemberUpdate();
    }

    void OnChooseHeroData(BaseData hero)
    {
        // Clicks on other members' heroes do nothing, and neither do clicks while the window does
        // not allow a choice.
        if (Member?.GetIsSelf() == true && GroupChallengePrepareWnd.CanChoose) p_OnChooseHeroCell?.Invoke(hero);
    }

    void OnClickKickOut()
    {
        // The member is captured before the question appears. If the place changes hands while the
        // dialog is open, the kick still goes to the player it asked about.
        if (Member is { } member)
            DialogManager.Instance.AskBeforeLoss(Text("GROUP_KICK_TIP_STR"), () => Groups.send_group_challenge_kick_c2s(member.p_role.roleid));
    }

    void OnClickAdd()
    {
        // Outside team mode the server fills the free places, so a click does nothing.
        if (Member is not null || !Groups.GetIsInGroupTeamMode()) return;
        if (Groups.GetIsLeaderInGroupTeam()) PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_APPLY_WND);
        else Notify("GROUP_ONLY_LEADER_CAN_INVITE_STR");
    }
}

[Template("GroupChallenge/GroupHeroPlace")]
public sealed partial class GroupChallengePrepareHeroCell : NewQorBaseCell<GroupChallengePrepareHeroCellData>
{
    const float TipTime = 2;

    public Action<BaseData>? p_onChooseCell;

    [Node("heropos")] Node m_heropos;
    [Node("empty")] Node m_empty;
    [Node("tipnode")] Node m_tipform;

    BaseHeroCell m_heroCell = null!;
    float m_showeffecttime;

    /// <summary>
    /// Gives 0 for an empty place, so the search in ShowSameTip needs no null checks.
    /// </summary>
    public int Proto => m_data?.p_herodata?.protoid ?? 0;

    public void SetBaseHeroCell(Template hero)
    {
        m_heroCell = hero.Create(m_heropos).Add<BaseHeroCell>();
        // Looks up p_onChooseCell at the time of the click, so the callback may also be set after
        // this call.
        m_heroCell.OnChooseCellFunc = chosen => p_onChooseCell?.Invoke(chosen);
    }

    protected override void initCell()
    {
        (m_heropos.Active, m_empty.Active) = (m_data.p_herodata is not null, m_data.p_herodata is null);
        if (m_data.p_herodata is { } hero) m_heroCell.SetData(new BaseData(hero, null));
    }

    /// <summary>
    /// Restarts the time as well, so a tip that is repeated after 1.5 stays for the full TipTime
    /// again.
    /// </summary>
    public void ShowSameTip() => (m_tipform.Active, m_showeffecttime) = (true, 0);

    protected override void OnUpdate()
    {
        if (!m_tipform.Active) return;
        m_showeffecttime += World.Clock.Delta;
        if (m_showeffecttime > TipTime) m_tipform.Active = false;
    }
}
