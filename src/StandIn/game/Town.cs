namespace StandIn;

/// <summary>A role's town. Obstacles count as buildings, too.</summary>
public sealed class Town
{
    public List<TownBuilding> Buildings = [];
    /// <summary>Paved floors, by tile.</summary>
    public SortedDictionary<int, byte> Floors = [];
    /// <summary>Obstacles that are marked for removal, the next one first.</summary>
    public List<int> Queue = [];
    /// <summary>The tiles of unopened boxes.</summary>
    public List<int> Boxes = [];
    /// <summary>How often each type of building was built.</summary>
    public SortedDictionary<int, int> Built = [];
}

public sealed class TownBuilding
{
    /// <summary>Unique in all towns, except for obstacles, whose ID is that of their table row.</summary>
    public int Id;
    public int Type;
    /// <summary>The building's first tile.</summary>
    public int At;
    public byte Direction = 1;
    public int Level;

    /// <summary>The current work: 1 upgrade, 2 removal. With its duration in seconds and its end in Unix seconds.</summary>
    public byte Timer;
    public int Duration, Ends;

    /// <summary>Whether the guild was asked to help with the work, and how often it has helped.</summary>
    public byte HelpTag, Helps;

    public int Endurance;
    public byte Fault;
    public List<long> Guards = [];
    /// <summary>What the guards add to the building's work and durability, per thousand. Calculated when they are posted.</summary>
    public int Efficiency, Strength;

    /// <summary>Stored products, and the time since which the next ones are being made; 0 if the storage is full.</summary>
    public int Stock, StockSince;
}
