namespace StandIn;

/// <summary>Checks the names, texts and emblems of guilds. A guild with an invalid value would break every list in which clients show it.</summary>
public static class GuildChecks
{
    const int MaxNoticeLength = 200;

    public static int Setting(Game game, string row) => game.Table<guild_common_proto>().Find(row)!.value;

    /// <param name="own">The guild that changes its name. The new name may resemble its current one. Null for a new guild.</param>
    public static void CheckName(Game game, string name, Guild? own = null)
    {
        TownGuilds.Open(game);
        var length = TextRules.WidthOf(name);
        Refusal.If(length < Setting(game, GUILD_COMMAND.NAME_MIN_NUM) || length > Setting(game, GUILD_COMMAND.NAME_MAX_NUM), Refusal.InvalidName);
        // A name that consists only of emoji counts as empty, since clients remove emoji from the names that players type.
        var tidy = PlayerNames.Normalize(name);
        PlayerNames.Check(tidy);
        Refusal.If(TextRules.StripEmojiSymbols(tidy).Trim().Length == 0, Refusal.InvalidName);
        var names = game.GuildRegistry.Names;
        Refusal.If(PlayerNames.IsTaken(tidy, entry => IsTaken(names, entry, own) ? new Guild(game, names[entry]).Name : null), GuildErrors.NameIsTaken);
    }

    public static void CheckCode(Game game, string code, Guild? own = null)
    {
        TownGuilds.Open(game);
        Refusal.If(code.Length != Setting(game, GUILD_COMMAND.CODE_NUM) || !code.All(char.IsLetterOrDigit) || !PlayerNames.IsValid(code), GuildErrors.InvalidCode);
        Refusal.If(IsTaken(game.GuildRegistry.Codes, code, own), GuildErrors.CodeIsTaken);
    }

    static bool IsTaken(SortedDictionary<string, long> by, string text, Guild? own) =>
        by.TryGetValue(text.ToLowerInvariant(), out var owner) && owner != own?.Id;

    public static void CheckNotice(string notice) =>
        Refusal.If(notice.Length > MaxNoticeLength || Engine.UILabel.StripTags(notice) != notice || notice.Any(static letter => char.IsControl(letter) && letter != '\n'), Refusal.InvalidText);

    /// <summary>Refuses invalid emblems, join rules and languages.</summary>
    /// <param name="guild">Null for a new guild.</param>
    public static void CheckSettings(Game game, long symbol, int sill, int language, Guild? guild)
    {
        var (emblem, first) = (GuildEmblem.Of(symbol), game.Table<guild_symbol_proto>().First()!);
        var (grounds, signs) = guild?.EmblemParts() ?? ([.. first.bgicon], [.. first.icon]);
        Refusal.If(!grounds.Contains(emblem.Background) || !signs.Contains(emblem.Icon), Refusal.Failed);
        Refusal.If(game.Table<guild_bgcolor>().FindById(emblem.BackgroundColour) is null || game.Table<guild_iconcolor>().FindById(emblem.IconColour) is null, Refusal.Failed);
        Refusal.If(sill is < GuildJoinRules.Open or > GuildJoinRules.Closed, Refusal.Failed);
        Refusal.If(language != 0 && game.Table<mutil_language_setting>().FindById(language) is null, Refusal.Failed);
    }
}
