namespace StandIn;

/// <summary>
/// Makes the guild registry match the saved guilds, since either may come from an older backup. If they differ, the guilds' own lists of members are
/// used. Without this repair, a player who is a member only according to the registry could not join another guild, and a guild without members would
/// have no leader.
/// </summary>
static class GuildIndexRepair
{
    public static void Run(Game game, Action<string> log)
    {
        var registry = game.GuildRegistry;
        foreach (var (role, guild) in registry.GuildsByMember.ToArray())
            Store.SkipIfDamaged(() =>
            {
                if (new Guild(game, guild).Find(role) is null) registry.GuildsByMember.Remove(role);
            }, log);
        // Includes guilds that exist only in the registry.
        foreach (var id in game.Store.NamesIn(GuildRegistry.Name).Select(static name => long.TryParse(name, out var id) ? id : 0).Union(registry.Names.Values).Except([0]).ToArray())
            Store.SkipIfDamaged(() => MatchMembers(game, registry, id), log);
        // Removes applications to guilds that no longer exist, since they would never be answered.
        foreach (var role in game.Players)
            Store.SkipIfDamaged(() => game.Role(role).State<GuildApplications>().Guilds.RemoveAll(guild => !registry.Names.ContainsValue(guild)), log);
    }

    static void MatchMembers(Game game, GuildRegistry registry, long id)
    {
        var guild = new Guild(game, id).State<GuildRecord>();
        guild.Members.RemoveAll(member => !BotPlayers.Is(member.Role) && !game.Registry.Roles.ContainsValue(member.Role));
        foreach (var member in guild.Members) registry.GuildsByMember.TryAdd(member.Role, id);
        // Removes members who have joined a different guild.
        guild.Members.RemoveAll(member => registry.GuildsByMember[member.Role] != id);
        if (guild.Members.Count == 0)
        {
            registry.Names.Free(id);
            registry.Codes.Free(id);
            return;
        }
        if (!guild.Members.Exists(static member => member.Position == Guild.LeaderPosition)) guild.Members.MinBy(static member => member.Position)!.Position = Guild.LeaderPosition;
        if (!registry.Names.ContainsValue(id)) registry.Names.TryAdd(guild.Name.ToLowerInvariant(), id);
        if (!registry.Codes.ContainsValue(id)) registry.Codes.TryAdd(guild.Code.ToLowerInvariant(), id);
    }
}
