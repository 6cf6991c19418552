namespace Client;

/// <summary>
/// Calculates how heroes react to the player's answers. The server uses the result to change the heroes' trust. The window uses it to show the
/// reactions before the player answers.
/// </summary>
public static class AnswerReactions
{
    const int MaxTrust = 3, Family = 100, Results = 10;

    /// <summary>Returns the ID of an answer's result.</summary>
    /// <param name="answer">The number of the answer (counted from 1).</param>
    public static int ResultOf(int happening, int answer) => happening * Results + answer;

    /// <summary>Returns how much trust a hero gains from an answer (1 to 3). Of the three answers, each hero likes a different one best.</summary>
    public static int TrustOf(int hero, int result) => 1 + (hero / Family + result) % MaxTrust;

    public static bool IsFavourite(int hero, int result) => TrustOf(hero, result) == MaxTrust;
}
