namespace StandIn;

/// <summary>How far a role has come on the road, and the run that is under way.</summary>
public sealed class Journey
{
    public List<ChapterProgress> Chapters = [];
    /// <summary>How often each level was passed.</summary>
    public SortedDictionary<int, int> Passed = [];
    /// <summary>Who went last, by the size of the team.</summary>
    public SortedDictionary<int, long[]> Teams = [];
    public List<int> DoneTasks = [];
    public int LastLevel;
    public Run? Run;
}

/// <summary>A chapter at a difficulty.</summary>
public sealed class ChapterProgress
{
    public int Chapter;
    public int Difficulty;
    /// <summary>What has to be done now; 0 when all is done.</summary>
    public int Task;
    public int Value;
    public bool IsRewarded;
}

/// <summary>What is open at the site where the team stands.</summary>
public enum SiteVisit { None, Fight, Box, Camp, Shop, Favour, Game }

/// <summary>A team on its way through a level.</summary>
public sealed class Run
{
    public int Level;
    public int Floor;
    public int Site;
    /// <summary>On this floor.</summary>
    public List<int> Visited = [];
    public List<long> Heroes = [];
    public List<explore_trophy> Trophies = [];
    public List<explore_stuff> Finds = [];
    public int Revived;
    public bool HasMoved;
    public bool HasEnded;
    public bool IsWon;

    public SiteVisit Visit;
    /// <summary>What is left of a camp's remedies.</summary>
    public int Remedies;
    public List<explore_star_mall_goods> Goods = [];
    public int Favour;
    /// <summary>Which small game.</summary>
    public MINIGFAMETYPE Game;
    /// <summary>When the team met it.</summary>
    public int GameMet;
    /// <summary>Finds that the team may take one of; 0 stands for any.</summary>
    public List<int> Offer = [];
    /// <summary>The offer came with a box and holds a single find.</summary>
    public bool IsGift;
}
