namespace StandIn;

/// <summary>What grows in a role's town.</summary>
public sealed class Farm
{
    /// <summary>The plots of each field, by building.</summary>
    public SortedDictionary<int, Growth[]> Fields = [];
    /// <summary>By building.</summary>
    public SortedDictionary<int, Growth> Trees = [];
    /// <summary>Fields were smaller once: those of this town have found room.</summary>
    public bool HasRoom;
}

/// <summary>A plot or a tree.</summary>
public sealed class Growth
{
    /// <summary>The crop; 0 for nothing.</summary>
    public int Type;
    public int Since;
    public bool HasPests;
    /// <summary>There will be no more of them until the next harvest.</summary>
    public bool HadPests;
    public List<long> Thieves = [];
}
