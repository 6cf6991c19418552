namespace StandIn;

/// <summary>
/// The guild marks that a role has earned by helping today. Saved with the role, so that changing guilds does not reset the daily limit.
/// </summary>
[SavedAs("HelpOfDay")]
public sealed class HelpToday
{
    public int Marks;
}

public sealed class GuildHelp(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<guild_help_list_c2s>((role, _) =>
        {
            var guild = role.GuildFor();
            role.Send(new guild_help_list_s2c(role.Today<HelpToday>().Marks,
                [.. guild.JobsFor(role.Id).Select(job => new g_help_data(game.Role(job.Role).Display(), job.Type, (byte)job.HelpCount))], Once));
        });
        on.Msg<guild_help_all_c2s>(HelpAll);
    }

    public void CatchUp(Role role) => role.Guild?.RemoveFinishedJobs();

    int Once => GuildChecks.Setting(game, GUILD_COMMAND.ONCEHELP);

    void HelpAll(Role role, guild_help_all_c2s ask)
    {
        const int experience = 2;
        var guild = role.GuildFor();
        var helped = guild.Help(role.Id);
        Refusal.If(helped == 0, Refusal.Failed);
        var (day, earned) = (role.Today<HelpToday>(), helped * Once);
        var paid = Math.Clamp(guild.Level.daymaxhelp_point - day.Marks, 0, earned);
        day.Marks += paid;
        role.Give(ResourceTypeDefine.GUILD_SCORE, paid);
        guild.AddExperience(experience * helped);
        role.Report(PlayerAction.HelpedGuild, helped);
        // Sends all guild marks (a currency) that the player has earned by helping, even those above the daily limit. The client subtracts the excess
        // itself.
        role.Send(new guild_help_all_s2c(earned));
    }
}
