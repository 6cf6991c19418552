namespace StandIn;

/// <summary>A clock that can be ahead of the real one, so that what comes with time can be tried. Clients learn the time when they log in.</summary>
public sealed class MovableClock : TimeProvider
{
    DateTimeOffset? stopped;

    public TimeSpan Ahead { get; set; }

    /// <summary>From now on it only goes as far ahead as it is told, however long a busy machine takes.</summary>
    public void Stop() => stopped ??= base.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => (stopped ?? base.GetUtcNow()) + Ahead;
}
