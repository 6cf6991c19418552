namespace StandIn;

/// <summary>Guilds founded by simulated players. Real players can join them.</summary>
static class TownGuilds
{
    const int BotsPerGuild = 8;

    /// <summary>
    /// One of the guilds that the server founds for simulated players. Code is the guild's short name. The guild's name and notice are translated
    /// texts, whose keys contain the guild's position in the list.
    /// </summary>
    sealed record Company(string Code, int Level, int JoinRule, GuildEmblem Emblem);

    static readonly Company[] all =
    [
        new("LMP", 3, GuildJoinRules.Open, new(1, 1, 1, 1)),
        new("BUN", 5, GuildJoinRules.ByApplication, new(2, 2, 2, 1)),
        new("HNK", 2, GuildJoinRules.Open, new(3, 7, 3, 1)),
        new("SUP", 1, GuildJoinRules.ByApplication, new(4, 3, 6, 1)),
        new("OAK", 8, GuildJoinRules.Closed, new(4, 5, 4, 1)),
    ];

    /// <summary>
    /// Whether a guild was founded by simulated players. These guilds are recognised by their short names, which never change: only a leader could
    /// change them, and the leaders of these guilds are always simulated players.
    /// </summary>
    public static bool Has(Guild guild) => Array.Exists(all, company => company.Code == guild.Code);

    /// <summary>Founds the guilds if they do not exist yet. Changes their texts to the language of the current player.</summary>
    public static void Open(Game game)
    {
        var registry = game.GuildRegistry;
        var (previous, language) = (registry.TownLanguage, game.Request?.Account.Language ?? registry.TownLanguage);
        registry.TownLanguage = language;
        if (registry.HasTownGuilds)
        {
            if (previous != language) Translate(game, registry, previous, language);
            return;
        }
        registry.HasTownGuilds = true;
        for (var number = 0; number < all.Length; number++) CreateGuild(game, registry, number, language);
    }

    static (string Name, string Notice) WordsOf(Game game, int number, ELanguage language)
    {
        var code = LanguageCodes.InData(language);
        return (game.Text($"TOWN_GUILD_{number + 1}_NAME", code), game.Text($"TOWN_GUILD_{number + 1}_NOTICE", code));
    }

    /// <summary>Translates the guilds' texts to another language. Texts that a player has changed are not replaced.</summary>
    static void Translate(Game game, GuildRegistry registry, ELanguage previous, ELanguage language)
    {
        for (var number = 0; number < all.Length; number++)
        {
            if (!registry.Codes.TryGetValue(all[number].Code.ToLowerInvariant(), out var id)) continue;
            var guild = new Guild(game, id);
            var old = WordsOf(game, number, previous);
            var words = WordsOf(game, number, language);
            if (guild.Notice == old.Notice) guild.Write(GuildDefine.NOTICE, words.Notice);
            if (guild.Name != old.Name || registry.Names.ContainsKey(words.Name.ToLowerInvariant())) continue;
            guild.Write(GuildDefine.GUILD_NAME, words.Name);
            guild[GuildDefine.GUILD_LANGUAGE] = (int)language;
        }
    }

    static void CreateGuild(Game game, GuildRegistry registry, int number, ELanguage language)
    {
        var company = all[number];
        var words = WordsOf(game, number, language);
        var first = BotPlayers.Visitors + number * BotsPerGuild;
        // Does not found the guild if a player's guild already has its name or short name.
        if (registry.Names.ContainsKey(words.Name.ToLowerInvariant()) || registry.Codes.ContainsKey(company.Code.ToLowerInvariant())) return;
        long[] bots = [.. Enumerable.Range(first, BotsPerGuild).Select(BotPlayers.IdOf).Where(role => BotPlayers.ExistsIn(game, role) && !registry.GuildsByMember.ContainsKey(role))];
        if (bots.Length == 0) return;
        var guild = Guild.Create(game, bots[0], words.Name, company.Code, company.Emblem.ToSymbol(), company.JoinRule, (int)language);
        guild[GuildDefine.GUILD_LEVEL] = company.Level;
        guild.Write(GuildDefine.NOTICE, words.Notice);
        for (var i = 1; i < bots.Length; i++) guild.Enter(bots[i], (byte)Math.Min(4, i + 1));
        for (var i = 0; i < bots.Length; i++) guild.Members[i].Score = 300 * company.Level / (i + 1);
    }
}
