/*
 * Shows the crew's boats on the river and the income that waits in the boathouse. The window keeps
 * no copy of the income or the arrivals: its event handlers and overrides read them again from
 * AutoBenefitManager whenever something changes. Dispatch gives the departures of a new crew
 * priority over boats that come home. Each boat is built by MakeBoat, starts its trip in Sail and
 * hands its goods to the landing display in OnLanded. A claim only sends a request; the amounts
 * change when the server's update arrives, and FlyRewards plays the animation after its success
 * message.
 */
using static Shared.AutoBenefitDefine;

namespace Client;

/// <summary>The river, on which the crew's boats bring their income to the boathouse.</summary>
public sealed partial class AutoBenefitWnd : RiverWnd
{
    const int RES_DIS_WIDGHT = 194, RES_DIS_HEIGHT = 52, Columns = 3, MaxIcons = 10;

    [Asset("BaseItem/BaseResCell")] Template m_rewardCellGo;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_heroCellTemplateGo;
    [Node("rightmiddle/landingnode")] Node m_landingform;
    [Node("leftbottom/reward/nameLb")] UILabel m_storeLb;
    [Node("leftbottom/reward/rewardpos")] Node m_rewardpos;
    [Node("leftbottom/reward/getRewardBtn")] UISprite m_rewardBtn;
    [Node("rightbottom/rightbottompos/autoBtn")] UISprite m_autoBtn;
    [Node("rightbottom/rightbottompos/changememberBtn")] Node m_changememberBtn;

    readonly List<BaseResCell> m_rescells = [];
    /// <summary>
    /// The departure times whose boats have been launched, so that repeated passes launch a boat
    /// once. The key is the time alone, which relies on the heroes of one crew leaving at different
    /// times.
    /// </summary>
    readonly HashSet<int> m_isflyingouttimelist = [];
    int boatCount;
    AutoBenefitRecordUI m_recordUI = null!;
    AutoBenefitFlyLandUI m_landUI = null!;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    protected override RecordUI Log => m_recordUI;
    protected override IEnumerable<Arrival> Arrivals => Crew.GetAllCollectTimeNodes();
    protected override Arrival? NextArrival => Crew.GetNextCollectTimeNode();

    protected override void init()
    {
        AddTitleBar(m_topform, "AUTO_BENEFIT_TITLE_STR", ExplainDefine.ExplainType.COLLECT).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_recordUI = m_recordform.Add<AutoBenefitRecordUI>();
        m_recordUI.Init();
        m_landUI = m_landingform.Add<AutoBenefitFlyLandUI>();
        m_landUI.Init();
        base.init();
    }

    protected override void onInitLoadCompleted()
    {
        foreach (var (i, type) in Crew.GetAutoBenefitRewardTypes().Index())
        {
            var cell = m_rewardCellGo.Create(m_rewardpos).Add<BaseResCell>();
            // Fills rows from left to right, and each new row lies lower. For example, i = 4 gives
            // column 1 and row 1, so the position is (194, -52).
            cell.Node.LocalPosition = new Vector3(i % Columns * RES_DIS_WIDGHT, -(i / Columns) * RES_DIS_HEIGHT, 0);
            // The amount stays 0 until ShowIncome fills it in. The resource type becomes the
            // cell's data ID, by which ShowIncome and FlyRewards find the cell again.
            cell.SetData(new BaseResCellData(type, 0, false));
            m_rescells.Add(cell);
        }
    }

