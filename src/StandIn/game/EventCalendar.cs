namespace StandIn;

/// <summary>The recurring events of a four-week cycle. Days are counted from 1, which is a Monday.</summary>
public static class EventCalendar
{
    const int FourWeeks = 4 * Season.Week;

    /// <summary>
    /// The Lamp Pass. It runs for the first 26 days of each four-week cycle. On the last two days of the cycle, the next Lamp Pass is announced.
    /// </summary>
    public static readonly Season Pass = Days(1, 26) with { NoticeTime = 2 * Season.Day };
    /// <summary>
    /// The check-in event, which takes place every two weeks. It has rewards for three days, but lasts for five days, so that players can miss two
    /// days.
    /// </summary>
    public static readonly Season CheckIn = Days(5, 9, 2 * Season.Week);
    public static readonly Season Lanterns = Days(12, 14);
    public static readonly Season Spending = Days(8, 14);
    public static readonly Season Rebates = Days(22, 28);
    public static readonly Season LimitedTower = Days(3, 12);
    public static readonly Season EventDungeon = Days(15, 26);
    public static readonly Season DoubleMeals = Days(13, 14);

    /// <summary>Two towers that are only open on some days of each week.</summary>
    public static readonly Season Kiln = Days(1, 4, Season.Week), BellTower = Days(4, 7, Season.Week);

    public static readonly Season Fair = Days(5, 7, Season.Week);
    /// <summary>Weeks in which the tavern has special heroes.</summary>
    public static readonly Season SpecialGuests = Days(1, 7, 2 * Season.Week);
    /// <summary>
    /// Weeks in which the shop sells a rare item. In the other weeks, the tavern has new regular heroes, so there is something new every Monday.
    /// </summary>
    public static readonly Season RareItemWeeks = SpecialGuests;

    /// <summary>
    /// Weeks in which the tavern changes its selection of regular heroes. They alternate with the weeks of <see cref="SpecialGuests"/>.
    /// </summary>
    public static readonly Season NewGuests = Days(8, 14, 2 * Season.Week);

    const int GuestListRow = 3, CounterRow = 8;

    /// <summary>The times when the tavern's shop counter is open. The duration comes from a table row.</summary>
    public static Season Counter(Game game) =>
        game.Table<activity_proto>().FindById(CounterRow) is { } row ? new Season(FourWeeks, row.duration, NoticeTime: row.pre_time) : new Season(1, 0);

    /// <summary>
    /// The guest list, an event in which players recruit whole groups of heroes. It begins two weeks after the tavern's shop counter opens.
    /// </summary>
    public static Season GuestList(Game game) =>
        new(FourWeeks, game.Table<activity_proto>().FindById(GuestListRow)?.duration ?? 0, FirstStart: 2 * Season.Week);

    /// <param name="first">The event's first day, counted from 1 at the start of the cycle.</param>
    /// <param name="last">The last day on which the event still runs.</param>
    /// <param name="every">The length of the cycle, after which the event repeats.</param>
    static Season Days(int first, int last, int every = FourWeeks) => new(every, (last - first + 1) * Season.Day, (first - 1) * Season.Day);
}
