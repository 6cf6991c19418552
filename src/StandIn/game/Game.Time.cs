namespace StandIn;

// What time it is. Stored times are Unix seconds, which mean the same everywhere; hours, days and weeks are those that the town's clock shows.
public sealed partial class Game
{
    TownClock? clock;

    /// <summary>It goes on from what was stored last.</summary>
    TownClock Clock
    {
        get
        {
            if (clock is not null) return clock;
            var presence = Presence.Of(this);
            var last = presence.Clock ?? new ClockStanding { Time = presence.Seen.Values.DefaultIfEmpty().Max() };
            clock = new TownClock(machine);
            clock.GoOnFrom(last);
            return clock;
        }
    }

    /// <summary>Unix seconds.</summary>
    public int Now => Clock.Now;

    /// <summary>Minutes by which the town's clock is ahead of UTC.</summary>
    public int Zone => Clock.Zone;

    /// <summary>What the town's clock shows, in seconds as if it stood in Greenwich: for whatever goes by hours or days.</summary>
    public int Shown => ShownAt(Now);

    public DateTime Date => DateOf(Now);

    /// <summary>The number of the day.</summary>
    public int Today => Shown / Season.Day;

    /// <summary>The number of the week, which begins on Monday. The first day of all was a Thursday.</summary>
    public int Week => (Today + 3) / 7;

    /// <summary>From 1 on Monday.</summary>
    public int Weekday => (Today + 3) % 7 + 1;

    /// <summary>The number of the month.</summary>
    public int Month => Date.Year * 12 + Date.Month;

    /// <summary>The number of the hour that the town's clock shows.</summary>
    public int Hour => (Now + PartOfHour) / Season.Hour;

    /// <summary>When an hour of the town's clock began, in Unix seconds.</summary>
    public int StartOfHour(int hour) => hour * Season.Hour - PartOfHour;

    /// <summary>In some countries an hour begins when elsewhere half of one is over.</summary>
    int PartOfHour => Zone % 60 * 60;

    public int DayOf(int time) => DayOf(time, Zone);

    /// <summary>The day that it was where the town's clock is so many minutes ahead of UTC.</summary>
    public static int DayOf(int time, int zone) => (time + zone * 60) / Season.Day;

    public DateTime DateOf(int time) => DateTime.UnixEpoch.AddSeconds(ShownAt(time));

    /// <summary>When the town's clock shows something, in Unix seconds, also when summer time begins or ends before that.</summary>
    public int TimeOf(int shown) => Clock.TimeOf(shown);

    /// <summary>
    /// Whether the day, week or month that was noted is over, now that it is another one. One that is still to come was noted by a wrong clock, and counts
    /// for nothing, unless it is the next: whoever travels to the west has that before him once more.
    /// </summary>
    public static bool IsOver(int noted, int now) => now > noted || noted > now + 1;

    /// <summary>For the servers after these. It is stored with whatever changes next.</summary>
    internal void NoteTime() => Presence.Of(this).Clock = Clock.Standing;

    /// <summary>What the town's clock shows at a time.</summary>
    internal int ShownAt(int time) => time + Zone * 60;
}
