namespace StandIn;

// The actions of simulated members on their guild's land.
public sealed partial class Guild
{
    const int BotInterval = 2 * Season.Hour, MaxMissedActions = 12;

    /// <summary>Processes everything that has happened on the guild's land since the last call, including the actions of simulated members.</summary>
    public void CatchUp()
    {
        UpdateWars();
        EndWatches();
        BeginDay();
        UpdateHunt();
        var land = Commons;
        land.LastBotActionTime = Math.Max(land.LastBotActionTime, game.Now - MaxMissedActions * BotInterval);
        for (; game.Now - land.LastBotActionTime >= BotInterval; land.LastBotActionTime += BotInterval) LetMemberAct(land.LastBotActionTime / BotInterval);
    }

    void BeginDay()
    {
        if (!Game.IsOver(Commons.InspirationDay, game.Today)) return;
        Commons.InspirationDay = game.Today;
        if (this[GuildDefine.GUILD_INSPIRE] == 0) return;
        this[GuildDefine.GUILD_INSPIRE] = 0;
        SendBonuses();
    }

    /// <summary>Puts a simulated member on guard at a free plot. A simulated leader also improves the land.</summary>
    void LetMemberAct(int turn)
    {
        GuildMember[] bots = [.. Members.Where(static member => BotPlayers.Is(member.Role))];
        if (bots.Length == 0) return;
        var one = bots[turn % bots.Length];
        int[] free = [.. Commons.Plots.Where(static plot => plot.Value.Watch is null).Select(static plot => plot.Key)];
        if (free.Length > 1 && Commons.Plots.Values.All(plot => plot.Watch?.Role != one.Role)) StandGuard(free[turn % free.Length], one.Role);
        if (BotPlayers.Is(Leader.Role)) DevelopLand(turn, game.Role(Leader.Role).Display().rolename);
    }

    void DevelopLand(int turn, string leader)
    {
        if (this[GuildDefine.GUILD_MATERIALS] < PriceOfPlot()) return;
        var next = OpenablePlots();
        if (turn % 2 == 0 && next.Length > 0) OpenPlot(next[turn % next.Length], leader);
        else if (Commons.Plots.FirstOrDefault(static plot => plot.Value.Type == 0) is { Key: > 0 and var pos } &&
            game.Table<territory_facility_proto>()._table.Select(static row => row.Number)
                .FirstOrDefault(type => NeighboursOf(pos).All(beside => beside.Type != type)) is > 0 and var type) Build(pos, type, leader);
    }

    int[] OpenablePlots() => Commons.Plots.Count >= LandSetting(GuildTerritoryDefine.COMMON_TERRITORYNUM_KEY) ? []
        : [.. Commons.Plots.Keys.SelectMany(PlotGrid.NeighboursOf).Distinct().Where(pos => !Commons.Plots.ContainsKey(pos) && game.Table<territory_grid_proto>().FindById(pos) is not null)];

    /// <summary>Gives a guild of simulated players as many plots as suit its level, so that it can lose some in a war.</summary>
    void AddPlots()
    {
        while (Commons.Plots.Count <= this[GuildDefine.GUILD_LEVEL] && OpenablePlots() is [var pos, ..]) Commons.Plots[pos] = new Plot();
        UpdateProsperity();
    }
}
