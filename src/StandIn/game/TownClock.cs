namespace StandIn;

/// <summary>The state of the servers' clock at the last save.</summary>
public sealed class SavedClock
{
    /// <summary>In Unix seconds.</summary>
    [JsonPropertyName("Time")] public int SaveTime;
    /// <summary>The latest local date that the clock had reached by the last save, in days since 1970.</summary>
    [JsonPropertyName("Day")] public int LatestDay;
    /// <summary>In minutes.</summary>
    [JsonPropertyName("Zone")] public int UtcOffset;
    /// <summary>The number of seconds by which the servers' clock was ahead of the machine's clock at the last save.</summary>
    [JsonPropertyName("Ahead")] public long SecondsAhead;
}

/// <summary>
/// The servers' clock, in the player's time zone. It never goes back, even if the machine's clock does, so that events do not start again and no day
/// counts twice. If the machine's clock is set back, this clock continues from the time that it has reached.
/// </summary>
public sealed class TownClock(TimeProvider machine)
{
    /// <summary>
    /// The range of valid times. Earlier times come from machines without a clock battery, which start in 1970 or 2000. Later times do not fit into
    /// messages.
    /// </summary>
    const int FirstTime = 1_767_225_600, LastTime = 2_114_380_800;

    int latest = FirstTime, day, zone;
    long ahead;

    /// <summary>
    /// Whether a time was saved while the machine's clock was wrong. If this clock shows an impossible time, a new game starts at the first valid time.
    /// </summary>
    public static bool IsUnknown(int time) => time < FirstTime + Season.Day;

    /// <summary>The current time, in Unix seconds.</summary>
    public int Now => Update().Now;

    /// <summary>
    /// Gives up the lead if the machine's clock was wrong and has been corrected since the last call. This happens on computers without a clock battery
    /// once they are online. Otherwise, this clock would jump ahead by years. Must be called before each request.
    /// </summary>
    /// <returns>Whether the clients' countdowns are wrong now, because they have counted the correction as time that has passed.</returns>
    public bool FollowCorrection()
    {
        // A smaller lead does no harm. A larger one cannot halve between two requests, except by a correction or while the computer sleeps.
        const int minLead = 10 * Season.Minute;
        var needed = Math.Max(0, latest - MachineTime.Seconds);
        if (ahead >= Season.Day) needed = DaysIn(needed) * Season.Day;
        if (ahead < minLead || needed >= ahead / 2) return false;
        ahead = needed;
        return true;
    }

    /// <summary>The offset from UTC, in minutes.</summary>
    public int Zone => Update().Zone;

    /// <summary>
    /// Converts a local time to Unix seconds. When daylight saving time ends, an hour is repeated, and the first one is used. When it begins, an hour
    /// is skipped, and its times are treated as the start of the next one.
    /// </summary>
    public int UnixTimeOf(int shown)
    {
        var time = shown - Zone * Season.Minute;
        var changed = shown - ZoneAt(time) * Season.Minute;
        return ZoneAt(changed) == ZoneAt(time) ? changed : Math.Max(time, changed);
    }

    /// <summary>Returns the offset from UTC at the given time. Assumes that the player does not travel to another time zone before then.</summary>
    public int ZoneAt(int time) => Zone + MachineZoneAt(time) - MachineZoneAt(latest);

    int MachineZoneAt(int time) => (int)machine.LocalTimeZone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(time - ahead)).TotalMinutes;

    public SavedClock Standing => new() { SaveTime = latest, LatestDay = day, UtcOffset = zone, SecondsAhead = ahead };

    (DateTimeOffset Moment, long Seconds) MachineTime => machine.GetUtcNow() is var moment ? (moment, moment.ToUnixTimeSeconds()) : default;

    public void ResumeFrom(SavedClock last)
    {
        latest = Math.Max(FirstTime, last.SaveTime);
        day = last.LatestDay;
        zone = last.UtcOffset;
        ahead = NeededLead(MachineTime.Seconds, last);
        // Without this, the time since the last save would count as a correction of the machine's clock.
        Update();
    }

    (int Now, int Zone) Update()
    {
        var (moment, real) = MachineTime;
        // If the machine's clock was set back, or to an impossible time, continues from the latest known time.
        if (real + ahead < latest || real + ahead > LastTime) ahead = latest - real;
        latest = (int)(real + ahead);
        MoveTo((int)machine.LocalTimeZone.GetUtcOffset(moment).TotalMinutes);
        return (latest, zone);
    }

    /// <summary>
    /// Returns the number of seconds by which this clock must be ahead of the machine's clock, so that this clock does not go back. A lead of a day
    /// or more is rounded up to whole days, so that the time of day is right. The lead can shrink while the player is away, but never so far that a
    /// day is repeated.
    /// </summary>
    long NeededLead(long real, SavedClock last)
    {
        var gap = latest - real;
        if (gap < Season.Day && last.SecondsAhead < Season.Day) return Math.Max(0, gap);
        var days = DaysIn(Math.Max(0, gap));
        if (days < last.SecondsAhead / Season.Day && DayOf(real + days * Season.Day) <= day) days++;
        return days * Season.Day;
    }

    /// <summary>Returns a number of seconds in days, rounded up.</summary>
    static long DaysIn(long seconds) => (seconds + Season.Day - 1) / Season.Day;

    /// <summary>
    /// Changes the time zone. After a journey west, it may still be yesterday in the new zone. The old zone then stays in use until the current day
    /// has begun in the new one. Otherwise, the player would have the same day twice.
    /// </summary>
    void MoveTo(int newZone)
    {
        if ((latest + newZone * Season.Minute) / Season.Day >= day) zone = newZone;
        day = Math.Max(day, (int)DayOf(latest));
    }

    long DayOf(long time) => (time + zone * Season.Minute) / Season.Day;
}
