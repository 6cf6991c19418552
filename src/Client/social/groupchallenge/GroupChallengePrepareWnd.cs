/*
 * Runs the screen on which a group gathers and picks heroes before its challenge begins.
 * registEvent builds the member cells and the hero chooser, and initWnd then fills them from
 * GroupChallengeManager, which holds the group's state. Clicks on heroes and on the ready button
 * only send requests; cells, chosen heroes and labels change when the matching group event
 * arrives. OnUpdate refreshes the countdowns once a second and keeps the heartbeat going. Once the
 * stage is CHALLENGE, OpenChallengeIfStarted swaps this window for the next one.
 */
using static Shared.GroupChallengeDefine;

namespace Client;

/// <summary>Prepares a group for Undertown. Shows the members, their heroes, and whether each member is ready.</summary>
public sealed partial class GroupChallengePrepareWnd : BaseWnd
{
    const int CellHeight = 162;

    [Asset(PathManager.BASE_HERO_CHOOSE_NODE_PATH)] Template m_chooseHeroGo;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_heroGo;
    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template m_roleGo;
    [Node("top")] Node m_topform;
    [Node("lefttop/choosehero")] Node m_chooseheroform;
    [Node("infonode/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("infonode/priceLb")] UILabel m_priceLb;
    [Node("infonode/startpos")] Node m_startpos;
    [Node("infonode/startpos/GroupChallengePrepareCell")] Node m_cellGo;
    [Node("rightbottom/readylefttimeLb")] UILabel m_readylefttimeLb;
    [Node("rightbottom/readyBtn")] Node m_readyBtn;
    [Node("rightbottom/readyBtn/btnLb")] UILabel m_readyBtnLb;
    [Node("rightbottom/chatBtn")] Node m_chatBtn;
    [Node("rightbottom/chatBtn/chattips")] Node m_chattips;
    [Node("rightbottom/monsterinfoBtn")] Node m_monsterinfoBtn;
    [Node("rightbottom/disbandBtn")] Node m_disbandBtn;
    [Node("rightbottom/disbandBtn/btnLb")] UILabel m_disbandBtnLb;

    readonly List<GroupChallengePrepareCell> m_prepareCells = [];
    readonly IntervalTimer m_secondTimer = new();
    /// <summary>
    /// Created in registEvent, so that must run before initWnd or a member update uses it.
    /// </summary>
    BaseChooseHeroNode m_chooseHeroNode = null!;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    /// <summary>
    /// A missing config row gives 0. OnChooseHeroData then refuses each new hero, because a count
    /// of 0 already reaches the limit.
    /// </summary>
    internal static int MaxHeroes => group_challenge_common_proto.Instance.Find(GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY)?.value ?? 0;

    /// <summary>
    /// Heroes are locked as soon as the player is ready or the stage is no longer PREPARE. The
    /// player has to cancel ready before the chooser reacts again.
    /// </summary>
    internal static bool CanChoose => Groups.GetGroupChallengeStage() == (int)Stage.PREPARE && !Groups.GetIsSelfReadyInGroupTeam();

    static bool IsLeader => Groups.GetIsLeaderInGroupTeam();

    protected override void init()
    {
        AddTitleBar(m_topform, help: ExplainDefine.ExplainType.GROUP_LOG).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.GROUP_POINT);
    }

    protected override void registEvent()
    {
        m_chooseHeroNode = m_chooseHeroGo.Create(m_chooseheroform).Add<BaseChooseHeroNode>();
        m_chooseHeroNode.setDepth(getDepth() + 2);
        // The cells are added in slot order, because initWnd pairs the cell at an index with the
        // member at the same index.
        for (var index = 0; index < GROUP_CHALLENGE_NUMS; index++) m_prepareCells.Add(MakeCell(index));
        m_readyBtn.OnSingleClick(OnClickReady);
        m_chatBtn.OnClick(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.GROUP_CHAT_WND));
        m_monsterinfoBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GROUP_MONSTERINFO_WND));
        m_disbandBtn.OnClick(() => AskToLeave(null));
        Subscribe(Event.GROUP_ADD_MEMBER, OnMemberAdd);
        Subscribe(Event.GROUP_UPDATE_MEMBER, OnMemberUpdate);
        // Empties the slot and leaves the other cells where they are. From then on a cell's index
        // may differ from its member's index in the group's list, so events look cells up by role
        // id.
        Subscribe(Event.GROUP_DELETE_MEMBER, role => CellOfRole(role)?.SetData(new GroupChallengePrepareCellData(null)));
        Subscribe(Event.GROUP_UPDATE_READYTAG, OnMemberUpdateReady);
        Subscribe(Event.GROUP_UPDATE_SELF_CD, InitLeftTime);
        Subscribe(Event.GROUP_STAGE_UPDATE, OpenChallengeIfStarted);
        m_chatBtn.Add<GroupChatBadge>().Dot = m_chattips;
    }

    GroupChallengePrepareCell MakeCell(int index)
    {
        var cell = m_cellGo.Clone(m_startpos).GetOrAdd<GroupChallengePrepareCell>();
        // Slots run downwards from the start position: index 0 is at y = 0 and index 2 at y =
        // -324.
        cell.Node.LocalPosition = new Vector3(0, -CellHeight * index, 0);
        cell.p_OnChooseHeroCell = OnChooseHeroData;
        cell.SetBaseRoleCell(m_roleGo, m_heroGo);
        cell.Node.Active = true;
        return cell;
    }

    /// <summary>Shows the group. If the group has started while this window was loading, opens the next window instead.</summary>
    protected override void initWnd()
    {
        _initChooseHeros();
        // Past the last member ElementAtOrDefault returns null, which marks the slot as free. With
        // two members, the cells from index 2 onwards are free.
        for (var index = 0; index < m_prepareCells.Count; index++)
            m_prepareCells[index].SetData(new GroupChallengePrepareCellData(Groups.GetAllMembers().ElementAtOrDefault(index)));
        m_disbandBtnLb.Text = Text(IsLeader ? "GROUP_PREPARE_DISBAND_STR" : "GROUP_QUIT_TEAM_STR");
        m_priceLb.Text = GroupChallengeManager.PriceText(Groups.GetGroupChallengeEntrance());
        UpdateIsReadyState();
        InitLeftTime();
        m_baseWndTitle!.setTitle(Text(Groups.GetIsInGroupTeamMode() ? "GROUP_PREPARE_MODEL_TEAM" : "GROUP_PREPARE_MODEL_MATCH", Groups.getEntracneStr(Groups.GetGroupChallengeEntrance())));
        OpenChallengeIfStarted();
    }

    /// <summary>
    /// Sends a request every second, unless the previous one is still unanswered. The server only reports changes in the group together with its
    /// responses.
    /// </summary>
    protected override void OnUpdate()
    {
        // The init check comes first, so the timer does not advance until the window is ready.
        if (!getIsInit() || !m_secondTimer.Tick(World.Clock.Delta)) return;
        InitLeftTime();
        if (!Global.httpClietnMgr.IsWaiting) Global.httpClietnMgr.ForceHeartBeat();
    }

    void OpenChallengeIfStarted()
    {
        // Both initWnd and the stage event lead here. Without the isOpen test, an event that came
        // while this window was closed would still bring up the next one.
        if (Groups.GetGroupChallengeStage() != (int)Stage.CHALLENGE || !PopWindowManager.Instance.isOpen(MyWndname)) return;
        Hide();
        PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND, [true]);
    }

    void UpdateIsReadyState() => m_readyBtnLb.Text = Text(Groups.GetIsSelfReadyInGroupTeam() ? "GROUP_PREPARE_QUIT_READY_STR" : "GROUP_PREPARE_READY_STR");

    /// <summary>
    /// At most one of the two labels is visible. While the group is loading, it is the ready label,
    /// with the seconds until the start. Otherwise a team sees the time left in the stage, and a
    /// matched group sees the player's own time to get ready, but only once the group is full.
    /// Until then a matched group sees neither.
    /// </summary>
    void InitLeftTime()
    {
        var isLoading = Groups.GetGroupChallengeStage() == (int)Stage.LOADING;
        var isTeam = Groups.GetIsInGroupTeamMode();
        m_lefttimeLb.Node.Active = !isLoading && isTeam;
        m_readylefttimeLb.Node.Active = isLoading || !isTeam && Groups.GelMemberIsFull();
        m_lefttimeLb.Text = Text("GROUP_PREPARE_LEFTTIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(Groups.GetStageLeftTime()));
        m_readylefttimeLb.Text = isLoading ? Text("GROUP_PREPARE_START_STR", Groups.GetStageLeftTime()) : ServerDataTimeManager.Instance.getHaveDayInfoTime(Groups.GetSelfReadyLeftTime());
    }

    /// <summary>
    /// Toggles the ready state through the server. The button's text stays as it is until
    /// GROUP_UPDATE_READYTAG arrives and OnMemberUpdateReady rewrites it.
    /// </summary>
    void OnClickReady()
    {
        if (Groups.GetIsSelfReadyInGroupTeam()) Groups.send_group_challenge_cancel_ready_c2s();
        else Groups.send_group_challenge_ready_c2s();
    }

    /// <summary>
    /// Returns null if no cell shows the role. A free cell has a null member, and null never equals
    /// a role id, so free cells cannot match.
    /// </summary>
    GroupChallengePrepareCell? CellOfRole(long role) => m_prepareCells.Find(cell => cell.Member?.p_role.roleid == role);

    /// <summary>
    /// Fills the first free cell. Nothing happens if the role is not in the group's list, if a cell
    /// already shows it, for example because initWnd got there first, or if no cell is free.
    /// </summary>
    void OnMemberAdd(long role)
    {
        if (Groups.GetAllMembers().Find(member => member.p_role.roleid == role) is { } added && CellOfRole(role) is null)
            m_prepareCells.Find(static cell => !cell.GetIsHadMemberData())?.SetData(new GroupChallengePrepareCellData(added));
    }

    void OnMemberUpdate(long role)
    {
        CellOfRole(role)?.OnMemberUpdate();
        if (!MainCharManager.Instance.getIsSelf(role)) return;
        // Brings the chooser in line with the heroes the group's data now lists for the player. If
        // A and B are chosen and the data says B and C, A is removed and C is added.
        var brought = OwnHeroes();
        // ToArray takes a snapshot first, because OnRemoveChooseHero changes the selection that
        // the query reads.
        foreach (var hero in m_chooseHeroNode.GetAllHadChoosedHeroDatas().Except(brought).ToArray()) m_chooseHeroNode.OnRemoveChooseHero(hero);
        foreach (var hero in brought.Where(hero => !m_chooseHeroNode.GetHadChooseHero(hero)).ToArray()) m_chooseHeroNode.OnAddChooseHero(hero);
    }

    void OnMemberUpdateReady(long role)
    {
        CellOfRole(role)?.OnMemberUpdateReady();
        // Runs whichever member changed, which does no harm, because the text depends only on the
        // player's own state.
        UpdateIsReadyState();
    }

    /// <summary>
    /// Returns an empty list if the player is not among the members. OfType drops the nulls left by
    /// hero ids that HeroListManager does not know.
    /// </summary>
    static List<BaseData> OwnHeroes() =>
        [.. (Groups.GetAllMembers().Find(static member => member.GetIsSelf())?.p_heros ?? []).Select(static hero => HeroListManager.Instance.getHeroDataById(hero.heroid)).OfType<BaseData>()];

    void _initChooseHeros() => m_chooseHeroNode.SetData(new BaseChooseHeroNodeData
    {
        p_herodatas = [.. HeroListManager.Instance.getAllHeroData()], p_hadchoosedheros = OwnHeroes(), m_choosetype = ChooseCellType.SELETE,
        p_OnChooseHeroData = hero =>
        {
            if (CanChoose) OnChooseHeroData(hero);
        },
    }, OpenChooseHeroType.GroupChallenge, null);

    /// <summary>
    /// Adds or removes one of the player's heroes. Marks copies of the hero that other members have brought, because a team cannot contain two
    /// copies.
    /// </summary>
    void OnChooseHeroData(BaseData hero)
    {
        var id = hero.getValueInt64(ATTR_ID);
        // Picking a chosen hero again takes it back. This is tested before the limit, so that a
        // player with a full selection can still remove a hero.
        if (m_chooseHeroNode.GetHadChooseHeroId(id))
        {
            Groups.send_group_challenge_cancel_devote_hero_c2s(id);
            return;
        }
        if (m_chooseHeroNode.GetHadChooseHeroCount() >= MaxHeroes)
        {
            Notify("GROUP_PREPARE_OVER_STR");
            return;
        }
        // The chooser is not changed here. If the server accepts the hero, GROUP_UPDATE_MEMBER
        // leads to OnMemberUpdate, which adds it.
        if (m_chooseHeroNode.GetHadChooseHeroProtoId(hero.getValueInt32(ATTR_PROTOID))) Notify("GROUP_PREPARE_CANNOT_SAME_PROTO_STR");
        else Groups.send_group_challenge_devote_hero_c2s(id);
        // Also reached when the hero was refused for sharing a proto id with a chosen one, but not
        // after a removal or when the limit is reached.
        m_prepareCells.ForEach(cell => cell.ShowSameTip(hero));
    }

    /// <param name="keep">Closes the window. Runs after both answers: to leave the group, and to stay in it. Null if the window must stay open.</param>
    void AskToLeave(Action? keep)
    {
        // Read once, so that the question, the button texts and the request agree even if the
        // leader changes while the dialog is open.
        var isLeader = IsLeader;
        var question = new DialogArgs
        {
            info = Text(isLeader ? "GROUP_DISBAND_TIP_STR" : "GROUP_QUIT_EARLY_STR"),
            btnLeftFunc = _ =>
            {
                if (isLeader) Groups.send_group_challenge_disband_c2s();
                else Groups.send_group_challenge_quit_c2s();
                keep?.Invoke();
            },
        };
        if (keep is not null)
        {
            question.btnLeftstr = Text(isLeader ? "GROUP_PREPARE_DISBAND_STR" : "GROUP_QUIT_TEAM_STR");
            question.btnRightstr = Text("GROUP_SAVE_TEAM_STR");
            question.btnRightFunc = _ => keep();
        }
        DialogManager.Instance.ShowCommonDialog(question);
    }

    /// <summary>
    /// Closing takes two steps: this call only asks, and the base class closes the window from the
    /// callback of either answer.
    /// </summary>
    public override void CloseWnd(bool formclickcloseBtn) => AskToLeave(() => base.CloseWnd(formclickcloseBtn));

    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        // Closing leads back to the entrance window, whether the player left the group or kept it.
        PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_ENTRANCE_WND);
    }
}
