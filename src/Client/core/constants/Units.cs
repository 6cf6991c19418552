namespace Client;

/// <summary>Tables and messages store many numbers as integers in a smaller unit. Each constant is the number of these units in a whole.</summary>
[NotForScripts]
public static class Units
{
    /// <summary>Shares, chances and sizes are stored in thousandths.</summary>
    public const int PerMille = 1000;
    public const int Milliseconds = 1000;
    /// <summary>Positions and lengths in the world are stored in thousandths of a tile.</summary>
    public const int OfTile = 1000;
}
