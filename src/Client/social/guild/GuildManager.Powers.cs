namespace Client;

// What positions may do. The servers have the last word.
public sealed partial class GuildManager
{
    public bool getGuildLimit(int pos, GuildLimit limit) => GuildPermissions.Has(guild_pos_proto.Instance, pos, limit);

    /// <summary>Whether somebody of a position may do something to a member of another.</summary>
    public bool getGuildDuty(int rolepos, int targetpos, GuildLimit duty) => GuildPermissions.May(guild_pos_proto.Instance, rolepos, targetpos, duty);

    /// <summary>The same for the player himself.</summary>
    public bool GetGuildDutyToPos(int targetpos, GuildLimit duty) => getGuildDuty(m_data.p_position, targetpos, duty);

    /// <summary>Somebody of this position lets others in.</summary>
    public bool IsAgree(int p_position) => isHaveGuild() && getGuildLimit(p_position, GuildLimit.GUILD_ADD);

    public bool GetIsCanSingUpMyster() => isHaveGuild() && getGuildLimit(m_data.p_position, GuildLimit.GUILD_MYSTER_SINGUP);
}
