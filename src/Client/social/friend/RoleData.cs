namespace Client;

/// <summary>The data on a player's profile card, which other players can open.</summary>
public sealed class RoleData(display_role role, int fight, string guildName, string signature, int likeTimes)
{
    public display_role p_role = role;
    public int p_fight = fight;
    public string p_guild_name = guildName;
    public string p_signature = signature;
    public int p_liketimes = likeTimes;
}
