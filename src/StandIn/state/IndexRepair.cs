namespace StandIn;

/// <summary>
/// Adds accounts and roles to the registry that are saved but missing there. Some files may come from an older backup. Missing players could not log
/// in, and new roles would get IDs that are in use.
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
                    // Data of other players still refers to the role's name, so its record stays.
                    game.Store.Erase($"roles/{id}", nameof(RoleRecord), SavedName<DeletionRequest>.Value);
                    return;
                }
                Find(role);
                RoleUpdates.Run(role);
                role.MatchRobots();
                registry.LastBuilding = role.State<Town>().Buildings.Select(static building => building.Id).Append(registry.LastBuilding).Max();
                role.MatchHeroes();
            });
        Try(() => GuildIndexRepair.Take(game));
    }

    /// <summary>Whether the player has deleted the role and can no longer undo this.</summary>
    static bool IsGone(Role role) => role.State<DeletionRequest>().Due is > 0 and var due && due <= role.Game.Now && !role.Game.Registry.Roles.ContainsValue(role.Id)
        && role.State<RoleRecord>().Account.Length > 0 && !role.Account.Roles.Contains(role.Id);

    /// <summary>Restores a role that is missing from the lists, unless its player has asked to delete it.</summary>
    static void Find(Role role)
    {
        var (game, record) = (role.Game, role.State<RoleRecord>());
        if (record.Account.Length == 0 || !game.Store.Has(Account.DocumentOf(record.Account))) return;
        var own = role.Account.Roles;
        if (own.Count == 0 && role.State<DeletionRequest>().Due == 0) own.Add(role.Id);
        if (own.Contains(role.Id) && !game.Registry.Roles.ContainsValue(role.Id)) game.Registry.Roles.TryAdd(role.Name.ToLowerInvariant(), role.Id);
    }

    /// <summary>Skips damaged data, so that it affects nobody else. Its player is told at the login.</summary>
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
