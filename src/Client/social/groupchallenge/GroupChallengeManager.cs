using static Shared.GroupChallengeDefine;

namespace Client;

/// <summary>
/// Manages Undertown, an activity for groups of three players. Each player brings three heroes, and can use the heroes of all members in battles.
/// </summary>
public sealed partial class GroupChallengeManager : BaseManager<GroupChallengeManager>
{
    const int ActivityRow = 4;

    readonly GroupChallengeData m_data = new();
    /// <summary>Whether the group's windows were opened after a battle. If so, closing the last of them returns the player to the town.</summary>
    bool m_isbackformbattle;
    /// <summary>Whether to tell the player after the current battle that they have beaten all outposts.</summary>
    bool m_isshowselffin;

    public GroupChallengeManager()
    {
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.GROUP, new(() => OnGoEnterGroupChallenge(false, 0))
        {
            Function = FunctionOpenDefine.FUNC_GROUP_CHALLENGE, HasBadge = static () => ExploreManager.Instance.GetGroupEntranceTipShow(),
            Time = () => GetIsInActivity() ? ("CHALLENGE_LOOP_CLOSE_LEFT_TIME", GetActivityLeftTime()) : ("CHALLENGE_LOOP_OPEN_LEFT_TIME", GetActivieyOpenLeftTime()),
        });
        regist<GroupChallengeEntranceWnd>(WndNameDefine.GROUP_CHALLENGE_ENTRANCE_WND);
        regist<GroupChallengeInfoWnd>(WndNameDefine.GROUP_CHALLENGE_INFO_WND);
        regist<GroupChallengePrepareWnd>(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND);
        regist<GroupInvitedWnd>(WndNameDefine.GROUP_CHALLENGE_INVITED_WND);
        regist<GroupChallengeLogWnd>(WndNameDefine.GROUP_CHALLENGE_LOG_WND);
        regist<GroupChallengeChooseWnd>(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND);
        regist<GroupChallengeStartTipWnd>(WndNameDefine.GROUP_CHALLENGE_STARTTIP_WND);
        regist<GroupChallengeApplyWnd>(WndNameDefine.GROUP_CHALLENGE_APPLY_WND);
        regist<GroupBattlePrepareWnd>(WndNameDefine.GROUP_BATTLE_PREPARE_WND);
        regist<GroupBattleLogWnd>(WndNameDefine.GROUP_BATTLE_LOG_WND);
        regist<GroupMonsterInfoWnd>(WndNameDefine.GROUP_MONSTERINFO_WND);
        regist<GroupSelfInfoWnd>(WndNameDefine.GROUP_SELFINFO_WND);
        regist<GroupChallengeSelfFinWnd>(WndNameDefine.GROUP_CHALLENGESELFFIN_WND);
        MallManager.Instance.RegisterShop(MallType.Group, ResourceTypeDefine.GROUP_POINT, FunctionOpenDefine.FUNC_GROUP_CHALLENGE,
            static () => group_challenge_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.GROUP_MALL_UPDATE);
        BattleManager.Instance.SetMode(BattleType.GROUP_CHALLENGE, new GroupBattle(this));
    }

    /// <summary>Whether the player refuses all invitations in this session.</summary>
    public bool InviteType { get; set; }

    /// <summary>Opens the window for the group's current stage.</summary>
    /// <param name="isfrombattle">Whether the player has just returned from a battle. If so, levelId is the level of this battle.</param>
    public void OnGoEnterGroupChallenge(bool isfrombattle, int levelId)
    {
        Hide(WndNameDefine.GROUP_CHALLENGE_INFO_WND);
        switch ((Stage)GetGroupChallengeStage())
        {
            case Stage.NULL:
                Open(WndNameDefine.GROUP_CHALLENGE_ENTRANCE_WND);
                break;
            case Stage.PREPARE or Stage.LOADING:
                Hide(WndNameDefine.GROUP_CHALLENGE_ENTRANCE_WND);
                Open(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND);
                break;
            default:
                Hide(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND);
                Open(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND, false, isfrombattle, levelId);
                break;
        }
        if (isfrombattle && m_isshowselffin) ShowSelfChallengeSuc();
    }

    public void BackFormBattle(int levelId, bool isselfbattle)
    {
        OnGoEnterGroupChallenge(isselfbattle, levelId);
        m_isbackformbattle = true;
    }

    /// <summary>Returns the player to the town after the group's last window has closed, unless a battle or its result is still shown.</summary>
    public void BackFromGroupChange()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattleScene) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ReturnToTown();
    }

    public void OnLeaveTeam()
    {
        foreach (var window in (string[])
        [
            WndNameDefine.GROUP_CHALLENGE_PREPARE_WND, WndNameDefine.GROUP_CHALLENGE_INVITED_WND, WndNameDefine.GROUP_CHALLENGE_LOG_WND, WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND,
            WndNameDefine.GROUP_CHALLENGE_STARTTIP_WND, WndNameDefine.GROUP_CHALLENGE_APPLY_WND, WndNameDefine.GROUP_BATTLE_PREPARE_WND, WndNameDefine.GROUP_SELFINFO_WND,
            // These windows would be empty without a group.
            WndNameDefine.GROUP_MONSTERINFO_WND, WndNameDefine.GROUP_CHAT_WND, WndNameDefine.GROUP_BATTLE_LOG_WND,
        ]) Hide(window);
        m_isshowselffin = false;
        ChatManager.Instance.clearDataByChanel(ChatChannelType.TEAM);
        BackFromGroupChange();
    }

    public void ShowSelfChallengeSuc()
    {
        m_isshowselffin = false;
        if (GetIsInGroupChallenge() && GetSelfFinishOutpost()) Open(WndNameDefine.GROUP_CHALLENGESELFFIN_WND);
    }

    /// <summary>Accepts an invitation. Players who already have a group must first confirm that they want to leave it.</summary>
    public void OnAgreeInvite(long roleId)
    {
        if (!GetIsInGroupChallenge()) send_group_challenge_agree_invite_c2s(roleId);
        else DialogManager.Instance.ShowCommonDialog(new DialogArgs { info = Text("GROUP_INVITE_GO_OTHER_TIP"), btnLeftFunc = _ => send_group_challenge_agree_invite_c2s(roleId) });
    }

    public bool GetIsInActivity() => m_data.GetIsInActivity();
    public int GetActivityLeftTime() => m_data.GetActivityLeftTime();

    /// <summary>Returns the time until Undertown next opens, in seconds.</summary>
    public int GetActivieyOpenLeftTime() =>
        activity_proto.Instance.FindById(ActivityRow)?.time is [var opens, ..] ? ServerDataTimeManager.Instance.getLeftTimeToFixTime(opens.list[0]) : 0;

    /// <summary>Returns how much Stamina a fight costs in the area that the entrance leads to.</summary>
    public static int? PriceOf(int entrance) => group_challenge_entrance_proto.Instance.FindById(entrance)?.need_phy;

    public static string PriceText(int entrance) => Text("GROUP_PRICE_STR", PriceOf(entrance) ?? 0);

    /// <summary>Returns the strength of the enemies behind an entrance. It is the same for all outposts behind this entrance.</summary>
    public string StrengthText(int entrance) => StageLeader.LevelText(OutpostsOf(entrance).FirstOrDefault().Level);

    public bool GetNeedNoticeShow() => GetIsInGroupChallenge();
    public bool GetIsInGroupChallenge() => m_data.GetIsInGroupChallenge();
    public int GetGroupId() => m_data.GroupId;
    public int GetGroupChallengeEntrance() => m_data.p_entrance;
    public int GetGroupChallengeStage() => m_data.p_stage;
    public int GetStageLeftTime() => m_data.GetStageLeftTime();
    public bool GetIsInGroupTeamMode() => m_data.GetIsInGroupTeamMode();
    public bool GetIsLeaderInGroupTeam() => m_data.GetIsLeaderInGroupTeam();

    public List<GCGroupMemberVo> GetAllMembers() => m_data.p_prepare_data.GetAllMembers();
    public bool GelMemberIsFull() => GetAllMembers().Count == GROUP_CHALLENGE_NUMS;
    public bool GetIsSelfReadyInGroupTeam() => m_data.p_prepare_data.GetIsSelfReadyInGroupTeam();
    public int GetSelfReadyLeftTime() => m_data.p_prepare_data.GetSelfReadyLeftTime();

    public List<int> GetOutpostRangeIds() => m_data.p_outpost_range_ids;
    public List<GCOutpostVo> GetOutpostDatas() => m_data.p_challenge_data.p_outpost_list;
    public bool GetOutpostIsHadBeaten(int outpostId) => m_data.p_challenge_data.GetOutpostIsHadBeaten(outpostId);
    public bool GetSelfFinishOutpost() => m_data.p_challenge_data.GetSelfFinishOutpost();

    public List<GCInviteVo> GetInviteList() => m_data.p_invite_list;
    public GCInviteVo? GetInviteData(long roleId) => m_data.GetInviteData(roleId);
    public List<GCRecordVo> GetRecordList() => m_data.p_records;
    public int GetHadBoughtTimes(int mallId) => m_data.GetHadBoughtTimes(mallId);

    /// <summary>Whether the log holds a reward from the player's current group. Victories beyond the daily limit bring none.</summary>
    public bool HasRewardFromGroup => m_data.FindRecord(GetGroupId())?.HasReward == true;

    public bool haveLogReward() => GetRecordList().Exists(static record => record.p_timestamp != 0 && record.HasReward);

    /// <summary>Whether an entrance is locked because the player has not progressed far enough in the story.</summary>
    public bool GetIsLocked(int entranceId) =>
        group_challenge_entrance_proto.Instance.FindById(entranceId) is { } row && row.need_steptask > TaskManager.Instance.getHistoryStage() && TaskManager.Instance.getStage() != 0;

    public string getEntracneStr(int entracne) => group_challenge_entrance_proto.Instance.FindById(entracne) is { } row ? Text(row.name) : "";

    /// <summary>
    /// Returns the outpost whose position in the server's list equals the entrance's order, counted from 1. Null if there is no such outpost.
    /// </summary>
    [ForScripts] public group_challenge_outpost_protoItem? GetOutpostProtoData(int entranceId) =>
        group_challenge_entrance_proto.Instance.FindById(entranceId) is { } row && GetOutpostRangeIds().ElementAtOrDefault(row.order - 1) is not 0 and var outpost
            ? group_challenge_outpost_proto.Instance.FindById(outpost) : null;

    /// <summary>Returns the level and the boss of each outpost behind an entrance.</summary>
    public List<(int Level, int Boss)> OutpostsOf(int entranceId)
    {
        var index = (group_challenge_entrance_proto.Instance.FindById(entranceId)?.order ?? 0) - 1;
        return
        [
            .. GetOutpostRangeIds().Select(static id => group_challenge_outpost_proto.Instance.FindById(id)).OfType<group_challenge_outpost_protoItem>()
                .Where(row => index >= 0 && index < row.levelids.Count && index < row.showbossIds.Count).Select(row => (row.levelids[index], row.showbossIds[index])),
        ];
    }

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.open(window, list);
    static void Hide(string window) => PopWindowManager.Instance.hide(window, false);
}
