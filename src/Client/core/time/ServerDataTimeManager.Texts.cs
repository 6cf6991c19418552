namespace Client;

public sealed partial class ServerDataTimeManager
{
    const int Minute = 60, Month = 30 * Day;

    public string getCurrentTimeHM() => $"{getCurrentDateTime():HH:mm}";

    public string getformatTimeLeftToChangeDay() => TimeUtils.formatTime(getLeftTimeToFixTime(24));

    /// <summary>Formats how long ago something was, from seconds.</summary>
    public string getofflineTime(int t) => t switch
    {
        < Minute => Text("TIME_A_MOMENT_AGO_STR"),
        < Hour => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MINUTE_STR", t / Minute),
        < Day => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MONTY_STR", t / Hour),
        < Month => Text("ARENA_LANGUAGE_CHALLENGE_TIME_DAY_STR", t / Day),
        _ => Text("ARENA_LANGUAGE_CHALLENGE_TIME_MONTH_STR", t / Month),
    };

    public string getofflineTimeByTimeStamp(int timestamp) => getofflineTime(Math.Max(0, getCurrentTimeStamp() - timestamp));

    // Formats a duration in seconds. Exactly one day is shown as 24 hours.

    public string getHaveDayInfoTime(int t) => t <= Day ? TimeUtils.formatTime(t) : Text("COMMON_DAY_STR", t / Day) + TimeUtils.formatTime(t % Day);

    public string getOverDayInfoTime(int t) => t <= Day ? TimeUtils.formatTime(t) : Text("COMMON_DAY_STR", t / Day);

    public string getDateTimeMinShowStr(int t) => t <= Day ? Shortest(t) : Text("COMMON_DAY_STR", t / Day);

    public string getDateTimeShortestShowStr(int t) => t <= Day ? Shortest(t) : t / Day + Text("GUILDBATTLE_LANGUAGE_DAY_STR");

    public string GetDateTimeHourShowStr(int t) => getDateTimeShortestShowStr(t);

    /// <summary>Returns days, hours, minutes and seconds, without those that are 0.</summary>
    public string getDateTimeStr(int t)
    {
        var parts = Part("SIGN_LANGUAGE_DAY_STR", t / Day) + Part("SIGN_LANGUAGE_HOUR_STR", t % Day / Hour)
            + Part("SIGN_LANGUAGE_MIN_STR", t % Hour / Minute) + Part("SIGN_LANGUAGE_SEC_STR", t % Minute);
        // Removes the space after the last part.
        return parts.Length > 0 ? parts.TrimEnd() : Text("SIGN_LANGUAGE_SEC_STR", 0);

        static string Part(string key, int number) => number == 0 ? "" : Text(key, number);
    }

    // Dates.

    /// <param name="format">For example "yyyy-MM-dd HH:mm".</param>
    public string formatTime(string format, int timeStamp) => Locale.Date(getDateTime(timeStamp), format).Trim();

    public string getDateTimeStrYMD(int time) => formatTime("yyyy/MM/dd", time);

    public string getDateTimeStrMD(int time) => formatTime("yyyy.MM.dd", time);

    /// <summary>Returns the time if it is today, or else the date.</summary>
    public string getDateTimeStrExcetyToday(int time) =>
        getDateTime(time).Date == getCurrentDateTime().Date ? formatTime("HH:mm", time) : MonthAndDay(getDateTime(time));

    [ForScripts] public string getDateTimeStrWittData(int time) => MonthAndDay(getDateTime(time)) + formatTime("HH:mm", time);

    public string getDateTimeStepLanguage(int time)
    {
        var date = getDateTime(time);
        return Text("SERVER_NOWTITLEWITHLANGUAGE_STR", date.Year, StringUtils.getMonthShortStr(date.Month), StringUtils.getDayShortStr(date.Day))
            + formatTime("HH:mm:ss", time);
    }

    static string MonthAndDay(DateTime date) =>
        Text("GUILD_LANGUAGE_LOG_BIGCELL_TITLE_STR", StringUtils.getMonthShortStr(date.Month), StringUtils.getDayShortStr(date.Day));

    static string Shortest(int t) => t > Hour ? TimeUtils.formatTime(t) : TimeUtils.formatShotTime(t);
}
