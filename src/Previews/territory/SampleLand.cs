namespace StandIn;

/// <summary>
/// Opens the guild's land or one of its windows. Instead of a window's name, two values are accepted: "land" opens the land itself, and "hunt" opens
/// the guild's Storm Hunt. The value "land" can be followed by a script, which runs once the land is visible.
/// </summary>
public sealed class SampleLand : IWindowSetup
{
    const string LandWindow = "land", HuntWindow = "hunt";
    const int CentrePlot = 10010, FreePlot = 10009, ClosedPlot = 9011;

    static readonly (int Plot, int Type, int Level)[] buildings = [(CentrePlot, 2, 3), (10011, 4, 2), (11010, 1, 1), (11009, 6, 2), (10009, 0, 0), (9009, 5, 1), (9010, 3, 1)];

    static readonly g_t_oppo_g_base rivalGuild = new(7, "Tinholm", "The Night Bakers", "NB", 0, 520);

    /// <summary>The arguments with which each window is opened.</summary>
    static readonly Dictionary<string, Func<object?[]>> windows = new()
    {
        [GUILDTERRITORY_INFO_WND] = static () => PlotArguments(CentrePlot), [GUILDTERRITORY_DETAILINFO_WND] = static () => PlotArguments(CentrePlot),
        [GUILDTERRITORY_DRIVE_WND] = static () => PlotArguments(CentrePlot),
        [GUILDTERRITORY_CHANGE_WND] = static () => PlotArguments(FreePlot), [GUILDTERRITORY_EXPAND_WND] = static () => PlotArguments(ClosedPlot),
        [GUILDTERRITORY_GUARDINFO_WND] = static () => PlotArguments(CentrePlot), [GUILDTERRITORY_GUARDHERO_WND] = static () => PlotArguments(CentrePlot),
        [GUILDTERRITORY_GUARDSUC_WND] = static () => [new guild_territory_recv_guard_rewards_s2c(1, [new rw(ResourceTypeDefine.GOLD, 200, 0)])],
        [GUILDTERRITORY_ROBOTSTART_WND] = static () => [new guild_territory_free_war_info_s2c(0, 1)], [GUILDTERRITORY_ROBTIMESET_WND] = static () => [0, 1],
        [GUILDTERRITORY_ROBPREPARE_WND] = static () => [new GTPrepareStageData(new guild_territory_prepare_stage_s2c(rivalGuild, 1, 600))],
        [GUILDTERRITORY_ROBGOING_WND] = static () => [new GTInWarStageData(new guild_territory_in_war_stage_s2c(rivalGuild, 600))],
        [GUILDTERRITORY_BATTLELOG_WND] = static () => [],
        [GUILDMYSTER_BOX_WND] = static () => [new GuildMysteryEnterData(new guild_myster_enter_s2c(3600, 60, 30, 1, 0, 1, 0, 4, []))],
    };

    bool isScriptDone;

    static object?[] PlotArguments(int position) => [GuildTerritoryCityManager.Instance.GetAllTerritoryDatas().Find(plot => plot.p_pos == position)];

    public bool CanOpen(string window) => window is LandWindow or HuntWindow or GUILDMYSTER_WND || windows.ContainsKey(window);

    public void Prepare(Role role)
    {
        TownGuilds.Open(role.Game);
        var guild = role.Guild ?? Guild.Create(role.Game, role.Id, "Soup Patrol", "SOU", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Open, 1);
        for (var i = 0; i < 4; i++) if (role.Game.Role(BotPlayers.IdOf(i)).Guild is null) guild.Enter(BotPlayers.IdOf(i));
        guild[GuildDefine.GUILD_MATERIALS] = 10_000;
        var plots = guild.Commons.Plots;
        foreach (var (pos, type, level) in buildings) plots[pos] = new Plot { Type = type, Level = level };
        guild.StandGuard(11010, BotPlayers.IdOf(1));
        guild.StandGuard(10009, BotPlayers.IdOf(2));
        guild.StandGuard(CentrePlot, role.Id);
        plots[CentrePlot].Watch!.Start -= 5 * Season.Hour;
        guild.CatchUp();
        guild.StandGuard(10011, role.Id);
        plots[10011].Watch!.Start -= Season.Hour;
        plots[10011].Watch!.Heroes = [.. role.Company.Heroes.Take(2).Select(static hero => new display_hero(hero.Id, hero.Proto, hero.Level, (byte)hero.BreakThroughs))];
        (guild[GuildDefine.GUILD_INSPIRE], guild[GuildDefine.GUILD_PROSPERITY]) = (2, 300);
        AddWars(role, guild);
        guild.StartHunt(1, role.Display());
        guild.AddScore(guild.Hunt!, 60);
    }

    /// <summary>Adds a war that ended yesterday, and one in progress.</summary>
    static void AddWars(Role role, Guild guild)
    {
        guild.Commons.WarTimeSlot = 1;
        foreach (var hours in (double[])[26, 0.4])
        {
            guild.Commons.NextWarStart = role.Game.Now - (int)(hours * Season.Hour);
            guild.CatchUp();
        }
        guild.RecordRaid(role.Display(), guild.Commons.NextWarStart, isWon: true);
        guild.RecordRaid(role.Display(), guild.Commons.NextWarStart, isWon: false);
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        isScriptDone = false;
        if (window is HuntWindow or GUILDMYSTER_WND) GuildMysteryManager.Instance.send_guild_myster_quest_enter_c2s();
        else if (!GuildTerritoryCityManager.Instance.P_IsInBuildingScene) GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
    }

    public bool Advance(string window, string arguments)
    {
        if (window is HuntWindow or GUILDMYSTER_WND ? !PopWindowManager.Instance.IsFullyOpen(GUILDMYSTER_WND) : !GuildTerritoryCityManager.Instance.P_IsInBuildingScene)
            return false;
        if (!isScriptDone && windows.TryGetValue(window, out var shown))
            PopWindowManager.Instance.open(window, int.TryParse(arguments, out var first) ? [first] : shown());
        else if (!isScriptDone && arguments.Length > 0) GameStart.Instance.RunScript(arguments);
        isScriptDone = true;
        return window is LandWindow or HuntWindow || PopWindowManager.Instance.IsFullyOpen(window);
    }
}
