/*
 * Runs the event for each player, from the announcement to the rewards left over at the end. Begin
 * fills the PassRecord with the first tasks and chapters, and CatchUp starts a new day or
 * announces a coming run. Change takes in stamps: Advance turns them into levels and, after the
 * last level, into gold, and Change then opens chapters and tells the client. Both claim handlers
 * go through ClaimLevel, which notes the level in the list of its track so that it pays only once.
 */
namespace StandIn;

public sealed class PassRecord
{
    /// <summary>
    /// Starts at 1 and only rises, through Advance, up to LastLevel.
    /// </summary>
    public int Level = 1;
    /// <summary>The stamps collected since the current level was reached.</summary>
    [JsonPropertyName("Score")] public int Stamps;
    /// <summary>
    /// Set by DeliverPass. It also opens the second reward of levels reached before the purchase.
    /// </summary>
    public bool HasPass;
    /// <summary>The levels whose free reward the player has claimed.</summary>
    [JsonPropertyName("Normal")] public List<int> ClaimedFreeLevels = [];
    /// <summary>The levels whose reward for owners of the pass was claimed.</summary>
    [JsonPropertyName("Advanced")] public List<int> ClaimedPassLevels = [];
    /// <summary>The day of the current tasks.</summary>
    [JsonPropertyName("Day")] public int TaskDay;
    [JsonPropertyName("Since")] public int TaskCreationTime;
    /// <summary>
    /// The order matters, since clients name a task by its position. ChangeTask therefore replaces
    /// a task in place, and DeliverPass appends.
    /// </summary>
    public List<TaskRecord> Tasks = [];
    /// <summary>The tasks of each unlocked chapter.</summary>
    [JsonPropertyName("Story")] public SortedDictionary<int, List<TaskRecord>> ChapterTasks = [];
    /// <summary>The chapters whose comic the player has seen.</summary>
    [JsonPropertyName("Seen")] public List<int> SeenComics = [];
}

/// <summary>
/// An event in which players collect stamps to light a row of lamps. Each lamp has one reward for all players, and another one for players who have
/// bought the event's pass.
/// </summary>
public sealed partial class LampPass(Game game) : IFeature, ISeasonalEvent, IResourceOwner
{
    const int FreeTrack = 0, PassTrack = 1;

    /// <summary>Remembers which run of the event was last announced to the player.</summary>
    public sealed class PassNotice
    {
        public int Number;
    }

    public Season Season => EventCalendar.Pass;
    public int MinLevel => 16;

    /// <summary>
    /// Does not check here whether the player takes part. Change, Count, OnLogin and CatchUp test
    /// HasJoined before they call it.
    /// </summary>
    internal static PassRecord Of(Role role) => role.During<PassRecord>(EventCalendar.Pass);

    PassRecord CurrentRecordOf(Role role) => SeasonalEvents.Data<PassRecord>(role, this);

    public void Register(Routes on)
    {
        on.Msg<linkage_recv_normal_level_c2s>(ClaimNormalReward);
        on.Msg<linkage_recv_advanced_level_c2s>(ClaimAdvancedReward);
        on.Msg<linkage_recv_day_quest_rewards_c2s>(ClaimTask);
        on.Msg<linkage_refresh_day_quest_c2s>(ChangeTask);
        on.Msg<linkage_recv_step_quest_rewards_c2s>(ClaimStory);
        on.Msg<linkage_check_step_comic_c2s>(MarkComicSeen);
    }

    public void OnLogin(Role role)
    {
        var now = Season.At(game);
        if (!SeasonalEvents.HasJoined(role, this))
        {
            // Players below the minimum level are told that the event is closed, even while it is
            // announced.
            var isAnnounced = now.State == Season.Announced && role[RoleKey.Level] >= MinLevel;
            role.Send(new linkage_init_s2c((byte)(isAnnounced ? ActivityOpenTag.PRE : ActivityOpenTag.CLOSE), isAnnounced ? now.Left : 0, 1, 0, 0, [], [], [], []));
            return;
        }
        var record = Of(role);
        role.Send(new linkage_init_s2c((byte)ActivityOpenTag.OPEN, now.Left, record.Level, record.Stamps, (byte)(record.HasPass ? 1 : 0), [.. record.ClaimedFreeLevels],
            [.. record.ClaimedPassLevels], TasksOf(role, record), StoryOf(role, record)));
    }

    public void CatchUp(Role role)
    {
        if (SeasonalEvents.HasJoined(role, this))
        {
            if (Game.IsOver(Of(role).TaskDay, game.Today)) BeginDay(role, Of(role));
            return;
        }
        var now = Season.At(game);
        if (now.State != Season.Announced || role[RoleKey.Level] < MinLevel) return;
        var notice = role.State<PassNotice>();
        // The stored number limits the announcement to one per run of the event, however often
        // this is called.
        if (notice.Number == now.Number) return;
        notice.Number = now.Number;
        role.Send(new linkage_pre_s2c((byte)ActivityOpenTag.PRE, now.Left));
    }

    public void Begin(Role role)
    {
        var record = Of(role);
        (record.TaskDay, record.Tasks) = (game.Today, NewTasks(role, [], Constant(LinkageCommonData.DayTaskNum)));
        // Must come before the message, which sends the whole story. That is why the returned
        // chapters are not used.
        OpenChapters(role, record);
        role.Send(new linkage_act_start_s2c((byte)ActivityOpenTag.OPEN, Season.At(game).Left, TasksOf(role, record), StoryOf(role, record)));
    }

