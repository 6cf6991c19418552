namespace StandIn;

/// <summary>Saves which game features a player has unlocked, so that these features stay unlocked if an update raises the requirements.</summary>
public sealed class UnlockedFunctions(Game game) : IFeature
{
    public int Order => 1;

    public void CatchUp(Role role)
    {
        var record = role.State<FunctionRecord>();
        foreach (var row in game.Table<funcopen_proto>()._table.Where(row => !record.Levels.ContainsKey(row.Number) && role.IsOpen(row.Number)))
            record.Levels[row.Number] = role[RoleKey.Level];
    }

    public void OnLogin(Role role) =>
        role.Send(new function_ctrl_keep_s2c([.. role.State<FunctionRecord>().Levels.Keys.Where(function => role.Has(function) && !role.IsOpen(function))]));
}
