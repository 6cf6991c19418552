namespace Client;

/// <summary>
/// Counts down a number of seconds that a server has sent, starting when this value is created. The default value is a countdown that has already
/// ended.
/// </summary>
public readonly struct Countdown(int seconds)
{
    readonly double end = Now + seconds;

    public int Value => Math.Max(0, (int)Math.Ceiling(end - Now));

    static double Now => World.Current.Clock.RealTime;
}
