namespace StandIn;

/// <summary>Something that comes back for a while, counted in seconds from a Monday: how often, how long, and how early it is announced.</summary>
public readonly record struct Season(int Every, int Length, int First = 0, int Notice = 0)
{
    public const int Hour = 60 * 60, Day = 24 * Hour, Week = 7 * Day;
    const int FirstMonday = 4 * Day;

    /// <summary>What clients call the states of a season.</summary>
    public const byte Over = 0, Runs = 1, IsAnnounced = 2;

    public readonly record struct Occurrence(byte State, int Left, int Number);

    /// <summary>How things stand: the seconds to the end or, when it is announced, to the beginning; and which of all times it is.</summary>
    public Occurrence At(Game game) => AtShown(game.Shown) is var now ? now with { Left = Until(game, now.Left) } : default;

    /// <summary>When the time that runs now began, and when it ends, in Unix seconds.</summary>
    public (int Start, int End) Span(Game game)
    {
        var end = game.Shown + AtShown(game.Shown).Left;
        return (game.TimeOf(end - Length), game.TimeOf(end));
    }

    /// <summary>Which of all times is the latest that has begun, be it over or not.</summary>
    public int Latest(Game game) => Since(game.Shown) / Every;

    /// <summary>The seconds until it begins the next time.</summary>
    public int UntilNext(Game game) => Until(game, Every - Since(game.Shown) % Every);

    /// <param name="shown">What the town's clock shows.</param>
    internal Occurrence AtShown(int shown)
    {
        var (number, into) = (Since(shown) / Every, Since(shown) % Every);
        if (into < Length) return new Occurrence(Runs, Length - into, number);
        return Every - into <= Notice ? new Occurrence(IsAnnounced, Every - into, number + 1) : new Occurrence(Over, 0, number);
    }

    /// <summary>The seconds until the town's clock has gone on by so many: summer time may begin or end meanwhile.</summary>
    static int Until(Game game, int shown) => shown > 0 && game.Now is var now ? game.TimeOf(game.ShownAt(now) + shown) - now : 0;

    int Since(int shown) => shown - FirstMonday - First;
}
