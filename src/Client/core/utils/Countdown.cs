namespace Client;

/// <summary>A time that the servers gave in seconds from its arrival on. Without one, nothing is left.</summary>
public readonly struct Countdown(int seconds)
{
    readonly double end = Now + seconds;

    public int Value => Math.Max(0, (int)Math.Ceiling(end - Now));

    static double Now => World.Current.Clock.RealTime;
}
