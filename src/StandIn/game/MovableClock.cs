namespace StandIn;

/// <summary>A clock that can be ahead of the real one, so that what comes with time can be tried. Clients learn the time when they log in.</summary>
public sealed class MovableClock : TimeProvider
{
    public TimeSpan Ahead { get; set; }
    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
}
