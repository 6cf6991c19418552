namespace StandIn;

public sealed class HuntRecord
{
    /// <summary>
    /// The highest level of hunt that the guild has unlocked by winning. 0 before its first victory, when it can only start the first level.
    /// </summary>
    [JsonPropertyName("Highest")] public int HighestLevel;
    [JsonPropertyName("Day")] public int LastHuntDay;
    /// <summary>The number of hunts started on <see cref="LastHuntDay"/>.</summary>
    [JsonPropertyName("OfDay")] public int HuntsThatDay;
    [JsonPropertyName("Week")] public int LastHuntWeek;
    /// <summary>The number of hunts started in <see cref="LastHuntWeek"/>.</summary>
    [JsonPropertyName("OfWeek")] public int HuntsThatWeek;
    [JsonPropertyName("Last")] public Hunt? LastHunt;
}

public sealed class Hunt
{
    public int Level, Start, Score;
    /// <summary>The part of the score that simulated members have earned.</summary>
    [JsonPropertyName("OfPeople")] public int BotScore;
    public bool IsWon, IsSettled;
    public SortedDictionary<long, Hunter> Hunters = [];
}

public sealed class Hunter
{
    public int Score, Fights;
    [JsonPropertyName("Boxes")] public List<int> OpenedBoxes = [];
}

public sealed partial class Guild
{
    const int HuntLength = 2 * Season.Hour;
    /// <summary>The chat message that announces a hunt, a row of broadcast_proto.</summary>
    const int HuntMessage = 92;

    HuntRecord Hunts
    {
        get
        {
            var hunts = State<HuntRecord>();
            if (Game.IsOver(hunts.LastHuntDay, game.Today)) (hunts.LastHuntDay, hunts.HuntsThatDay) = (game.Today, 0);
            if (Game.IsOver(hunts.LastHuntWeek, game.Week)) (hunts.LastHuntWeek, hunts.HuntsThatWeek) = (game.Week, 0);
            return hunts;
        }
    }

    public Hunt? Hunt => Hunts.LastHunt is { } hunt && game.Now < hunt.Start + HuntLength ? hunt : null;

    public guild_myster_init_s2c HuntCounts() => new(Hunts.HuntsThatWeek, 0, Hunts.HuntsThatDay, Hunts.HighestLevel);

    public guild_mystery_level_protoItem HuntLevelRow(int level) => game.Table<guild_mystery_level_proto>().GetOrRefuse(level);

    int HuntSetting(string row) => game.Table<guild_mystery_com_proto>().Find(row)!.value;

    public void StartHunt(int level, display_role by)
    {
        var (hunts, row) = (Hunts, HuntLevelRow(level));
        Refusal.If(Hunt is not null, LandErrors.HuntInProgress);
        Refusal.If(hunts.HuntsThatDay >= HuntSetting(GuildMysterDefine.COMMON_TOADY_OPEN_TIMES_KEY)
            || hunts.HuntsThatWeek >= HuntSetting(GuildMysterDefine.COMMON_WEAK_OPEN_TIMES_KEY), Refusal.DailyLimitReached);
        Refusal.If(row.preId != 0 && (hunts.HighestLevel == 0 || HuntLevelRow(hunts.HighestLevel).index < row.index), Refusal.TooEarly);
        hunts.HuntsThatDay++;
        hunts.HuntsThatWeek++;
        hunts.LastHunt = new Hunt { Level = level, Start = game.Now };
        AddLogEntry(GuildLogType.StartedHunt, by.rolename);
        this[GuildDefine.HUNT_END] = game.Now + HuntLength;
        Broadcast(new system_broadcast_s2c(HuntMessage, [], by));
        Broadcast(new guild_myster_update_guild_weak_open_times_s2c(hunts.HuntsThatWeek));
        Broadcast(new guild_myster_update_today_open_times_s2c(hunts.HuntsThatDay));
    }

    public guild_myster_enter_s2c Enter(Hunt hunt, long role)
    {
        var own = hunt.Hunters.GetValueOrDefault(role) ?? new Hunter();
        return new(hunt.Start + HuntLength - game.Now, hunt.Score, own.Score, own.Fights, 0, hunt.Level, 0, (ushort)hunt.Hunters.Count, [.. own.OpenedBoxes]);
    }

    /// <summary>Enough points win the hunt and unlock the next level.</summary>
    public void AddScore(Hunt hunt, int points)
    {
        if (points <= 0) return;
        hunt.Score += points;
        Broadcast(new guild_myster_update_guild_score_s2c(hunt.Score));
        if (hunt.IsWon || hunt.Score < HuntLevelRow(hunt.Level).score_limit) return;
        hunt.IsWon = true;
        Report(GuildAction.Hunts);
        var next = game.Table<guild_mystery_level_proto>()._table.FirstOrDefault(row => row.preId == hunt.Level);
        var opened = next is null ? hunt.Level : next.Number;
        if (Hunts.HighestLevel != 0 && HuntLevelRow(Hunts.HighestLevel).index >= HuntLevelRow(opened).index) return;
        Hunts.HighestLevel = opened;
        Broadcast(new guild_myster_update_max_level_s2c(opened));
    }

    void UpdateHunt()
    {
        if (Members.Any(static member => BotPlayers.Is(member.Role))) HuntWithBots();
        if (Hunts.LastHunt is { IsSettled: false } last && Hunt is null) EndHunt(last);
    }

    /// <summary>
    /// Adds the points of simulated members. In the course of a hunt, they earn half of the points that are needed to win. If the leader is
    /// simulated, also starts hunts.
    /// </summary>
    void HuntWithBots()
    {
        const int morning = 10 * Season.Hour, between = 3;
        if (Hunts.LastHunt is { IsSettled: false } hunt)
        {
            var done = (int)(HuntLevelRow(hunt.Level).score_limit / 2 * (long)Math.Min(HuntLength, game.Now - hunt.Start) / HuntLength);
            AddScore(hunt, done - hunt.BotScore);
            hunt.BotScore = done;
        }
        else if (BotPlayers.Is(Leader.Role) && game.LocalTime % Season.Day > morning && game.Today % between == 0 && Hunts is { HuntsThatDay: 0, HuntsThatWeek: < 2 })
        {
            StartHunt(Math.Max(1, Hunts.HighestLevel), game.Role(Leader.Role).Display());
        }
    }

    void EndHunt(Hunt hunt)
    {
        hunt.IsSettled = true;
        foreach (var role in hunt.Hunters.Keys) SendChests(hunt, role);
        Broadcast(new guild_myster_close_s2c());
    }

    /// <summary>Sends a leaving member's unopened chests by mail, since the guild may no longer exist when the hunt ends.</summary>
    public void SendChests(long hunter)
    {
        if (Hunts.LastHunt is { IsSettled: false } hunt && hunt.Hunters.ContainsKey(hunter)) SendChests(hunt, hunter);
    }

    void SendChests(Hunt hunt, long role)
    {
        var opened = hunt.Hunters[role].OpenedBoxes;
        guild_mystery_box_protoItem[] reached = [.. game.Table<guild_mystery_box_proto>()._table.Where(row =>
            row.own_levelId == hunt.Level && row.progress <= hunt.Score && !opened.Contains(row.Number))];
        if (reached.Length == 0 || !game.Registry.Roles.ContainsValue(role)) return;
        opened.AddRange(reached.Select(static row => row.Number));
        game.Role(role).MailRewards(new("MAIL_HUNT", RewardLists.All(reached.SelectMany(static row => row.rewards))));
    }
}
