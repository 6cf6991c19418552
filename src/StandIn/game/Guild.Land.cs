using static Shared.GuildTerritoryDefine;

namespace StandIn;

/// <summary>A guild's land: the plots that it owns, by position, and its plunder wars.</summary>
public sealed class CommonsRecord
{
    public SortedDictionary<int, Plot> Plots = [];
    /// <summary>The day on which the guild's inspiration applies. Inspiration is a bonus for all plots.</summary>
    [JsonPropertyName("Day")] public int InspirationDay;
    [JsonPropertyName("Stirred")] public int LastBotActionTime;
    /// <summary>
    /// The time of day at which the guild's wars start, as a position in the list of possible times, counted from 1. 0 if the guild takes part in no
    /// wars.
    /// </summary>
    [JsonPropertyName("WarHour")] public byte WarTimeSlot;
    /// <summary>In Unix seconds. 0 if there has been no war yet.</summary>
    [JsonPropertyName("LastWar")] public int LastWarStart;
    /// <summary>In Unix seconds. 0 if no war is planned.</summary>
    [JsonPropertyName("NextWar")] public int NextWarStart;
    public WarRecord War = new();
}

public sealed class Plot
{
    /// <summary>The type of building on the plot, as the ID of a row in territory_facility_proto. 0 for an empty plot.</summary>
    public int Type;
    public int Level;
    public Watch? Watch;
}

public sealed class Watch
{
    public long Role;
    public int Start;
    [JsonPropertyName("HasRung")] public bool IsHalved;
    /// <summary>Whether the plot was robbed during this watch.</summary>
    public bool IsRobbed;
    public display_hero[] Heroes = [];
    /// <summary>The ID of the duty in the player's <see cref="GuardDuties"/>.</summary>
    [JsonPropertyName("Duty")] public int DutyId;
}

public sealed partial class Guild
{
    static readonly display_role nobody = new(0, "", 0, 0, 0, 0);

    /// <summary>The guild's land. When it is first used, it gets the plots that every guild has from the start.</summary>
    public CommonsRecord Commons
    {
        get
        {
            var land = State<CommonsRecord>();
            if (land.Plots.Count > 0) return land;
            foreach (var row in game.Table<territory_grid_proto>()._table.Where(static row => row.init_open == 1)) land.Plots[row.Number] = new Plot();
            (land.InspirationDay, land.LastBotActionTime) = (game.Today, game.Now);
            return land;
        }
    }

    public Plot PlotAt(int pos) => Commons.Plots.GetValueOrDefault(pos) ?? throw new Refusal(LandErrors.PlotHasChanged);

    public int LandSetting(string row) => GuildChecks.Setting(game, row);

    public IEnumerable<Plot> NeighboursOf(int pos) => PlotGrid.NeighboursOf(pos).Where(Commons.Plots.ContainsKey).Select(beside => Commons.Plots[beside]);

    /// <summary>Returns a plot's bonuses, from its own building, the neighbouring ones and the guild's inspiration.</summary>
    public g_t_bonus[] BonusesOf(int pos)
    {
        var own = Commons.Plots[pos];
        var given = (LevelRow(own)?.bonus ?? []).Concat(NeighboursOf(pos).SelectMany(beside => LevelRow(beside)?.arround_bonus ?? []));
        g_t_bonus[] all = [.. given.GroupBy(static bonus => (bonus.list[0], bonus.list[1]))
            .Select(static same => new g_t_bonus(same.Key.Item1, same.Key.Item2, same.Sum(static bonus => bonus.list[2])))];
        var inspired = (int)this[GuildDefine.GUILD_INSPIRE];
        return inspired > 0 ? [.. all, new g_t_bonus(GuildTerritoryBonusType_InSpire, 0, inspired)] : all;
    }

    public g_territory ToWire(int pos) => new(pos, GuardOf(pos), new g_t_facility(Commons.Plots[pos].Type, Commons.Plots[pos].Level), 0, BonusesOf(pos));

    public g_t_guard GuardOf(int pos) => Commons.Plots[pos].Watch is { } watch
        ? new g_t_guard(watch.Role, game.Role(watch.Role).Display(), watch.Start, watch.Heroes, (byte)(watch.IsHalved ? 1 : 0), Find(watch.Role)?.Position ?? 0)
        : new g_t_guard(0, nobody, 0, [], 0, 0);

    public void SendGuard(int pos) => Broadcast(new guild_territory_update_guard_s2c(pos, GuardOf(pos)));

