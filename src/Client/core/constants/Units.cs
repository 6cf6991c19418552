namespace Client;

/// <summary>How many parts of the whole the numbers of tables and messages count.</summary>
[NotForScripts]
public static class Units
{
    /// <summary>Shares, rates and sizes.</summary>
    public const int PerMille = 1000;
    /// <summary>Of a second.</summary>
    public const int Milliseconds = 1000;
    /// <summary>Places and lengths in the world.</summary>
    public const int OfTile = 1000;
}
