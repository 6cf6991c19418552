using Client;

namespace StandIn;

/// <summary>The guild helps to build.</summary>
public sealed class GuildBuilders(Game game) : IFeature, ITakesHelp
{
    public byte HelpType => 2;

    public void Register(Routes on) => on.Msg<building_construct_ask_help_c2s>((role, ask) =>
    {
        var building = Site.Of(role, ask.building_id, BuildingDefine.BuildingCountTimeType.UPGRADING);
        Site.Ask(role, building, HelpType);
        role.Send(new building_construct_ask_help_s2c(building.Id));
    });

    public bool Help(Role role, long subject, int times) => Site.Hurry(game, role, subject, times);
}

/// <summary>The guild helps with repairs.</summary>
public sealed class GuildMenders(Game game) : IFeature, ITakesHelp
{
    public byte HelpType => 3;

    public void Register(Routes on) => on.Msg<building_repair_ask_help_c2s>((role, ask) =>
    {
        var building = Site.Of(role, ask.building_id, BuildingDefine.BuildingCountTimeType.REPAIRING);
        Site.Ask(role, building, HelpType);
        role.Send(new building_repair_ask_help_s2c(building.Id));
    });

    public bool Help(Role role, long subject, int times) => Site.Hurry(game, role, subject, times);
}

/// <summary>A building on whose clock the guild turns.</summary>
static class Site
{
    /// <summary>A helper saves a hundredth of the whole time, and a minute at least.</summary>
    const int Parts = 100, Least = 60;

    public static TownBuilding Of(Role role, int id, BuildingDefine.BuildingCountTimeType work)
    {
        var building = role.Building(id);
        Refusal.If(building.Timer != (byte)work || building.Ends <= role.Game.Now || building.HelpTag != 0, Refusal.Failed);
        return building;
    }

    public static void Ask(Role role, TownBuilding building, byte type)
    {
        role.GuildFor().Ask(role.Id, type, building.Id, building.Ends);
        building.HelpTag = 1;
        role.Send(new building_update_help_tag_s2c(building.Id, 1));
    }

    public static bool Hurry(Game game, Role role, long id, int times)
    {
        if (role.Town.Buildings.Find(building => building.Id == id) is not { HelpTag: not 0 } building || building.Ends <= game.Now) return false;
        building.Helps = (byte)times;
        building.Ends = Math.Max(game.Now, building.Ends - Math.Max(Least, building.Duration / Parts));
        role.Send(new building_update_help_times_s2c(building.Id, building.Helps));
        role.TellTime(building);
        return building.Ends > game.Now;
    }
}
