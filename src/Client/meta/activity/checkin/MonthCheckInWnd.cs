/*
 * Builds the check-in calendar from the server's date and shows it in a grid with seven columns.
 * UpdateAllCell gets the days from CalendarCells and hands them to m_grid, which initGrid must
 * have created before. Each MonthCheckData works out its state and reward when it is constructed,
 * and a MonthCheckInCell draws it. Today's cell asks ActivityManager to check in, and the event
 * that follows a success plays the stamp and releases the held reward.
 */
using System.Collections;

namespace Client;

/// <summary>The monthly check-in calendar. Opening it checks the player in for today.</summary>
public sealed partial class MonthCheckInWnd : BaseWnd
{
    const int DaysOfWeek = 7;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("BgNode/CloseBtn")] Node closeBtn;
    [Node("BgNode/titleLb")] UILabel m_titleLb;
    [Node("BgNode/WeakNode/{0..6}")] UILabel[] m_weeklist;
    [Node("ContentNode/Node")] Node m_content;
    [Node("ContentNode/Cell")] Node m_cell;

    QorGridList m_grid = null!;
    int m_today;

    static DateTime Now => ServerDataTimeManager.Instance.getCurrentDateTime();

    protected override void init() => m_closeBtn = closeBtn;

    protected override void initFixLb()
    {
        // Label 0 stands above the Sunday column, because CalendarCells starts its weeks on
        // Sunday.
        foreach (var (day, label) in m_weeklist.Index()) label.Text = Text($"COMMON_WEEKDAY_{day}");
    }

    protected override void onInitLoadCompleted() => initGrid();

    /// <summary>
    /// MONTHSIGNUPDATEDAY is left to today's cell. Setting the cells again at that point would run
    /// initCell, which stops the stamp.
    /// </summary>
    protected override void registEvent() => Subscribe(UpdateAllCell, Event.MONTHSIGNCLEAR, Event.TIMECHANGEEVENT);

    protected override void initWnd() => UpdateAllCell();

    public void UpdateAllCell()
    {
        // Reads the clock once, so that the title, the cells and the position of today agree even
        // around midnight.
        var today = Now;
        // Stores the cells in an array, since the sequence is lazy and would construct them anew
        // each time it is enumerated.
        MonthCheckData[] leaves = [.. CalendarCells(today)];
        // Drops the 0 of cells without a date. Two months remain only if days of the next month
        // were added, and the title then names both.
        var months = leaves.Select(static leaf => leaf.Month).Where(static month => month > 0).Distinct().Select(static month => Text($"COMMON_MONTH_STR_{month}"));
        m_titleLb.Text = Text("MONTHCHECKIN_TITLE_STR", string.Join(" – ", months));
        m_today = today.Day;
        // The first match is today, even if the next month follows with the same day number,
        // because this month's days come first. With three empty cells in front and no week left
        // out, the 10th is at index 12 and 13 is passed.
        m_grid.SetData(leaves, Array.FindIndex(leaves, leaf => leaf.p_day == m_today) + 1, true, true, false);
    }

    /// <summary>
    /// Returns the cells of a month in whole weeks, which start on Sundays. Leaves out the weeks before the character was created, and adds days of
    /// the next month in their place.
    /// </summary>
    internal static IEnumerable<MonthCheckData> CalendarCells(DateTime today)
    {
        var first = new DateTime(today.Year, today.Month, 1);
        // DayOfWeek counts from Sunday as 0, so it equals the number of empty cells before the
        // 1st: a month that starts on a Wednesday gets three.
        var (lead, days) = ((int)first.DayOfWeek, DateTime.DaysInMonth(today.Year, today.Month));
        // The cells that complete the last week. Three empty cells and 31 days make 34, which
        // leaves 6 in the last week and needs 1 more. The outer remainder turns 7 into 0 if the
        // month already ends on a Saturday.
        var rest = (DaysOfWeek - (lead + days) % DaysOfWeek) % DaysOfWeek;
        MonthCheckData[] month = [.. EmptyCells(lead), .. Days(first, days)];
        // Counts the leading cells that have no date or lie before the creation, rounded down to
        // whole weeks. 16 such cells give 14, so the week in which the character was created stays
        // complete.
        var early = month.TakeWhile(static leaf => leaf.p_type is MonthCheckInType.None or MonthCheckInType.BeforeCreation).Count() / DaysOfWeek * DaysOfWeek;
        // Each removed cell is replaced, so the number of rows stays the same: with 14 removed and
        // 1 missing in the last week, 15 days of the next month follow. If no week is removed, the
        // last week is filled with empty cells instead.
        return early == 0 ? [.. month, .. EmptyCells(rest)] : [.. month[early..], .. Days(first.AddMonths(1), rest + early)];

        IEnumerable<MonthCheckData> Days(DateTime from, int count) => Enumerable.Range(0, count).Select(day => new MonthCheckData(from.AddDays(day), today));
    }

    static IEnumerable<MonthCheckData> EmptyCells(int count) => Enumerable.Range(0, count).Select(static _ => new MonthCheckData());

    void initGrid()
    {
        m_grid = m_content.Add<QorGridList>();
        m_grid.cellW = 144;
        m_grid.cellH = 177;
        // One column for each weekday, which keeps the dates under their labels.
        m_grid.colNum = DaysOfWeek;
        m_grid.rowNum = 1;
        m_grid.m_startX = 74;
        m_grid.m_startY = -85;
        m_grid.m_riskdis = -10;
        m_grid.totaladd = m_grid.IsNeedFirstInMove = false;
        m_grid.cellTemplateObj = m_cell;
        // Attached before init, so that cells created from then on receive their item template.
        m_grid.OnCreateCell += onCreateCallback;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.init();
    }

    void onCreateCallback(Node node) => node.GetOrAdd<MonthCheckInCell>().InitItemTemplate(itemCell);
}