    /// <summary>Returns the unclaimed rewards, including those of levels that the player would reach by claiming all completed tasks.</summary>
    public UnclaimedRewards Unclaimed(Role role)
    {
        var record = Of(role);
        // Advance changes the record that it gets, so it works on a copy here. It needs only the
        // level and the stamps; the claimed levels are read from the real record below.
        var end = new PassRecord { Level = record.Level, Stamps = record.Stamps };
        var gold = Advance(end, Unclaimed(role, record));
        var prizes =
            from row in Levels
            let level = row.Number
            where level <= end.Level
            from track in (int[])[FreeTrack, PassTrack]
            where !(track == FreeTrack ? record.ClaimedFreeLevels : record.ClaimedPassLevels).Contains(level) && (track == FreeTrack || record.HasPass)
            select PrizeOf(row, track);
        // OfType drops the nulls that PrizeOf returns for levels without a reward on a track.
        return new("MAIL_PASS", [.. prizes.OfType<rw>(), new rw(ResourceTypeDefine.GOLD, gold, 0)]);
    }

    public void End(Role role) => role.Send(new linkage_act_end_s2c((byte)ActivityOpenTag.CLOSE, 0, 1, 0, 0, [], [], [], []));

    List<linkage_level_protoItem> Levels => game.Table<linkage_level_proto>()._table;

    /// <summary>
    /// Relies on a table that is not empty and is sorted by level.
    /// </summary>
    int LastLevel => Levels[^1].Number;

    /// <summary>
    /// A missing row counts as 0, so a missing number of tasks means no tasks.
    /// </summary>
    int Constant(string row) => game.Table<linkage_common_proto>().Find(row)?.value ?? 0;

    /// <summary>
    /// Returns null if the track has no entry or the entry has fewer than two numbers. A list of 7
    /// and 20 gives 20 of resource 7.
    /// </summary>
    static rw? PrizeOf(linkage_level_protoItem row, int track) =>
        row.rewards.ElementAtOrDefault(track) is { list: [var thing, var count, ..] } ? new rw(thing, count, 0) : null;

    void ClaimNormalReward(Role role, linkage_recv_normal_level_c2s ask)
    {
        var record = CurrentRecordOf(role);
        var prize = ClaimLevel(role, record, ask.level, FreeTrack, record.ClaimedFreeLevels);
        role.Send(new linkage_add_recved_normal_level_s2c(ask.level));
        role.Send(new linkage_recv_normal_level_success_s2c(ask.level, [prize]));
    }

    void ClaimAdvancedReward(Role role, linkage_recv_advanced_level_c2s ask)
    {
        var record = CurrentRecordOf(role);
        Refusal.If(!record.HasPass, Refusal.TooEarly);
        var prize = ClaimLevel(role, record, ask.level, PassTrack, record.ClaimedPassLevels);
        role.Send(new linkage_add_recved_advanced_levels_s2c([ask.level]));
        role.Send(new linkage_recv_advanced_level_success_s2c(ask.level, [prize]));
    }

    rw ClaimLevel(Role role, PassRecord record, int level, int track, List<int> taken)
    {
        // The current level can be claimed too: at level 3, levels 1 to 3 are open.
        Refusal.If(level > record.Level || taken.Contains(level), Refusal.TooEarly);
        var prize = game.Table<linkage_level_proto>().FindById(level) is { } row ? PrizeOf(row, track) : null;
        if (prize is null) throw new Refusal(Refusal.Failed);
        // Comes after all checks, so that a refused claim does not use up the level.
        taken.Add(level);
        role.Receive(Mail.NoRoom, prize);
        return prize;
    }

    public bool Owns(int resource) => resource == ResourceTypeDefine.LINKAGE_SCORE;

    /// <summary>
    /// Excludes stamps already spent on levels, since Advance subtracts those.
    /// </summary>
    public long Count(Role role, int resource) => SeasonalEvents.HasJoined(role, this) ? Of(role).Stamps : 0;

    public void Change(Role role, int resource, int by)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return;
        var record = Of(role);
        var before = record.Level;
        var gold = Advance(record, by);
        if (record.Level > before)
        {
            role.Send(new linkage_levelup_s2c(record.Level));
            // Chapters open before the report below, so their tasks already exist when the new
            // levels are reported.
            foreach (var chapter in OpenChapters(role, record)) role.Send(new linkage_add_step_quest_s2c(ToWire(role, record, chapter)));
            role.Report(PlayerAction.ReachedPassLevel, record.Level - before);
        }
        role.Send(new linkage_update_score_s2c(record.Stamps));
        if (gold > 0) role.Give(ResourceTypeDefine.GOLD, gold);
    }

    /// <summary>Adds stamps and raises the level.</summary>
    /// <returns>The gold that the player gets for stamps beyond the last level.</returns>
    int Advance(PassRecord record, int by)
    {
        // An overflow throws before the record changes. A negative number lowers the stamps, but
        // never the level.
        record.Stamps = checked(record.Stamps + by);
        // The exp of a row is the price of leaving that level, and one call can pass several
        // levels. If levels 1 and 2 cost 10 and 15, 27 stamps at a fresh level 1 lead to level 3
        // with 2 left.
        while (record.Level < LastLevel && game.Table<linkage_level_proto>().FindById(record.Level) is { } row && record.Stamps >= row.exp)
        {
            record.Stamps -= row.exp;
            record.Level++;
        }
        // Without a positive price, stamps stay in the record and give no gold, which also avoids
        // a division by zero.
        if (record.Level < LastLevel || Constant(LinkageCommonData.MAXLEVEEXP) is not (> 0 and var price)) return 0;
        // At a price of 100, 250 stamps pay twice, and 50 remain for the next time.
        var times = record.Stamps / price;
        record.Stamps %= price;
        return times * Constant(LinkageCommonData.MAXLEVELGOLD);
    }
}
