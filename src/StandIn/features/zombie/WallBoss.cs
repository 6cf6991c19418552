namespace StandIn;

/// <summary>The bosses that are currently at players' walls. Each boss is identified by the ID of the role whose wall it attacks.</summary>
public sealed class Walls
{
    public SortedDictionary<long, WallBoss> Bosses = [];
}

public sealed class WallBoss
{
    public long Finder;
    /// <summary>The ID of the boss's row in zombie_boss_proto.</summary>
    public int Row;
    [JsonPropertyName("Came")] public int AppearanceTime;
    public long Health;
    [JsonPropertyName("Most")] public long MaxHealth;
    public List<WallFighter> Fighters = [];
    [JsonPropertyName("IsHelped")] public bool IsHelpRequested;
    /// <summary>Simulated players who will arrive to help, by arrival time.</summary>
    [JsonPropertyName("OnTheWay")] public SortedDictionary<int, long> ArrivingBots = [];
    /// <summary>The IDs of roles whose clients currently show the boss.</summary>
    [JsonPropertyName("Onlookers")] public SortedSet<long> Viewers = [];

    public bool IsKilled => Health == 0;

    public zombie_boss ToWire() => new(Finder, Row, Health, AppearanceTime);
}

public sealed class WallFighter
{
    public long Role;
    public int Fights;
    public long Damage;
    public bool IsFighting;
    /// <summary>The amount of Power, a resource, that the player has earned by fighting this boss. It is limited for each boss.</summary>
    public int Power;
}

public sealed class BossHunt
{
    /// <summary>The ID of the role whose wall the boss attacks.</summary>
    [JsonPropertyName("Wall")] public long WallOwner;
    /// <summary>Distinguishes the boss from later ones at the same wall.</summary>
    [JsonPropertyName("Came")] public int BossAppearanceTime;
    public List<long> LastTeam = [];
    public SortedDictionary<long, BossPrize> Prizes = [];
}

public sealed class BossPrize
{
    /// <summary>The time when unclaimed rewards are sent by mail, in Unix seconds.</summary>
    [JsonPropertyName("Until")] public int MailTime;
    [JsonPropertyName("Things")] public rw[] Items = [];
}

public sealed class BossDay
{
    public int Fights;
    /// <summary>Whether the player has seen the latest calls for help. The client shows a badge while this is false.</summary>
    [JsonPropertyName("HasLooked")] public bool HasSeenHelpCalls;
}
