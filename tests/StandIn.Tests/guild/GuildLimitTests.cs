namespace StandIn.Tests;

public sealed class GuildLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    static readonly long emblem = new GuildEmblem(1, 1, 1, 1).ToSymbol();
    static int guildCount;

    static Guild FoundGuild(Role role) => Guild.Create(role.Game, role.Id, $"Guild {++guildCount}", $"G{guildCount:00}", emblem, GuildJoinRules.Open, 1);

    Guild GuildOfOther(Role role, int rules)
    {
        var guild = Other(role).Guild ?? FoundGuild(Other(role));
        guild[GuildDefine.SILL] = rules;
        return guild;
    }

    /// <summary>Returns a simulated player without a guild.</summary>
    static long Applicant(Role role)
    {
        var id = BotPlayers.IdOf(30);
        role.Game.Role(id).Guild?.Leave(id);
        return id;
    }

    [Fact]
    public Task Member_cannot_join_another_guild() => AssertRefusedAtLimit(GuildErrors.AlreadyInGuild, (role, isMember) =>
    {
        if (isMember) FoundGuild(role);
        return new guild_join_c2s(GuildOfOther(role, GuildJoinRules.Open).Id);
    });

    [Fact]
    public Task Member_cannot_apply_to_another_guild() => AssertRefusedAtLimit(GuildErrors.AlreadyInGuild, (role, isMember) =>
    {
        if (isMember) FoundGuild(role);
        return new guild_apply_c2s(GuildOfOther(role, GuildJoinRules.ByApplication).Id);
    });

    [Fact]
    public Task Member_cannot_found_another_guild() => AssertRefusedAtLimit(GuildErrors.AlreadyInGuild, static (role, isMember) =>
    {
        if (isMember) FoundGuild(role);
        return new guild_create_c2s("Soup Society", emblem, "SUN", (byte)GuildJoinRules.Open, 1);
    });

    [Fact]
    public Task Guild_that_wants_applications_cannot_simply_be_joined() => AssertRefusedAtLimit(Refusal.Failed, (role, wantsApplications) =>
        new guild_join_c2s(GuildOfOther(role, wantsApplications ? GuildJoinRules.ByApplication : GuildJoinRules.Open).Id));

    [Fact]
    public Task Nobody_is_accepted_without_an_application() => AssertRefusedAtLimit(Refusal.Failed, static (role, isStranger) =>
    {
        var (guild, applicant) = (FoundGuild(role), Applicant(role));
        if (!isStranger) guild.Apply(applicant);
        return new guild_agree_apply_c2s(applicant);
    });

    [Fact]
    public Task Officer_cannot_promote_somebody_of_the_same_rank() => AssertRefusedAtLimit(GuildErrors.NoPermission, static (role, isPeer) =>
    {
        var (guild, other) = (FoundGuild(role), Applicant(role));
        guild.Enter(other, (byte)(isPeer ? 2 : 4));
        guild.Find(role.Id)!.Position = 2;
        return new guild_promotion_c2s(other);
    });

    [Fact]
    public Task Wish_needs_a_guild_of_its_level() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isEarly) =>
    {
        var row = role.Game.Table<guild_donate_proto>()._table.MaxBy(static row => row.level)!;
        FoundGuild(role)[GuildDefine.GUILD_LEVEL] = isEarly ? row.level - 1 : row.level;
        return new guild_donate_publish_c2s(row.Number);
    });
}
