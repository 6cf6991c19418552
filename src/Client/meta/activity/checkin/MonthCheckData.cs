namespace Client;

/// <summary>The state of a calendar cell. None is a cell without a date, Normal a future day.</summary>
public enum MonthCheckInType { None = 0, History = 1, Miss = 2, Normal = 3, Today = 4, BeforeArrival = 5 }

/// <summary>A cell of the check-in calendar. Cells without a date fill up the first and last week.</summary>
public sealed class MonthCheckData
{
    public MonthCheckInType p_type;
    public int p_day;
    /// <summary>The month of the cell's date. 0 if the cell has no date.</summary>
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
        // Days before the character was created show no reward, since the player could not have claimed it.
        if (p_type == MonthCheckInType.BeforeArrival) return;
        if (month_sign_proto.Instance.Find(date.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) is { } row) p_Item = ItemRow.Item(row.reward_item, row.reward_count);
    }
}
