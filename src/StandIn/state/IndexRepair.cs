namespace StandIn;

/// <summary>
/// Adds accounts and roles that are missing from the registry. This happens if the registry comes from an older backup than their files. Without this
/// repair, their players could not log in, and new roles would get IDs that are already in use. Also converts the roles of earlier versions.
/// </summary>
static class IndexRepair
{
    public static void Run(Game game, Action<string> log)
    {
        foreach (var uid in game.Store.NamesIn("accounts")) Store.SkipIfDamaged(() => AddAccount(game, uid), log);
        foreach (var id in game.Store.NamesIn("roles"))
            Store.SkipIfDamaged(() =>
            {
                if (long.TryParse(id, out var number) && !BotPlayers.Is(number)) Repair(game.Role(number));
            }, log);
        Store.SkipIfDamaged(() => GuildIndexRepair.Run(game, log), log);
    }

    static void AddAccount(Game game, string uid)
    {
        if (game.Store.Get<Account>(Account.DocumentOf(uid)) is { Name: { Length: > 0 } name }) game.Registry.Accounts.TryAdd(name.ToLowerInvariant(), uid);
    }

    static void Repair(Role role)
    {
        var (store, registry) = (role.Game.Store, role.Game.Registry);
        if (IsDeleted(role))
        {
            // Deletes all data of the role except its record, since data of other players still refers to the role's name.
            store.Erase($"roles/{role.Id}", nameof(RoleRecord), SavedName<DeletionRequest>.Value);
            return;
        }
        AddRole(role);
        RoleUpdates.Run(role);
        role.RepairRobotLinks();
        registry.LastBuildingId = role.State<Town>().Buildings.Select(static building => building.Id).Append(registry.LastBuildingId).Max();
        role.RemoveLostHeroes();
    }

    /// <summary>Whether the player has deleted the role and the time to cancel this is over.</summary>
    static bool IsDeleted(Role role) => role.State<DeletionRequest>().DeletionTime is > 0 and var due && due <= role.Game.Now && !role.Game.Registry.Roles.ContainsValue(role.Id)
        && role.State<RoleRecord>().Account.Length > 0 && !role.Account.Roles.Contains(role.Id);

    /// <summary>Restores a role that is missing from its account or from the registry, unless its player has requested the deletion.</summary>
    static void AddRole(Role role)
    {
        var (game, record) = (role.Game, role.State<RoleRecord>());
        if (record.Account.Length == 0 || !game.Store.Has(Account.DocumentOf(record.Account))) return;
        var own = role.Account.Roles;
        if (own.Count == 0 && role.State<DeletionRequest>().DeletionTime == 0) own.Add(role.Id);
        if (own.Contains(role.Id) && !game.Registry.Roles.ContainsValue(role.Id)) game.Registry.Roles.TryAdd(role.Name.ToLowerInvariant(), role.Id);
    }
}
