namespace Client;

/// <summary>The arena, in which the player fights against the heroes of other players. The other players need not be online.</summary>
public sealed partial class MirrorManager : BaseManager<MirrorManager>
{
    readonly MirrorData m_data = new();

    /// <summary>Whether the arena window was opened after a battle. If so, closing the window returns the player to the town.</summary>
    bool m_isbackformbattle;
    /// <summary>Whether the player won the latest arena battle. If so, the arena window celebrates the victory.</summary>
    bool hasWon;
    /// <summary>A reward that arrived during a battle and is shown afterwards.</summary>
    mirror_box_rewards_s2c? m_boxrewards;
    byte m_lastfightindex;
    mirror_rival_list_s2c? m_lastrivallist;
    mirror_rival_list_s2c? m_currivallist;

    public MirrorManager()
    {
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.MIRROR, new(OpenMirrorListWnd) { Function = FunctionOpenDefine.FUNC_MIRROR });
        regist<MirrorWnd>(WndNameDefine.MIRROR_WND);
        regist<MirrorFightWnd>(WndNameDefine.MIRROR_FIGHT_WND);
        regist<MirrorRewardWnd>(WndNameDefine.MIRROR_REWARD_WND);
        regist<CommonShopWnd>(WndNameDefine.COMMON_SHOP_WND);
        regist<MirrorBoxRewardWnd>(WndNameDefine.MIRROR_BOX_REWARD_WND);
        regist<MirrorGradeWnd>(WndNameDefine.MIRROR_GRADE_WND);
        regist<MirrorRankWnd>(WndNameDefine.MIRROR_RANK_WND);
        MallManager.Instance.RegisterShop(MallType.HONOR, ResourceTypeDefine.HONOR, FunctionOpenDefine.FUNC_MIRROR,
            static () => mirror_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.MIRROR_MALL_BOUGHE_UPDATE, Event.MIRROR_MALL_REFRESH_ALL);
        var duel = new MirrorBattle(this);
        BattleManager.Instance.SetMode(BattleType.MIRROR, duel);
        BattleManager.Instance.SetMode(BattleType.TEST_MIRROR, duel);
    }

    /// <summary>Requests the list of rivals. The response opens the arena window.</summary>
    public void OpenMirrorListWnd()
    {
        // Resets both flags. They may still be set from an earlier battle, if the arena window did not open after it.
        (m_isbackformbattle, hasWon) = (false, false);
        if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_MIRROR, false)) send_mirror_rival_list_c2s();
    }

    /// <summary>Whether to show a sign at the arena's building, because the arena is open and the player has fights left.</summary>
    public bool GetIsShowTip() => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_MIRROR) && GetLeftAttackTimes() > 0;

    /// <summary>
    /// Starts a fight. Saves the displayed rivals, because the arena window shows them once more if the victory leads to a promotion.
    /// </summary>
    public void send_mirror_fight_c2s(byte index)
    {
        (m_lastfightindex, m_lastrivallist) = (index, m_currivallist);
        MirrorPacket.send_mirror_fight_c2s(index);
    }

    /// <param name="isWon">Whether the player fought this battle and won. False if the player only watched it.</param>
    public void BackFormBattle(bool isWon)
    {
        OpenMirrorListWnd();
        (m_isbackformbattle, hasWon) = (true, isWon);
    }

    public void BackTestFormBattle()
    {
        BackFormBattle(isWon: false);
        RankManager.Instance.send_rank_infos_c2s((byte)RankDefine.RankType.MIRROR);
    }

    public void BackFromMirror()
    {
        if (m_isbackformbattle) WorldManager.Instance.ReturnToTown();
        m_isbackformbattle = hasWon = false;
        m_lastrivallist = m_currivallist = null;
    }

    [ForScripts] public bool GetIsBackFormBattle() => m_isbackformbattle;
    public byte GetLastFightIndex() => m_lastfightindex;
    public mirror_rival_list_s2c? GetLastRivalList() => m_lastrivallist;

    /// <summary>
    /// Whether the arena window should celebrate that the player won the last fight. Usually, the list of rivals shows whether the last rival was
    /// beaten. After a promotion, the list only contains new rivals, but a promotion always follows a victory.
    /// </summary>
    public bool GetLastMirrorWin(MirrorRivalListData data) =>
        hasWon && (data.p_type == (byte)MirrorListOpenType.GRADE_UP || data.p_rival_list.Find(rival => rival.p_index == m_lastfightindex)?.GetIsWin() == true);

    /// <summary>Shows the reward box that the player won in the last battle. Returns false if there is none.</summary>
    public bool DoOnOpenMirrorRewardWnd()
    {
        if (m_boxrewards is not { } held) return false;
        m_boxrewards = null;
        ShowBoxRewarsWnd(held);
        return true;
    }

    public static void ShowBoxRewarsWnd(mirror_box_rewards_s2c rewardmsg) => PopWindowManager.Instance.open(WndNameDefine.MIRROR_BOX_REWARD_WND, [rewardmsg]);

    // The player's arena data: grade, remaining fights, replaced rivals, purchases, team, and progress to the next grade

    public int GetGrade() => m_data.GetGrade();
    public int GetLeftAttackTimes() => m_data.GetLeftFightTimes();
    public int GetHadRefreshTimes() => m_data.GetHadRefreshTimes();
    [ForScripts] public int GetLeftRefreshTimes() => mirror_refresh_rival_proto.Instance.Count - GetHadRefreshTimes();
    public int GetHadBoughtTimes(int mallId) => m_data.GetHadBoughtTimes(mallId);
    public List<long> GetBattleArray() => m_data.GetBattleArray();

    /// <summary>
    /// Returns how many arena fights the player will receive at midnight. 0 on Sundays, because on Mondays, the arena's shop is restocked instead.
    /// </summary>
    public int GetAddTimesLeftTime()
    {
        var missing = CommonValueOf(MirrorDefine.COMMON_MAX_CHALLENGE_TIMES_KEY) - GetLeftAttackTimes();
        return missing <= 0 || ServerDataTimeManager.Instance.getCurrentDayOfWeek() == (int)DayOfWeek.Sunday ? 0 : Math.Min(CommonValueOf(MirrorDefine.COMMON_CROSS_ADD_TIMES_KEY), missing);
    }

    /// <summary>Returns the number of arena fights that the player has received for reaching all grades up to the current one.</summary>
    [ForScripts] public int GetCurMaxTimes() => Enumerable.Range(1, GetGrade()).Sum(static grade => Row(grade)?.addtimes ?? 0);

    public List<MirrorRewardBoxVo> GetBoxRewards() =>
        Row(GetGrade())?.rewardbox.ConvertAll(static box => new MirrorRewardBoxVo(box.list[0], box.list[1])) ?? [];

    public int GetCurGradeMaxWinNum() => GetBoxRewards().Select(static box => box.p_winnum).DefaultIfEmpty().Max();

    /// <summary>Returns the number of fights that the player has won in the current grade. 0 if the arena window is closed.</summary>
    public int GetHadWinNum() => (PopWindowManager.Instance.getWndByname(WndNameDefine.MIRROR_WND) as MirrorWnd)?.GetWinNum() ?? 0;

    public int GetNextGradeNeedWinNum() => (GetBoxRewards().LastOrDefault()?.p_winnum ?? 0) - GetHadWinNum();

    public bool GetIsArriveMaxGrade() => Row(GetGrade() + 1) is null;

    static int CommonValueOf(string key) => mirror_common_proto.Instance.Find(key)?.value ?? 0;

    static mirror_grade_protoItem? Row(int grade) => mirror_grade_proto.Instance.Find(grade.ToString(CultureInfo.InvariantCulture));

    public void recv_mirror_init_s2c(mirror_init_s2c msg) => m_data.InitData(msg);

    public void recv_mirror_reinit_s2c(mirror_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        Event.MIRROR_FIGHT_TIMES_UPDATE.Publish();
        Event.MIRROR_MALL_REFRESH_ALL.Publish();
    }

    public void recv_mirror_rival_list_s2c(mirror_rival_list_s2c msg)
    {
        m_currivallist = msg;
        var data = new MirrorRivalListData(msg, false);
        (data.IsVictory, hasWon) = (GetLastMirrorWin(data), false);
        PopWindowManager.Instance.open(WndNameDefine.MIRROR_WND, [data]);
        if (!data.IsVictory) DoOnOpenMirrorRewardWnd();
    }

    public void recv_mirror_rival_refresh_s2c(mirror_rival_refresh_s2c msg) => Event.MIRROR_RIVAL_REFRESH.Publish(msg.data);

    /// <summary>Ignores the message, since the battle itself reports its result.</summary>
    public void recv_mirror_fight_result_s2c(mirror_fight_result_s2c msg) { }
    public void recv_mirror_update_rival_tag_s2c(mirror_update_rival_tag_s2c msg) { }

    public void recv_mirror_update_left_fight_times_s2c(mirror_update_left_fight_times_s2c msg)
    {
        m_data.UpdateFighttimes(msg.left_fight_times);
        Event.MIRROR_FIGHT_TIMES_UPDATE.Publish();
    }

    public void recv_mirror_update_refresh_times_s2c(mirror_update_refresh_times_s2c msg) => m_data.UpdateRefreshtimes(msg.refresh_times);
    public void recv_mirror_update_grade_s2c(mirror_update_grade_s2c msg) => m_data.UpdateGrade(msg.grade);
    public void recv_mirror_update_battle_array_s2c(mirror_update_battle_array_s2c msg) => m_data.UpdateBattleArray(msg.battle_array_heroids);

    public void recv_mirror_box_rewards_s2c(mirror_box_rewards_s2c msg)
    {
        if (BattleManager.Instance.IsInbattleScene) m_boxrewards = msg;
        else ShowBoxRewarsWnd(msg);
    }

    public void recv_mirror_mall_clear_bought_s2c(mirror_mall_clear_bought_s2c msg)
    {
        m_data.ClearBought();
        Event.MIRROR_MALL_REFRESH_ALL.Publish();
    }

    public void recv_mirror_mall_add_bought_s2c(mirror_mall_add_bought_s2c msg)
    {
        m_data.AddBought(msg.data);
        Event.MIRROR_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    public void recv_mirror_mall_update_bought_s2c(mirror_mall_update_bought_s2c msg)
    {
        m_data.UpdateBought(msg.data);
        Event.MIRROR_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    public void recv_mirror_mall_buy_success_s2c(mirror_mall_buy_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    public void recv_mirror_rival_hero_info_s2c(mirror_rival_hero_info_s2c msg) => ShowHero(msg.info);
    public void recv_mirror_rank_hero_info_s2c(mirror_rank_hero_info_s2c msg) => ShowHero(msg.info);

    static void ShowHero(hero_inspect_info info) =>
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.HERO_INFO_WND, OpenHeroInfotype.OtherPlayer, new BaseData(0, info.attrs), info.equip1_attrs, info.equip2_attrs, info.skills);
}
