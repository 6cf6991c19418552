namespace StandIn;

/// <summary>A recurring period. All values are in seconds.</summary>
/// <param name="Interval">The time between two starts.</param>
/// <param name="Length">The duration of each run.</param>
/// <param name="FirstStart">The time from a Monday to the first start.</param>
/// <param name="NoticeTime">The time between the announcement of a run and its start.</param>
public readonly record struct Season(int Interval, int Length, int FirstStart = 0, int NoticeTime = 0)
{
    public const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;
    const int FirstMonday = 4 * Day;

    /// <summary>The client's values for the state of a season.</summary>
    public const byte Ended = 0, Running = 1, Announced = 2;

    public readonly record struct Occurrence(byte State, int Left, int Number);

    /// <summary>
    /// Returns the current state, the number of the run, and the remaining time in seconds. The remaining time is the time until the current run
    /// ends. If the next run is already announced, it is the time until that run starts.
    /// </summary>
    public Occurrence At(Game game) => AtLocalTime(game.LocalTime) is var now ? now with { Left = game.RealSecondsOf(now.Left) } : default;

    /// <summary>Returns the start and the end of the current run, in Unix seconds.</summary>
    public (int Start, int End) Span(Game game)
    {
        var end = game.LocalTime + AtLocalTime(game.LocalTime).Left;
        return (game.UnixTimeOf(end - Length), game.UnixTimeOf(end));
    }

    /// <summary>Returns the number of the event's latest occurrence, even if this occurrence has already ended.</summary>
    public int Latest(Game game) => SecondsSinceFirst(game.LocalTime) / Interval;

    public int UntilNext(Game game) => game.RealSecondsOf(Interval - SecondsSinceFirst(game.LocalTime) % Interval);

    /// <param name="shown">The local time (see <see cref="Game.LocalTime"/>), in seconds since 1970.</param>
    internal Occurrence AtLocalTime(int shown)
    {
        var (number, into) = (SecondsSinceFirst(shown) / Interval, SecondsSinceFirst(shown) % Interval);
        if (into < Length) return new Occurrence(Running, Length - into, number);
        return Interval - into <= NoticeTime ? new Occurrence(Announced, Interval - into, number + 1) : new Occurrence(Ended, 0, number);
    }

    int SecondsSinceFirst(int shown) => shown - FirstMonday - FirstStart;
}
