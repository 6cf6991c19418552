namespace StandIn;

/// <summary>A clock that can be set ahead or stopped, to try out what happens later.</summary>
public sealed class AdjustableClock : TimeProvider
{
    static readonly TimeSpan sameZone = TimeSpan.FromMinutes(10);

    DateTimeOffset? stopped;
    DateTimeOffset zoneKnown;

    public TimeSpan Ahead { get; set; }

    /// <summary>Null for the machine's time zone, even if that changes.</summary>
    public TimeZoneInfo? Zone { get; set; }

    public override TimeZoneInfo LocalTimeZone
    {
        get
        {
            if (Zone is not null) return Zone;
            var now = base.GetUtcNow();
            if ((now - zoneKnown).Duration() > sameZone)
            {
                zoneKnown = now;
                TimeZoneInfo.ClearCachedData();
            }
            return TimeZoneInfo.Local;
        }
    }

    /// <summary>Stops the clock. From then on only <see cref="Ahead"/> moves it, however slow the machine is.</summary>
    public void Stop() => stopped ??= base.GetUtcNow();

    public void GoOn() => stopped = null;

    public override DateTimeOffset GetUtcNow() => (stopped ?? base.GetUtcNow()) + Ahead;
}
