namespace Client;

/// <summary>
/// Calculates how heroes react to the player's answers. The server uses this class to change their trust, and the window to show the reactions in
/// advance.
/// </summary>
public static class AnswerReactions
{
    const int MaxTrust = 3, Family = 100, Results = 10;

    /// <summary>Returns the ID of the result that an answer has.</summary>
    /// <param name="answer">The number of the answer, from 1.</param>
    public static int ResultOf(int happening, int answer) => happening * Results + answer;

    /// <summary>The trust that a hero gains, from 1 to 3. Each hero likes one of three answers best.</summary>
    public static int TrustOf(int hero, int result) => 1 + (hero / Family + result) % MaxTrust;

    public static bool IsFavourite(int hero, int result) => TrustOf(hero, result) == MaxTrust;
}
