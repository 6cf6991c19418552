namespace StandIn;

public sealed class Workshop
{
    public List<Maker> Makers = [];
    /// <summary>The workbench (counted from 1) whose two finished robots the player has looked at most recently.</summary>
    [JsonPropertyName("Asked")] public int LastViewedMaker;
    [JsonPropertyName("Made")] public int MadeCount;
    /// <summary>Two special robots, of which the player can keep one.</summary>
    [JsonPropertyName("Special")] public List<BagItem> SpecialRobots = [];
    /// <summary>How many more times the player can choose one of two special robots, after the current choice in <see cref="SpecialRobots"/>.</summary>
    [JsonPropertyName("Waiting")] public int SpecialChoicesLeft;
    [JsonPropertyName("Own")] public List<CraftingRecord> OwnRecords = [];
    [JsonPropertyName("Collected")] public List<CraftingRecord> CollectedRecords = [];
}

public sealed class Maker
{
    /// <summary>Whether the player has asked the guild for help.</summary>
    public byte HelpTag;
    [JsonPropertyName("Helps")] public byte HelpCount;
    /// <summary>A <see cref="Shared.MakerType"/>.</summary>
    public byte Status;
    [JsonPropertyName("Ends")] public int EndTime;
    public int Alpha, Beta, Gamma;
    /// <summary>Two finished robots, of which the player can keep one. They are created when the player first looks at them.</summary>
    [JsonPropertyName("Options")] public List<BagItem> FinishedRobots = [];
}

/// <summary>The materials that were used for a robot, so that players can make a similar one.</summary>
public sealed class CraftingRecord
{
    public int Id;
    public int Robot;
    public string Name = "";
    public int Alpha, Beta, Gamma;

    public robot_make_record ToWire() => new(Id, Robot, Name, (ushort)Alpha, (ushort)Beta, (ushort)Gamma);
}

/// <summary>A log of the robots that players have built most recently, newest first.</summary>
public sealed class TownRecords
{
    public int LastId;
    public List<CraftingRecord> Latest = [];
}
