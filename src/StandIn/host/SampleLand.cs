using Client;

namespace StandIn;

/// <summary>Leads to the guild's land, where the player has been busy: "land", and behind it what a script does there. "hunt" leads to a storm.</summary>
public sealed class SampleLand : ITrial
{
    const string Place = "land", Storm = "hunt";
    const int Middle = 10010, Hour = 3600;

    /// <summary>What stands where.</summary>
    static readonly (int Plot, int Type, int Level)[] buildings = [(Middle, 2, 3), (10011, 4, 2), (11010, 1, 1), (11009, 6, 2), (10009, 0, 0), (9009, 5, 1), (9010, 3, 1)];

    bool isScriptDone;

    public bool Leads(string window) => window is Place or Storm;

    public void Prepare(Role role)
    {
        TownGuilds.Open(role.Game);
        var guild = role.Guild ?? Guild.Found(role.Game, role.Id, "Soup Patrol", "SOU", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildSill.Open, 1);
        for (var i = 0; i < 4; i++) if (role.Game.Role(Neighbours.IdOf(i)).Guild is null) guild.Enter(Neighbours.IdOf(i));
        guild[GuildDefine.GUILD_MATERIALS] = 10_000;
        var plots = guild.Commons.Plots;
        foreach (var (pos, type, level) in buildings) plots[pos] = new Plot { Type = type, Level = level };
        guild.StandGuard(11010, Neighbours.IdOf(1));
        guild.StandGuard(10009, Neighbours.IdOf(2));
        guild.StandGuard(Middle, role.Id);
        plots[Middle].Watch!.Start -= 5 * Hour;
        guild.PassTime();
        guild.StandGuard(10011, role.Id);
        plots[10011].Watch!.Start -= Hour;
        plots[10011].Watch!.Heroes = [.. role.Company.Heroes.Take(2).Select(static hero => new display_hero(hero.Id, hero.Proto, hero.Level, (byte)hero.Breaks))];
        (guild[GuildDefine.GUILD_INSPIRE], guild[GuildDefine.GUILD_PROSPERITY]) = (2, 300);
        GoToWar(role, guild);
        guild.CallHunt(1, role.Name);
        guild.Score(guild.Hunt!, 60);
    }

    /// <summary>Yesterday there was a war, and another one goes on.</summary>
    static void GoToWar(Role role, Guild guild)
    {
        guild.Commons.WarHour = 1;
        foreach (var hours in (double[])[26, 0.4])
        {
            guild.Commons.NextWar = role.Game.Now - (int)(hours * Hour);
            guild.PassTime();
        }
        guild.ReturnFromRaid(role.Display(), guild.Commons.NextWar, isWon: true);
        guild.ReturnFromRaid(role.Display(), guild.Commons.NextWar, isWon: false);
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        if (window == Place) GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
        else GuildMysteryManager.Instance.send_guild_myster_quest_enter_c2s();
    }

    public bool IsThere(string window, string arguments)
    {
        if (window == Storm ? !PopWindowManager.Instance.IsStanding(WndNameDefine.GUILDMYSTER_WND) : !GuildTerritoryCityManager.Instance.P_IsInBuildingScene) return false;
        if (!isScriptDone && arguments.Length > 0) GameStart.Instance.RunScript(arguments);
        return isScriptDone = true;
    }
}