/// <summary>A day of the check-in calendar. Today's cell checks the player in as soon as it is shown.</summary>
[Template("Activity/MonthCheckInCell")]
public sealed partial class MonthCheckInCell : NewQorBaseCell<MonthCheckData>
{
    const string DaySprite = "di", EmptySprite = "kongdi", StampEffect = "UI_qiandaojiangli";
    const int EffectHeight = -82;
    /// <summary>The durations of the stamp animation: until the stamp appears, until it lands, and until its glow has faded.</summary>
    const float AppearSeconds = 0.3f, LandSeconds = 0.6f, GlowSeconds = 0.4f;
    const byte LightAlpha = 111;
    const float FadedAlpha = 0.35f;

    [Node("bg")] Node m_bg;
    [Node("bg/ItemPos")] Node m_itemPos;
    [Node("bg/dayLb")] UILabel m_dayLb;
    [Node("bg/missNode")] Node m_missNode;
    [Node("bg/NormalSp")] UISprite m_normalSp;
    [Node("bg/HisToryNode")] Node m_historyNode;
    [Node("bg/TodayNode")] Node m_todayNode;
    [Node("bg/TodayNode/Type2")] Node m_todaynormalNode;
    [Node("bg/TodayNode/Type2/day2")] UILabel m_todayLb2;
    [Node("bg/TodayNode/Type1")] Node m_todayrewardNode;
    [Node("bg/TodayNode/Type1/day1")] UILabel m_todayLb1;
    [Node("bg/TodayNode/Type1/NormalSp1")] UISprite m_NormalSp1;
    [Node("bg/TodayNode/Type1/bg1")] UISprite m_bg1;
    [Node("bg/TodayNode/Type1/Sprite")] UISprite m_Sprite;

    Template itemTemplate = null!;
    BaseItemCell itemcell = null!;
    QorPlayAnimtion m_animation = null!;
    /// <summary>
    /// Key of the particle effect that is playing. 0 means none, and RemoveEffect resets it so that
    /// a second call does nothing.
    /// </summary>
    int m_iconeffect;
    Coroutine? stampAnimation;

    static ActivityManager Activities => ActivityManager.Instance;

    public void InitItemTemplate(Template template) => itemTemplate = template;

    public override void init()
    {
        itemcell = itemTemplate.Create(m_itemPos).Add<BaseItemCell>();
        m_animation = m_todayNode.Add<QorPlayAnimtion>();
        m_animation.setAnimatorEnable(false);
    }

    /// <summary>
    /// Chooses the visible nodes from the state of the day. The cell is reused, so each node is set
    /// both ways and not only switched on.
    /// </summary>
    public void UpdateType()
    {
        var (type, isToday) = (m_data.p_type, m_data.p_type == MonthCheckInType.Today);
        var isDay = type != MonthCheckInType.None;
        (m_missNode.Active, m_historyNode.Active) = (type == MonthCheckInType.Miss, type == MonthCheckInType.History);
        (m_dayLb.Node.Active, m_itemPos.Active) = (isDay && !isToday, isDay && m_data.p_Item is not null);
        m_normalSp.Node.Active = !isToday;
        m_todayNode.Active = isToday;
        m_normalSp.SpriteName = isDay ? DaySprite : EmptySprite;
        m_normalSp.Alpha = m_dayLb.Alpha = type == MonthCheckInType.BeforeCreation ? FadedAlpha : 1;
        if (!isToday) return;
        if (!Activities.TodayIsNotSign())
        {
            ShowStamp();
            return;
        }
        (m_todaynormalNode.Active, m_todayrewardNode.Active) = (true, false);
        // Sends the check-in request. The manager ignores the call while a request is pending, so
        // redrawing the cell meanwhile does not send another.
        Activities.CheckInToday();
    }

