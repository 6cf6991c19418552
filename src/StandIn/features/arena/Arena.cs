namespace StandIn;

[SavedAs("Duels")]
public sealed class ArenaProgress
{
    /// <summary>A row of mirror_grade_proto; 0 before the first visit.</summary>
    public int Grade;
    /// <summary>Victories in the current grade, and in total.</summary>
    public int Wins, Victories;
    public int Left;
    /// <summary>The number of rivals replaced today.</summary>
    public int Exchanged;
    /// <summary>The last day for which daily fights were added.</summary>
    public int Day;
    /// <summary>The IDs of the heroes in the last fight. They also defend when other players attack.</summary>
    public long[] Team = [];
    public List<Rival> Rivals = [];
    /// <summary>The real players in the current list, including those whom the role has replaced with other rivals.</summary>
    public SortedSet<long> Friends = [];
    /// <summary>The time when the list of rivals expires.</summary>
    public int Until;
    /// <summary>Whether the role has reached a new grade and its first list of rivals is due.</summary>
    public bool HasRisen;
}

/// <summary>A rival, with the team as it was when the list was made.</summary>
public sealed class Rival
{
    public byte Place;
    public long Role;
    public Combatant[] Team = [];
    public bool IsBeaten;
}

/// <summary>Weekly purchases in the honour shop.</summary>
public sealed class HonourGoods : PurchaseCounts;

/// <summary>The arena, with nine rivals at a time. Rivals are not notified of fights. Victories bring chests and higher grades.</summary>
public sealed class Arena(Game game) : IFeature, IBattleMode, IRanks
{
    const int Field = 1;
    /// <summary>A skill that makes both sides hit harder with each round.</summary>
    internal const int Growth = 5201;
    const int Victory = 15, Defeat = 5;
    /// <summary>How long the old list stays after a fight, in seconds, so that the player sees the result.</summary>
    const int LookBack = 60;
    const byte First = 1, AfterRise = 2, Same = 3;

    readonly ArenaRivals rivals = new(game);

    /// <summary>The teams of simulated players. Cached, since creating them is slow and they never change.</summary>
    readonly Dictionary<long, display_hero[]> people = [];

    public bool Leads(BattleType type) => type is BattleType.MIRROR or BattleType.TEST_MIRROR;

    public void Register(Routes on)
    {
        on.Msg<mirror_rival_list_c2s>((role, _) => List(role));
        on.Msg<mirror_refresh_rival_c2s>(Exchange);
        on.Msg<mirror_fight_c2s>(Challenge);
        on.Msg<mirror_test_fight_c2s>(Try);
        on.Msg<mirror_mall_buy_c2s>(Buy);
        on.Msg<mirror_query_rival_hero_info_c2s>((role, ask) => role.Send(new mirror_rival_hero_info_s2c(Page(Find(role, ask.index).Team, ask.heroid))));
        on.Msg<mirror_query_rank_hero_info_c2s>((role, ask) => role.Send(new mirror_rank_hero_info_s2c(ask.roleid, Page(Opponents(role, ask.roleid), ask.heroid))));
    }

    public void Greet(Role role)
    {
        var duels = Of(role);
        role.Send(new mirror_init_s2c((byte)duels.Left, (byte)duels.Exchanged, [.. role.Week<HonourGoods>().Counts.Select(static sold => new mirror_mall_bought(sold.Key, sold.Value))],
            (byte)duels.Grade, duels.Team));
    }

    /// <summary>Adds the fights of each new day, up to a limit. Mondays add none, but restock the shop.</summary>
    public void NewDay(Role role)
    {
        var duels = Of(role);
        var days = DaysSince(duels);
        (duels.Left, duels.Day, duels.Exchanged) = (LeftToday(role), game.Today, 0);
        role.Send(new mirror_update_refresh_times_s2c(0));
        if (days[true].Any()) role.Send(new mirror_mall_clear_bought_s2c());
        if (days[false].Any()) role.Send(new mirror_update_left_fight_times_s2c((byte)duels.Left));
    }

    /// <summary>The number of fights left, including those of a day for which NewDay has not run yet.</summary>
    internal int LeftToday(Role role)
    {
        var duels = Of(role);
        var (added, max) = (Common(MirrorDefine.COMMON_CROSS_ADD_TIMES_KEY), Common(MirrorDefine.COMMON_MAX_CHALLENGE_TIMES_KEY));
        return Math.Max(duels.Left, (int)Math.Min(max, duels.Left + (long)added * DaysSince(duels)[false].Count()));
    }

