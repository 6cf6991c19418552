namespace Client;

/// <summary>The player's guild.</summary>
public sealed class GuildData
{
    /// <summary>0 for none.</summary>
    public long p_guildid { get; init; }
    public string p_guildname { get; init; } = "";
}

/// <summary>Guilds. Nobody has founded one yet.</summary>
public sealed partial class GuildManager : BaseManager<GuildManager>
{
    public GuildData getData() => new();
    public bool isHaveGuild() => getData().p_guildid != 0;

    /// <summary>Shows the player's guild, or those that he could join.</summary>
    public void DoOpenGuild() => Asked++;

    public int Asked { get; private set; }
}
