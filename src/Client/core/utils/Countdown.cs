namespace Client;

/// <summary>
/// The remaining time, in seconds, that a server sent. It counts from the moment of its arrival. The default value has already ended.
/// </summary>
public readonly struct Countdown(int seconds)
{
    readonly double end = Now + seconds;

    public int Value => Math.Max(0, (int)Math.Ceiling(end - Now));

    static double Now => World.Current.Clock.RealTime;
}
