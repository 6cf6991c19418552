/*
 * Adapts the general tower window to a temporary mode with a limited number of fights. It supplies
 * the floors of the current entrance and adds the remaining time, the fights left, the purchase of
 * more fights and the button for the rewards. The base class selects a floor and calls
 * InitRightInfo, which is extended here with the fights left or the reason for the lock. Server
 * events and a timer refresh these parts separately. Both closing the window and confirming that
 * the mode has ended lead to BackFromLimitAdventure.
 */
using static Client.Event;

namespace Client;

/// <summary>The window of the temporary tower. The number of fights is limited, and each victory earns points.</summary>
public sealed partial class LimitAdventureWnd : TowerWnd
{
    /// <summary>
    /// 0 means that no floor was requested. FindInitialFloor then counts the unlocked floors from
    /// the start up to the first locked one: with four open, it returns index 3. If nothing is open
    /// or the requested ID is unknown, it returns -1, which the base class raises to 0.
    /// </summary>
    [Argument] int m_openwndchoosefloorId;
    [Node("righttop/lefttimenode/lefttimeLb")] UILabel lefttimeLb;
    [Node("righttop/lefttimesnode")] Node lefttimesnode;
    [Node("righttop/lefttimesnode/lefttimesLb")] UILabel lefttimesLb;
    [Node("righttop/lefttimesnode/addBtn")] Node addBtn;
    [Node("righttop/unopennode")] Node unopennode;
    [Node("righttop/unopennode/unopenstrLb")] UILabel unopenstrLb;
    [Node("righttop/rewardBtn")] Node rewardBtn;
    [Node("righttop/rewardBtn/tips")] Node tips;

    static LimitAdventureManager Tower => LimitAdventureManager.Instance;
    static LimitAdventureData Data => Tower.GetData();

    /// <summary>
    /// The table holds the floors of several entrances, so the rows are filtered by own_id. They
    /// need no sorting here, since the base class orders them by Index.
    /// </summary>
    protected override IEnumerable<TowerFloor> FindFloors() => limit_explore_level_proto.Instance._table.Where(static row => row.own_id == Data.GetEntranceId())
        .Select(static row => new TowerFloor(row.Number, row.index, row.showresId, row.rewards,
            ModeStages.IdOf(BattleType.LIMIT_ADVENTURE, row.Number)));

    protected override FloorCell MakeCell(Node node) => node.GetOrAdd<LimitAdventureCell>();

    /// <summary>Returns the index of the requested floor. If no floor was requested, returns the index of the highest unlocked one.</summary>
    protected override int FindInitialFloor() =>
        m_openwndchoosefloorId != 0 ? IndexOf(m_openwndchoosefloorId) : Floors.TakeWhile(static floor => Data.GetLevelIsOpen(floor.Id)).Count() - 1;

    /// <summary>
    /// Takes a floor's ID, not its index. It only tells whether the floor is unlocked;
    /// onClickChallenge checks separately whether any fights are left.
    /// </summary>
    protected override bool CanFight(int floor) => Data.GetLevelIsOpen(floor);

    protected override void registEvent()
    {
        base.registEvent();
        rewardBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.LIMIT_ADVENTURE_REWARD_WND));
        addBtn.OnClick(ShowBuyTimes);
        Subscribe(LIMIT_ADVENTURE_END, OnLimitAdventureEnd);
        Subscribe(LIMIT_ADVENTURE_BOUGHT_TIMES, initLeftTimes);
        // Both events can change the tip: a higher score may make a reward claimable, and a claim
        // may use up the last one.
        Subscribe(InitRewardTip, LIMIT_ADVENTURE_ADD_RECEVED, LIMIT_ADVENTURE_UPDATE_SCORE);
        EverySecond(initLeftTime);
    }

    protected override void initWnd()
    {
        m_baseWndTitle!.setTitle(Text(limit_explore_proto.Instance.FindById(Data.GetEntranceId())?.name));
        // Selects the first floor and thereby runs InitRightInfo, which already fills in the
        // fights left. Only the time and the tip remain to be set below.
        base.initWnd();
        initLeftTime();
        InitRewardTip();
    }

    protected override void InitRightInfo()
    {
        base.InitRightInfo();
        initLeftTimes();
    }

    void initLeftTime() => lefttimeLb.Text = Text("COMMON_ACTIVITY_LEFT_TIME_STR", ServerDataTimeManager.Instance.getOverDayInfoTime(Data.GetLeftTime()));

    void InitRewardTip() => tips.Active = Tower.GetHadCanGetReward();

    void initLeftTimes()
    {
        // Exactly one of the two nodes is visible: the fights left for an unlocked floor, or the
        // unlock condition for a locked one.
        lefttimesnode.Active = CanFight(m_choosefloorId);
        unopennode.Active = !lefttimesnode.Active;
        if (lefttimesnode.Active) lefttimesLb.Text = Text("LIMIT_ADVENTURE_LEFT_CHALLENGE_TIMES_STR", Data.GetLeftTimes());
        else unopenstrLb.Text = GetUnOpenStr();
    }

    string GetUnOpenStr()
    {
        // The condition is a level that ExploreManager can describe. The ID falls back to 0 if the
        // floor has no row, for instance while m_choosefloorId is still -1.
        var level = limit_explore_level_proto.Instance.FindById(m_choosefloorId)?.conditionId ?? 0;
        return Text("LIMIT_ADVENTURE_UNOPEN_STR", ExploreManager.Instance.GetLevelShowStrWithDiffiCulty(level));
    }

    protected override void onClickChallenge()
    {
        // The lock is checked first, so that a player without fights is not asked to buy some for
        // a floor that is still locked.
        if (!CanFight(m_choosefloorId)) FlyWordManager.Instance.showSystemTips(GetUnOpenStr());
        else if (Data.GetLeftTimes() == 0) ShowBuyTimes();
        else Tower.send_limit_adventure_fight_c2s(m_choosefloorId);
    }

    void ShowBuyTimes()
    {
        // With a maximum of 3, a player who has bought 2 still gets the dialog, and one who has
        // bought 3 gets the error. The request is sent only from the dialog's callback, and
        // LIMIT_ADVENTURE_BOUGHT_TIMES later refreshes the count.
        if (Data.GetBoughtChallengeTimes() >= LimitAdventureDefine.Value(LimitAdventureDefine.COMMON_MAX_BOUGHT_TIMES))
            NotifyError("LIMIT_ADVENTURE_MAX_BOUGTH_TIMES");
        else DialogManager.Instance.showDialog(Text("LIMIT_ADVENTURE_BOUGTH_TIMES_STR", Data.GetBoughtChallengeTimesCost()), static _ => Tower.send_limit_adventure_bought_times_c2s());
    }

    static void OnLimitAdventureEnd() => ExploreManager.ShowModeEnded("LIMIT_ADVENTURE_END_TIP", Tower.BackFromLimitAdventure);

    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        Tower.BackFromLimitAdventure();
    }
}
