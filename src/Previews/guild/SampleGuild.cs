/*
 * Founds a guild on the server with the player as its creator and bots as members and applicants,
 * then opens the guild windows on the client. The steps of Prepare build on each other: bots must
 * have joined before they get scores, ask for help or make wishes, and gifts refer to wishes by
 * their position in the list. Open mostly takes its arguments from the client's own guild data, so
 * that data must have arrived before it is called.
 */
namespace StandIn;

/// <summary>Prepares a guild with applications, wishes and requests for help.</summary>
public sealed class SampleGuild : IWindowSetup
{
    static readonly string[] memberWindows =
    [
        WndNameDefine.GUILD_INFO_WND, WndNameDefine.GUILD_JOIN_WND, WndNameDefine.GUILD_APPLYHISTORY_WND, WndNameDefine.GUILD_CHOOSEICON_WND, WndNameDefine.GUILD_CAHNGEGUILD_WND,
        WndNameDefine.GUILD_APPLY_WND, WndNameDefine.GUILD_CONTRAL_WND, WndNameDefine.GUILD_MEMBERCONTRAL_WND, WndNameDefine.GUILD_HELP_WND, WndNameDefine.GUILD_LIMIT_WND,
        WndNameDefine.GUILD_WIDGET_WND, WndNameDefine.GUILD_LEVEL_WND, WndNameDefine.GUILD_CHANGENOTICE_WND, WndNameDefine.GUILD_CHANGECODE, WndNameDefine.GUILD_CHANGENAME,
        WndNameDefine.GUILD_DONATELIST_WND, WndNameDefine.GUILD_DONATEAPPLY_WND, WndNameDefine.GUILD_DONATELOG_WND,
    ];

    public bool CanOpen(string window) => memberWindows.Contains(window);

    public void Prepare(Role role)
    {
        var (game, name) = (role.Game, "Soup Society");
        // A player who already has a guild keeps it as it is, and gets none of the resources or
        // items below either.
        if (role.Guild is not null) return;
        TownGuilds.Open(game);
        var guild = Guild.Create(game, role.Id, name, "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Open, 1);
        (guild[GuildDefine.GUILD_LEVEL], guild[GuildDefine.GUILD_MATERIALS]) = (7, 12_000);
        guild.AddExperience(1_300);
        guild.Write(GuildDefine.NOTICE, "Soup at eight. Bring spoons, not swords. Whoever borrowed the Smithy: it was warm, please give it back.");
        for (var i = 0; i < BotPlayers.Visitors; i++)
        {
            // The simulated player may still be in an earlier guild, and must leave it to join this one.
            game.Role(BotPlayers.IdOf(i)).Guild?.Leave(BotPlayers.IdOf(i));
            // The last four bots apply, and the others join. The byte for bots 0, 1 and 2 is 2, 3
            // and 4, and Math.Min keeps it at 4 from there on.
            if (i < BotPlayers.Visitors - 4) guild.Enter(BotPlayers.IdOf(i), (byte)Math.Min(4, i + 2));
            else guild.Apply(BotPlayers.IdOf(i));
        }
        // Starts at 1, which skips the first member and avoids a division by zero. Integer
        // division gives falling scores: 90, 45, 30, 22 and so on.
        for (var i = 1; i < guild.Members.Count; i++) guild.Members[i].AddScore(90 / i, game.Today);
        // Bots 1 to 6 each ask once, with a time one day ahead. The second argument cycles within
        // 1 to 4: 2, 3, 4, 1, 2, 3.
        for (byte type = 1; type <= 6; type++) guild.Ask(BotPlayers.IdOf(type), (byte)(1 + type % 4), type, game.Now + Season.Day);
        for (var i = 0; i < 4; i++)
        {
            // The second argument falls by 3 per bot: 14, 11, 8, 5. The next line expects this
            // wish at index i, so the list must start empty and keep its order.
            guild.Wish(BotPlayers.IdOf(i), 14 - 3 * i);
            guild.Give(guild.Wishes[i], BotPlayers.IdOf(i + 1));
        }
        guild.Wish(role.Id, 1);
        // Index 4 is the player's own wish, since the four bots' wishes come before it.
        guild.Give(guild.Wishes[4], BotPlayers.IdOf(2));
        role.Give(ResourceTypeDefine.GUILD_SCORE, 860);
        role.Give(new rw(Things.Whetstone, 20, 0), new rw(Things.GoodBandage, 5, 0));
    }

    /// <summary>Opens a window. Some windows get sample data in place of the guild, member or emblem that a player would have chosen.</summary>
    public void Open(StandInHost host, string window, string arguments)
    {
        // A made-up member who has the ID of bot 3 but the player's own icon. It stands for the
        // member whom a player would have selected.
        var (data, self) = (GuildManager.Instance.getData(), new display_role(BotPlayers.IdOf(3), "Bodo", 18, MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_ICON), 16001, 0));
        if (window == WndNameDefine.GUILD_MEMBERCONTRAL_WND)
            PopWindowManager.Instance.open(window, [new GuildMemberData(new g_member_info(self.roleid, self, 4, 120, 30))]);
        else if (window == WndNameDefine.GUILD_WIDGET_WND)
            PopWindowManager.Instance.open(window, [GuildApplyOpenType.GUILD_APPLY, new GuildBaseData(new gbase_info(data.p_guildid, data.p_guildname, data.p_guildcode, data.p_symbol, 1, 1,
                (byte)data.p_guild_level, data.p_guild_exp, (byte)data.p_member_count, data.p_notice, 30, 0, "Otis"))]);
        else if (window == WndNameDefine.GUILD_CHOOSEICON_WND) PopWindowManager.Instance.open(window, [data.p_symbol, data.p_guildcode]);
        else if (window is WndNameDefine.GUILD_CHANGENAME or WndNameDefine.GUILD_CHANGECODE)
            PopWindowManager.Instance.open(window, [window == WndNameDefine.GUILD_CHANGENAME ? data.p_guildname : data.p_guildcode]);
        else WindowSetups.Open(window, arguments);
    }
}
