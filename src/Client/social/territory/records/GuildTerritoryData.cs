namespace Client;

/// <summary>The IDs of the player's heroes who guard a plot.</summary>
public sealed class GuildTerritoryData
{
    public List<long> p_guard_heroids { get; } = [];

    public void InitData(guild_territory_init_s2c msg)
    {
        p_guard_heroids.Clear();
        p_guard_heroids.AddRange(msg.guard_heroids);
    }

    public void ReInitData(guild_territory_reinit_s2c msg) => InitData(msg);
    public void AddGuardHeroIds(IEnumerable<long> ids) => p_guard_heroids.AddRange(ids);

    public void DeleteGuardHeroIds(IEnumerable<long> ids)
    {
        foreach (var id in ids) p_guard_heroids.Remove(id);
    }
}
