namespace StandIn;

/// <summary>What stands and lies in a role's town.</summary>
public sealed class Town
{
    public List<TownBuilding> Buildings = [];
    /// <summary>Floors that were laid, by tile.</summary>
    public SortedDictionary<int, byte> Floors = [];
    /// <summary>Obstacles that wait for a team to clear them, the next one first.</summary>
    public List<int> Queue = [];
    /// <summary>Boxes that wait to be opened, by tile.</summary>
    public List<int> Boxes = [];
    /// <summary>How often a type was built.</summary>
    public SortedDictionary<int, int> Built = [];
}

public sealed class TownBuilding
{
    /// <summary>No other building of any town has it; that of an obstacle is its row.</summary>
    public int Id;
    public int Type;
    /// <summary>Its first tile.</summary>
    public int At;
    public byte Direction = 1;
    public int Level;

    /// <summary>What its clock counts: 1 its next level, 2 its clearing; how long that takes, and when it is over.</summary>
    public byte Timer;
    public int Duration, Ends;

    /// <summary>The guild has been asked to help with that, and how often it has.</summary>
    public byte HelpTag, Helps;

    public int Endurance;
    public byte Fault;
    public List<long> Guards = [];
    /// <summary>What the guards add, in thousandths, as they were when they came: to its work and to its strength.</summary>
    public int Efficiency, Strength;

    /// <summary>What it has yielded, and since when it works on the next delivery; 0 once it is full.</summary>
    public int Stock, StockSince;
}
