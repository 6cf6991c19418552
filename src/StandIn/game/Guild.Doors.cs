namespace StandIn;

/// <summary>A feature that ends a member's duties when the member leaves the guild.</summary>
public interface IMembershipListener
{
    void Leave(Guild guild, long role);
}

/// <summary>The guilds to which the role has applied and that have not answered yet.</summary>
[SavedAs("Applied")]
public sealed class GuildApplications
{
    public List<long> Guilds = [];
}

// Applications, new members and leaving members.
public sealed partial class Guild
{
    internal const byte LeaderPosition = 1;
    const byte DeputyPosition = 2;

    public IReadOnlyList<GuildRecord.Application> Applications => Record.Applications;

    public bool IsFull => Members.Count >= Level.maxpeople;

    byte LowestPosition => (byte)game.Table<guild_pos_proto>().Last()!.Number;

    GuildRegistry Registry => game.GuildRegistry;

    /// <summary>The caller must charge the leader for the guild.</summary>
    public static Guild Create(Game game, long leader, string name, string code, long symbol, int sill, int language)
    {
        name = PlayerNames.Normalize(name);
        var registry = game.GuildRegistry;
        var guild = new Guild(game, ++registry.LastId);
        (guild.Record.Name, guild.Record.Code) = (name, code);
        (registry.Names[name.ToLowerInvariant()], registry.Codes[code.ToLowerInvariant()]) = (guild.Id, guild.Id);
        var numbers = guild.Record.Numbers;
        numbers[GuildDefine.GUILD_LEVEL] = 1;
        numbers[GuildDefine.SYMBOL] = symbol;
        numbers[GuildDefine.SILL] = sill;
        numbers[GuildDefine.GUILD_LANGUAGE] = language;
        numbers[GuildDefine.GUILD_PROSPERITY] = StartProsperity;
        guild.Enter(leader, LeaderPosition);
        return guild;
    }

    public bool IsInAnyGuild(long role) => Registry.GuildsByMember.ContainsKey(role);

    /// <summary>Adds a member, by default at the lowest position.</summary>
    public void Enter(long role, byte position = 0)
    {
        Refusal.If(Registry.GuildsByMember.ContainsKey(role), GuildErrors.AlreadyInGuild);
        Refusal.If(IsFull, GuildErrors.IsFull);
        var member = new GuildMember { Role = role, Position = position > 0 ? position : LowestPosition };
        Broadcast(new guild_add_member_s2c(Show(member)));
        Record.Members.Add(member);
        Registry.GuildsByMember[role] = id;
        SendMemberCount(except: role);
        AddLogEntry(GuildLogType.Joined, game.Role(role).Display().rolename);
        Reach(GuildAction.Members, Members.Count);
        if (BotPlayers.Is(role))
        {
            foreach (var other in Registry.Names.Values.ToArray()) new Guild(game, other).Drop(role);
            return;
        }
        var newcomer = game.Role(role);
        newcomer.Send(new guild_update_info_s2c(Attributes(member)));
        newcomer.Send(new guild_clear_applied_s2c());
        newcomer.Send(HuntCounts());
        foreach (var other in newcomer.State<GuildApplications>().Guilds) new Guild(game, other).Drop(role);
        newcomer.State<GuildApplications>().Guilds.Clear();
        SendApplications(newcomer);
    }

    public void Accept(long role)
    {
        Enter(role);
        if (!BotPlayers.Is(role)) game.Role(role).Send(new guild_join_success_s2c(id));
    }

