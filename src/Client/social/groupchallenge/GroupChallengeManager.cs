using static Client.GroupChallengeDefine;

namespace Client;

/// <summary>Challenges that players take on together: three captains bring three heroes each, and every one of them fights with the heroes of all.</summary>
public sealed partial class GroupChallengeManager : BaseManager<GroupChallengeManager>
{
    const int Activity = 4;

    readonly GroupChallengePacket m_packet;
    readonly GroupChallengeData m_data = new();
    /// <summary>Whoever closes the last window of the group is taken home.</summary>
    bool m_isbackformbattle;
    /// <summary>The player has finished while he still saw the battle.</summary>
    bool m_isshowselffin;

    public GroupChallengeManager()
    {
        m_packet = new GroupChallengePacket(this);
        ExploreManager.Instance.SetDoor(ExploreDefine.CHALLENGE_TYPE.GROUP, new(() => OnGoEnterGroupChallenge(false, 0))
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
        MallManager.Instance.SetShelf(MallType.Group, ResourceTypeDefine.GROUP_POINT, FunctionOpenDefine.FUNC_GROUP_CHALLENGE,
            static () => group_challenge_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.GROUP_MALL_UPDATE);
        BattleManager.Instance.SetMode(BattleManager.BattleType.GROUP_CHALLENGE, new GroupBattle(this));
    }

    /// <summary>The player refuses all invitations. It holds until he leaves the game.</summary>
    public bool InviteType { get; set; }

    // The way in, and back

    /// <summary>Opens the window for how things stand.</summary>
    /// <param name="isfrombattle">The player comes from a battle of his own, on this level.</param>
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

    /// <summary>The last window of the group has been closed. Whoever still sees a battle, be it only its end, stays there.</summary>
    public void BackFromGroupChange()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattleScene) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ComeHome();
    }

    /// <summary>The player is in no group any more.</summary>
    public void OnLeaveTeam()
    {
        foreach (var window in (string[])
        [
            WndNameDefine.GROUP_CHALLENGE_PREPARE_WND, WndNameDefine.GROUP_CHALLENGE_INVITED_WND, WndNameDefine.GROUP_CHALLENGE_LOG_WND, WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND,
            WndNameDefine.GROUP_CHALLENGE_STARTTIP_WND, WndNameDefine.GROUP_CHALLENGE_APPLY_WND, WndNameDefine.GROUP_BATTLE_PREPARE_WND, WndNameDefine.GROUP_SELFINFO_WND,
            // These would stand there empty.
            WndNameDefine.GROUP_MONSTERINFO_WND, WndNameDefine.GROUP_CHAT_WND, WndNameDefine.GROUP_BATTLE_LOG_WND,
        ]) Hide(window);
        m_isshowselffin = false;
        ChatManager.Instance.clearDataByChanel(ChatChannelType.TEAM);
        BackFromGroupChange();
    }

    /// <summary>Nothing is left for the player to fight.</summary>
    public void ShowSelfChallengeSuc()
    {
        m_isshowselffin = false;
        if (GetIsInGroupChallenge() && GetSelfFinishOutpost()) Open(WndNameDefine.GROUP_CHALLENGESELFFIN_WND);
    }

    /// <summary>Whoever is in a group is asked first.</summary>
    public void OnAgreeInvite(long roleId)
    {
        if (!GetIsInGroupChallenge()) send_group_challenge_agree_invite_c2s(roleId);
        else DialogManager.Instance.ShowCommonDialog(new DialogArgs { info = Text("GROUP_INVITE_GO_OTHER_TIP"), btnLeftFunc = _ => send_group_challenge_agree_invite_c2s(roleId) });
    }

    // What others ask

    public bool GetIsInActivity() => m_data.GetIsInActivity();
    public int GetActivityLeftTime() => m_data.GetActivityLeftTime();

    /// <summary>Seconds until the doors open the next time.</summary>
    public int GetActivieyOpenLeftTime() =>
        activity_proto.Instance.FindById(Activity)?.time is [var opens, ..] ? ServerDataTimeManager.Instance.getLeftTimeToFixTime(opens.list[0]) : 0;

    /// <summary>The stamina that each fight behind a door takes.</summary>
    public static int? PriceOf(int entrance) => group_challenge_entrance_proto.Instance.FindById(entrance)?.need_phy;

    public static string PriceText(int entrance) => Text("GROUP_PRICE_STR", PriceOf(entrance) ?? 0);

    /// <summary>How strong the enemies behind a door are: those of all its outposts alike.</summary>
    public string StrengthText(int entrance) => StageLeader.Strength(OutpostsOf(entrance).FirstOrDefault().Level);

    /// <summary>The player takes part in one.</summary>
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

    /// <summary>What a group has brought waits.</summary>
    public bool haveLogReward() => GetRecordList().Exists(static record => record.p_timestamp != 0 && record.HasReward);

    // Entrances

    /// <summary>The story has not come as far.</summary>
    public bool GetIsLocked(int entranceId) =>
        group_challenge_entrance_proto.Instance.FindById(entranceId) is { } row && row.need_steptask > TaskManager.Instance.getHistoryStage() && TaskManager.Instance.getStage() != 0;

    public string getEntracneStr(int entracne) => group_challenge_entrance_proto.Instance.FindById(entracne) is { } row ? Text(row.name) : "";

    /// <summary>The outpost that stands where an entrance has its own place in the order; none without one.</summary>
    [ForScripts] public group_challenge_outpost_protoItem? GetOutpostProtoData(int entranceId) =>
        group_challenge_entrance_proto.Instance.FindById(entranceId) is { } row && GetOutpostRangeIds().ElementAtOrDefault(row.order - 1) is not 0 and var outpost
            ? group_challenge_outpost_proto.Instance.FindById(outpost) : null;

    /// <summary>What awaits whoever goes in there: for each outpost its stage and who leads it.</summary>
    public List<(int Level, int Boss)> OutpostsOf(int entranceId)
    {
        var place = (group_challenge_entrance_proto.Instance.FindById(entranceId)?.order ?? 0) - 1;
        return
        [
            .. GetOutpostRangeIds().Select(static id => group_challenge_outpost_proto.Instance.FindById(id)).OfType<group_challenge_outpost_protoItem>()
                .Where(row => place >= 0 && place < row.levelids.Count && place < row.showbossIds.Count).Select(row => (row.levelids[place], row.showbossIds[place])),
        ];
    }

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.open(window, list);
    static void Hide(string window) => PopWindowManager.Instance.hide(window, false);
}
