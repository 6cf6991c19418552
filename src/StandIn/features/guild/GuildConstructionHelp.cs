using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>Lets guild members speed up construction.</summary>
public sealed class GuildConstructionHelp(Game game) : GuildBuildingHelp(game, 2, BuildingCountTimeType.UPGRADING), IFeature
{
    public void Register(Routes on) =>
        on.Msg<building_construct_ask_help_c2s>((role, ask) => role.Send(new building_construct_ask_help_s2c(Ask(role, ask.building_id))));
}

/// <summary>Lets guild members speed up repairs.</summary>
public sealed class GuildRepairHelp(Game game) : GuildBuildingHelp(game, 3, BuildingCountTimeType.REPAIRING), IFeature
{
    public void Register(Routes on) =>
        on.Msg<building_repair_ask_help_c2s>((role, ask) => role.Send(new building_repair_ask_help_s2c(Ask(role, ask.building_id))));
}

public abstract class GuildBuildingHelp(Game game, byte type, BuildingCountTimeType work) : IGuildHelpTarget
{
    public byte HelpType => type;

    /// <summary>Asks the guild for help, once for each job. Returns the building's ID.</summary>
    protected int Ask(Role role, int id)
    {
        var building = role.Building(id);
        Refusal.If(building.WorkType != (byte)work || building.WorkEndTime <= game.Now || building.HelpTag != 0, Refusal.Failed);
        role.GuildFor().Ask(role.Id, type, id, building.WorkEndTime, building.HelpCount);
        building.HelpTag = 1;
        role.Send(new building_update_help_tag_s2c(id, 1));
        return id;
    }

    public bool Help(Role role, long subject, int times)
    {
        if (role.Town.Buildings.Find(building => building.Id == subject) is not { HelpTag: not 0 } building || building.WorkType != (byte)work || building.WorkEndTime <= game.Now)
            return false;
        building.HelpCount = (byte)times;
        building.WorkEndTime = Math.Max(game.Now, building.WorkEndTime - Guild.TimeSavedBy(building.WorkDuration));
        role.Send(new building_update_help_times_s2c(building.Id, building.HelpCount));
        role.SendCountdown(building);
        return building.WorkEndTime > game.Now;
    }

    public void ResetHelp(Role role, long subject)
    {
        if (role.Town.Buildings.Find(building => building.Id == subject) is not { } building) return;
        building.HelpTag = 0;
        role.Send(new building_update_help_tag_s2c(building.Id, building.HelpTag));
    }
}
