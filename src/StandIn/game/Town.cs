namespace StandIn;

/// <summary>A role's town. Obstacles count as buildings, too.</summary>
public sealed class Town
{
    public List<TownBuilding> Buildings = [];
    /// <summary>The type of paving on each paved tile.</summary>
    public SortedDictionary<int, byte> Floors = [];
    /// <summary>The IDs of the obstacles that the player has marked for removal, in the order in which they will be removed.</summary>
    public List<int> Queue = [];
    public List<int> Boxes = [];
    public SortedDictionary<int, int> Built = [];
}

public sealed class TownBuilding
{
    /// <summary>
    /// The building's ID, which is unique across all towns. Obstacles are an exception: they use the ID of their table row, which is the same in
    /// every town.
    /// </summary>
    public int Id;
    public int Type;
    /// <summary>The building's tile with the lowest x and y.</summary>
    public int At;
    public byte Direction = 1;
    public int Level;

    /// <summary>The current work on the building (0 none, 1 upgrade, 2 removal), its duration in seconds, and its end in Unix seconds.</summary>
    public byte Timer;
    public int Duration, Ends;

    /// <summary>Whether the player has asked the guild for help with the current work, and how many times members have helped.</summary>
    public byte HelpTag, Helps;

    public int Endurance;
    public byte Fault;
    public List<long> Guards = [];
    /// <summary>
    /// The bonuses, in thousandths, that the guards give to the building's efficiency and durability. Calculated when the guards are chosen.
    /// </summary>
    public int Efficiency, Strength;

    /// <summary>
    /// Stock is the number of stored products. StockSince is the time when the production of the next ones began; 0 if the storage is full.
    /// </summary>
    public int Stock, StockSince;
}
