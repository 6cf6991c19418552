namespace Client;

/// <summary>The player's guild.</summary>
public sealed class GuildData
{
    /// <summary>0 for none.</summary>
    public long p_guildid { get; set; }
    public string p_guildname { get; set; } = "";
    public int p_level { get; set; }
}

/// <summary>Guilds. Nobody has founded one yet.</summary>
public sealed partial class GuildManager : BaseManager<GuildManager>
{
    readonly GuildData data = new();
    bool hadNew;

    public GuildData getData() => data;
    public bool isHaveGuild() => getData().p_guildid != 0;

    /// <summary>What the guild's level allows; none without a guild.</summary>
    public guild_level_protoItem? GetLevelRow() => isHaveGuild() ? guild_level_proto.Instance.FindById(getData().p_level) : null;

    /// <summary>Shows the player's guild, or those that he could join.</summary>
    public void DoOpenGuild() => PopWindowManager.Instance.OpenOrTell(isHaveGuild() ? WndNameDefine.GUILD_INFO_WND : WndNameDefine.GUILD_NOTICE_WND);

    /// <summary>Members need help, or somebody wants to join whom the player may let in.</summary>
    public bool GetGuildTipShow() => false;

    /// <summary>The main screen tells that somebody needs help.</summary>
    public bool GetNeedNoticeShow() => isHaveGuild() && hadNew;

    public void SetNoticeHadNew(bool flag)
    {
        if (hadNew == flag) return;
        hadNew = flag;
        EventCenterManager.Instance.disPatch(EventCenterType.GUILD_HELP_NOTICE);
    }
}
