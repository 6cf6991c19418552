namespace Client;

/// <summary>
/// The servers' clock. All countdowns and dates use it instead of the device's clock, so that the day ends for all players at the same time.
/// </summary>
public sealed partial class ServerDataTimeManager : BaseManager<ServerDataTimeManager>
{
    const int Hour = 3600, Day = 86400;

    /// <summary>The maximum offset of a time zone from UTC, in hours.</summary>
    const int MaxHours = 14;

    readonly ServerDataTimePacket m_packet;

    /// <summary>The Unix time in the latest message from the servers.</summary>
    int m_timestamp;
    float m_receivetime;
    int m_weekyear;
    int m_weeknum;
    /// <summary>The offset from UTC in hours, or in minutes if it is not a whole number of hours.</summary>
    int m_timezone;

    public ServerDataTimeManager() => m_packet = new ServerDataTimePacket(this);

    TimeSpan Zone => Math.Abs(m_timezone) <= MaxHours ? TimeSpan.FromHours(m_timezone) : TimeSpan.FromMinutes(m_timezone);

    static float RealTime => (float)World.Current.Clock.RealTime;

    /// <summary>Returns the current Unix time in seconds.</summary>
    public int getCurrentTimeStamp() => m_timestamp + (int)MathF.Ceiling(RealTime - m_receivetime);

    /// <summary>Converts a Unix time to the servers' time zone.</summary>
    public DateTime getDateTime(int timeStamp) => DateTime.UnixEpoch.Add(Zone).AddSeconds(timeStamp);

    public DateTime getCurrentDateTime() => getDateTime(getCurrentTimeStamp());

    public int getCurrentYear() => getCurrentDateTime().Year;

    [ForScripts] public int getCurrentMonth() => getCurrentDateTime().Month;

    [ForScripts] public int getCurrentDay() => getCurrentDateTime().Day;

    /// <summary>Returns the day of the week, from 0 for Sunday to 6 for Saturday.</summary>
    public int getCurrentDayOfWeek() => (int)getCurrentDateTime().DayOfWeek;

    /// <summary>Returns the seconds since the last full hour.</summary>
    public int getCurrentSecond() => getCurrentDateTime() is var now ? now.Minute * 60 + now.Second : 0;

    [ForScripts] public int getCurrentMaxDay() => getCurrentDateTime() is var now ? DateTime.DaysInMonth(now.Year, now.Month) : 0;

    /// <summary>Returns the seconds until the next time this hour begins. 24 means midnight.</summary>
    public int getLeftTimeToFixTime(int hour)
    {
        var now = getCurrentDateTime();
        var left = (hour - now.Hour) * Hour - now.Minute * 60 - now.Second;
        return now.Hour < hour ? left : left + Day;
    }

    [ForScripts] public int getWeekYear() => m_weekyear;

    [ForScripts] public int getWeekNum() => m_weeknum;

    public void recv_server_day_init_s2c(server_day_init_s2c msg) =>
        (m_timestamp, m_timezone, m_weekyear, m_weeknum, m_receivetime) = (msg.timestamp, msg.timezone, msg.week_year, msg.week_num, RealTime);

    public void recv_server_day_change_s2c(server_day_change_s2c msg)
    {
        recv_server_day_init_s2c(msg);
        Event.TIMECHANGEEVENT.Publish();
    }
}
