namespace StandIn;

public sealed class Farm
{
    public SortedDictionary<int, PlantState[]> Fields = [];
    public SortedDictionary<int, PlantState> Trees = [];
}

/// <summary>A plot of a field, or a fruit tree.</summary>
public sealed class PlantState
{
    /// <summary>The crop; 0 if nothing grows.</summary>
    public int Type;
    [JsonPropertyName("Since")] public int StartTime;
    public bool HasPests;
    /// <summary>Whether the plot has had pests since the last harvest. Pests only come once before each harvest.</summary>
    public bool HadPests;
    public List<long> Thieves = [];
}
