namespace Client;

/// <summary>The fractions in which tables and messages store numbers, as parts per whole.</summary>
[NotForScripts]
public static class Units
{
    /// <summary>For shares, rates and sizes.</summary>
    public const int PerMille = 1000;
    /// <summary>Per second.</summary>
    public const int Milliseconds = 1000;
    /// <summary>Per tile, for positions and lengths in the world.</summary>
    public const int OfTile = 1000;
}
