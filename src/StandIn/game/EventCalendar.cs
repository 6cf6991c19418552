namespace StandIn;

/// <summary>What comes back in the town's four weeks, and on which of their days, the first a Monday.</summary>
public static class EventCalendar
{
    const int Month = 4 * Season.Week;

    /// <summary>Announced as soon as the last one is over.</summary>
    public static readonly Season Pass = Days(1, 26) with { Notice = 2 * Season.Day };
    /// <summary>Twice in the four weeks, and longer than there are prizes: a day may be missed.</summary>
    public static readonly Season CheckIn = Days(5, 9, 2 * Season.Week);
    public static readonly Season Lanterns = Days(12, 14);
    public static readonly Season Spending = Days(8, 14);
    public static readonly Season Rebates = Days(22, 28);
    public static readonly Season LimitedTower = Days(3, 12);
    public static readonly Season EventDungeon = Days(15, 26);
    /// <summary>Meals on the house are double.</summary>
    public static readonly Season Feast = Days(13, 14);

    /// <summary>The towers that are open for some days of each week.</summary>
    public static readonly Season Kiln = Days(1, 4, Season.Week), BellTower = Days(4, 7, Season.Week);

    /// <summary>From Friday to Sunday.</summary>
    public static readonly Season Fair = Days(5, 7, Season.Week);
    /// <summary>Other heroes are on the tavern's stage.</summary>
    public static readonly Season SpecialGuests = Days(1, 7, 2 * Season.Week);
    /// <summary>Something that the shop seldom has, while the stage shows guests whom players know. The weeks between bring somebody new to it, so that each Monday has one or the other.</summary>
    public static readonly Season Rarities = SpecialGuests;

    /// <summary>The weeks between.</summary>
    public static readonly Season NewGuests = Days(8, 14, 2 * Season.Week);

    const int GuestListRow = 3, CounterRow = 8;

    /// <summary>The tavern's counter, for as long as its row says.</summary>
    public static Season Counter(Game game) => game.Table<activity_proto>().FindById(CounterRow) is { } row ? new Season(Month, row.duration, Notice: row.pre_time) : new Season(1, 0);

    /// <summary>The tavern's guest list opens between two openings of the counter.</summary>
    public static Season GuestList(Game game) => new(Month, game.Table<activity_proto>().FindById(GuestListRow)?.duration ?? 0, First: 2 * Season.Week);

    /// <param name="first">Counted from 1; the last one is a part of it.</param>
    static Season Days(int first, int last, int every = Month) => new(every, (last - first + 1) * Season.Day, (first - 1) * Season.Day);
}
