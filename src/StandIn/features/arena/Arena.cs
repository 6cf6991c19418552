namespace StandIn;

[SavedAs("Duels")]
public sealed class ArenaProgress
{
    /// <summary>The role's grade in the arena, a row of mirror_grade_proto. 0 before the first visit.</summary>
    public int Grade;
    [JsonPropertyName("Wins")] public int GradeWins;
    [JsonPropertyName("Victories")] public int TotalWins;
    [JsonPropertyName("Left")] public int FightsLeft;
    [JsonPropertyName("Exchanged")] public int RivalsReplacedToday;
    /// <summary>The last day for which daily fights were added.</summary>
    public int Day;
    /// <summary>The IDs of the heroes in the last fight. They also defend when other players attack.</summary>
    public long[] Team = [];
    public List<Rival> Rivals = [];
    /// <summary>
    /// The role IDs of all real players who have been in the current list of rivals, including rivals whom the player has since replaced.
    /// </summary>
    [JsonPropertyName("Friends")] public SortedSet<long> ListedPlayers = [];
    [JsonPropertyName("Until")] public int RivalsExpiryTime;
    /// <summary>Whether the role has just reached a new grade, and therefore needs a new list of rivals.</summary>
    [JsonPropertyName("HasRisen")] public bool HasNewGrade;
}

/// <summary>A rival in the arena, with the team as it was when the list of rivals was created.</summary>
public sealed class Rival
{
    [JsonPropertyName("Place")] public byte Position;
    public long Role;
    public Combatant[] Team = [];
    public bool IsBeaten;
}

public sealed class HonourGoods : PurchaseCounts;

/// <summary>The arena, with nine rivals at a time. Rivals are not notified of fights. Victories bring chests and higher grades.</summary>
public sealed class Arena(Game game) : IFeature, IBattleMode, ILeaderboardSource
{
    const int BattlegroundId = 1;
    /// <summary>The ID of the skill that makes both sides hit harder with each round.</summary>
    internal const int DamageGrowthSkill = 5201;
    const int VictoryHonour = 15, DefeatHonour = 5;
    /// <summary>After a fight, the list of rivals stays valid for at least this time, so that the player can see the result.</summary>
    const int MinListSeconds = 60;
    const byte First = 1, NewGradeList = 2, UnchangedList = 3;

    readonly ArenaRivals rivals = new(game);

    /// <summary>The teams of simulated players. Cached, since creating them is slow and they never change.</summary>
    readonly Dictionary<long, display_hero[]> botTeams = [];

    public bool Handles(BattleType type) => type is BattleType.MIRROR or BattleType.TEST_MIRROR;

    public void Register(Routes on)
    {
        on.Msg<mirror_rival_list_c2s>((role, _) => List(role));
        on.Msg<mirror_refresh_rival_c2s>(ReplaceRival);
        on.Msg<mirror_fight_c2s>(Challenge);
        on.Msg<mirror_test_fight_c2s>(StartPractice);
        on.Msg<mirror_mall_buy_c2s>(Buy);
        on.Msg<mirror_query_rival_hero_info_c2s>((role, ask) => role.Send(new mirror_rival_hero_info_s2c(HeroPageOf(Find(role, ask.index).Team, ask.heroid))));
        on.Msg<mirror_query_rank_hero_info_c2s>((role, ask) => role.Send(new mirror_rank_hero_info_s2c(ask.roleid, HeroPageOf(OpposingTeamOf(role, ask.roleid), ask.heroid))));
    }

    public void OnLogin(Role role)
    {
        var progress = Of(role);
        role.Send(new mirror_init_s2c((byte)progress.FightsLeft, (byte)progress.RivalsReplacedToday,
            [.. role.Week<HonourGoods>().Counts.Select(static sold => new mirror_mall_bought(sold.Key, sold.Value))],
            (byte)progress.Grade, progress.Team));
    }

    /// <summary>Adds the fights that the player gets for each new day, up to a limit. Mondays bring none, but restock the shop.</summary>
    public void NewDay(Role role)
    {
        var progress = Of(role);
        var days = DaysSince(progress);
        progress.FightsLeft = FightsLeftToday(role);
        progress.Day = game.Today;
        progress.RivalsReplacedToday = 0;
        role.Send(new mirror_update_refresh_times_s2c(0));
        if (days[true].Any()) role.Send(new mirror_mall_clear_bought_s2c());
        if (days[false].Any()) role.Send(new mirror_update_left_fight_times_s2c((byte)progress.FightsLeft));
    }

    /// <summary>Includes the fights that the player gets for each new day, even if NewDay has not added them yet.</summary>
    internal int FightsLeftToday(Role role)
    {
        var progress = Of(role);
        var (added, max) = (Setting(MirrorDefine.COMMON_CROSS_ADD_TIMES_KEY), Setting(MirrorDefine.COMMON_MAX_CHALLENGE_TIMES_KEY));
        return Math.Max(progress.FightsLeft, (int)Math.Min(max, progress.FightsLeft + (long)added * DaysSince(progress)[false].Count()));
    }

