namespace Client;

/// <summary>
/// Counts down the seconds that a player has for a small game. Unlike <see cref="Countdown"/>, it stops while the computer sleeps, so that nobody
/// loses a game by closing a laptop.
/// </summary>
public readonly struct PlayCountdown(int seconds)
{
    readonly double end = Now + seconds;

    public int Value => Math.Max(0, (int)Math.Ceiling(end - Now));

    static double Now => World.Current.Clock.Time;
}
