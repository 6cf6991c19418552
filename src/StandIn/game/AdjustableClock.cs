namespace StandIn;

/// <summary>A clock that can be ahead of the real one, so that what comes with time can be tried, and that stands where it is told.</summary>
public sealed class AdjustableClock : TimeProvider
{
    static readonly TimeSpan sameZone = TimeSpan.FromMinutes(10);

    DateTimeOffset? stopped;
    DateTimeOffset zoneKnown;

    public TimeSpan Ahead { get; set; }

    /// <summary>None follows the machine, also on its travels.</summary>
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

    /// <summary>From now on it only goes as far ahead as it is told, however long a busy machine takes.</summary>
    public void Stop() => stopped ??= base.GetUtcNow();

    public void GoOn() => stopped = null;

    public override DateTimeOffset GetUtcNow() => (stopped ?? base.GetUtcNow()) + Ahead;
}