    protected override void registEvent()
    {
        m_rewardBtn.Node.OnClick(Claim);
        m_autoBtn.Node.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.AUTO_BENEFIT_FAST_WND));
        m_changememberBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.AUTO_BENEFIT_CHANGEMEMBER_WND));
        Subscribe(Event.AUTOBENEFIT_RECV_FAST_CHANGE, UpdateAutoButton);
        Subscribe(Event.AUTOBENEFIT_COLLECT_CHANGE, reason =>
        {
            // After REFRESH_TIME, the amounts and the claim button stay as they are.
            if (reason != AUTO_BENEFIT_COLLECT_UPDATE_TYPE.REFRESH_TIME) ShowIncome(withFlash: true);
        });
        Subscribe(Event.AUTOBENEFIT_MEMBER_CHANGE, isOther =>
        {
            if (isOther)
            {
                // Forgets the departure times of the previous crew. Otherwise, a boat of the new crew would not appear if its departure time is the
                // same.
                m_isflyingouttimelist.Clear();
                AddNewFlyOutAction();
            }
            // Needed even if the heroes are the same, because the text depends on the manager's
            // current crew.
            ShowStorageState();
        });
        Subscribe(Event.AUTOBENEFIT_COLLECT_TIME_CHANGE, () =>
        {
            // The condition chooses the boats to remove, and here it matches every boat.
            ResetArrivals(static _ => true);
            // The boathouse counts as full only if no arrivals are left, so a new list of arrivals
            // can change the text.
            ShowStorageState();
        });
    }

    protected override void initWnd()
    {
        UpdateAutoButton();
        ShowIncome(withFlash: false);
        base.initWnd();
    }

    /// <summary>Shows the current income without an animation. This includes goods that arrived while the window was hidden.</summary>
    public override void reShowVisible()
    {
        if (GetIsBaseWndTriggerComplete()) ShowIncome(withFlash: false);
    }

    internal void OnDataReplaced()
    {
        // Returns while the window is not yet complete. Opening it reads the button state and the
        // income from the manager anyway.
        if (!GetIsBaseWndTriggerComplete()) return;
        ResetArrivals(static _ => true);
        UpdateAutoButton();
        ShowIncome(withFlash: false);
    }

    protected override RiverBoat MakeBoat(Node node)
    {
        var boat = node.Add<AutoBenefitFlyCell>();
        // The portrait must exist before Sail, because SetFlyData fills it.
        boat.SetHeroCellGo(m_heroCellTemplateGo);
        // Passes the count before raising it, so the first boat gets 0.
        boat.Paint(boatCount++);
        return boat;
    }

    protected override void Sail(RiverBoat boat, Arrival arrival) => ((AutoBenefitFlyCell)boat).SetFlyData((AutoBenefitTimenodeVo)arrival);

    protected override void OnLanded(RiverBoat boat) => m_landUI.AddGood(((AutoBenefitFlyCell)boat).GetFlyData()!);

    /// <summary>Launches the boats of a new crew first. Until all of its heroes have left, no boat comes home.</summary>
    protected override void Dispatch(bool isOpening)
    {
        // While the list of departures has heroes at the start of a pass, arrivals wait. This also
        // holds for the pass that removes the last hero, so arrivals resume with the next one.
        if (!AddNewFlyOutAction()) CheckAndAddFly();
    }

    /// <summary>
    /// Launches the heroes who are due and drops those whose trip is over. Returns false only if
    /// there was no departure to handle.
    /// </summary>
    bool AddNewFlyOutAction()
    {
        var crew = Crew.GetFlyOutTimeNodes();
        if (crew.Count == 0) return false;
        // SecondsLeft falls below zero after the departure. With a stay of 5 and a flight of 10
        // seconds, the limit is -15, so a hero is finished 15 seconds after leaving.
        var away = -(Crew.GetAutoFlyStayTime() + Crew.GetAutoFlyInTime());
        // The loop runs over the manager's own list, so heroes are removed only afterwards.
        // Removing them inside the loop would make the enumeration throw.
        List<AutoBenefitTimenodeVo> finished = [];
        foreach (var hero in crew)
        {
            // Tested first, so a hero whose trip ended while nobody watched is dropped without a
            // launch.
            if (hero.SecondsLeft <= away) finished.Add(hero);
            else if (hero.SecondsLeft <= 0 && m_isflyingouttimelist.Add(hero.p_second)) Launch(hero);
        }
        // Logs the first hero in the list who has not left yet; one who leaves in this very second
        // still counts.
        if (Crew.GetNextFlyOutTimeNode() is { } next) AddToLog(next);
        foreach (var hero in finished)
        {
            m_isflyingouttimelist.Remove(hero.p_second);
            Forget(hero);
            Crew.RemoveFlyOutTimeNodes(hero);
        }
        return true;
    }

    void UpdateAutoButton() => UIUtils.SetEnabledColor(m_autoBtn, Crew.GetIsCanAutoBenefit());

    void ShowIncome(bool withFlash)
    {
        var income = Crew.GetCollectReward();
        foreach (var cell in m_rescells)
        {
            var type = (int)cell.GetDataId()!;
            var earned = income.Find(reward => reward.protoid == type);
            // Must run before SetData, which overwrites the old amount. A change from 30 to 45
            // flashes, but a resource that is missing from the income drops to 0 without a flash.
            if (withFlash && earned is not null && earned.count != cell.GetResCount()) cell.DoTipAction();
            cell.SetData(new BaseResCellData(type, earned?.count ?? 0, false));
        }
        // Darkens the button if there is nothing to claim. A click on the darkened button shows the reason.
        UIUtils.SetEnabledColor(m_rewardBtn, Crew.GetIsHadCollectRewards());
        ShowStorageState();
    }

    /// <summary>
    /// The first two cases exclude each other, since a full boathouse requires at least one crew
    /// member.
    /// </summary>
    void ShowStorageState() =>
        m_storeLb.Text = Text(Crew.IsBoathouseFull ? "AUTO_BENEFIT_STORE_FULL_STR" : Crew.GetAllMembers().Count == 0 ? "AUTO_BENEFIT_STORE_NOBODY_STR" : "AUTO_BENEFIT_STORE_STR");

    static void Claim()
    {
        if (Crew.GetIsHadCollectRewards()) Crew.send_auto_benefit_recv_c2s();
        else Notify("AUTOBENEFIT_HAONOREWARD_TIP");
    }

    /// <summary>
    /// The manager calls this only when the window is complete, because the icons start from its
    /// cells.
    /// </summary>
    public void FlyRewards(rw[] rewards)
    {
        m_landUI.Clear();
        foreach (var reward in rewards)
        {
            // A reward without a cell of its own starts from the container of the cells.
            var from = m_rescells.Find(cell => (int)cell.GetDataId()! == reward.protoid)?.GetResLb().Node ?? m_rewardpos;
            // Limits the icons, not the amount: 3 units give 3 icons, and 250 units give 10.
            FlyWordManager.Instance.ShowFlyAndResTopChange(from, reward.protoid, reward.count, Math.Min(MaxIcons, reward.count), null);
        }
    }
}

