namespace StandIn;

/// <summary>Guilds that the people of the town have among themselves. Players can join them.</summary>
static class TownGuilds
{
    const int Each = 8, English = 1;

    sealed record Company(string Name, string Code, int Level, int Sill, GuildEmblem Emblem, string Notice);

    static readonly Company[] all =
    [
        new("Lantern Street", "LMP", 3, GuildSill.Open, new(1, 1, 1, 1), "Soup at eight. Bring spoons, not swords."),
        new("Night Bakers", "BUN", 5, GuildSill.ByApplication, new(2, 2, 2, 1), "Whoever borrowed the oven: it was warm, please give it back."),
        new("Care of Geese", "HNK", 2, GuildSill.Open, new(3, 7, 3, 1), "The geese are fine. Thank you for asking."),
        new("Second Soup", "SUP", 1, GuildSill.ByApplication, new(4, 3, 6, 1), "One bowl is no supper."),
        new("Ironwood", "OAK", 8, GuildSill.Closed, new(4, 5, 4, 1), "All chairs are taken. So are the stools."),
    ];

    /// <summary>They have been there before any player came.</summary>
    public static void Open(Game game)
    {
        var registry = game.Store.Get<GuildRegistry>(GuildRegistry.Name);
        if (registry.HasTownGuilds) return;
        registry.HasTownGuilds = true;
        for (var number = 0; number < all.Length; number++) Found(game, registry, all[number], Neighbours.Visitors + number * Each);
    }

    static void Found(Game game, GuildRegistry registry, Company company, int first)
    {
        // A player's guild may have been quicker with the name.
        if (registry.Names.ContainsKey(company.Name.ToLowerInvariant()) || registry.Codes.ContainsKey(company.Code.ToLowerInvariant())) return;
        long[] people = [.. Enumerable.Range(first, Each).Select(Neighbours.IdOf).Where(role => Neighbours.IsHere(game, role) && !registry.Homes.ContainsKey(role))];
        if (people.Length == 0) return;
        var guild = Guild.Found(game, people[0], company.Name, company.Code, company.Emblem.ToSymbol(), company.Sill, English);
        guild[GuildDefine.GUILD_LEVEL] = company.Level;
        guild.Write(GuildDefine.NOTICE, company.Notice);
        for (var i = 1; i < people.Length; i++) guild.Enter(people[i], (byte)Math.Min(4, i + 1));
        for (var i = 0; i < people.Length; i++) guild.Members[i].Score = 300 * company.Level / (i + 1);
    }
}