    /// <param name="plots">The positions of the plots to send. Null for all plots.</param>
    public void SendBonuses(IEnumerable<int>? plots = null) =>
        Broadcast(new guild_territory_update_bonus_s2c([.. (plots ?? Commons.Plots.Keys).Where(Commons.Plots.ContainsKey).Select(pos => new g_t_update_bonus(pos, BonusesOf(pos)))]));

    public void OpenPlot(int pos, string by)
    {
        var plots = Commons.Plots;
        Refusal.If(plots.ContainsKey(pos) || game.Table<territory_grid_proto>().FindById(pos) is null, Refusal.Failed);
        Refusal.If(plots.Count >= LandSetting(COMMON_TERRITORYNUM_KEY) || NeighboursOf(pos).Count() < Math.Max(1, LandSetting(COMMON_OPEN_CONNECT_NUMS)), Refusal.Failed);
        SpendMaterials(PriceOfPlot());
        plots[pos] = new Plot();
        Reach(GuildAction.Plots, plots.Count);
        AddLogEntry(GuildLogType.OpenedPlot, by);
        Broadcast(new guild_territory_add_s2c([ToWire(pos)]));
    }

    public int PriceOfPlot()
    {
        var open = Commons.Plots.Count;
        return LandSetting(COMMON_EXPAND_PARAM_1) * open * open + LandSetting(COMMON_EXPAND_PARAM_2) * open + LandSetting(COMMON_EXPAND_PARAM_3);
    }

    /// <summary>Constructs a building, upgrades it, or replaces it with a different type of building at the same level.</summary>
    public void Build(int pos, int type, string by)
    {
        var plot = PlotAt(pos);
        var isOther = plot.Type != 0 && plot.Type != type;
        var level = isOther ? plot.Level : plot.Level + 1;
        Refusal.If(game.Table<territory_facility_level_proto>().Find($"{type}_{level}") is null, Refusal.MaxLevelReached);
        Refusal.If(NeighboursOf(pos).Any(beside => beside.Type == type), LandErrors.HasSameNeighbour);
        var levelSum = plot.Level + NeighboursOf(pos).Sum(static beside => beside.Level);
        SpendMaterials(isOther ? Enumerable.Range(levelSum - plot.Level + 1, plot.Level).Sum(CostOf) : CostOf(levelSum + 1));
        (plot.Type, plot.Level) = (type, level);
        AddLogEntry(GuildLogType.Built, by);
        SendBuilding(pos);
    }

    /// <summary>Removes a building without a refund. The guild's log names the member who did it.</summary>
    public void RemoveBuilding(int pos, string by)
    {
        var plot = PlotAt(pos);
        Refusal.If(plot.Type == 0, Refusal.Failed);
        (plot.Type, plot.Level) = (0, 0);
        AddLogEntry(GuildLogType.Demolished, by);
        SendBuilding(pos);
    }

    void UpdateProsperity()
    {
        const int ofLevel = 10;
        this[GuildDefine.GUILD_PROSPERITY] = StartProsperity + ofLevel * Commons.Plots.Values.Sum(static plot => plot.Level);
    }

    void SendBuilding(int pos)
    {
        UpdateProsperity();
        Broadcast(new guild_territory_update_facility_s2c(pos, new g_t_facility(Commons.Plots[pos].Type, Commons.Plots[pos].Level)));
        SendBonuses([pos, .. PlotGrid.NeighboursOf(pos)]);
    }

    void SpendMaterials(int materials)
    {
        Refusal.If(this[GuildDefine.GUILD_MATERIALS] < materials, LandErrors.TooFewMaterials);
        this[GuildDefine.GUILD_MATERIALS] -= materials;
    }

    int CostOf(int level) => game.Table<territory_facility_cost_proto>().FindById(level)?.cost ?? throw new Refusal(Refusal.MaxLevelReached);

    territory_facility_level_protoItem? LevelRow(Plot plot) =>
        plot.Type == 0 ? null : game.Table<territory_facility_level_proto>().Find($"{plot.Type}_{plot.Level}");
}

public static class LandErrors
{
    public const int PlotIsTaken = 290, TooFewMaterials = 291, HasSameNeighbour = 292, PlotHasChanged = 293, NoWar = 294, NoFightsLeft = 295, HuntIsFull = 296, HuntIsOver = 297,
        HuntInProgress = 298, OnlyHunters = 299, HuntsForOtherGuild = 300, WarInProgress = 302;
}
