namespace StandIn;

/// <summary>
/// What is there counts, whatever the lists say. They may be older, once something has put a copy of former days over a part of the files: whom they lack
/// would never get in again, and what is made next would get the number of something else.
/// </summary>
static class IndexRepair
{
    public static void Take(Game game)
    {
        var registry = game.Registry;
        foreach (var uid in game.Store.NamesIn("accounts"))
            Try(() =>
            {
                if (game.Store.Get<Account>(Account.DocumentOf(uid)) is { Name: { Length: > 0 } name }) registry.Accounts.TryAdd(name.ToLowerInvariant(), uid);
            });
        foreach (var id in game.Store.NamesIn("roles"))
            Try(() =>
            {
                if (!long.TryParse(id, out var number) || BotPlayers.Is(number)) return;
                var role = game.Role(number);
                if (IsGone(role))
                {
                    // Others still read in their books who he was.
                    game.Store.Erase($"roles/{id}", nameof(RoleRecord), SavedName<DeletionRequest>.Value);
                    return;
                }
                Find(role);
                role.MatchRobots();
                registry.LastBuilding = role.State<Town>().Buildings.Select(static building => building.Id).Append(registry.LastBuilding).Max();
                role.MatchHeroes();
            });
        Try(() => GuildIndexRepair.Take(game));
    }

    /// <summary>Its player has asked for that, and its week is over: he was told that all of it goes.</summary>
    static bool IsGone(Role role) => role.State<DeletionRequest>().Due is > 0 and var due && due <= role.Game.Now && !role.Game.Registry.Roles.ContainsValue(role.Id)
        && role.State<RoleRecord>().Account.Length > 0 && !role.Account.Roles.Contains(role.Id);

    /// <summary>A role that is on no list and that nobody has asked to delete is still its player's.</summary>
    static void Find(Role role)
    {
        var (game, record) = (role.Game, role.State<RoleRecord>());
        if (record.Account.Length == 0 || !game.Store.Has(Account.DocumentOf(record.Account))) return;
        var own = role.Account.Roles;
        if (own.Count == 0 && role.State<DeletionRequest>().Due == 0) own.Add(role.Id);
        if (own.Contains(role.Id) && !game.Registry.Roles.ContainsValue(role.Id)) game.Registry.Roles.TryAdd(role.Name.ToLowerInvariant(), role.Id);
    }

    /// <summary>Whom a damaged file belongs to hears of it at the login. What cannot be matched holds up nobody else.</summary>
    internal static void Try(Action look)
    {
        try
        {
            look();
        }
        catch (Exception e) when (e is InvalidDataException or Refusal)
        {
            return;
        }
    }
}
