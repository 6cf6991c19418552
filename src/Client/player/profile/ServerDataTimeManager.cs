namespace Client;

/// <summary>
/// The servers' clock. All countdowns and dates follow it, never the device's calendar, so that the day ends for all
/// players at once.
/// </summary>
public sealed partial class ServerDataTimeManager : BaseManager<ServerDataTimeManager>
{
    const int Hour = 3600, Day = 86400;

    /// <summary>No place is farther from UTC.</summary>
    const int MaxHours = 14;

    readonly ServerDataTimePacket m_packet;

    /// <summary>Unix seconds when the latest news of the clock came.</summary>
    int m_timestamp;
    float m_receivetime;
    int m_weekyear;
    int m_weeknum;
    /// <summary>Hours from UTC; minutes where these are no whole hours.</summary>
    int m_timezone;

    public ServerDataTimeManager() => m_packet = new ServerDataTimePacket(this);

    TimeSpan Zone => Math.Abs(m_timezone) <= MaxHours ? TimeSpan.FromHours(m_timezone) : TimeSpan.FromMinutes(m_timezone);

    static float RealTime => (float)World.Current.Clock.RealTime;

    /// <summary>Unix seconds now.</summary>
    public int getCurrentTimeStamp() => m_timestamp + (int)MathF.Ceiling(RealTime - m_receivetime);

    /// <summary>What the servers' wall clock shows at a time.</summary>
    public DateTime getDateTime(int timeStamp) => DateTime.UnixEpoch.Add(Zone).AddSeconds(timeStamp);

    public DateTime getCurrentDateTime() => getDateTime(getCurrentTimeStamp());

    public int getCurrentYear() => getCurrentDateTime().Year;

    [ForScripts] public int getCurrentMonth() => getCurrentDateTime().Month;

    [ForScripts] public int getCurrentDay() => getCurrentDateTime().Day;

    /// <summary>0 Sunday to 6 Saturday.</summary>
    public int getCurrentDayOfWeek() => (int)getCurrentDateTime().DayOfWeek;

    /// <summary>Seconds into the hour.</summary>
    public int getCurrentSecond() => getCurrentDateTime() is var now ? now.Minute * 60 + now.Second : 0;

    [ForScripts] public int getCurrentMaxDay() => getCurrentDateTime() is var now ? DateTime.DaysInMonth(now.Year, now.Month) : 0;

    /// <summary>Seconds until the clock next shows this hour; 24 stands for midnight.</summary>
    public int getLeftTimeToFixTime(int hour)
    {
        var now = getCurrentDateTime();
        var left = (hour - now.Hour) * Hour - now.Minute * 60 - now.Second;
        return now.Hour < hour ? left : left + Day;
    }

    [ForScripts] public int getWeekYear() => m_weekyear;

    [ForScripts] public int getWeekNum() => m_weeknum;

    public void recv_server_day_init_s2c(server_day_init_s2c msg) => Set(msg.timestamp, msg.timezone, msg.week_year, msg.week_num);

    public void recv_server_day_change_s2c(server_day_change_s2c msg)
    {
        Set(msg.timestamp, msg.timezone, msg.week_year, msg.week_num);
        Event.TIMECHANGEEVENT.Publish();
    }

    void Set(int timestamp, int timezone, int year, int week) =>
        (m_timestamp, m_timezone, m_weekyear, m_weeknum, m_receivetime) = (timestamp, timezone, year, week, RealTime);
}
