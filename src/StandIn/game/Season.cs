namespace StandIn;

/// <summary>Something that comes back for a while, counted in seconds from a Monday: how often, how long, and how early it is announced.</summary>
public readonly record struct Season(int Every, int Length, int First = 0, int Notice = 0)
{
    public const int Day = 24 * 60 * 60, Week = 7 * Day;
    const int FirstMonday = 4 * Day;

    /// <summary>What clients call the states of a season.</summary>
    public const byte Over = 0, Runs = 1, IsAnnounced = 2;

    public readonly record struct Moment(byte State, int Left, int Number);

    /// <summary>How things stand: the seconds to the end or, when it is announced, to the beginning; and which of all times it is.</summary>
    public Moment At(int now)
    {
        var since = now - FirstMonday - First;
        var (number, into) = (since / Every, since % Every);
        if (into < Length) return new Moment(Runs, Length - into, number);
        return Every - into <= Notice ? new Moment(IsAnnounced, Every - into, number + 1) : new Moment(Over, 0, number);
    }

    /// <summary>When the time that runs now began, and when it ends.</summary>
    public (int Start, int End) Span(int now)
    {
        var end = now + At(now).Left;
        return (end - Length, end);
    }

    /// <summary>Which of all times is the latest that has begun, be it over or not.</summary>
    public int Latest(int now) => (now - FirstMonday - First) / Every;

    /// <summary>The seconds until it begins the next time.</summary>
    public int UntilNext(int now) => Every - (now - FirstMonday - First) % Every;
}
