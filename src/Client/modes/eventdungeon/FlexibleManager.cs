/*
 * Connects the event dungeon to battles, the shop, the challenge list and its three windows. The
 * windows read their data and send their requests through this manager, while the message handlers
 * in the other part of the class keep m_data current. It also holds what must outlast a window:
 * the site and team of the last fight, and whether the map was opened after a fight.
 * BackFormBattle sets that flag and BackFromFlexible uses it up. MallVo turns a row of the
 * dungeon's shop into goods.
 */
using static Client.FlexibleDefine;

namespace Client;

/// <summary>The event dungeon: its sites, its log and its shop.</summary>
public sealed partial class FlexibleManager : BaseManager<FlexibleManager>
{
    readonly FlexibleData m_data = new();
    List<battle_location> m_lastBattleLocations = [];
    int m_fightlevel;
    /// <summary>
    /// True from the opening of the map after a fight until the map closes.
    /// </summary>
    bool m_isbackformbattle;

    public FlexibleManager()
    {
        BattleManager.Instance.SetMode(BattleType.FLEXIBLE, new FlexibleBattle(this));
        // The rows are filtered each time the function is called, so the goods follow the current
        // GetId() and not the one at registration. The two events are those published when the
        // score or the purchase counts change.
        MallManager.Instance.RegisterShop(MallType.Flexible, ResourceTypeDefine.FLEXIBLE_SCORE, 0, () => flexible_ins_mall_proto.Instance._table.Where(row => row.level == GetId())
            .Select(static row => new MallVo(row)),
            Event.FLEXIBLE_SHOPCHANGE, Event.FLEXIBLE_BOUGHT);
        // GetIsInAct and the functions for time and look are called later, so the entry reflects
        // the activity of that moment. Look gives null when the activity has no row.
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.FLEXIBLE, new(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.FLEXIBLE_ENTERSECTION_WND))
        {
            IsAvailable = GetIsInAct, Time = () => ("CHALLENGE_LOOP_CLOSE_LEFT_TIME", GetActLeftTime()),
            Look = () => activity_proto.Instance.FindById(GetActId()) is { } act ? (act.icon, act.name_key, act.des_key) : null,
        });
        regist<FlexibleEnterSectionWnd>(WndNameDefine.FLEXIBLE_ENTERSECTION_WND);
        regist<FlexibleLevelInfoWnd>(WndNameDefine.FLEXIBLE_LEVELINFO_WND);
        regist<FlexibleLogWnd>(WndNameDefine.FLEXIBLE_LOG_WND);
    }

    public FlexibleData GetData() => m_data;
    public bool GetIsInAct() => m_data.GetIsInAct();
    public int GetActLeftTime() => m_data.GetActLeftTime();
    public int GetActId() => m_data.GetActId();
    public int GetId() => m_data.GetId();
    public int GetScore() => m_data.GetScore();
    public int GetPoint() => m_data.GetPoint();
    public int GetHadBoughtTimes(int goods) => m_data.GetHadBoughtTimes(goods);
    public bool inFinishEvents(int eventid) => m_data.inFinishEvents(eventid);
    public bool inRecvedEvents(int eventid) => m_data.inRecvedEvents(eventid);
    public List<flexible_ins_t> getTargetList() => m_data.getTargetList();

    /// <summary>
    /// Builds one action for each reward that can be claimed now; nothing is sent until an action
    /// is run. Two unclaimed tasks and one finished event give three actions. Point rewards are
    /// included only while the dungeon is open. Each access evaluates the conditions again, so a
    /// list kept from earlier may be out of date.
    /// </summary>
    internal IEnumerable<Action> Claims =>
    [
        .. getTargetList().Where(static target => target.state == (int)TASK_STATE.UNRECEIVED).Select(target => (Action)(() => send_flexible_ins_recv_target_c2s(target.protoid))),
        .. flexible_ins_event_proto.Instance._table.Where(story => inFinishEvents(story.Number)).Select(story => (Action)(() => send_flexible_ins_recv_event_c2s(story.Number))),
        .. flexible_ins_award_proto.Instance._table.Where(award => GetIsInAct() && getRewardType(award) == TASK_STATE.UNRECEIVED)
            .Select(award => (Action)(() => send_flexible_ins_recv_award_c2s(award.Number))),
    ];

    public TASK_STATE getRewardType(flexible_ins_award_protoItem award) => m_data.getRewardType(award);
    public bool ShowTargetTips() => m_data.ShowTargetTips();
    public bool ShowEventTips() => m_data.ShowEventTips();
    public bool ShowRewardTips() => m_data.ShowRewardTips();

    public bool ShowRecordTips() => ShowTargetTips() || ShowRewardTips() || ShowEventTips();

    /// <summary>The site of the latest fight that the player has started.</summary>
    public int GetLastLevelId() => m_fightlevel;

    /// <summary>
    /// Goes from the site to its own_Id, and from there to the map row with that outpostId, whose
    /// number is the activity's ID. Returns 0 if either row is missing.
    /// </summary>
    public int GetActIdByLevelId(int levelId) =>
        flexible_ins_site_proto.Instance.FindById(levelId) is { } site && flexible_ins_map_proto.Instance._table.Find(row => row.outpostId == site.own_Id) is { } act ? act.Number : 0;

    /// <summary>
    /// Every value other than NORMAL gets the second image.
    /// </summary>
    public string GetBgTexPathByDifficulty(int difficulty) =>
        PathManager.Instance.getCodeLoadMat(difficulty == (int)FLEXIBLE_DIFFICULTY.NORMAL ? "explore/tansuobeijing" : "explore/huodongfuben2");

    public List<battle_location> GetRecordBattleHeroData() => m_lastBattleLocations;

    /// <summary>
    /// Makes a list of its own, so that later additions to or removals from the caller's collection
    /// do not change the record.
    /// </summary>
    public void RecordBattleHeroData(IEnumerable<battle_location> team) => m_lastBattleLocations = [.. team];
    public void ClearRecordBattleHeroData() => m_lastBattleLocations = [];

    /// <param name="needtip">Whether to show a message if the dungeon has closed.</param>
    public void GoToFlexibleLevel(int levelId, bool needtip)
    {
        if (!GetIsInAct())
        {
            if (needtip) ShowEndTip();
            return;
        }
        // The log is suspended only if the map really opened; otherwise the player would be left
        // without either window.
        if (PopWindowManager.Instance.open(WndNameDefine.FLEXIBLE_ENTERSECTION_WND, [levelId]))
            PopWindowManager.Instance.SuspendWindows(WndNameDefine.FLEXIBLE_LOG_WND);
    }

    public void OpenFlexibleFromBattle() => PopWindowManager.Instance.open(WndNameDefine.FLEXIBLE_ENTERSECTION_WND);

    /// <summary>Opens the dungeon's map after a fight. If the dungeon closed during the fight, returns to the city and shows a message.</summary>
    public void BackFormBattle()
    {
        if (GetIsInAct())
        {
            OpenFlexibleFromBattle();
            // Set only on this path. A map opened from the city leaves it false, and closing that
            // map does not trigger a return to the city.
            m_isbackformbattle = true;
        }
        else if (SceneManager.Instance.P_IsInMainCity) ShowEndTip();
        else
        {
            // Registered before the return begins, so that the message appears once the scene has
            // changed and not over the battlefield.
            WorldManager.Instance.addSceneChangedFunc(static _ => ShowEndTip(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
            WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        }
    }

    static void ShowEndTip() => Notify("FLEXIBLE_ACT_END_TIP_STR");

    /// <summary>
    /// Called when the map is closed. If the player came from a fight, the battlefield is still behind the map, so the game returns to the city.
    /// </summary>
    public void BackFromFlexible()
    {
        if (m_isbackformbattle) WorldManager.Instance.ReturnToTown();
        // Reset after each closing, so that the next map, opened from the city, does not cause
        // another return.
        m_isbackformbattle = false;
    }

    /// <summary>Shows the current event and its dialogue. The server is notified when the player reaches the line that completes the event.</summary>
    public void OpenEventTalkWnd()
    {
        // Does nothing if the current event is 0 or has no row. Otherwise story and row are kept
        // for the callbacks below.
        if (m_data.getCurrentEvent() is not (not 0 and var story) || flexible_ins_event_proto.Instance.FindById(story) is not { } row) return;
        // The dialogue opens only when the announcement is tapped. It receives OnLine as an
        // argument and reports its lines through it.
        TipsManager.Instance.DirecOpenFlexibleEventTip(story, () => PopWindowManager.Instance.open(WndNameDefine.SCENARIOTALK_WND_NAME, [row.talkid, (Action<int>)OnLine]));

        void OnLine(int line)
        {
            if (line == row.completeid) send_flexible_ins_event_finish_c2s(story);
        }
    }

    public void send_flexible_ins_fight_c2s(int site)
    {
        // Noted before the request goes out, so that GetLastLevelId already names this site when
        // the answer arrives.
        m_fightlevel = site;
        FlexiblePacket.send_flexible_ins_fight_c2s(site);
    }
}

public sealed partial class MallVo
{
    const int DailyLimitType = 1;

    /// <summary>
    /// The purchase count is passed as a method, not as a number, so it can be asked again after
    /// each purchase. A limittype of 1 with a limitnum of 5 means five per day; with any other
    /// limittype, the five apply to the whole activity.
    /// </summary>
    public MallVo(flexible_ins_mall_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricenum, ResourceTypeDefine.FLEXIBLE_SCORE, FlexibleManager.Instance.GetHadBoughtTimes, FlexibleManager.Instance.send_flexible_ins_buy_c2s) =>
        (p_limittype, p_limitcount) = (row.limittype == DailyLimitType ? MallLimitType.DAY : MallLimitType.ACTIVE, row.limitnum);
}
