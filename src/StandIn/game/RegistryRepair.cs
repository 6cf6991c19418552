namespace StandIn;

/// <summary>
/// Adds the names, IDs and members that are missing in older copies of the registries. Otherwise, logins with newer names would fail, players would
/// lose their guild, and new buildings would get the IDs of existing ones.
/// </summary>
static class RegistryRepair
{
    public static void Run(Game game, Action<string> log)
    {
        foreach (var name in game.Store.FindNames(Account.DocumentOf(""))) Store.SkipIfDamaged(() => AddNames(game, game.Store.Get<Account>(name)), log);
        foreach (var name in game.Store.FindNames("roles/").Where(static name => name.EndsWith($"/{nameof(Town)}", StringComparison.Ordinal)))
            Store.SkipIfDamaged(() => AddBuildings(game.Registry, game.Store.Get<Town>(name)), log);
        // The older copy may also list players who have left their guild since.
        game.GuildRegistry.GuildsByMember.Clear();
        foreach (var name in game.Store.FindNames($"{GuildRegistry.Name}/").Where(static name => name.EndsWith($"/{nameof(GuildRecord)}", StringComparison.Ordinal)))
            Store.SkipIfDamaged(() => AddGuild(game.GuildRegistry, long.Parse(name.Split('/')[1], CultureInfo.InvariantCulture), game.Store.Get<GuildRecord>(name)), log);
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

    static void AddGuild(GuildRegistry registry, long id, GuildRecord guild)
    {
        registry.LastId = Math.Max(registry.LastId, id);
        if (guild.Members.Count == 0) return;
        registry.Names.TryAdd(guild.Name.ToLowerInvariant(), id);
        registry.Codes.TryAdd(guild.Code.ToLowerInvariant(), id);
        foreach (var member in guild.Members) registry.GuildsByMember[member.Role] = id;
    }
}