    /// <summary>
    /// Removes a member. If the leader leaves, the member with the next highest position becomes the leader. Real players come before simulated
    /// players, who would otherwise lead a player's guild.
    /// </summary>
    public void Leave(long role)
    {
        var member = Find(role) ?? throw new Refusal(Refusal.Failed);
        foreach (var feature in game.Features.OfType<IMembershipListener>()) feature.Leave(this, role);
        Record.Members.Remove(member);
        Registry.GuildsByMember.Remove(role);
        RemoveJobsOf(role);
        if (!BotPlayers.Is(role))
        {
            game.Role(role).Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.GUILD_ID, 0), kvobject.Of(GuildDefine.NEEDHELP_COUNT, 0)]));
            game.Role(role).Send(new guild_myster_init_s2c());
        }
        if (Members.Count == 0)
        {
            Remove();
            return;
        }
        if (member.Position == LeaderPosition)
            SetPosition(Members.OrderBy(static each => BotPlayers.Is(each.Role)).ThenBy(static each => each.Position).ThenByDescending(static each => each.Score).First(), LeaderPosition);
        Broadcast(new guild_delete_memeber_s2c(role));
        SendMemberCount();
        AddLogEntry(GuildLogType.Left, game.Role(role).Display().rolename);
    }

    public void Disband()
    {
        foreach (var member in Members.OrderByDescending(static member => member.Position).ToArray()) Leave(member.Role);
    }

    public void SetPosition(GuildMember member, byte position)
    {
        member.Position = position;
        if (position == LeaderPosition) Record.LeaderSince = game.Now;
        Broadcast(new guild_update_member_s2c(Show(member)));
        if (BotPlayers.Is(member.Role)) return;
        var role = game.Role(member.Role);
        role.Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.POSITION, position)]));
        // Sends the number of applications, since the client of a new officer does not know it yet.
        SendApplications(role);
    }

    public void Promote(GuildMember member, byte position)
    {
        SetPosition(member, position);
        AddLogEntry(GuildLogType.Promoted, game.Role(member.Role).Display().rolename, $"{position}");
    }

    public void HandOver(GuildMember leader, GuildMember next)
    {
        SetPosition(leader, DeputyPosition);
        SetPosition(next, LeaderPosition);
    }

    /// <summary>
    /// Replaces the leader after an absence of a month. Chooses the member with the highest position among those active in the last week. If there is
    /// no such member, the leader stays. A simulated player who was made the leader is replaced after a day. This gives the previous leader time to
    /// leave the guild, which leaders cannot do.
    /// </summary>
    internal void ReplaceInactiveLeader()
    {
        const int absence = 30 * Season.Day, recent = Season.Week;
        var leader = Leader;
        if (BotPlayers.Is(leader.Role) ? TownGuilds.Has(this) || game.Now - Record.LeaderSince < Season.Day
            : game.Role(leader.Role).LastSeen is not (> 0 and var seen) || game.Now - seen < absence) return;
        var next = Members.Where(member => !BotPlayers.Is(member.Role) && game.Now - game.Role(member.Role).LastSeen < recent)
            .OrderBy(static member => member.Position).ThenByDescending(static member => member.Score).FirstOrDefault();
        if (next is null) return;
        HandOver(leader, next);
        foreach (var member in (GuildMember[])[leader, next])
            AddLogEntry(GuildLogType.Promoted, game.Role(member.Role).Display().rolename, $"{member.Position}");
    }

    public void Apply(long role)
    {
        Record.Applications.Add(new GuildRecord.Application(role, game.Now));
        SendApplications();
    }

    /// <summary>Removes an application after it was accepted or rejected, and notifies the officers.</summary>
    public void Drop(long role)
    {
        if (Record.Applications.RemoveAll(application => application.Role == role) == 0) return;
        foreach (var officer in PlayersWith(GuildLimit.GUILD_ADD)) officer.Send(new guild_be_applied_delete_s2c(role));
        SendApplications();
    }

    public void Refuse(long role)
    {
        Drop(role);
        if (BotPlayers.Is(role)) return;
        var applicant = game.Role(role);
        if (applicant.State<GuildApplications>().Guilds.Remove(id)) applicant.Send(new guild_delete_applied_s2c(id));
    }

    void SendApplications()
    {
        foreach (var officer in PlayersWith(GuildLimit.GUILD_ADD)) SendApplications(officer);
    }

    void SendApplications(Role member) => member.Send(new guild_update_be_applied_count_s2c(Applications.Count));

    void SendMemberCount(long except = 0)
    {
        var count = new guild_update_info_s2c([kvobject.Of(GuildDefine.MEMBER_COUNT, Members.Count)]);
        foreach (var player in Players.Where(player => player.Id != except)) player.Send(count);
    }

    void Remove()
    {
        foreach (var application in Applications.ToArray()) Refuse(application.Role);
        Registry.Names.Free(id);
        Registry.Codes.Free(id);
    }
}
