namespace Client;

/// <summary>Counts down the remaining seconds that a server has sent, from the moment they arrived. The default value has already ended.</summary>
public readonly struct Countdown(int seconds)
{
    readonly double end = Now + seconds;

    public int Value => Math.Max(0, (int)Math.Ceiling(end - Now));

    static double Now => World.Current.Clock.RealTime;
}
