namespace StandIn;

/// <summary>The actions and values that tasks can ask for. The numbers are those of desType in quest_proto.</summary>
public enum Deed
{
    // Actions that only count from the start of the task.
    Came = 1, Collected = 2, Trained = 3, BeganBuilding = 4, Greeted = 5, SpentPower = 6, DidDuty = 7, Cleared = 8, Explored = 9, Invited = 10, Treated = 11, Befriended = 12,
    MadeFriend = 39, SentPresent = 40, GaveHeart = 41, Spoke = 42,
    Won = 21, BeatBoss = 22, SentHome = 23, Lost = 24, BrokeThrough = 25, Gave = 26, Visited = 27, Used = 28, SpentStamina = 29, Helped = 30, Chatted = 31, Dyed = 32,
    /// <summary>Visited the infirmary while no hero needed treatment.</summary>
    FoundAllWell = 13,
    /// <summary>Opened the chest with the rewards for a guard duty on the guild's land.</summary>
    Guarded = 35,
    /// <summary>Won against another player's heroes.</summary>
    WonDuel = 37,
    /// <summary>Won on a floor of a tower.</summary>
    Climbed = 36,
    /// <summary>Won a fight in a group challenge.</summary>
    WonTogether = 38,
    /// <summary>
    /// Claimed the reward of a task at the fair for new players. Each tent at the fair has its own tasks. This only counts towards the extra rewards
    /// of the same tent.
    /// </summary>
    DidFairTask = 48,
    /// <summary>HelpedGuild: helped a guild member with a job. GaveToGuild: gave a guild member an item that the member had wished for.</summary>
    HelpedGuild = 33, GaveToGuild = 34,
    SpentGold = 47,
    /// <summary>Made a wish at any player's wishing pool.</summary>
    Wished = 49,
    /// <summary>Reached a level of the Lamp Pass.</summary>
    LitLamp = 17,

    // Values of the player's current state, which include progress from before the task started. BuildingLevel: the highest level of a building of a
    // certain type. HeroLevel: the highest level of a hero. Heroes: the number of heroes. PassedLevel: how often the player has passed a certain
    // exploration level.
    BuildingLevel = 51, HeroLevel = 52, Heroes = 53, PassedLevel = 54,
    // LevelsPassed: the number of exploration levels passed at a certain difficulty. HeroesAtLevel: the number of heroes with at least a certain
    // level. HeroesMet: the number of kinds of heroes that the player has ever had, with at least a certain number of stars. Days: the number of days
    // on which the player has logged in.
    LevelsPassed = 61, HeroesAtLevel = 62, HeroesMet = 63, Days = 64, PlayerLevel = 65,
    // Buildings: the number of buildings of a certain type. HeroesBroken, HeroesAwake and HeroesTrusting: the number of heroes with at least a
    // certain number of break-throughs, a certain number of awakenings, or a certain level of trust. RobotsWorn: the number of robots that heroes
    // have equipped. AmuletLevel: the highest level of an amulet.
    Buildings = 66, HeroesBroken = 67, HeroesAwake = 68, HeroesTrusting = 69, RobotsWorn = 70, AmuletLevel = 71,

    // Actions that only count if they happen after the task has started. MadeRobot: collected a robot from the works. Harvested: harvested a plot or
    // a tree.
    MadeRobot = 45, Harvested = 46,
    // StoodGuard: was on guard until the end of a siege. FelledWallBoss: helped to kill a boss at the wall.
    StoodGuard = 43, FelledWallBoss = 44,
    // SentOut: sent a team on an errand. Travelled: reached the final chest of the expedition. WonGame: won a minigame of the exploration.
    SentOut = 14, Travelled = 15, WonGame = 16,
    /// <summary>Collected everything from the Barge's boathouse.</summary>
    EmptiedBoathouse = 50,
    /// <summary>Beat a boss of a certain kind anywhere. The kind's number is added to this value.</summary>
    BeatKind = 1000,
}

/// <summary>A feature that counts what players do.</summary>
public interface IDeedListener
{
    void Count(Role role, Deed deed, int count);
}

public interface IHeroDeedListener
{
    void Count(Role role, Deed deed, IReadOnlyCollection<long> heroes);
}

public interface IVictoryListener
{
    void Count(Role role, HeroCellOpenType where, IReadOnlyCollection<long> heroes);
}

/// <summary>A feature whose tasks are listed among the daily and weekly duties.</summary>
public interface ITaskSource
{
    IEnumerable<TaskRecord> Open(Role role);
    IEnumerable<int> Done(Role role);

    /// <summary>
    /// Pays the reward of a finished task. Returns false if the task belongs to a different feature, or if players claim its reward somewhere else
    /// than in the task list.
    /// </summary>
    bool Claim(Role role, int task) => false;
}

public sealed partial class Role
{
    /// <summary>Reports an action of the role to all features that count it.</summary>
    public void Did(Deed deed, int count = 1)
    {
        foreach (var feature in Game.Features.OfType<IDeedListener>()) feature.Count(this, deed, count);
    }

    /// <summary>Reports an action that affected several heroes. It counts once for each hero.</summary>
    public void Did(Deed deed, IReadOnlyCollection<long> heroes) => Did(deed, heroes.Count, heroes);

    public void Did(Deed deed, int count, IReadOnlyCollection<long> heroes)
    {
        Did(deed, count);
        foreach (var feature in Game.Features.OfType<IHeroDeedListener>()) feature.Count(this, deed, heroes);
    }

    public void Won(HeroCellOpenType where, IReadOnlyCollection<long> heroes)
    {
        foreach (var feature in Game.Features.OfType<IVictoryListener>()) feature.Count(this, where, heroes);
    }
}
