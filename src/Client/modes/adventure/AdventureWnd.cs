/*
 * Fills the general tower window with the floors and state of one tower. The base class supplies
 * the floor list and the selection, m_choosefloorId, and the overrides here decide which floors
 * exist, which comes first and whether one can be fought. Clicks send requests or open other
 * windows. The server's answers come back as events, and each subscription refreshes just the part
 * of the window that it concerns. OnDataReplaced instead redraws the window around a newly fetched
 * tower entry.
 */
using static Client.Event;

namespace Client;

/// <summary>The window of a tower: the floors with their first-clear rewards, other players' victories, and the loan heroes.</summary>
public sealed partial class AdventureWnd : TowerWnd
{
    const string TowerIcon = "tower_tower";

    [Argument] AdventureEntranceVo m_entrancedata;
    /// <summary>
    /// 0 means that no floor was asked for, and FindInitialFloor then chooses one.
    /// </summary>
    [Argument] int m_openwndchoosefloorId;
    [Node("righttop/toppos")] Node toppos;
    [Node("righttop/bottompos")] Node bottompos;
    [Node("righttop/firstdropBtn")] Node firstdropBtn;
    [Node("righttop/firstdropBtn/firststrLb")] UILabel firststrLb;
    [Node("righttop/firstdropBtn/wonSp")] Node wonSp;
    [Node("righttop/actionnode")] Node actionnode;
    [Node("righttop/actionnode/historyBtn")] Node historyBtn;
    [Node("righttop/actionnode/assistantBtn")] Node assistantBtn;
    [Node("righttop/actionnode/assistantBtn/newsp")] Node newsp;
    [Node("righttop/actionnode/assistantBtn/tipsp")] Node tipsp;

    static AdventureManager Towers => AdventureManager.Instance;

    protected override IEnumerable<TowerFloor> FindFloors() => instance_explore_level_proto.Instance._table.Where(row => row.own_id == m_entrancedata.p_id)
        .Select(static row => new TowerFloor(row.Number, row.index, row.showresId, row.rewards,
            ModeStages.IdOf(BattleType.INSTANCE_EXPLORE, row.Number)));

    protected override FloorCell MakeCell(Node node) => node.GetOrAdd<AdventureCell>();

    /// <summary>
    /// Returns a position in Floors, not a floor ID. Without a requested floor, it is the first
    /// floor whose reward is not claimed, even if that floor is already passed: with floors 101,
    /// 102, 103 and only 101 claimed, the result is 1. If all are claimed, FindIndex gives -1.
    /// </summary>
    protected override int FindInitialFloor() =>
        m_openwndchoosefloorId != 0 ? IndexOf(m_openwndchoosefloorId) : Array.FindIndex(Floors, static floor => !Towers.GetLevelPassRewardIsHadGot(floor.Id));

    protected override bool CanFight(int floor) => Towers.GetLevelIsOpen(floor) && m_entrancedata.GetIsRealOpen();

    /// <summary>
    /// Takes the new tower entry and stores the current selection as the requested floor, so that
    /// FindInitialFloor returns the player's floor and not the first unclaimed one. Does nothing if
    /// the tower is gone or the window's setup is not complete.
    /// </summary>
    public void OnDataReplaced()
    {
        if (Towers.GetEntranceData(m_entrancedata.p_id) is not { } entrance || !GetIsBaseWndTriggerComplete()) return;
        (m_entrancedata, m_openwndchoosefloorId) = (entrance, m_choosefloorId);
        initWnd();
        InitRightInfo();
    }