    /// <summary>The days since fights were last added. The key is true for Mondays.</summary>
    ILookup<bool, int> DaysSince(ArenaProgress duels) => Enumerable.Range(duels.Day + 1, Math.Max(0, game.Today - duels.Day)).ToLookup(IsMonday);

    /// <summary>Replaces a deleted player in all lists of rivals.</summary>
    public void Forget(Role role)
    {
        ArenaRivals.Board(game).Forget(role.Id);
        foreach (var other in game.Players.Where(id => id != role.Id).Select(game.Role))
        {
            var duels = Of(other);
            if (duels.Rivals.FindIndex(rival => rival.Role == role.Id) is >= 0 and var place) duels.Rivals[place] = rivals.CreateReplacement(other, duels, duels.Rivals[place].Place);
        }
    }

    // Before a fight

    void List(Role role)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        // The remaining time, in seconds, below which a list counts as expired. Clients request a new list as soon as the time is over, possibly
        // slightly early.
        const int tooShort = 3;
        var duels = Of(role);
        var isNew = duels.HasRisen || duels.Until - game.Now < tooShort;
        if (isNew) rivals.Renew(role, duels);
        else rivals.Join(role, duels);
        role.Send(new mirror_rival_list_s2c([.. duels.Rivals.Select(rivals.ToWire)], duels.HasRisen ? AfterRise : isNew ? First : Same, duels.Until - game.Now, (ushort)duels.Wins));
        duels.HasRisen = false;
    }

    void Exchange(Role role, mirror_refresh_rival_c2s ask)
    {
        var (duels, rival) = (Of(role), Find(role, ask.index));
        Refusal.If(rival.IsBeaten, Refusal.Failed);
        // Refuses to replace a rival if no fight is left, since the player would pay for nothing.
        Refusal.If(duels.Left == 0, Refusal.EnoughForToday);
        var price = game.Table<mirror_refresh_rival_proto>().FindById(duels.Exchanged + 1) ?? throw new Refusal(Refusal.EnoughForToday);
        role.Pay(ResourceTypeDefine.GOLD, price.cost);
        duels.Exchanged++;
        var other = rivals.CreateReplacement(role, duels, rival.Place);
        duels.Rivals[duels.Rivals.IndexOf(rival)] = other;
        role.Send(new mirror_update_refresh_times_s2c((byte)duels.Exchanged));
        role.Send(new mirror_rival_refresh_s2c(rivals.ToWire(other)));
    }

    void Challenge(Role role, mirror_fight_c2s ask)
    {
        var rival = Find(role, ask.index);
        Refusal.If(rival.IsBeaten, Refusal.Failed);
        Refusal.If(Of(role).Left == 0, Refusal.EnoughForToday);
        Offer(role, BattleType.MIRROR, rival.Role, rival.Team, rival.Place);
    }

    /// <summary>Starts a practice fight against one of the best players. It costs nothing and brings no rewards.</summary>
    void Try(Role role, mirror_test_fight_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        Refusal.If(ask.roleid == role.Id, Refusal.Failed);
        Offer(role, BattleType.TEST_MIRROR, ask.roleid, rivals.Defenders(role, ask.roleid), 0);
    }

    void Offer(Role role, BattleType type, long rival, Combatant[] team, int place)
    {
        Refusal.If(team.Length == 0, Refusal.NotThere);
        game.Get<Battles>().Offer(role, new Stage { Type = (int)type, Place = Field, Level = place, Rival = rival, Rivals = team, Skills = [Growth] });
    }

    // The fight

    public IEnumerable<Combatant> Team(Role role, Stage stage) => Combatant.Copies(role, role);

    public void Begin(Role role, Battle battle)
    {
        if (battle.Stage.Type != (int)BattleType.MIRROR) return;
        var duels = Of(role);
        Refusal.If(duels.Left == 0, Refusal.EnoughForToday);
        Refusal.If(Opponent(duels, battle.Stage) is null or { IsBeaten: true }, Refusal.Failed);
        duels.Left--;
        duels.Team = [.. battle.Team.Select(static hero => hero.Id)];
        role.Send(new mirror_update_left_fight_times_s2c((byte)duels.Left));
        role.Send(new mirror_update_battle_array_s2c(duels.Team));
        ArenaRivals.Board(game).Players.Add(role.Id);
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (battle.Stage.Type != (int)BattleType.MIRROR) return new BattleEnd(outcome.IsWon, [], Counts: false);
        var duels = Of(role);
        duels.Until = Math.Max(duels.Until, game.Now + LookBack);
        if (!outcome.IsWon)
        {
            ArenaRivals.Board(game).Hold(battle.Stage.Rival);
            return new BattleEnd(false, [Honour(Defeat)]);
        }
        if (Opponent(duels, battle.Stage) is { } rival) rival.IsBeaten = true;
        Rise(role, duels);
        role.Did(Deed.WonDuel);
        role.Won(HeroCellOpenType.FAVOR_TASK_HONOR, [.. battle.Team.Select(static hero => hero.Id)]);
        return new BattleEnd(true, [Honour(Victory)]);
    }

    /// <summary>Returns the rival of a fight, or null if the list has changed during the fight.</summary>
    static Rival? Opponent(ArenaProgress duels, Stage stage) => duels.Rivals.Find(rival => rival.Place == stage.Level && rival.Role == stage.Rival);

    /// <summary>Counts a victory. Certain victories bring a chest, and the last chest brings a new grade.</summary>
    void Rise(Role role, ArenaProgress duels)
    {
        duels.Victories++;
        role.HasReached(RankDefine.RankType.MIRROR);
        duels.Wins = Math.Min(duels.Wins + 1, ushort.MaxValue);
        var (grade, wins) = (duels.Grade, duels.Wins);
        var boxes = Grade(grade)!.rewardbox;
        if (boxes.Find(box => box.list[0] == wins) is not { } won) return;
        if (won == boxes[^1] && Grade(grade + 1) is { } next)
        {
            (duels.Grade, duels.Wins, duels.HasRisen) = (grade + 1, 0, true);
            duels.Left = Math.Min(duels.Left + next.addtimes, byte.MaxValue);
            role.Send(new mirror_update_left_fight_times_s2c((byte)duels.Left));
            role.Send(new mirror_update_grade_s2c((byte)duels.Grade));
        }
        var rewards = RewardLists.All(game.Table<mirror_box_proto>().FindById(won.list[1])!.rewards);
        role.Receive(Mail.NoRoom, rewards);
        role.Send(new mirror_box_rewards_s2c((byte)grade, (byte)wins, rewards));
    }

    // Ranking

    public bool Ranks(RankDefine.RankType type) => type == RankDefine.RankType.MIRROR;

    public int Score(Role role, RankDefine.RankType type) => role.State<ArenaProgress>().Victories;

    public display_hero[] Heroes(Role viewer, long role)
    {
        if (people.TryGetValue(role, out var known)) return known;
        display_hero[] heroes = [.. rivals.Defenders(viewer, role).Select(static hero => hero.Display())];
        if (BotPlayers.IsHere(game, role)) people[role] = heroes;
        return heroes;
    }

    // The shop

    void Buy(Role role, mirror_mall_buy_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        var row = game.Table<mirror_mall_proto>().FindById(ask.id) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(Of(role).Grade < row.need_grade, Refusal.TooEarly);
        var stock = role.Week<HonourGoods>();
        var isFirst = !stock.Counts.ContainsKey(ask.id);
        var bought = role.Buy(stock, ask.id, ask.count, row.limit_times, new rw(ResourceTypeDefine.HONOR, row.cost_num, 0), new rw(row.goodId, row.good_count, 0));
        var count = new mirror_mall_bought(ask.id, stock.Counts[ask.id]);
        role.Send(isFirst ? new mirror_mall_add_bought_s2c(count) : new mirror_mall_update_bought_s2c(count));
        role.Send(new mirror_mall_buy_success_s2c([bought]));
    }

    // Lookups

    ArenaProgress Of(Role role)
    {
        var duels = role.State<ArenaProgress>();
        if (duels.Grade == 0) (duels.Grade, duels.Left, duels.Day) = (1, Grade(1)!.addtimes, game.Today);
        return duels;
    }

    Rival Find(Role role, byte place)
    {
        role.Needs(FunctionOpenDefine.FUNC_MIRROR);
        return Of(role).Rivals.Find(rival => rival.Place == place) ?? throw new Refusal(Refusal.Failed);
    }

    /// <summary>Returns the team of another player: as offered for the current battle, or else as it defends in the arena.</summary>
    Combatant[] Opponents(Role role, long other) => role.State<Battles.Standing>().Offer is { } stage && stage.Rival == other ? stage.Rivals : rivals.Defenders(role, other);

    static hero_inspect_info Page(Combatant[] team, long hero) => (Array.Find(team, one => one.Id == hero) ?? throw new Refusal(Refusal.Failed)).ToPage();

    mirror_grade_protoItem? Grade(int grade) => game.Table<mirror_grade_proto>().FindById(grade);

    int Common(string key) => game.Table<mirror_common_proto>().Find(key)!.value;

    static bool IsMonday(int day) => (day + 3) % 7 == 0;

    static rw Honour(int count) => new(ResourceTypeDefine.HONOR, count, 0);
}
