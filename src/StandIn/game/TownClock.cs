namespace StandIn;

/// <summary>What the servers' clock showed when something was last stored.</summary>
public sealed class ClockStanding
{
    /// <summary>Unix seconds.</summary>
    public int Time;
    /// <summary>The latest day of the town.</summary>
    public int Day;
    /// <summary>Minutes by which the town's hours are ahead of UTC.</summary>
    public int Zone;
    /// <summary>Seconds by which the servers were ahead of the machine's clock.</summary>
    public long Ahead;
}

/// <summary>
/// The servers' one clock, with the hours and days of the place where the player is. However the machine's clock is set, it never falls behind what has
/// been stored: what is over stays over, and no day counts twice. Nor does it stand still until the machine has caught up.
/// </summary>
public sealed class TownClock(TimeProvider machine)
{
    const int Minute = 60;

    /// <summary>Clocks without a battery begin in 1970 or 2000, and later times than these do not fit into a message.</summary>
    const int FirstTime = 1_767_225_600, LastTime = 2_114_380_800;

    int latest = FirstTime, day, zone;
    long ahead;

    /// <summary>Unix seconds.</summary>
    public int Now
    {
        get
        {
            var (moment, real) = Machine;
            // Set back, or to a time that cannot be: it goes on from where it was.
            if (real + ahead < latest || real + ahead > LastTime) ahead = latest - real;
            latest = (int)(real + ahead);
            MoveTo((int)machine.LocalTimeZone.GetUtcOffset(moment).TotalMinutes);
            return latest;
        }
    }

    /// <summary>Minutes by which the town's hours are ahead of UTC.</summary>
    public int Zone => Now == 0 ? 0 : zone;

    /// <summary>When it shows something: the first time of an hour that comes twice. One that is left out begins when the next one does.</summary>
    public int TimeOf(int shown)
    {
        var time = shown - Zone * Minute;
        var changed = shown - ZoneAt(time) * Minute;
        return ZoneAt(changed) == ZoneAt(time) ? changed : Math.Max(time, changed);
    }

    /// <summary>What the zone will be, or was, if the player stays where he is.</summary>
    int ZoneAt(int time) => zone + PlaceAt(time) - PlaceAt(latest);

    int PlaceAt(int time) => (int)machine.LocalTimeZone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(time - ahead)).TotalMinutes;

    public ClockStanding Standing => new() { Time = latest, Day = day, Zone = zone, Ahead = ahead };

    (DateTimeOffset Moment, long Seconds) Machine => machine.GetUtcNow() is var moment ? (moment, moment.ToUnixTimeSeconds()) : default;

    /// <summary>Servers that start take up the clock of the last ones.</summary>
    public void GoOnFrom(ClockStanding last)
    {
        (latest, day, zone) = (Math.Max(FirstTime, last.Time), last.Day, last.Zone);
        ahead = AheadOf(Machine.Seconds, last);
    }

    /// <summary>
    /// Some hours are soon over. A longer time is made up in whole days, so that the hour is right, and fewer of them whenever the player has stayed away:
    /// each day that comes has to be a new one.
    /// </summary>
    long AheadOf(long real, ClockStanding last)
    {
        var gap = latest - real;
        if (gap < Season.Day && last.Ahead < Season.Day) return Math.Max(0, gap);
        var days = Math.Max(0, (gap + Season.Day - 1) / Season.Day);
        if (days < last.Ahead / Season.Day && DayOf(real + days * Season.Day) <= day) days++;
        return days * Season.Day;
    }

    /// <summary>To the west a day that is over would come again. The town keeps its hours until that day has come there, too.</summary>
    void MoveTo(int place)
    {
        if ((latest + place * Minute) / Season.Day >= day) zone = place;
        day = Math.Max(day, (int)DayOf(latest));
    }

    long DayOf(long time) => (time + zone * Minute) / Season.Day;
}
