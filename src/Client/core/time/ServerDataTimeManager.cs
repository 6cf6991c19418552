namespace Client;

/// <summary>
/// The servers' clock. All countdowns and dates use this clock instead of the device's, so that the day ends for all players at the same time.
/// </summary>
public sealed partial class ServerDataTimeManager : BaseManager<ServerDataTimeManager>
{
    const int Minute = 60, Hour = 3600, Day = 86400, Month = 30 * Day;

    /// <summary>The maximum offset of a time zone from UTC, in hours.</summary>
    const int MaxHours = 14;

    /// <summary>The Unix time in the latest message from the servers.</summary>
    int m_timestamp;
    double m_receivetime;
    int m_weekyear;
    int m_weeknum;
    /// <summary>The offset from UTC in hours, or in minutes if it is not a whole number of hours.</summary>
    int m_timezone;

    TimeSpan UtcOffset => Math.Abs(m_timezone) <= MaxHours ? TimeSpan.FromHours(m_timezone) : TimeSpan.FromMinutes(m_timezone);

    /// <summary>The device's time zone. Tests can replace it.</summary>
    internal static TimeZoneInfo DeviceZone { get; set; } = TimeZoneInfo.Local;

    /// <summary>
    /// Returns the servers' offset from UTC at the given time. The servers only send their current offset. If the device has the same one, both are in
    /// the same time zone, so the device knows when daylight saving time begins and ends.
    /// </summary>
    TimeSpan UtcOffsetAt(int time) => DeviceOffsetAt(getCurrentTimeStamp()) == UtcOffset ? DeviceOffsetAt(time) : UtcOffset;

