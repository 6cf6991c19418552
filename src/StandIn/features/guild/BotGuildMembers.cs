namespace StandIn;

[SavedAs("GuildHours")]
public sealed class BotMemberProgress
{
    /// <summary>The last quarter of an hour for which the actions of simulated members were calculated, counted from 1970.</summary>
    [JsonPropertyName("Lived")] public int LastQuarter;
    /// <summary>The number of simulated players who have joined the guild or applied.</summary>
    [JsonPropertyName("Came")] public int NewcomerCount;
}

/// <summary>
/// Simulated players as guild members: they join, work, help each other, and fulfil each other's wishes. As leaders, they accept applicants and
/// promote active members. Their actions are only calculated when a player needs the result.
/// </summary>
public sealed class BotGuildMembers(Game game) : IFeature
{
    const int QuarterSeconds = 15 * 60, QuartersPerDay = 96, QuartersPerJob = 32;

    /// <summary>Runs after the guild's other features, whose data it needs.</summary>
    public int Order => 110;

    public void CatchUp(Role role)
    {
        if (role.Guild is { } home) Simulate(home);
        foreach (var guild in role.State<GuildApplications>().Guilds.ToArray()) Simulate(new Guild(game, guild));
    }

    void Simulate(Guild guild)
    {
        var (progress, now) = (guild.State<BotMemberProgress>(), game.Now / QuarterSeconds);
        if (progress.LastQuarter == 0) progress.LastQuarter = now;
        if (progress.LastQuarter >= now) return;
        guild.ReplaceInactiveLeader();
        Work(guild, now - progress.LastQuarter);
        // Simulates at most the last 24 hours. Older requests for help by simulated members would have expired by now.
        for (var quarter = Math.Max(progress.LastQuarter, now - QuartersPerDay) + 1; quarter <= now; quarter++) Simulate(guild, progress, quarter, now);
        progress.LastQuarter = now;
    }

    void Simulate(Guild guild, BotMemberProgress progress, int quarter, int now)
    {
        var dice = new Random(SeedFor(guild.Id, quarter));
        if (BotPlayers.Is(guild.Leader.Role)) SimulateLeader(guild);
        else SimulateJoining(guild, progress, quarter);
        GuildMember[] bots = [.. guild.Members.Where(static member => BotPlayers.Is(member.Role))];
        if (bots.Length == 0) return;
        var day = game.DayOf(quarter * QuarterSeconds);
        if (now - quarter < QuartersPerJob && dice.Next(6) == 0)
            guild.Ask(bots[dice.Next(bots.Length)].Role, (byte)dice.Next(1, 5), quarter, (quarter + QuartersPerJob) * QuarterSeconds);
        var helper = bots[dice.Next(bots.Length)];
        helper.AddScore(guild.Help(helper.Role) * GuildChecks.Setting(game, GUILD_COMMAND.ONCEHELP), day);
        if (dice.Next(QuartersPerDay / 4) == 0) Wish(guild, bots[dice.Next(bots.Length)].Role, dice);
        if (dice.Next(3) == 0) Give(guild, bots[dice.Next(bots.Length)], day);
    }

    /// <summary>Adds the results of simulated members' work to the guild. At most eight members count, which is enough for a guild to grow.</summary>
    static void Work(Guild guild, int quarters)
    {
        const int maxBots = 8, experienceOfDay = 36, materialsOfDay = 50;
        var bots = Math.Min(maxBots, guild.Members.Count(static member => BotPlayers.Is(member.Role)));
        var days = bots * quarters / (double)QuartersPerDay;
        guild.AddExperience((int)(experienceOfDay * days + 0.5));
        guild[GuildDefine.GUILD_MATERIALS] += (int)(materialsOfDay * days + 0.5);
    }

    /// <summary>Lets simulated players join or apply: three within the first hour of a guild, and then one every half day.</summary>
    void SimulateJoining(Guild guild, BotMemberProgress progress, int quarter)
    {
        const int first = 3, often = QuartersPerDay / 2, maxWaiting = 4;
        if (progress.NewcomerCount >= first && quarter % often != 0) return;
        var sill = guild[GuildDefine.SILL];
        if (sill == GuildJoinRules.Closed || guild.Members.Count >= guild.Level.maxpeople * 3 / 4 || guild.Applications.Count >= maxWaiting) return;
        TownGuilds.Open(game);
        var homes = game.GuildRegistry.GuildsByMember;
        var free = BotPlayers.All(game).FirstOrDefault(role => !homes.ContainsKey(role) && guild.Applications.All(waiting => waiting.Role != role));
        if (free == 0) return;
        progress.NewcomerCount++;
        if (sill == GuildJoinRules.Open) guild.Enter(free);
        else guild.Apply(free);
    }

    /// <summary>Acts for a simulated leader: accepts applicants, and promotes members who help a lot.</summary>
    static void SimulateLeader(Guild guild)
    {
        const int officer = 3, forOfficer = 300, deputy = 2, forDeputy = 1500;
        foreach (var waiting in guild.Applications.ToArray())
        {
            if (guild.IsFull) break;
            if (!guild.IsInAnyGuild(waiting.Role)) guild.Accept(waiting.Role);
            guild.Refuse(waiting.Role);
        }
        foreach (var member in guild.Members.Where(static member => !BotPlayers.Is(member.Role)).ToArray())
        {
            var earned = member.Score >= forDeputy ? deputy : member.Score >= forOfficer ? officer : member.Position;
            if (earned < member.Position) guild.Promote(member, (byte)earned);
        }
    }

    void Wish(Guild guild, long bot, Random dice)
    {
        guild_donate_protoItem[] rows = [.. game.Table<guild_donate_proto>()._table.Where(row => row.level <= guild[GuildDefine.GUILD_LEVEL])];
        if (rows.Length > 0 && guild.Wishes.All(wish => wish.Role != bot || guild.IsFulfilled(wish))) guild.Wish(bot, rows[dice.Next(rows.Length)].Number);
    }

    /// <summary>Lets a simulated player fulfil a wish. Real players' wishes come before those of simulated players.</summary>
    static void Give(Guild guild, GuildMember bot, int day)
    {
        var wish = guild.Wishes.Where(wish => wish.Role != bot.Role && !wish.Givers.Contains(bot.Role) && !guild.IsFulfilled(wish))
            .OrderBy(static wish => BotPlayers.Is(wish.Role)).FirstOrDefault();
        if (wish is null) return;
        guild.Give(wish, bot.Role);
        var marks = RewardLists.All(guild.RowOf(wish).rewards).Where(static reward => reward.protoid == ResourceTypeDefine.GUILD_SCORE);
        bot.AddScore(marks.Sum(static reward => reward.count), day);
    }

    /// <summary>Returns a pseudo-random number that is the same after every restart of the server.</summary>
    static int SeedFor(long guild, int quarter) => (int)(guild * 7919 + quarter) & int.MaxValue;
}
