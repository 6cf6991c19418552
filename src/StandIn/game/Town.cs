namespace StandIn;

/// <summary>A role's town. Obstacles count as buildings, too.</summary>
public sealed class Town
{
    public List<TownBuilding> Buildings = [];
    /// <summary>The type of paving on each paved tile.</summary>
    [JsonPropertyName("Floors")] public SortedDictionary<int, byte> Paving = [];
    /// <summary>The IDs of the obstacles that the player has marked for removal, in the order in which they will be removed.</summary>
    [JsonPropertyName("Queue")] public List<int> RemovalQueue = [];
    [JsonPropertyName("Boxes")] public List<int> BoxTiles = [];
    /// <summary>The number of buildings of each type that the player has ever built.</summary>
    [JsonPropertyName("Built")] public SortedDictionary<int, int> BuiltCounts = [];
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
    [JsonPropertyName("At")] public int Tile;
    public byte Direction = 1;
    public int Level;

    /// <summary>The current work on the building: 0 none, 1 upgrade, 2 removal.</summary>
    [JsonPropertyName("Timer")] public byte WorkType;
    /// <summary>In seconds.</summary>
    [JsonPropertyName("Duration")] public int WorkDuration;
    [JsonPropertyName("Ends")] public int WorkEndTime;

    /// <summary>Whether the player has asked the guild for help with the current work.</summary>
    public byte HelpTag;
    [JsonPropertyName("Helps")] public byte HelpCount;

    public int Endurance;
    public byte Fault;
    public List<long> Guards = [];
    /// <summary>The guards' bonus in thousandths, calculated when the guards are chosen.</summary>
    [JsonPropertyName("Efficiency")] public int EfficiencyBonus;
    /// <summary>The guards' bonus in thousandths, calculated when the guards are chosen.</summary>
    [JsonPropertyName("Strength")] public int DurabilityBonus;

    /// <summary>The number of stored products.</summary>
    public int Stock;
    /// <summary>The time when the production of the next products began. 0 if the storage is full.</summary>
    [JsonPropertyName("StockSince")] public int ProductionStartTime;
}
