/*
 * Holds one guild of a list, filled from the server's gbase_info. The ID is fixed at construction,
 * while UpdateItem overwrites the other stored values and splits the single symbol number into
 * four emblem indexes. Emblem and LevelRow are worked out from those values at each read, so they
 * follow an update.
 */
namespace Client;

/// <summary>The data of a guild in a list of guilds.</summary>
public sealed class GuildBaseData
{
    public GuildBaseData(gbase_info info)
    {
        // Set here because the property has no setter, so a later UpdateItem cannot change it.
        p_guildid = info.guildid;
        UpdateItem(info);
    }

    public long p_guildid { get; }
    public string p_guildname { get; private set; } = "";
    public string p_guildcode { get; private set; } = "";
    public int p_iconindex { get; private set; }
    public int p_iconcolorindex { get; private set; }
    public int p_bgindex { get; private set; }
    public int p_bgcolorindex { get; private set; }
    public int p_sillid { get; private set; }
    public int p_guild_language { get; private set; }
    public int p_guild_level { get; private set; }
    public int p_guild_exp { get; private set; }
    public int p_member_count { get; private set; }
    public int p_achievenum { get; private set; }
    public string p_noticestr { get; private set; } = "";
    public string p_leadernamestr { get; private set; } = "";

    [NotForScripts]
    public GuildEmblem Emblem => new(p_bgindex, p_bgcolorindex, p_iconindex, p_iconcolorindex);

    /// <summary>The table row with the limits for the guild's level.</summary>
    [NotForScripts]
    public guild_level_protoItem? LevelRow => guild_level_proto.Instance.FindById(p_guild_level);

    /// <summary>
    /// Does not compare the ID with info.guildid, so the caller must pass the info of the same
    /// guild.
    /// </summary>
    public void UpdateItem(gbase_info info)
    {
        p_guildname = info.name;
        p_guildcode = info.code;
        p_sillid = info.sill;
        p_guild_language = info.language;
        p_guild_level = info.level;
        p_guild_exp = info.exp;
        p_member_count = info.member_count;
        p_achievenum = info.achieve;
        p_noticestr = info.notice;
        p_leadernamestr = info.leadername;
        (p_bgindex, p_bgcolorindex, p_iconindex, p_iconcolorindex) = GuildEmblem.Of(info.symbol);
    }
}
