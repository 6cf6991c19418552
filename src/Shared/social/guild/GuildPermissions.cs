namespace Shared;

/// <summary>Checks which actions a position in a guild allows. The client and the server share these rules.</summary>
[NotForScripts]
public static class GuildPermissions
{
    public static bool Has(guild_pos_proto table, int position, GuildLimit power) => table.FindById(position) is { } row && row.power.Contains((int)power);

    /// <summary>
    /// Whether members in one position can perform an action on members in another position. In the table, a lower level means a higher rank.
    /// </summary>
    public static bool May(guild_pos_proto table, int position, int other, GuildLimit power)
    {
        if (!Has(table, position, power) || table.FindById(other) is not { } target) return false;
        var level = table.FindById(position)!.level;
        return power switch
        {
            GuildLimit.GUILD_GIVECAPTAIN => level == table.First()!.level,
            GuildLimit.GUILD_REMOVE or GuildLimit.GUILD_KICK_TERRITORY => target.level > level,
            GuildLimit.GUILD_LEVELUP => target.level > level + 1,
            GuildLimit.GUILD_LEVELDOWN => target.level > level && target.level != table.Last()!.level,
            _ => false,
        };
    }
}