    /// <summary>
    /// Returns the days since the player last received the daily fights, in two groups: Mondays, which bring no fights, and all other days.
    /// </summary>
    ILookup<bool, int> DaysSince(ArenaProgress progress) => Enumerable.Range(progress.Day + 1, Math.Max(0, game.Today - progress.Day)).ToLookup(IsMonday);

    /// <summary>Replaces a deleted player in all lists of rivals.</summary>
    public void RemoveRole(Role role)
    {
        ArenaRivals.Board(game).Forget(role.Id);
        foreach (var other in game.Players.Where(id => id != role.Id).Select(game.Role))
        {
            var progress = Of(other);
            if (progress.Rivals.FindIndex(rival => rival.Role == role.Id) is >= 0 and var index)
                progress.Rivals[index] = rivals.CreateReplacement(other, progress, progress.Rivals[index].Position);
        }
    }

    void List(Role role)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        // If the list of rivals expires within this time, in seconds, it already counts as expired. Clients request a new list as soon as the old one
        // expires, and their clocks may be slightly ahead.
        const int tooShort = 3;
        var progress = Of(role);
        var isNew = progress.HasNewGrade || progress.RivalsExpiryTime - game.Now < tooShort;
        if (isNew) rivals.CreateList(role, progress);
        else rivals.Join(role, progress);
        role.Send(new mirror_rival_list_s2c([.. progress.Rivals.Select(rivals.ToWire)],
            progress.HasNewGrade ? NewGradeList : isNew ? First : UnchangedList, progress.RivalsExpiryTime - game.Now, (ushort)progress.GradeWins));
        progress.HasNewGrade = false;
    }

    void ReplaceRival(Role role, mirror_refresh_rival_c2s ask)
    {
        var (progress, rival) = (Of(role), Find(role, ask.index));
        Refusal.If(rival.IsBeaten, Refusal.Failed);
        // Refuses to replace a rival if the player has no fights left today. Otherwise, the player would pay for a new rival without being able to
        // fight.
        Refusal.If(progress.FightsLeft == 0, Refusal.DailyLimitReached);
        var price = game.Table<mirror_refresh_rival_proto>().FindById(progress.RivalsReplacedToday + 1) ?? throw new Refusal(Refusal.DailyLimitReached);
        role.Pay(ResourceTypeDefine.GOLD, price.cost);
        progress.RivalsReplacedToday++;
        var other = rivals.CreateReplacement(role, progress, rival.Position);
        progress.Rivals[progress.Rivals.IndexOf(rival)] = other;
        role.Send(new mirror_update_refresh_times_s2c((byte)progress.RivalsReplacedToday));
        role.Send(new mirror_rival_refresh_s2c(rivals.ToWire(other)));
    }

    void Challenge(Role role, mirror_fight_c2s ask)
    {
        var rival = Find(role, ask.index);
        Refusal.If(rival.IsBeaten, Refusal.Failed);
        Refusal.If(Of(role).FightsLeft == 0, Refusal.DailyLimitReached);
        Offer(role, BattleType.MIRROR, rival.Role, rival.Team, rival.Position);
    }

    /// <summary>The opponent is one of the best players. The fight costs nothing and brings no rewards.</summary>
    void StartPractice(Role role, mirror_test_fight_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        Refusal.If(ask.roleid == role.Id, Refusal.Failed);
        Offer(role, BattleType.TEST_MIRROR, ask.roleid, rivals.DefendersOf(role, ask.roleid), 0);
    }

    void Offer(Role role, BattleType type, long rival, Combatant[] team, int position)
    {
        Refusal.If(team.Length == 0, Refusal.NotFound);
        game.Get<Battles>().Offer(role, new Stage { Type = (int)type, InstanceId = BattlegroundId, Level = position, Rival = rival, Rivals = team, Skills = [DamageGrowthSkill] });
    }

    public IEnumerable<Combatant> Team(Role role, Stage stage) => Combatant.CopiesOf(role, role);

    public void Begin(Role role, Battle battle)
    {
        if (battle.Stage.Type != (int)BattleType.MIRROR) return;
        var progress = Of(role);
        Refusal.If(progress.FightsLeft == 0, Refusal.DailyLimitReached);
        Refusal.If(FindRival(progress, battle.Stage) is null or { IsBeaten: true }, Refusal.Failed);
        progress.FightsLeft--;
        progress.Team = battle.TeamIds();
        role.Send(new mirror_update_left_fight_times_s2c((byte)progress.FightsLeft));
        role.Send(new mirror_update_battle_array_s2c(progress.Team));
        ArenaRivals.Board(game).Players.Add(role.Id);
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (battle.Stage.Type != (int)BattleType.MIRROR) return new BattleEnd(outcome.IsWon, [], Counts: false);
        var progress = Of(role);
        progress.RivalsExpiryTime = Math.Max(progress.RivalsExpiryTime, game.Now + MinListSeconds);
        if (!outcome.IsWon)
        {
            ArenaRivals.Board(game).Hold(battle.Stage.Rival);
            return new BattleEnd(false, [HonourReward(DefeatHonour)]);
        }
        if (FindRival(progress, battle.Stage) is { } rival) rival.IsBeaten = true;
        CountVictory(role, progress);
        role.Report(PlayerAction.WonDuel);
        role.Won(HeroCellOpenType.FAVOR_TASK_HONOR, battle.TeamIds());
        return new BattleEnd(true, [HonourReward(VictoryHonour)]);
    }

    /// <summary>Returns the rival of a fight, or null if the list has changed during the fight.</summary>
    static Rival? FindRival(ArenaProgress progress, Stage stage) => progress.Rivals.Find(rival => rival.Position == stage.Level && rival.Role == stage.Rival);

    /// <summary>
    /// After certain numbers of victories in a grade, the player gets a chest. With the last chest of a grade, the player also reaches the next
    /// grade. In the highest grade, the next victory begins a new round of the same chests.
    /// </summary>
    void CountVictory(Role role, ArenaProgress progress)
    {
        progress.TotalWins++;
        role.UpdateLeaderboard(RankDefine.RankType.MIRROR);
        var boxes = GradeRow(progress.Grade)!.rewardbox;
        progress.GradeWins = progress.GradeWins % boxes[^1].list[0] + 1;
        var (grade, wins) = (progress.Grade, progress.GradeWins);
        if (boxes.Find(box => box.list[0] == wins) is not { } won) return;
        if (won == boxes[^1] && GradeRow(grade + 1) is { } next)
        {
            progress.Grade = grade + 1;
            progress.GradeWins = 0;
            progress.HasNewGrade = true;
            progress.FightsLeft = Math.Min(progress.FightsLeft + next.addtimes, byte.MaxValue);
            role.Send(new mirror_update_left_fight_times_s2c((byte)progress.FightsLeft));
            role.Send(new mirror_update_grade_s2c((byte)progress.Grade));
        }
        var rewards = RewardLists.All(game.Table<mirror_box_proto>().FindById(won.list[1])!.rewards);
        role.Receive(Mail.NoRoom, rewards);
        role.Send(new mirror_box_rewards_s2c((byte)grade, (byte)wins, rewards));
    }

    public bool HasScoresFor(RankDefine.RankType type) => type == RankDefine.RankType.MIRROR;

    public int Score(Role role, RankDefine.RankType type) => role.State<ArenaProgress>().TotalWins;

    public display_hero[] Heroes(Role viewer, long role)
    {
        if (botTeams.TryGetValue(role, out var known)) return known;
        display_hero[] heroes = [.. rivals.DefendersOf(viewer, role).Select(static hero => hero.Display())];
        if (BotPlayers.ExistsIn(game, role)) botTeams[role] = heroes;
        return heroes;
    }

    void Buy(Role role, mirror_mall_buy_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        var row = game.Table<mirror_mall_proto>().GetOrRefuse(ask.id);
        Refusal.If(Of(role).Grade < row.need_grade, Refusal.TooEarly);
        var stock = role.Week<HonourGoods>();
        var bought = role.Buy(stock, ask.id, ask.count, row.limit_times, new rw(ResourceTypeDefine.HONOR, row.cost_num, 0), new rw(row.goodId, row.good_count, 0));
        var count = new mirror_mall_bought(ask.id, stock.Counts[ask.id]);
        role.Send(stock.Counts[ask.id] == ask.count ? new mirror_mall_add_bought_s2c(count) : new mirror_mall_update_bought_s2c(count));
        role.Send(new mirror_mall_buy_success_s2c([bought]));
    }

    ArenaProgress Of(Role role)
    {
        var progress = role.State<ArenaProgress>();
        if (progress.Grade == 0)
        {
            progress.Grade = 1;
            progress.FightsLeft = GradeRow(1)!.addtimes;
            progress.Day = game.Today;
        }
        return progress;
    }

    Rival Find(Role role, byte position)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        return Of(role).Rivals.Find(rival => rival.Position == position) ?? throw new Refusal(Refusal.Failed);
    }

    /// <summary>
    /// Returns another player's team. If the role has just been offered a battle against this player, returns the team for that battle. Otherwise,
    /// returns the team that defends the player in the arena.
    /// </summary>
    Combatant[] OpposingTeamOf(Role role, long other) =>
        role.State<Battles.RoleBattles>().OfferedStage is { } stage && stage.Rival == other ? stage.Rivals : rivals.DefendersOf(role, other);

    static hero_inspect_info HeroPageOf(Combatant[] team, long hero) =>
        (Array.Find(team, one => one.Id == hero) ?? throw new Refusal(Refusal.Failed)).ToInspectInfo();

    mirror_grade_protoItem? GradeRow(int grade) => game.Table<mirror_grade_proto>().FindById(grade);

    int Setting(string key) => game.Table<mirror_common_proto>().Find(key)!.value;

    static bool IsMonday(int day) => (day + 3) % 7 == 0;

    static rw HonourReward(int count) => new(ResourceTypeDefine.HONOR, count, 0);
}
