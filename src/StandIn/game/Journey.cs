namespace StandIn;

/// <summary>The role's progress in the exploration, and the current run.</summary>
public sealed class Journey
{
    public List<ChapterProgress> Chapters = [];
    /// <summary>The number of times that the player has passed each level, by level ID.</summary>
    [JsonPropertyName("Passed")] public SortedDictionary<int, int> PassCounts = [];
    /// <summary>For each team size, the heroes in the last team of this size.</summary>
    [JsonPropertyName("Teams")] public SortedDictionary<int, long[]> LastTeams = [];
    public List<int> DoneTasks = [];
    public int LastLevel;
    public Run? Run;
}

public sealed class ChapterProgress
{
    public int Chapter;
    public int Difficulty;
    /// <summary>The ID of the current task; 0 when all tasks of the chapter are done.</summary>
    public int Task;
    public int Value;
    public bool IsRewarded;
}

/// <summary>The type of event that is in progress at the team's current site.</summary>
public enum SiteVisit { None, Fight, Box, Camp, Shop, Favour, Game }

public sealed class Run
{
    public int Level;
    public int Floor;
    public int Site;
    public List<int> Visited = [];
    public List<long> Heroes = [];
    public List<explore_trophy> Trophies = [];
    public List<explore_stuff> Finds = [];
    [JsonPropertyName("Revived")] public int RevivalCount;
    public bool HasMoved;
    public bool HasEnded;
    public bool IsWon;

    public SiteVisit Visit;
    /// <summary>The number of remedies that the team can still use in the current camp.</summary>
    public int Remedies;
    public List<explore_star_mall_goods> Goods = [];
    [JsonPropertyName("Favour")] public int FavourEvent;
    [JsonPropertyName("Game")] public MINIGFAMETYPE Minigame;
    /// <summary>The time when the minigame was first offered, in Unix seconds.</summary>
    [JsonPropertyName("GameMet")] public int MinigameOfferTime;
    /// <summary>
    /// The IDs of the items from which the team can choose one. The ID 0 means an unknown item, which is drawn at random when the team chooses it.
    /// </summary>
    [JsonPropertyName("Offer")] public List<int> OfferedFinds = [];
    /// <summary>Whether the team is offered a single item, and not a choice between several.</summary>
    [JsonPropertyName("IsGift")] public bool IsSingleFind;
}