    /// <summary>
    /// Runs after a successful check-in: the stamp appears at 0.3 seconds, and at 1.3 seconds the
    /// effect is removed and the final look is set.
    /// </summary>
    public IEnumerator UpdateState()
    {
        (m_todayNode.Active, m_normalSp.Node.Active) = (true, false);
        yield return new Wait(AppearSeconds);
        m_todayrewardNode.Active = true;
        m_iconeffect = UIParticleEffectManager.Instance.addUIParticleFXWithRect(WndNameDefine.MONTH_CHECKIN_WND, "", StampEffect, m_NormalSp1.Node, 0, yOffset: EffectHeight);
        m_animation.Play("");
        yield return new Wait(LandSeconds + GlowSeconds);
        RemoveEffect();
        ShowStamp();
    }

    protected override void registEvent() => Subscribe(Event.MONTHSIGNUPDATEDAY, () =>
    {
        // The event reaches all cells of the calendar, so the others drop out here, as does a
        // hidden cell.
        if (m_data.p_type != MonthCheckInType.Today || !Node.ActiveInHierarchy) return;
        // The manager holds the reward back until this call. The 0.9 seconds let the stamp land
        // before the reward is shown.
        Activities.CheckInReward.ShowAfter(AppearSeconds + LandSeconds);
        stampAnimation = StartCoroutine(UpdateState());
    });

    protected override void initCell()
    {
        // Ends the old animation before the new day is drawn, or its remaining steps would change
        // the nodes that UpdateType sets.
        StopStamp();
        if (m_data.p_Item is { } item) itemcell.SetData(item);
        UpdateType();
        // All three labels get the number, whichever is visible. A cell without a date gets 0, but
        // UpdateType has hidden its labels.
        m_dayLb.Text = m_todayLb1.Text = m_todayLb2.Text = $"{m_data.p_day}";
    }

    protected override void onDestroyed() => RemoveEffect();

    /// <summary>
    /// Sets the look of a signed day. It serves both the end of the animation and a cell drawn
    /// after the check-in, so it sets each colour itself and does not rely on the animation having
    /// played.
    /// </summary>
    void ShowStamp()
    {
        m_animation.Stop();
        (m_todaynormalNode.Active, m_todayrewardNode.Active) = (false, true);
        m_NormalSp1.Color = m_Sprite.Color = Color.White;
        m_bg1.Color = Color.White with { A = LightAlpha };
        m_todayLb1.Alpha = 1;
    }

    /// <summary>Stops the stamp animation, since the cell is reused for a different day.</summary>
    void StopStamp()
    {
        StopRoutine(stampAnimation);
        stampAnimation = null;
        RemoveEffect();
    }

    void RemoveEffect()
    {
        if (m_iconeffect != 0) Global.uiEffectMgr?.removeFXByKey(m_iconeffect);
        m_iconeffect = 0;
    }
}

/// <summary>The state of a cell in the check-in calendar.</summary>
public enum MonthCheckInType
{
    /// <summary>A cell without a date.</summary>
    None = 0,
    /// <summary>A day on which the player has checked in.</summary>
    History = 1,
    /// <summary>
    /// A past day without a check-in on which the character already existed.
    /// </summary>
    Miss = 2,
    /// <summary>A future day.</summary>
    Normal = 3,
    /// <summary>
    /// The current day, whether or not the player has checked in. The cell asks the manager for
    /// that.
    /// </summary>
    Today = 4,
    /// <summary>
    /// A past day without a check-in, from before the character was created.
    /// </summary>
    BeforeCreation = 5,
}

/// <summary>A cell of the check-in calendar. Cells without a date fill up the first and last week.</summary>
public sealed class MonthCheckData
{
    public MonthCheckInType p_type;
    public int p_day;
    /// <summary>The month of the cell's date. 0 if the cell has no date.</summary>
    public int Month;
    /// <summary>
    /// Null if the cell has no date, if the day lies before the creation, or if the table has no
    /// row for the date.
    /// </summary>
    public ItemVo? p_Item;

    public MonthCheckData() { }

    public MonthCheckData(DateTime date, DateTime today)
    {
        (p_day, Month) = (date.Day, date.Month);
        // The difference is negative for past days. For a day three days ago, past is -3: if it is
        // not signed, it is Miss when getDayAfterCreate returns 4 and BeforeCreation when it
        // returns 3. The sign list holds only day numbers, which is enough because CalendarCells
        // starts at the 1st, so its past days are in the current month.
        p_type = (date.Date - today.Date).Days switch
        {
            0 => MonthCheckInType.Today,
            > 0 => MonthCheckInType.Normal,
            var past => ActivityManager.Instance.getMonthIsSign(p_day) ? MonthCheckInType.History : -past < SettingManager.Instance.getDayAfterCreate()
                ? MonthCheckInType.Miss : MonthCheckInType.BeforeCreation,
        };
        // Shows no reward on days before the character was created, since the player could not have claimed it.
        if (p_type == MonthCheckInType.BeforeCreation) return;
        // The key is the date as eight digits. The invariant culture keeps the player's regional
        // calendar out of it.
        if (month_sign_proto.Instance.Find(date.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) is { } row)
            p_Item = ItemRow.Item(row.reward_item, row.reward_count);
    }
}
