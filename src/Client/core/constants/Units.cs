namespace Client;

/// <summary>The units in which tables and messages store numbers, as the number of parts in a whole.</summary>
[NotForScripts]
public static class Units
{
    /// <summary>The unit of shares, chances and sizes.</summary>
    public const int PerMille = 1000;
    public const int Milliseconds = 1000;
    /// <summary>The unit of positions and lengths in the world: thousandths of a tile.</summary>
    public const int OfTile = 1000;
}
