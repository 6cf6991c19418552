namespace StandIn;

/// <summary>
/// How much captains make each other hear within a minute. Nobody does so much by hand; programs could, until a slow client has
/// missed too much and has to begin anew, again and again.
/// </summary>
sealed class Shouting
{
    /// <summary>A large guild that is closed tells its last members half as much.</summary>
    const int Most = 500;
    const int Minute = 60;

    readonly Dictionary<(long From, long To), int> heard = [];
    int minute;

    /// <summary>Counts one message more. What is refused counts as well.</summary>
    public bool IsTooMuch(long from, long to, int now)
    {
        if (minute != now / Minute) heard.Clear();
        minute = now / Minute;
        return (heard[(from, to)] = heard.GetValueOrDefault((from, to)) + 1) > Most;
    }
}
