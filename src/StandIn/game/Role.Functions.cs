namespace StandIn;

// How far the player must have come for the functions of the game, as the clients know it, too.
public sealed partial class Role
{
    // open_type
    const int ByLevel = 1, ByBuilding = 2, ByStage = 3;

    /// <summary>Refuses whoever has not come far enough for a function: a client would not even show it.</summary>
    /// <param name="function">One of <see cref="Client.FunctionOpenDefine"/>.</param>
    public void Needs(int function) => Refusal.If(!Has(function), Refusal.TooEarly);

    /// <summary>What somebody has once, he keeps: newer content may ask for more.</summary>
    public bool Has(int function) => State<HadFunctions>().Levels.TryGetValue(function, out var level) && this[RoleKey.Level] >= level || IsOpen(function);

    internal bool IsOpen(int function) => Game.Table<funcopen_proto>().FindById(function) is { } row && (row.open_type, row.open_condition) switch
    {
        (ByLevel, [var level, ..]) => this[RoleKey.Level] >= level,
        (ByBuilding, [var type, var level, ..]) => Town.Buildings.Exists(building => building.Type == type && building.Level >= level),
        (ByStage, [var stage, ..]) => State<Story>() is var story && (story.Stage == 0 && story.Told > 0 || story.Told >= stage),
        _ => false,
    };
}

/// <summary>The functions that have been open to a role, and the level that it had then.</summary>
public sealed class HadFunctions
{
    public SortedDictionary<int, long> Levels = [];
    /// <summary>Roles of former days had no such list.</summary>
    public bool IsComplete;
}
