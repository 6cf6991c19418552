using Client;

namespace StandIn;

/// <summary>Leads to the guild's land: "land", and what a script does there.</summary>
public sealed class SampleLand : ITrial
{
    bool done;
    public bool Leads(string window) => window == "land";

    public void Open(StandInHost host, string window, string arguments)
    {
        var me = MainCharManager.Instance.getAttrValueInt64(1000001);
        g_territory Plot(int pos, int type, int level, long guard = 0) => new(pos, new g_t_guard(guard, new display_role(guard, guard > 0 ? "Ida" : "", 30, 10001, 1, 0), host is null ? 0 : (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds() - 3000, guard == me ? [new display_hero(1, 50101, 30, 1), new display_hero(2, 40101, 30, 1)] : [], 0, 1), new g_t_facility(type, level), 0, [new g_t_bonus(4, 4, 500), new g_t_bonus(6, 0, 2)]);
        GuildTerritoryManager.Instance.recv_guild_territory_info_s2c(new guild_territory_info_s2c(
            [Plot(10010, 2, 3), Plot(10011, 4, 1, me), Plot(11010, 1, 1, 7), Plot(11009, 6, 2), Plot(10009, 0, 0, 9), Plot(9009, 5, 1), Plot(9010, 3, 1)],
            [new g_t_guard_record(1, 10011, (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds() - 3000, 1), new g_t_guard_record(2, 10010, (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds() - 16000, 2)]));
    }

    public bool IsThere(string window, string arguments)
    {
        if (!GuildTerritoryCityManager.Instance.P_IsInBuildingScene) return false;
        if (!done && arguments.Length > 0) GameStart.Instance.RunScript(arguments);
        done = true;
        return true;
    }
}
