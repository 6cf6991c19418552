namespace StandIn;

/// <summary>The data of a role's town that other players see, and the list of its visitors.</summary>
[SavedAs("Fame")]
public sealed class TownProfile
{
    const int MaxVisits = 60;

    /// <summary>The town's name. Empty if the player has not named the town.</summary>
    public string Name = "";
    public int Likes;
    /// <summary>Coins from visitors that the player has not collected yet.</summary>
    [JsonPropertyName("Coins")] public int UncollectedCoins;
    /// <summary>Visits to the town, newest last.</summary>
    public List<Visit> Visits = [];
    /// <summary>The index of the oldest visit sent to the client so far. The next request continues with the visits before it.</summary>
    [JsonPropertyName("Read")] public int OldestSentVisit;

    /// <param name="Type">A <see cref="Shared.BuildingInfoDefine.BuildingVisitType"/>.</param>
    public sealed record Visit(int Time, long Role, byte Type)
    {
        /// <summary>Pairs of ID and count.</summary>
        [JsonPropertyName("Things")] public int[] TakenItems { get; init; } = [];
        [JsonPropertyName("Worth")] public int PaidCoins { get; init; }
    }

    public void Note(Visit visit)
    {
        Visits.Add(visit);
        if (Visits.Count <= MaxVisits) return;
        Visits.RemoveAt(0);
        OldestSentVisit = Math.Max(0, OldestSentVisit - 1);
    }
}
