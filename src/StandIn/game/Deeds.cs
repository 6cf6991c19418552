namespace StandIn;

/// <summary>What tasks ask for: the numbers stand in their rows.</summary>
public enum Deed
{
    // Counted from the day the task comes.
    Came = 1, Collected = 2, Trained = 3, BeganBuilding = 4, Greeted = 5, SpentPower = 6, DidDuty = 7, Cleared = 8, Explored = 9, Invited = 10, Treated = 11, Befriended = 12,
    MadeFriend = 39, SentPresent = 40, GaveHeart = 41, Spoke = 42,
    Won = 21, BeatBoss = 22, SentHome = 23, Lost = 24, BrokeThrough = 25, Gave = 26, Visited = 27, Used = 28, SpentStamina = 29, Helped = 30, Chatted = 31, Dyed = 32,
    /// <summary>Looked after the heroes, and nobody was hurt.</summary>
    FoundAllWell = 13,
    /// <summary>Opened the chest of a watch on the guild's land.</summary>
    Guarded = 35,
    /// <summary>Against another player's heroes.</summary>
    WonDuel = 37,
    /// <summary>Won on a floor of a tower.</summary>
    Climbed = 36,
    /// <summary>Finished a place together with neighbours.</summary>
    WonTogether = 38,
    /// <summary>Claimed one of the tasks of a first day at the fair, for the prizes of that day alone.</summary>
    DidFairTask = 48,
    /// <summary>Helped members of the guild; gave them what they had wished for.</summary>
    HelpedGuild = 33, GaveToGuild = 34,
    SpentGold = 47,
    /// <summary>At a wishing pool, be it the own one or not.</summary>
    Wished = 49,
    /// <summary>Lit a lamp on the road of the pass.</summary>
    LitLamp = 17,
    // New ones: 39 to 42 among friends, 43 to 46 in town, 47 to 50 for offers.

    // As things stand, however they came about: the level of a kind of building, of the best hero, the number of heroes, a level of the road.
    BuildingLevel = 51, HeroLevel = 52, Heroes = 53, PassedLevel = 54,
    // Different levels of a difficulty; heroes at a level or above; kinds of heroes ever met, of so many stars or more; days in the game; the player's level.
    LevelsPassed = 61, HeroesAtLevel = 62, HeroesMet = 63, Days = 64, PlayerLevel = 65,
    // Buildings of a type; heroes with so many break-throughs, awakenings or levels of trust or more; robots that heroes wear; the highest level of an amulet.
    Buildings = 66, HeroesBroken = 67, HeroesAwake = 68, HeroesTrusting = 69, RobotsWorn = 70, AmuletLevel = 71,

    // Counted again: robots taken home from the works; plots and trees taken in.
    MadeRobot = 45, Harvested = 46,
    // Nights on which the captain stood guard until dawn; big ones that fell with the captain's help.
    StoodGuard = 43, FelledWallBoss = 44,
    // Counted as well: teams sent on errands, last chests of the expedition, small games on the road.
    SentOut = 14, Travelled = 15, WonGame = 16,
    /// <summary>Emptied the crew's boathouse.</summary>
    EmptiedBoathouse = 50,
    /// <summary>Beat a boss of a kind, wherever he was: this and the kind's number.</summary>
    BeatKind = 1000,
}

/// <summary>A feature that wants to know what players do.</summary>
public interface IDeedListener
{
    void Count(Role role, Deed deed, int count);
}

/// <summary>A feature that wants to know to which heroes something was done.</summary>
public interface IHeroDeedListener
{
    void Count(Role role, Deed deed, IReadOnlyCollection<long> heroes);
}

/// <summary>A feature that wants to know who has won, and where.</summary>
public interface IVictoryListener
{
    void Count(Role role, HeroCellOpenType where, IReadOnlyCollection<long> heroes);
}

/// <summary>A feature whose tasks stand among the duties of the day and the week.</summary>
public interface ITaskSource
{
    IEnumerable<TaskRecord> Open(Role role);
    IEnumerable<int> Done(Role role);

    /// <summary>Pays for one of them. False when the task is not among them, or ends by itself.</summary>
    bool Claim(Role role, int task) => false;
}

public sealed partial class Role
{
    /// <summary>Tells whoever counts it what the role has just done.</summary>
    public void Did(Deed deed, int count = 1)
    {
        foreach (var feature in Game.Features.OfType<IDeedListener>()) feature.Count(this, deed, count);
    }

    /// <summary>The same for a deed that was about these heroes, once for each.</summary>
    public void Did(Deed deed, IReadOnlyCollection<long> heroes) => Did(deed, heroes.Count, heroes);

    public void Did(Deed deed, int count, IReadOnlyCollection<long> heroes)
    {
        Did(deed, count);
        foreach (var feature in Game.Features.OfType<IHeroDeedListener>()) feature.Count(this, deed, heroes);
    }

    /// <summary>Tells whoever counts it that these heroes have won.</summary>
    public void Won(HeroCellOpenType where, IReadOnlyCollection<long> heroes)
    {
        foreach (var feature in Game.Features.OfType<IVictoryListener>()) feature.Count(this, where, heroes);
    }
}
