/*
 * Lets roles found, list, search, join and apply to guilds, and supplies the guild chat and the
 * guild data sent at login. Guild objects are created from their IDs when needed, and All builds
 * them from the game's registry. Listing shares a GuildSearch per role: a query stores the filters
 * and starts over, and each drop-down request sends the next page. An application is recorded with
 * both the role and the guild, and leaves through Guild.Refuse.
 */
namespace StandIn;

/// <summary>
/// Founding, finding and joining guilds. Each guild has a chat channel, and its members can receive mail that is sent to the whole guild.
/// </summary>
public sealed class Guilds(Game game) : IFeature, IChatGroup
{
    /// <summary>
    /// Either of these two values switches the language filter off in MatchesLanguage.
    /// </summary>
    const byte NoFilter = 255, EveryLanguage = 0;
    const int PageSize = 20;

    public void Register(Routes on)
    {
        on.Msg<guild_create_c2s>(CreateGuild);
        on.Msg<guild_check_name_c2s>((role, ask) => role.Send(new guild_check_name_s2c(ask.name, ErrorCodeOf(() => GuildChecks.CheckName(game, ask.name, role.Guild)))));
        on.Msg<guild_check_code_c2s>((role, ask) => role.Send(new guild_check_code_s2c(ask.code, ErrorCodeOf(() => GuildChecks.CheckCode(game, ask.code, role.Guild)))));
        on.Msg<guild_query_list_c2s>((role, ask) =>
        {
            var search = role.State<GuildSearch>();
            // The filters are stored because the drop-down request that asks for the next page
            // doesn't carry them.
            search.Language = ask.language;
            search.HidesClosed = ask.filter_closed != 0;
            search.ShownCount = 0;
            role.Send(new guild_list_s2c(NextPage(search)));
        });
        on.Msg<guild_drop_down_list_c2s>((role, _) => role.Send(new guild_list_append_s2c(NextPage(role.State<GuildSearch>()))));
        on.Msg<guild_search_c2s>((role, ask) =>
        {
            // Marks the list as used up. A search sends its only page at once, so a drop-down
            // request that follows skips everything and gets an empty page instead of guilds from
            // the earlier list.
            role.State<GuildSearch>().ShownCount = int.MaxValue;
            role.Send(new guild_search_list_s2c([.. All()
                .Where(guild => MatchesLanguage(guild, ask.language) && (ContainsText(guild.Name, ask.name_or_code) || ContainsText(guild.Code, ask.name_or_code)))
                .Take(PageSize).Select(static guild => guild.Summary())]));
        });
        on.Msg<guild_join_c2s>(Join);
        on.Msg<guild_apply_c2s>(Apply);
        on.Msg<guild_cancel_apply_c2s>((role, ask) =>
        {
            // The role's own list shows whether there is an application to cancel. Without this
            // check, a Guild would be built from whatever ID the client sent.
            Refusal.If(!role.State<GuildApplications>().Guilds.Contains(ask.guildid), Refusal.Failed);
            new Guild(game, ask.guildid).Refuse(role.Id);
            role.Send(new guild_cancel_apply_success_s2c(ask.guildid));
        });
        on.Msg<guild_query_applied_c2s>((role, _) => role.Send(new guild_applied_list_s2c([.. role.State<GuildApplications>().Guilds.Select(guild => new Guild(game, guild).Summary())])));
    }

    public ChatChannelType Channel => ChatChannelType.GUILD;

    /// <summary>
    /// A role without a guild gets an empty list here, an empty name from NameOf and false from
    /// MayWrite, so callers need no check of their own.
    /// </summary>
    public IReadOnlyCollection<long> Members(Role role) => role.Guild is { } guild ? [.. guild.Members.Select(static member => member.Role)] : [];
    public string NameOf(Role role) => role.Guild?.Name ?? "";
    public bool MayWrite(Role role) => role.Guild is { } guild && guild.May(guild.Find(role.Id)!, GuildLimit.GUILD_MAIL);

    public void OnLogin(Role role)
    {
        var guild = role.Guild;
        var (member, waiting) = (guild?.Find(role.Id), role.State<GuildApplications>().Guilds.ToArray());
        // A role whose guild doesn't list it as a member gets the same empty data as a role
        // without a guild. Pending applications are sent in both cases.
        role.Send(guild is null || member is null
            ? new guild_init_s2c { guildname = "", guildcode = "", notice = "", applied_guildids = waiting }
            : new guild_init_s2c(guild.Id, guild.Name, guild.Code, (byte)guild[GuildDefine.SILL], member.Position, guild.Notice, guild[GuildDefine.SYMBOL], (byte)guild[GuildDefine.GUILD_LEVEL],
                (int)guild[GuildDefine.GUILD_EXP], (byte)guild.Members.Count, (int)guild[GuildDefine.GUILD_ACHIEVE], (byte)guild[GuildDefine.GUILD_LANGUAGE], waiting, member.Score,
                guild.JobsFor(role.Id).Count(), guild.Applications.Count, (int)guild[GuildDefine.GUILD_INSPIRE], (int)guild[GuildDefine.GUILD_PROSPERITY], (int)guild[GuildDefine.GUILD_MATERIALS]));
    }

