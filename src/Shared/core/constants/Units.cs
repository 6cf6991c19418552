namespace Shared;

/// <summary>How many small units make up a whole one. Tables and messages use the small units, so that they can store integers.</summary>
[NotForScripts]
public static class Units
{
    /// <summary>Shares, chances and sizes are stored in thousandths.</summary>
    public const int PerMille = 1000;
    public const int MillisecondsPerSecond = 1000;
    /// <summary>Positions and lengths in the world are stored in thousandths of a tile.</summary>
    public const int PerTile = 1000;
}
