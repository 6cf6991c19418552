namespace Client;

/// <summary>How heroes react to answers. The server applies it, and the window shows it in advance.</summary>
public static class AnswerReactions
{
    const int MaxTrust = 3, Family = 100, Results = 10;

    /// <summary>The row of an answer's result.</summary>
    /// <param name="answer">From 1.</param>
    public static int ResultOf(int happening, int answer) => happening * Results + answer;

    /// <summary>How much trust a hero gains, from 1 to 3. Each hero likes one of three answers best.</summary>
    public static int TrustOf(int hero, int result) => 1 + (hero / Family + result) % MaxTrust;

    public static bool IsFavourite(int hero, int result) => TrustOf(hero, result) == MaxTrust;
}
