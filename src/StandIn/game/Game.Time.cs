namespace StandIn;

// The current time. Stored times are Unix seconds. Hours, days and weeks follow the town's clock, which runs in the player's time zone.
public sealed partial class Game
{
    TownClock? clock;

    TownClock Clock
    {
        get
        {
            if (clock is not null) return clock;
            var presence = Presence.Of(this);
            var last = presence.Clock ?? new SavedClock { SaveTime = presence.LastOnlineTimes.Values.DefaultIfEmpty().Max() };
            clock = new TownClock(machine);
            clock.ResumeFrom(last);
            return clock;
        }
    }

    /// <summary>The current time, in Unix seconds.</summary>
    public int Now => Clock.Now;

    /// <summary>The town clock's offset from UTC, in minutes.</summary>
    public int Zone => Clock.Zone;

    /// <summary>The local time of the town's clock, in seconds since 1970. Used for everything that depends on the hour or the day.</summary>
    public int LocalTime => LocalTimeAt(Now);

    public DateTime Date => DateOf(Now);

    /// <summary>Days since 1970, in local time.</summary>
    public int Today => LocalTime / Season.Day;

    /// <summary>The number of the week. Weeks begin on Monday; 1 January 1970 was a Thursday.</summary>
    public int Week => (Today + 3) / 7;

    /// <summary>The day of the week, from 1 for Monday to 7 for Sunday.</summary>
    public int Weekday => (Today + 3) % 7 + 1;

    public int Month => Date.Year * 12 + Date.Month;

    /// <summary>Hours since 1970, in local time.</summary>
    public int Hour => (Now + PartialHourSeconds) / Season.Hour;

    /// <summary>Returns the Unix time at which an hour begins.</summary>
    /// <param name="hour">The number of the hour, as in <see cref="Hour"/>.</param>
    public int StartOfHour(int hour) => hour * Season.Hour - PartialHourSeconds;

    /// <summary>The part of the time zone that is not a whole hour, in seconds. Some time zones differ by half an hour.</summary>
    int PartialHourSeconds => Zone % 60 * 60;

    public int DayOf(int time) => LocalTimeAt(time) / Season.Day;

    /// <param name="zone">The offset from UTC, in minutes.</param>
    public static int DayOf(int time, int zone) => (time + zone * 60) / Season.Day;

    public DateTime DateOf(int time) => DateTime.UnixEpoch.AddSeconds(LocalTimeAt(time));

    /// <summary>Converts a local time to Unix seconds. Allows for daylight saving time.</summary>
    public int UnixTimeOf(int shown) => Clock.UnixTimeOf(shown);

    /// <summary>Converts a duration in local time, counted from now, to real seconds. The two differ if daylight saving time begins or ends during it.</summary>
    public int RealSecondsOf(int shown) => shown > 0 && Now is var now ? UnixTimeOf(LocalTimeAt(now) + shown) - now : 0;

    /// <summary>
    /// Whether a saved day, week or month is over. Players who travel west can have the same day twice, so the saved number can be higher than the
    /// current one by 1. Such a day is not over. Even higher numbers come from a wrong clock, and count as over.
    /// </summary>
    public static bool IsOver(int noted, int now) => now > noted || noted > now + 1;

    /// <summary>Lets everybody log in again if the machine's clock has been corrected, since the login sends clients the right countdowns.</summary>
    internal void FollowClockCorrection()
    {
        if (!Clock.FollowCorrection()) return;
        foreach (var role in Players.Select(Role))
        {
            Store.SkipIfDamaged(() =>
            {
                if (role.IsPlaying) EndSession(role.Account, LoginService.SessionEnded);
            });
        }
        // Saves at once, since a refused request undoes all unsaved changes.
        Store.Save();
    }

    /// <summary>Saves the clock's time for the next start of the servers. It is written to the disk together with the next change.</summary>
    internal void SaveClock() => Presence.Of(this).Clock = Clock.Standing;

    /// <summary>Converts Unix seconds to local time. Allows for daylight saving time.</summary>
    internal int LocalTimeAt(int time) => time + Clock.ZoneAt(time) * Season.Minute;
}
