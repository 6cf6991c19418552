namespace StandIn;

/// <summary>A clock that can be set ahead or stopped, to try out and test what happens later.</summary>
public sealed class AdjustableClock : TimeProvider
{
    static readonly TimeSpan zoneCheckInterval = TimeSpan.FromMinutes(10);

    DateTimeOffset? stoppedAt;
    DateTimeOffset lastZoneCheck;

    public TimeSpan Ahead { get; set; }

    /// <summary>The time zone. If null, uses the machine's current time zone, even if it changes while the program is running.</summary>
    public TimeZoneInfo? Zone { get; set; }

    public override TimeZoneInfo LocalTimeZone
    {
        get
        {
            if (Zone is not null) return Zone;
            var now = base.GetUtcNow();
            if ((now - lastZoneCheck).Duration() > zoneCheckInterval)
            {
                lastZoneCheck = now;
                TimeZoneInfo.ClearCachedData();
            }
            return TimeZoneInfo.Local;
        }
    }

    /// <summary>Stops the clock, so that tests do not depend on the machine's speed. Only <see cref="Ahead"/> moves a stopped clock.</summary>
    public void Stop() => stoppedAt ??= base.GetUtcNow();

    public void Resume() => stoppedAt = null;

    public override DateTimeOffset GetUtcNow() => (stoppedAt ?? base.GetUtcNow()) + Ahead;
}
