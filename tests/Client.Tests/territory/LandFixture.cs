using Client.Tests.Windows;

namespace Client.Tests.Territory;

public abstract class LandFixture : WindowFixture
{
    protected const int CentrePlot = 10010, NorthPlot = 10011, NorthEastPlot = 11010;

    /// <summary>Turns the tutorials off.</summary>
    protected LandFixture() => LoadTable(guide_trigger_config.Instance, "{}");

    protected static GuildTerritoryCityManager Land => GuildTerritoryCityManager.Instance;

    /// <summary>Creates an unlocked plot. Type 0 means no building, and guard 0 means no guard.</summary>
    internal static g_territory Plot(int pos, int type = 0, int level = 0, long guard = 0, params g_t_bonus[] bonuses) =>
        new(pos, new g_t_guard(guard, new display_role(guard, "Ida", 30, 0, 0, 0), 0, [], 0, 1), new g_t_facility(type, level), 0, bonuses);

    protected static void Open(params g_territory[] plots) => GuildTerritoryManager.Instance.recv_guild_territory_info_s2c(new guild_territory_info_s2c(plots, []));
    protected static GuildTerritoryVo PlotAt(int pos) => Land.GetTerritoryVoByPos(pos)!;
}
