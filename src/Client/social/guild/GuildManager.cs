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
}