    protected override void registEvent()
    {
        base.registEvent();
        // The handlers read m_choosefloorId at the time of the click, so they follow the selection
        // without being registered again.
        firstdropBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, [(int)RewardGetDefine.BoxRewardGetType.FROM_ADVENTURE, m_choosefloorId]));
        historyBtn.OnClick(() => Towers.send_adventure_query_lineup_c2s(m_choosefloorId));
        assistantBtn.OnClick(() => Towers.DoShowAssistInfoWnd(m_entrancedata.p_id, 0));
        Subscribe(ADVENTURE_RECVED_BOX, OnBoxStateChagne);
        // The event covers several towers at once, so the button is redrawn only if this tower is
        // among them.
        Subscribe(ADVENTURE_STATE_UPDATE, changed =>
        {
            if (Array.Exists(changed, entrance => entrance.id == m_entrancedata.p_id)) initChallengeUI();
        });
        Subscribe(InitAssistantUI, ADVENTURE_ASSIST_DELETE, ADVENTURE_ASSIST_ISNEW);
        // While the tower is closed, the button shows a countdown, which would stand still without
        // this.
        EverySecond(initChallengeUI);
    }

    protected override void initWnd()
    {
        var tower = instance_explore_proto.Instance.FindById(m_entrancedata.p_id);
        m_baseWndTitle!.setTitle(Text(tower?.name));
        // An icon named "tower_towerFire" would give the background "fireYard". Without a table
        // row, no background is loaded here.
        if (tower is not null) landtex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getCodeLoadMat(BackgroundOf(tower.icon)), null);
        base.initWnd();
    }

    /// <summary>Derives the name of the background image from the name of the tower's icon.</summary>
    static string BackgroundOf(string icon) => icon.Replace(TowerIcon, "", StringComparison.Ordinal).ToLowerInvariant() + "Yard";

    protected override void InitRightInfo()
    {
        base.InitRightInfo();
        initChallengeUI();
        initFirstRewardState();
        InitAssistantUI();
    }

    void initChallengeUI() => challengeLb.Text = m_entrancedata.GetIsRealOpen() ? Text("ADVENTURE_CHALLENGE_BTN_STR")
        : Text("ADVENTURE_OPEN_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(m_entrancedata.GetLeftTime()));

    /// <summary>
    /// Shows the button for the first-clear reward until the reward is claimed. Once the button is hidden, the other buttons move up.
    /// </summary>
    void initFirstRewardState()
    {
        firstdropBtn.Active = !Towers.GetLevelPassRewardIsHadGot(m_choosefloorId);
        // The mark appears only while the reward can be claimed. Before that, the button shows
        // without it; after the claim, both are hidden.
        wonSp.Active = Towers.GetLevelPassRewardIsCanGetAndNotGet(m_choosefloorId);
        actionnode.LocalPosition = (firstdropBtn.Active ? bottompos : toppos).LocalPosition;
    }

    void InitAssistantUI()
    {
        var tower = m_entrancedata.p_id;
        assistantBtn.Active = Towers.GetHadAssistInAdventureOwnId(tower);
        newsp.Active = Towers.GetHadNewAssistantInAdventureOwnId(tower);
        // The new-hero mark takes precedence: if a tower has both a new and a finished hero, only
        // newsp shows.
        tipsp.Active = !newsp.Active && Towers.GetHadFinAssistantInAdventureOwnId(tower);
    }

    /// <summary>
    /// The floor's cell is updated whichever floor is selected, but the right-hand panel only if it
    /// shows that floor. The panel is refreshed before the selection moves on, which matters on the
    /// top floor, where no next floor follows to redraw it.
    /// </summary>
    void OnBoxStateChagne(int levelId)
    {
        UpdateCell(levelId);
        if (levelId != m_choosefloorId) return;
        initFirstRewardState();
        SelectFloorAfter(levelId);
    }

    /// <summary>Selects the floor after the given one. Does nothing if the player has already selected a different floor.</summary>
    public void SelectFloorAfter(int levelId)
    {
        if (levelId != m_choosefloorId) return;
        // The next floor is the row that names this one as its predecessor. If several do, the
        // last in the table wins; if none does, the selection stays.
        if (instance_explore_level_proto.Instance._table.FindLast(row => row.pre_Id == levelId) is { } next) OnChooseCell(next.Number);
    }

    protected override void onClickChallenge()
    {
        if (m_entrancedata.GetIsRealOpen()) Towers.send_adventure_fight_c2s(m_choosefloorId);
        else NotifyError("ADVENTURE_LEVEL_UP_OPEN_TIP");
    }

    /// <summary>
    /// Closing this window also takes the player back to the town, after the base class has closed
    /// it.
    /// </summary>
    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        Towers.BackFromAdventure();
    }
}