    public void RemoveRole(Role role)
    {
        // Loops over a copy, since changing a collection while it is being enumerated would throw.
        foreach (var guild in role.State<GuildApplications>().Guilds.ToArray()) new Guild(game, guild).Refuse(role.Id);
        role.Guild?.Leave(role.Id);
    }

    /// <summary>
    /// Payment comes after all checks, so a refused name, code or setting costs nothing, and before
    /// Create, so a failed payment leaves no guild behind.
    /// </summary>
    void CreateGuild(Role role, guild_create_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GUILD);
        Refusal.If(role.Guild is not null, GuildErrors.AlreadyInGuild);
        var (name, code) = (ask.guildname.Trim(), ask.code);
        GuildChecks.CheckName(game, name);
        GuildChecks.CheckCode(game, code);
        GuildChecks.CheckSettings(game, ask.symbol, ask.sill, ask.language, null);
        role.Pay(ResourceTypeDefine.GOLD, GuildChecks.Setting(game, GUILD_COMMAND.GOLD_NUM));
        Guild.Create(game, role.Id, name, code, ask.symbol, ask.sill, ask.language);
        role.Send(new guild_create_success_s2c(name));
    }

    void Join(Role role, guild_join_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GUILD);
        var guild = Find(ask.guildid);
        // Joining at once works only for open guilds. Those that accept members by application go
        // through Apply.
        Refusal.If(guild[GuildDefine.SILL] != GuildJoinRules.Open, Refusal.Failed);
        guild.Enter(role.Id);
        role.Send(new guild_join_success_s2c(guild.Id));
    }

    void Apply(Role role, guild_apply_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GUILD);
        var (guild, waiting) = (Find(ask.guildid), role.State<GuildApplications>().Guilds);
        Refusal.If(role.Guild is not null, GuildErrors.AlreadyInGuild);
        Refusal.If(guild[GuildDefine.SILL] != GuildJoinRules.ByApplication || waiting.Contains(guild.Id), Refusal.Failed);
        // With a setting of 5, a role with five pending applications can't send a sixth.
        Refusal.If(waiting.Count >= GuildChecks.Setting(game, GUILD_COMMAND.MAXAPPLYNUM), GuildErrors.TooManyApplications);
        // The role's list is what the cancel handler and RemoveRole use to find the guilds to
        // withdraw from, so it has to be filled along with the guild's own list below.
        waiting.Add(guild.Id);
        role.Send(new guild_add_applied_s2c(guild.Id));
        guild.Apply(role.Id);
        role.Send(new guild_send_apply_success_s2c(guild.Id));
    }

    /// <summary>
    /// Looks through the registered guilds instead of creating a Guild from the ID, so that an
    /// unknown ID is refused with GuildNotFound.
    /// </summary>
    Guild Find(long id) => All().FirstOrDefault(guild => guild.Id == id) ?? throw new Refusal(GuildErrors.GuildNotFound);

    gbase_info[] NextPage(GuildSearch search)
    {
        // False sorts before true, so the order is: joinable with room, joinable but full, closed
        // with room, closed and full. Higher levels come first within each group. The ID breaks
        // ties, which keeps the order the same from page to page, as Skip requires.
        gbase_info[] page = [.. All().Where(guild => MatchesLanguage(guild, search.Language) && !(search.HidesClosed && guild[GuildDefine.SILL] == GuildJoinRules.Closed))
            .OrderBy(static guild => (guild[GuildDefine.SILL] == GuildJoinRules.Closed, guild.IsFull)).ThenByDescending(static guild => guild[GuildDefine.GUILD_LEVEL]).ThenBy(static guild => guild.Id)
            .Skip(search.ShownCount).Take(PageSize).Select(static guild => guild.Summary())];
        // Counts the guilds really sent: 45 guilds give 20, 40 and 45, and empty pages after that.
        // The int.MaxValue set by a search is left as it is.
        if (search.ShownCount < int.MaxValue) search.ShownCount += page.Length;
        return page;
    }

    IEnumerable<Guild> All()
    {
        // Has to run before the registry is read, so that guilds it adds there are part of the
        // result. ToArray then gives callers a fixed list, even if the registry changes while they
        // go through it.
        TownGuilds.Open(game);
        return game.GuildRegistry.Names.Values.Select(id => new Guild(game, id)).ToArray();
    }

    static bool MatchesLanguage(Guild guild, byte language) => language is NoFilter or EveryLanguage || guild[GuildDefine.GUILD_LANGUAGE] == language;

    /// <summary>
    /// An empty or blank search text is contained in every name, so it matches all guilds.
    /// </summary>
    static bool ContainsText(string text, string part) => text.Contains(part.Trim(), StringComparison.OrdinalIgnoreCase);

    /// <summary>Runs a check that throws a refusal if it fails. Returns the refusal's error code, or 0 if the check passes.</summary>
    static int ErrorCodeOf(Action check)
    {
        // Only refusals become error codes. Other exceptions pass through to the caller.
        try
        {
            check();
            return 0;
        }
        catch (Refusal refusal)
        {
            return refusal.Number;
        }
    }
}

/// <summary>The filters of a role's guild list, and the number of guilds already shown.</summary>
public sealed class GuildSearch
{
    public byte Language;
    public bool HidesClosed;
    /// <summary>
    /// Saved as "Shown". The field can be renamed, but changing the attribute would lose the values
    /// already saved.
    /// </summary>
    [JsonPropertyName("Shown")] public int ShownCount;
}
