namespace Shared;

/// <summary>
/// Calculates how heroes react to the player's answer in an event. The server uses this to change the heroes' trust. The event's window uses it to
/// show which heroes like an answer, before the player chooses.
/// </summary>
public static class AnswerReactions
{
    const int MaxTrust = 3, HeroIdStep = 100, ResultsPerEvent = 10;

    /// <summary>Returns the ID of an answer's result.</summary>
    /// <param name="answer">The number of the answer (counted from 1).</param>
    public static int ResultOf(int happening, int answer) => happening * ResultsPerEvent + answer;

    /// <summary>
    /// Returns how much trust a hero gains from an answer: 1, 2 or 3. Each of an event's three answers gives the same hero a different amount.
    /// </summary>
    public static int TrustOf(int hero, int result) => 1 + (hero / HeroIdStep + result) % MaxTrust;

    public static bool IsFavourite(int hero, int result) => TrustOf(hero, result) == MaxTrust;
}