[Template("AutoBenefit/AutoBenefitWnd", "lefttop/arrivalrecord")]
public sealed partial class AutoBenefitRecordUI : RecordUI
{
    protected override RecordCell MakeCell(Node node) => node.Add<AutoBenefitRecordCell>();
}

[Template("AutoBenefit/AutoBenefitWnd", "lefttop/arrivalrecord/recordcontent/RecordContentCell")]
public sealed partial class AutoBenefitRecordCell : RecordCell
{
    protected override string WaitingText(Arrival arrival, int left) =>
        Text(arrival.IsFirstGoOut ? "AUTO_BENEFIT_RECORD_WILL_SETOUT_STR" : "AUTO_BENEFIT_RECORD_WILL_ARRIVE_STR", NameOf(arrival), left, ServerDataTimeManager.Instance.getDateTimeStr(left));

    protected override string Come(Arrival arrival) =>
        Text(arrival.IsFirstGoOut ? "AUTO_BENEFIT_RECORD_HADSETOUT_STR" : "AUTO_BENEFIT_RECORD_ARRIVED_STR", NameOf(arrival));

    static string NameOf(Arrival arrival) => ((AutoBenefitTimenodeVo)arrival).p_showname;
}

/// <summary>One of the crew's boats. Shows a portrait of the hero on board.</summary>
[Template("AutoBenefit/FlyCell")]
public sealed partial class AutoBenefitFlyCell : RiverBoat
{
    const float FLY_LANDING_SCALE = 0.85f;

    /// <summary>
    /// Paint takes the remainder by the array's length, so the colours repeat: boats 0 and 3 are
    /// both "tomato". A new entry needs a sprite with the matching name.
    /// </summary>
    static readonly string[] boatColors = ["tomato", "ember", "sky"];

    [Node("flyinfo")] Node m_flyinfo;
    [Node("flyinfo/heronode")] Node m_heronode;

    /// <summary>
    /// Null until SetHeroCellGo has run.
    /// </summary>
    BaseHeroCell m_herocell = null!;

    protected override int Drop => 50;
    protected override float LandedScale => FLY_LANDING_SCALE;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    /// <summary>Creates the hero's portrait. Must be called before <see cref="SetFlyData"/>.</summary>
    public void SetHeroCellGo(Template tile)
    {
        m_herocell = tile.Create(m_heronode).Add<BaseHeroCell>();
        m_herocell.setButtomState(false);
        m_herocell.setTouchEnable(false);
    }

    /// <summary>Gives the boat one of several colours, so that successive boats look different.</summary>
    /// <param name="number">The number of existing boats.</param>
    public void Paint(int number) => m_flySp.SpriteName = $"thing_boat_{boatColors[number % boatColors.Length]}";

    /// <summary>
    /// Null if the boat has no trip.
    /// </summary>
    public AutoBenefitTimenodeVo? GetFlyData() => Trip as AutoBenefitTimenodeVo;

    public void SetFlyData(AutoBenefitTimenodeVo node)
    {
        // An ID of 0 means an unknown hero. The portrait is then hidden and keeps its old data,
        // since there is no hero to load.
        m_flyinfo.Active = node.p_hero_protoid != 0;
        if (m_flyinfo.Active) m_herocell.SetData(BaseData.OfHero(node.p_hero_protoid));
        // Comes last, so that the portrait is right before the trip begins.
        Begin(node);
    }

    protected override Times ReadTimes() => new(Crew.GetAutoFlyInTime(), Crew.GetAutoFlyTurnTime(), Crew.GetAutoFlyLandingTime(), Crew.GetAutoFlyStayTime());
}
