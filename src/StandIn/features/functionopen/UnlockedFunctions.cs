namespace StandIn;

/// <summary>Saves which functions a role has unlocked, and sends them to the client, which only knows the current conditions.</summary>
public sealed class UnlockedFunctions(Game game) : IFeature
{
    /// <summary>The levels at which some functions were unlocked before this list existed.</summary>
    static readonly Dictionary<int, int> previousLevels = new()
    {
        [FunctionOpenDefine.FUNC_ADVENTURE] = 10, [FunctionOpenDefine.FUNC_ZOMBIE] = 9, [FunctionOpenDefine.FUNC_GAINPHYSICAL] = 3,
    };

    public int Order => 1;

    public void CatchUp(Role role)
    {
        var had = role.State<HadFunctions>();
        foreach (var row in game.Table<funcopen_proto>()._table.Where(row => !had.Levels.ContainsKey(row.Number) && role.IsOpen(row.Number))) had.Levels[row.Number] = role[RoleKey.Level];
    }

    public void Greet(Role role)
    {
        var had = role.State<HadFunctions>();
        if (!had.IsComplete && role.State<RoleRecord>().HasPlayed)
            foreach (var (function, level) in previousLevels.Where(previous => role[RoleKey.Level] >= previous.Value)) had.Levels[function] = level;
        had.IsComplete = true;
        role.Send(new function_ctrl_keep_s2c([.. had.Levels.Keys.Where(function => role.Has(function) && !role.IsOpen(function))]));
    }
}
