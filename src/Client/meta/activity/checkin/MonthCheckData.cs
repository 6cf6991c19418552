using System.Globalization;

namespace Client;

/// <summary>What a leaf of the calendar is: none, a day with or without a stamp, one to come, or today.</summary>
public enum MonthCheckInType { None = 0, History = 1, Miss = 2, Normal = 3, Today = 4, BeforeArrival = 5 }

/// <summary>A leaf of the calendar. Without a date it fills a week.</summary>
public sealed class MonthCheckData
{
    public MonthCheckInType p_type;
    public int p_day;
    /// <summary>0 without a date.</summary>
    public int Month;
    public ItemVo? p_Item;

    public MonthCheckData() { }

    public MonthCheckData(DateTime date, DateTime today)
    {
        (p_day, Month) = (date.Day, date.Month);
        p_type = (date.Date - today.Date).Days switch
        {
            0 => MonthCheckInType.Today,
            > 0 => MonthCheckInType.Normal,
            var past => ActivityManager.Instance.getMonthIsSign(p_day) ? MonthCheckInType.History : -past < SettingManager.Instance.getDayAfterCreate()
                ? MonthCheckInType.Miss : MonthCheckInType.BeforeArrival,
        };
        // Nobody misses what could not be had.
        if (p_type == MonthCheckInType.BeforeArrival) return;
        if (month_sign_proto.Instance.Find(date.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) is { } row) p_Item = ItemRow.Item(row.reward_item, row.reward_count);
    }
}
