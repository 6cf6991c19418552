namespace Client;

/// <summary>
/// Sets up the button for joining a guild. Depending on the guild's rule, players can join immediately, send an application, or not join at all.
/// </summary>
static class GuildJoinOption
{
    public static void Show(GuildBaseData guild, UISprite button, UILabel caption) => (button.SpriteName, caption.Text) = guild.p_sillid switch
    {
        GuildJoinRules.Open => ("anniu_3", Text("GUILD_ENTERITEM_STR")),
        GuildJoinRules.ByApplication when GuildManager.Instance.HaveRepply(guild.p_guildid) => ("anniu_1", Text("GUILD_HAVEJOIN_STR")),
        GuildJoinRules.ByApplication => ("anniu_2", Text("GUILD_JOINITEM_STR")),
        _ => ("anniu_1", Text("GUILD_CANNOTJOIN_STR")),
    };

    public static void JoinOrApply(GuildBaseData guild)
    {
        var manager = GuildManager.Instance;
        if (guild.p_sillid == GuildJoinRules.Open) manager.send_guild_join_c2s(guild.p_guildid);
        else if (guild.p_sillid != GuildJoinRules.ByApplication) Notify("GUILD_CANOTJOINTIPS_STR");
        else if (manager.HaveRepply(guild.p_guildid)) Notify("GUILD_HAVEJOINTIPS_STR");
        else if (manager.GetApplyList().Count > GUILD_COMMAND.Value(GUILD_COMMAND.MAXAPPLYNUM)) Notify("GUILD_MAXJOINTIPS_STR");
        else manager.send_guild_apply_c2s(guild.p_guildid);
    }
}
