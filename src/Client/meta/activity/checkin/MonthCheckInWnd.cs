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
        foreach (var (day, label) in m_weeklist.Index()) label.Text = Text($"COMMON_WEEKDAY_{day}");
    }

    protected override void onInitLoadCompleted() => initGrid();

    protected override void registEvent() => Subscribe(UpdateAllCell, Event.MONTHSIGNCLEAR, Event.TIMECHANGEEVENT);

    protected override void initWnd() => UpdateAllCell();

    public void UpdateAllCell()
    {
        var today = Now;
        MonthCheckData[] leaves = [.. CalendarCells(today)];
        var months = leaves.Select(static leaf => leaf.Month).Where(static month => month > 0).Distinct().Select(static month => Text($"COMMON_MONTH_STR_{month}"));
        m_titleLb.Text = Text("MONTHCHECKIN_TITLE_STR", string.Join(" – ", months));
        m_today = today.Day;
        m_grid.SetData(leaves, Array.FindIndex(leaves, leaf => leaf.p_day == m_today) + 1, true, true, false);
    }

    /// <summary>
    /// Returns the cells of a month in whole weeks, from Sunday. Weeks before the character was created are replaced by days of the next month.
    /// </summary>
    internal static IEnumerable<MonthCheckData> CalendarCells(DateTime today)
    {
        var first = new DateTime(today.Year, today.Month, 1);
        var (lead, days) = ((int)first.DayOfWeek, DateTime.DaysInMonth(today.Year, today.Month));
        var rest = (DaysOfWeek - (lead + days) % DaysOfWeek) % DaysOfWeek;
        MonthCheckData[] month = [.. Blanks(lead), .. Days(first, days)];
        var early = month.TakeWhile(static leaf => leaf.p_type is MonthCheckInType.None or MonthCheckInType.BeforeArrival).Count() / DaysOfWeek * DaysOfWeek;
        return early == 0 ? [.. month, .. Blanks(rest)] : [.. month[early..], .. Days(first.AddMonths(1), rest + early)];

        IEnumerable<MonthCheckData> Days(DateTime from, int count) => Enumerable.Range(0, count).Select(day => new MonthCheckData(from.AddDays(day), today));
    }

    static IEnumerable<MonthCheckData> Blanks(int count) => Enumerable.Range(0, count).Select(static _ => new MonthCheckData());

    void initGrid()
    {
        m_grid = m_content.Add<QorGridList>();
        (m_grid.cellW, m_grid.cellH, m_grid.colNum, m_grid.rowNum) = (144, 177, DaysOfWeek, 1);
        (m_grid.m_startX, m_grid.m_startY, m_grid.m_riskdis) = (74, -85, -10);
        (m_grid.totaladd, m_grid.IsNeedFirstInMove, m_grid.cellTemplateObj) = (false, false, m_cell);
        m_grid.OnCreateCell += onCreateCallback;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.init();
    }

    void onCreateCallback(Node node) => node.GetOrAdd<MonthCheckInCell>().InitItemTemplate(itemCell);
}
