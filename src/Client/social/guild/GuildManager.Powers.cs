namespace Client;

// The permissions of positions in a guild. The server makes the final decision.
public sealed partial class GuildManager
{
    public bool getGuildLimit(int pos, GuildLimit limit) => GuildPermissions.Has(guild_pos_proto.Instance, pos, limit);

    /// <summary>Whether members in the first position can perform an action on members in the second position.</summary>
    public bool getGuildDuty(int rolepos, int targetpos, GuildLimit duty) => GuildPermissions.May(guild_pos_proto.Instance, rolepos, targetpos, duty);

    /// <summary>Whether the player can perform an action on members in a given position.</summary>
    public bool GetGuildDutyToPos(int targetpos, GuildLimit duty) => getGuildDuty(m_data.p_position, targetpos, duty);

    /// <summary>Whether members with a given position can accept applicants.</summary>
    public bool IsAgree(int p_position) => isHaveGuild() && getGuildLimit(p_position, GuildLimit.GUILD_ADD);

    public bool GetIsCanSingUpMyster() => isHaveGuild() && getGuildLimit(m_data.p_position, GuildLimit.GUILD_MYSTER_SINGUP);
}
