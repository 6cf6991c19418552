namespace Client;

/// <summary>What heroes think of answers: the servers count it, and the window shows it beforehand.</summary>
public static class Favours
{
    const int MostTrust = 3, Family = 100, Results = 10;

    /// <summary>The row of what comes of an answer.</summary>
    /// <param name="answer">From 1.</param>
    public static int ResultOf(int happening, int answer) => happening * Results + answer;

    /// <summary>How much nearer it brings a hero. Of three answers, each hero likes one best.</summary>
    public static int TrustOf(int hero, int result) => 1 + (hero / Family + result) % MostTrust;

    public static bool IsFavourite(int hero, int result) => TrustOf(hero, result) == MostTrust;
}
