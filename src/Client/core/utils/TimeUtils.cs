namespace Client;

public static class TimeUtils
{
    const int Minute = 60, Hour = 3600;

    static readonly DateTime timeStamp = DateTime.UnixEpoch;

    public static int GetTime() => (int)(DateTime.UtcNow - timeStamp).TotalSeconds;

    /// <summary>
    /// Returns the milliseconds since the app started, in real or in game time. The counter overflows after 24 days, but differences stay correct.
    /// </summary>
    public static int GetTimeStampMS(bool isreal)
    {
        var clock = World.Current.Clock;
        return unchecked((int)(long)((isreal ? clock.RealTime : clock.Time) * 1000));
    }

    /// <summary>Formats a duration as hours, minutes and seconds, such as "01:02:03".</summary>
    public static string formatTime(int timeSec) => $"{timeSec / Hour:00}:{timeSec % Hour / Minute:00}:{timeSec % Minute:00}";

    /// <summary>Formats a duration as minutes and seconds, such as "02:03".</summary>
    public static string formatShotTime(int timeSec) => $"{timeSec / Minute:00}:{timeSec % Minute:00}";

    /// <summary>Formats a duration as hours and minutes, such as "01:02".</summary>
    public static string formatShotHMTime(int timeSec) => $"{timeSec / Hour:00}:{timeSec % Hour / Minute:00}";

    public static int getUnixTimeInt(DateTime time) =>
        (int)(DateTime.SpecifyKind(time, DateTimeKind.Local).ToUniversalTime() - timeStamp).TotalSeconds;

    /// <summary>
    /// Returns the share of a total cost for the remaining time, for example to finish a task early. The hours and the result are rounded up.
    /// </summary>
    /// <param name="totalTime">In hours.</param>
    /// <param name="leftTime">In seconds.</param>
    public static int GetCostByTime(int totalCost, int totalTime, int leftTime) =>
        (int)Math.Ceiling(Math.Ceiling((double)leftTime / Hour) / totalTime * totalCost);

    /// <summary>Returns the remaining seconds of a countdown that the server has sent at the given Unix time.</summary>
    public static int getLeftTime(int lastSynTime, int totalLeftTime) => Math.Max(0, lastSynTime + totalLeftTime - GetTime());

    public static int getMonthofDay(int year, int month) => month switch
    {
        2 => (year % 4 == 0 && year % 100 != 0) || year % 400 == 0 ? 29 : 28,
        1 or 3 or 5 or 7 or 8 or 10 or 12 => 31,
        _ => 30,
    };
}
