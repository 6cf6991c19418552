namespace StandIn;

/// <summary>The last quarter of an hour with actions of simulated members, and the number of simulated players who have come.</summary>
[SavedAs("GuildHours")]
public sealed class BotMemberProgress
{
    public int Lived, Came;
}

/// <summary>
/// Simulated players as guild members: they join, work, help each other, and fulfil each other's wishes. As leaders, they accept applicants and
/// promote active members. Their actions are only calculated when a player needs the result.
/// </summary>
public sealed class GuildLife(Game game) : IFeature
{
    const int Quarter = 15 * 60, QuartersOfDay = 96, QuartersOfJob = 32;

    /// <summary>Runs after the guild's other features, whose tables it needs.</summary>
    public int Order => 110;

    public void CatchUp(Role role)
    {
        if (role.Guild is { } home) Live(home);
        foreach (var guild in role.State<GuildApplications>().Guilds.ToArray()) Live(new Guild(game, guild));
    }

    void Live(Guild guild)
    {
        var (hours, now) = (guild.State<BotMemberProgress>(), game.Now / Quarter);
        if (hours.Lived == 0) hours.Lived = now;
        if (hours.Lived >= now) return;
        guild.FindLeader();
        Work(guild, now - hours.Lived);
        // Skips quarters of an hour that are more than a day ago, since their events are already over.
        for (var quarter = Math.Max(hours.Lived, now - QuartersOfDay) + 1; quarter <= now; quarter++) Live(guild, hours, quarter, now);
        hours.Lived = now;
    }

    void Live(Guild guild, BotMemberProgress hours, int quarter, int now)
    {
        var dice = new Random(HashCode(guild.Id, quarter));
        if (BotPlayers.Is(guild.Leader.Role)) Lead(guild);
        else Come(guild, hours, quarter);
        long[] people = [.. guild.Members.Select(static member => member.Role).Where(BotPlayers.Is)];
        if (people.Length == 0) return;
        if (now - quarter < QuartersOfJob && dice.Next(6) == 0)
            guild.Ask(people[dice.Next(people.Length)], (byte)dice.Next(1, 5), quarter, (quarter + QuartersOfJob) * Quarter);
        guild.Help(people[dice.Next(people.Length)]);
        if (dice.Next(QuartersOfDay / 4) == 0) Wish(guild, people[dice.Next(people.Length)], dice);
        if (dice.Next(3) == 0) Give(guild, people[dice.Next(people.Length)]);
    }

    /// <summary>Adds the results of simulated members' work to the guild. At most eight members count, which is enough for a guild to grow.</summary>
    static void Work(Guild guild, int quarters)
    {
        const int maxPeople = 8, experienceOfDay = 36, materialsOfDay = 50;
        var people = Math.Min(maxPeople, guild.Members.Count(static member => BotPlayers.Is(member.Role)));
        var days = people * quarters / (double)QuartersOfDay;
        guild.Grow((int)(experienceOfDay * days + 0.5));
        guild[GuildDefine.GUILD_MATERIALS] += (int)(materialsOfDay * days + 0.5);
    }

    /// <summary>Lets simulated players join or apply: three within the first hour of a guild, and then one every half day.</summary>
    void Come(Guild guild, BotMemberProgress hours, int quarter)
    {
        const int first = 3, often = QuartersOfDay / 2, maxWaiting = 4;
        if (hours.Came >= first && quarter % often != 0) return;
        var sill = guild[GuildDefine.SILL];
        if (sill == GuildJoinRules.Closed || guild.Members.Count >= guild.Level.maxpeople * 3 / 4 || guild.Applications.Count >= maxWaiting) return;
        TownGuilds.Open(game);
        var homes = game.Store.Get<GuildRegistry>(GuildRegistry.Name).Homes;
        var free = Enumerable.Range(0, BotPlayers.Count).Select(BotPlayers.IdOf)
            .FirstOrDefault(role => BotPlayers.IsHere(game, role) && !homes.ContainsKey(role) && guild.Applications.All(waiting => waiting.Role != role));
        if (free == 0) return;
        hours.Came++;
        if (sill == GuildJoinRules.Open) guild.Enter(free);
        else guild.Apply(free);
    }

    /// <summary>Accepts applicants, and promotes members who help a lot.</summary>
    static void Lead(Guild guild)
    {
        const int officer = 3, forOfficer = 300, deputy = 2, forDeputy = 1500;
        foreach (var waiting in guild.Applications.ToArray())
        {
            if (guild.IsFull) break;
            if (!guild.IsTaken(waiting.Role)) guild.Accept(waiting.Role);
            guild.Refuse(waiting.Role);
        }
        foreach (var member in guild.Members.Where(static member => !BotPlayers.Is(member.Role)).ToArray())
        {
            var earned = member.Score >= forDeputy ? deputy : member.Score >= forOfficer ? officer : member.Position;
            if (earned < member.Position) guild.Promote(member, (byte)earned);
        }
    }

    void Wish(Guild guild, long person, Random dice)
    {
        guild_donate_protoItem[] rows = [.. game.Table<guild_donate_proto>()._table.Where(row => row.level <= guild[GuildDefine.GUILD_LEVEL])];
        if (rows.Length > 0 && guild.Wishes.All(wish => wish.Role != person || guild.IsFulfilled(wish))) guild.Wish(person, int.Parse(rows[dice.Next(rows.Length)].id));
    }

    /// <summary>Chooses a wish to fulfil. Real players' wishes come before those of simulated players.</summary>
    static void Give(Guild guild, long person)
    {
        var wish = guild.Wishes.Where(wish => wish.Role != person && !wish.Givers.Contains(person) && !guild.IsFulfilled(wish)).OrderBy(static wish => BotPlayers.Is(wish.Role)).FirstOrDefault();
        if (wish is not null) guild.Give(wish, person);
    }

    /// <summary>Returns a pseudo-random number that is the same after every restart of the server.</summary>
    static int HashCode(long guild, int quarter) => (int)(guild * 7919 + quarter) & int.MaxValue;
}
