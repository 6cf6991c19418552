namespace StandIn;

/// <summary>The state of the servers' clock at the last save.</summary>
public sealed class ClockStanding
{
    /// <summary>Unix seconds.</summary>
    public int Time;
    /// <summary>The latest local day.</summary>
    public int Day;
    /// <summary>The offset from UTC, in minutes.</summary>
    public int Zone;
    /// <summary>Seconds by which the clock was ahead of the machine's.</summary>
    public long Ahead;
}

/// <summary>
/// The servers' clock, in the player's time zone. It never returns to a time before the last save, even if the machine's clock is set back: what is
/// over stays over, and no day counts twice. It does not stop until the machine has caught up, either.
/// </summary>
public sealed class TownClock(TimeProvider machine)
{
    const int Minute = 60;

    /// <summary>Machines without a clock battery start in 1970 or 2000. Times after the maximum do not fit into messages.</summary>
    const int FirstTime = 1_767_225_600, LastTime = 2_114_380_800;

    int latest = FirstTime, day, zone;
    long ahead;

    /// <summary>Unix seconds.</summary>
    public int Now
    {
        get
        {
            var (moment, real) = Machine;
            // The machine's clock was set back, or to an impossible time. This clock continues from its own latest time.
            if (real + ahead < latest || real + ahead > LastTime) ahead = latest - real;
            latest = (int)(real + ahead);
            MoveTo((int)machine.LocalTimeZone.GetUtcOffset(moment).TotalMinutes);
            return latest;
        }
    }

    /// <summary>The offset from UTC, in minutes.</summary>
    public int Zone => Now == 0 ? 0 : zone;

    /// <summary>
    /// Converts a local time to Unix seconds. If an hour is repeated, the first one counts. An hour that is skipped begins together with the next
    /// one.
    /// </summary>
    public int TimeOf(int shown)
    {
        var time = shown - Zone * Minute;
        var changed = shown - ZoneAt(time) * Minute;
        return ZoneAt(changed) == ZoneAt(time) ? changed : Math.Max(time, changed);
    }

    /// <summary>Returns the offset from UTC at another time, if the player stays in the same place.</summary>
    int ZoneAt(int time) => zone + PlaceAt(time) - PlaceAt(latest);

    int PlaceAt(int time) => (int)machine.LocalTimeZone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(time - ahead)).TotalMinutes;

    public ClockStanding Standing => new() { Time = latest, Day = day, Zone = zone, Ahead = ahead };

    (DateTimeOffset Moment, long Seconds) Machine => machine.GetUtcNow() is var moment ? (moment, moment.ToUnixTimeSeconds()) : default;

    public void GoOnFrom(ClockStanding last)
    {
        (latest, day, zone) = (Math.Max(FirstTime, last.Time), last.Day, last.Zone);
        ahead = AheadOf(Machine.Seconds, last);
    }

    /// <summary>
    /// Returns by how many seconds this clock is ahead of the machine's. A gap of some hours stays as it is. A longer one is rounded up to whole
    /// days, so that the time of day is right. It shrinks while the player is away, as long as each day is a new one.
    /// </summary>
    long AheadOf(long real, ClockStanding last)
    {
        var gap = latest - real;
        if (gap < Season.Day && last.Ahead < Season.Day) return Math.Max(0, gap);
        var days = Math.Max(0, (gap + Season.Day - 1) / Season.Day);
        if (days < last.Ahead / Season.Day && DayOf(real + days * Season.Day) <= day) days++;
        return days * Season.Day;
    }

    /// <summary>
    /// Changes the time zone. After a journey to the west, the old zone stays until the same day has begun there, or that day would come twice.
    /// </summary>
    void MoveTo(int place)
    {
        if ((latest + place * Minute) / Season.Day >= day) zone = place;
        day = Math.Max(day, (int)DayOf(latest));
    }

    long DayOf(long time) => (time + zone * Minute) / Season.Day;
}
