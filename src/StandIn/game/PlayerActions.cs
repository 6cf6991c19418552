namespace StandIn;

/// <summary>
/// The actions and values that tasks can ask for. The numbers are those of desType in quest_proto. The names in the attributes are those in saved games.
/// </summary>
public enum PlayerAction
{
    // Actions that only count if they happen after the task has started.
    [JsonStringEnumMemberName("Came")] LoggedIn = 1,
    [JsonStringEnumMemberName("Collected")] CollectedResources = 2,
    [JsonStringEnumMemberName("Trained")] TrainedHero = 3,
    BeganBuilding = 4,
    [JsonStringEnumMemberName("Greeted")] GreetedMascot = 5,
    SpentPower = 6,
    [JsonStringEnumMemberName("DidDuty")] FinishedDailyTask = 7,
    [JsonStringEnumMemberName("Cleared")] ClearedObstacle = 8,
    [JsonStringEnumMemberName("Explored")] FinishedExploration = 9,
    [JsonStringEnumMemberName("Invited")] RecruitedHero = 10,
    [JsonStringEnumMemberName("Treated")] TreatedHero = 11,
    [JsonStringEnumMemberName("Befriended")] RaisedTrustLevel = 12,
    /// <summary>Visited the infirmary while no hero needed treatment.</summary>
    [JsonStringEnumMemberName("FoundAllWell")] FoundNoPatients = 13,
    [JsonStringEnumMemberName("SentOut")] SentErrandTeam = 14,
    [JsonStringEnumMemberName("Travelled")] FinishedExpedition = 15,
    [JsonStringEnumMemberName("WonGame")] WonMinigame = 16,
    [JsonStringEnumMemberName("LitLamp")] ReachedPassLevel = 17,
    [JsonStringEnumMemberName("Won")] WonBattle = 21,
    BeatBoss = 22,
    [JsonStringEnumMemberName("SentHome")] BeatEnemy = 23,
    [JsonStringEnumMemberName("Lost")] LostBattle = 24,
    BrokeThrough = 25,
    [JsonStringEnumMemberName("Gave")] GaveHeroGift = 26,
    [JsonStringEnumMemberName("Visited")] VisitedTown = 27,
    [JsonStringEnumMemberName("Used")] UsedItem = 28,
    SpentStamina = 29,
    [JsonStringEnumMemberName("Helped")] HelpedHero = 30,
    [JsonStringEnumMemberName("Chatted")] TalkedToHero = 31,
    [JsonStringEnumMemberName("Dyed")] DyedHero = 32,
    /// <summary>Helped a guild member with a job.</summary>
    HelpedGuild = 33,
    /// <summary>Gave a guild member an item that the member had wished for.</summary>
    [JsonStringEnumMemberName("GaveToGuild")] GaveToGuildMember = 34,
    /// <summary>Opened the chest with the rewards for a guard duty on the guild's land.</summary>
    [JsonStringEnumMemberName("Guarded")] OpenedGuardChest = 35,
    [JsonStringEnumMemberName("Climbed")] WonTowerFloor = 36,
    /// <summary>Won against another player's heroes.</summary>
    WonDuel = 37,
    [JsonStringEnumMemberName("WonTogether")] WonGroupFight = 38,
    MadeFriend = 39, SentPresent = 40, GaveHeart = 41,
    [JsonStringEnumMemberName("Spoke")] SentChatMessage = 42,
    /// <summary>Was on guard until the end of a siege.</summary>
    [JsonStringEnumMemberName("StoodGuard")] DefendedTown = 43,
    /// <summary>Helped to kill a boss at the wall.</summary>
    [JsonStringEnumMemberName("FelledWallBoss")] KilledWallBoss = 44,
    /// <summary>Collected a robot from the works.</summary>
    MadeRobot = 45,
    /// <summary>Harvested a plot or a tree.</summary>
    Harvested = 46,
    SpentGold = 47,
    /// <summary>
    /// Claimed the reward of a task at the fair for new players. Each tent at the fair has its own tasks. This only counts towards the extra rewards
    /// of the same tent.
    /// </summary>
    [JsonStringEnumMemberName("DidFairTask")] ClaimedFairTask = 48,
    /// <summary>Made a wish at any player's wishing pool.</summary>
    [JsonStringEnumMemberName("Wished")] MadeWish = 49,
    /// <summary>Collected everything from the Barge's boathouse.</summary>
    EmptiedBoathouse = 50,

    // Values of the player's current state. Progress from before the task started also counts. For breakthroughs, awakenings and trust levels, a
    // task asks for a number of heroes who have reached a certain value.
    BuildingLevel = 51, HeroLevel = 52, Heroes = 53,
    /// <summary>How often the player has passed a certain exploration level.</summary>
    PassedLevel = 54,
    /// <summary>The number of exploration levels that the player has passed at a certain difficulty.</summary>
    LevelsPassed = 61,
    HeroesAtLevel = 62,
    /// <summary>The number of different heroes that the player has ever had.</summary>
    [JsonStringEnumMemberName("HeroesMet")] HeroesCollected = 63,
    [JsonStringEnumMemberName("Days")] LoginDays = 64,
    PlayerLevel = 65, Buildings = 66,
    [JsonStringEnumMemberName("HeroesBroken")] HeroBreakThroughs = 67,
    [JsonStringEnumMemberName("HeroesAwake")] HeroAwakenings = 68,
    [JsonStringEnumMemberName("HeroesTrusting")] HeroTrustLevels = 69,
    [JsonStringEnumMemberName("RobotsWorn")] RobotsEquipped = 70,
    AmuletLevel = 71,

    /// <summary>Beat a boss of a certain kind anywhere. The kind's number is added to this value.</summary>
    [JsonStringEnumMemberName("BeatKind")] BeatBossKind = 1000,
}

/// <summary>A feature that counts what players do.</summary>
public interface IPlayerActionListener
{
    void Count(Role role, PlayerAction action, int count);
}

public interface IHeroActionListener
{
    void Count(Role role, PlayerAction action, IReadOnlyCollection<long> heroes);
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
    /// Pays out the reward of a finished task. Returns false if the task belongs to a different feature, or if its reward is not claimed in the task
    /// list.
    /// </summary>
    bool Claim(Role role, int task) => false;
}

public sealed partial class Role
{
    /// <summary>Reports an action of the role to all features that count it.</summary>
    public void Report(PlayerAction action, int count = 1)
    {
        foreach (var feature in Game.Features.OfType<IPlayerActionListener>()) feature.Count(this, action, count);
    }

    /// <summary>Reports an action that affected several heroes. It counts once for each hero.</summary>
    public void Report(PlayerAction action, IReadOnlyCollection<long> heroes) => Report(action, heroes.Count, heroes);

    public void Report(PlayerAction action, int count, IReadOnlyCollection<long> heroes)
    {
        Report(action, count);
        foreach (var feature in Game.Features.OfType<IHeroActionListener>()) feature.Count(this, action, heroes);
    }

    public void Won(HeroCellOpenType where, IReadOnlyCollection<long> heroes)
    {
        foreach (var feature in Game.Features.OfType<IVictoryListener>()) feature.Count(this, where, heroes);
    }
}
