namespace StandIn;

// Functions are parts of the game that a player must unlock, such as guilds. The client applies the same rules.
public sealed partial class Role
{
    // Values of the column open_type. Each value is a way to unlock a feature of the game.
    const int LevelUnlock = 1, BuildingUnlock = 2, StageUnlock = 3;

    /// <summary>Refuses the request if a function is locked. Normally, this does not happen, since clients do not show locked functions.</summary>
    /// <param name="function">One of <see cref="Shared.FunctionOpenDefine"/>.</param>
    public void Needs(int function) => Refusal.If(!Has(function), Refusal.TooEarly);

    /// <summary>
    /// Whether the player has unlocked a feature of the game. The feature stays unlocked even if a newer version of the game raises the requirements.
    /// </summary>
    public bool Has(int function) => State<FunctionRecord>().Levels.TryGetValue(function, out var level) && this[RoleKey.Level] >= level || IsOpen(function);

    internal bool IsOpen(int function) => Game.Table<funcopen_proto>().FindById(function) is { } row && (row.open_type, row.open_condition) switch
    {
        (LevelUnlock, [var level, ..]) => this[RoleKey.Level] >= level,
        (BuildingUnlock, [var type, var level, ..]) => Town.Buildings.Exists(building => building.Type == type && building.Level >= level),
        (StageUnlock, [var stage, ..]) => State<Story>() is var story && (story.Stage == 0 && story.LastCompletedStage > 0 || story.LastCompletedStage >= stage),
        _ => false,
    };
}

/// <summary>The features of the game that the player has unlocked.</summary>
[SavedAs("HadFunctions")]
public sealed class FunctionRecord
{
    /// <summary>For each feature, the player's level at the time of unlocking.</summary>
    public SortedDictionary<int, long> Levels = [];
}
