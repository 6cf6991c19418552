namespace StandIn;

/// <summary>What others see of a role's town, and who has seen it.</summary>
[SavedAs("Fame")]
public sealed class TownProfile
{
    const int Kept = 60;

    /// <summary>Empty while the player has not named the town.</summary>
    public string Name = "";
    public int Likes;
    /// <summary>What visitors have left.</summary>
    public int Coins;
    /// <summary>The latest is the last.</summary>
    public List<Visit> Visits = [];
    /// <summary>The first of the visits that the player has read.</summary>
    public int Read;

    /// <param name="Type">A <see cref="Client.BuildingInfoDefine.BuildingVisitType"/>.</param>
    public sealed record Visit(int Time, long Role, byte Type)
    {
        /// <summary>What the guest has taken: items with their counts. And the coins that he has left for it.</summary>
        public int[] Things { get; init; } = [];
        public int Worth { get; init; }
    }

    public void Note(Visit visit)
    {
        Visits.Add(visit);
        if (Visits.Count <= Kept) return;
        Visits.RemoveAt(0);
        Read = Math.Max(0, Read - 1);
    }
}
