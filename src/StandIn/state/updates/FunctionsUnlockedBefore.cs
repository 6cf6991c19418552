using System.Text.Json;

namespace StandIn;

/// <summary>
/// Earlier versions did not store which functions a player had unlocked. Adds those that now require a higher level, since they would otherwise be
/// locked again.
/// </summary>
sealed class FunctionsUnlockedBefore : IRoleUpdate
{
    static readonly Dictionary<int, int> previousLevels = new()
    {
        [FunctionOpenDefine.FUNC_ADVENTURE] = 10, [FunctionOpenDefine.FUNC_ZOMBIE] = 9, [FunctionOpenDefine.FUNC_GAINPHYSICAL] = 3,
    };

    public void Apply(Role role)
    {
        var record = role.State<FunctionRecord>();
        if (DocumentFormat.TakeFormerField(record, "IsComplete") is { ValueKind: JsonValueKind.True } || !role.State<RoleRecord>().HasPlayed) return;
        foreach (var (function, level) in previousLevels.Where(previous => role[RoleKey.Level] >= previous.Value)) record.Levels[function] = level;
    }
}