    static TimeSpan DeviceOffsetAt(int time) => DeviceZone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(time));

    static double RealTime => World.Current.Clock.RealTime;

    public int getCurrentTimeStamp() => m_timestamp + (int)Math.Ceiling(RealTime - m_receivetime);

    public DateTime getDateTime(int timeStamp) => DateTime.UnixEpoch.Add(UtcOffsetAt(timeStamp)).AddSeconds(timeStamp);

    public DateTime getCurrentDateTime() => getDateTime(getCurrentTimeStamp());

    public int getCurrentYear() => getCurrentDateTime().Year;

    [ForScripts] public int getCurrentMonth() => getCurrentDateTime().Month;

    [ForScripts] public int getCurrentDay() => getCurrentDateTime().Day;

    /// <summary>Returns the day of the week, from 0 for Sunday to 6 for Saturday.</summary>
    public int getCurrentDayOfWeek() => (int)getCurrentDateTime().DayOfWeek;

    /// <summary>Returns the seconds since the last full hour.</summary>
    public int getCurrentSecond() => getCurrentDateTime() is var now ? now.Minute * 60 + now.Second : 0;

    [ForScripts] public int getCurrentMaxDay() => getCurrentDateTime() is var now ? DateTime.DaysInMonth(now.Year, now.Month) : 0;

    /// <summary>Returns the seconds until the given hour of the day next begins. 24 means midnight.</summary>
    public int getLeftTimeToFixTime(int hour)
    {
        var now = getCurrentDateTime();
        var left = (hour - now.Hour) * Hour - now.Minute * 60 - now.Second;
        return now.Hour < hour ? left : left + Day;
    }

    [ForScripts] public int getWeekYear() => m_weekyear;

    [ForScripts] public int getWeekNum() => m_weeknum;

    public void recv_server_day_init_s2c(server_day_init_s2c msg)
    {
        m_timestamp = msg.timestamp;
        m_timezone = msg.timezone;
        m_weekyear = msg.week_year;
        m_weeknum = msg.week_num;
        m_receivetime = RealTime;
    }

    public void recv_server_day_change_s2c(server_day_change_s2c msg)
    {
        recv_server_day_init_s2c(msg);
        Event.TIMECHANGEEVENT.Publish();
    }

    public string getCurrentTimeHM() => $"{getCurrentDateTime():HH:mm}";

    public string getformatTimeLeftToChangeDay() => TimeUtils.formatTime(getLeftTimeToFixTime(24));

    /// <summary>Formats how long ago something happened, such as "5 min ago".</summary>
    /// <param name="t">The seconds that have passed since the event.</param>
    public string getofflineTime(int t) => t switch
    {
        < Minute => Text("TIME_A_MOMENT_AGO_STR"),
        < Hour => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MINUTE_STR", t / Minute),
        < Day => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MONTY_STR", t / Hour),
        < Month => Text("ARENA_LANGUAGE_CHALLENGE_TIME_DAY_STR", t / Day),
        _ => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MONTH_STR", t / Month),
    };

    public string getofflineTimeByTimeStamp(int timestamp) => getofflineTime(Math.Max(0, getCurrentTimeStamp() - timestamp));

    // Formats durations that are given in seconds. Only durations of more than one day are shown in days

    public string getHaveDayInfoTime(int t) => t <= Day ? TimeUtils.formatTime(t) : Text("COMMON_DAY_STR", t / Day) + TimeUtils.formatTime(t % Day);

    public string getOverDayInfoTime(int t) => t <= Day ? TimeUtils.formatTime(t) : Text("COMMON_DAY_STR", t / Day).TrimEnd();

    public string getDateTimeMinShowStr(int t) => t <= Day ? FormatShortTime(t) : Text("COMMON_DAY_STR", t / Day);

    public string getDateTimeShortestShowStr(int t) => t <= Day ? FormatShortTime(t) : t / Day + Text("GUILDBATTLE_LANGUAGE_DAY_STR");

    public string GetDateTimeHourShowStr(int t) => getDateTimeShortestShowStr(t);

    /// <summary>Returns a duration as days, hours, minutes and seconds. Leaves out the units that are 0.</summary>
    public string getDateTimeStr(int t)
    {
        var parts = Part("SIGN_LANGUAGE_DAY_STR", t / Day) + Part("SIGN_LANGUAGE_HOUR_STR", t % Day / Hour)
            + Part("SIGN_LANGUAGE_MIN_STR", t % Hour / Minute) + Part("SIGN_LANGUAGE_SEC_STR", t % Minute);
        return parts.Length > 0 ? parts.TrimEnd() : Text("SIGN_LANGUAGE_SEC_STR", 0);

        static string Part(string key, int number) => number == 0 ? "" : Text(key, number);
    }

    /// <param name="format">The format of the date, such as "yyyy-MM-dd HH:mm".</param>
    public string formatTime(string format, int timeStamp) => Locale.Date(getDateTime(timeStamp), format).Trim();

    public string getDateTimeStrYMD(int time) => formatTime("yyyy/MM/dd", time);

    [ForScripts] public string getDateTimeStrMD(int time) => formatTime("yyyy.MM.dd", time);

    /// <summary>Returns the time of day if the time is today, or else the date.</summary>
    public string getDateTimeStrExcetyToday(int time) =>
        getDateTime(time).Date == getCurrentDateTime().Date ? formatTime("HH:mm", time) : MonthAndDay(getDateTime(time));

    [ForScripts] public string getDateTimeStrWittData(int time) => MonthAndDay(getDateTime(time)) + formatTime("HH:mm", time);

    public string getDateTimeStepLanguage(int time)
    {
        var date = getDateTime(time);
        return Text("SERVER_NOWTITLEWITHLANGUAGE_STR", date.Year, StringUtils.getMonthShortStr(date.Month), StringUtils.getDayShortStr(date.Day))
            + formatTime("HH:mm:ss", time);
    }

    static string MonthAndDay(DateTime date) => Locale.Date(date, "MM/dd ");

    static string FormatShortTime(int t) => t > Hour ? TimeUtils.formatTime(t) : TimeUtils.formatShotTime(t);
}
