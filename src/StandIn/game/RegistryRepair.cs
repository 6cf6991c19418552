namespace StandIn;

/// <summary>
/// Adds the names and IDs that are missing in an older copy of the registry. Otherwise, logins with newer names would fail, and new buildings would get
/// the IDs of existing ones.
/// </summary>
static class RegistryRepair
{
    public static void Run(Game game, Action<string> log)
    {
        foreach (var name in game.Store.FindNames(Account.DocumentOf(""))) Store.SkipIfDamaged(() => AddNames(game, game.Store.Get<Account>(name)), log);
        foreach (var name in game.Store.FindNames("roles/").Where(static name => name.EndsWith($"/{nameof(Town)}", StringComparison.Ordinal)))
            Store.SkipIfDamaged(() => AddBuildings(game.Registry, game.Store.Get<Town>(name)), log);
    }

    static void AddNames(Game game, Account account)
    {
        if (account.Name.Length > 0) game.Registry.Accounts.Take(account.Name, account.Uid);
        foreach (var role in account.Roles.Select(game.Role))
        {
            game.Registry.Roles.Take(role.Name, role.Id);
            game.Registry.LastRoleId = Math.Max(game.Registry.LastRoleId, role.Id);
        }
    }

    static void AddBuildings(Registry registry, Town town) =>
        registry.LastBuildingId = town.Buildings.Select(static building => building.Id).Append(registry.LastBuildingId).Max();
}
