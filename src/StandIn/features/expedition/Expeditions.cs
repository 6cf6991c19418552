using static Shared.ExpeditionDefine;
using RankType = Shared.RankDefine.RankType;

namespace StandIn;

/// <summary>A role's expedition for today.</summary>
[SavedAs("Trek")]
public sealed class ExpeditionRun : IUnclaimedRewards
{
    /// <summary>The difficulty of the chosen route, which is also the route's number. 0 if the role has not set out today.</summary>
    public int Difficulty;
    /// <summary>The team's current site. 0 after the last one.</summary>
    public int Site;
    public List<Traveller> Team = [];
    /// <summary>Health that the enemies at the site have lost, as in <see cref="Stage.LostHealth"/>.</summary>
    [JsonPropertyName("Hurt")] public SortedDictionary<long, long> LostHealth = [];
    /// <summary>The remaining health of all enemies at the site together, in thousandths of their maximum.</summary>
    [JsonPropertyName("Left")] public int RemainingEnemyHealth = 1000;
    /// <summary>The Trail Marks (the expedition's currency) that this expedition has brought so far.</summary>
    public int Marks;

    /// <summary>The unclaimed rewards of the site that the team has reached: the final chest, or the Trail Marks at a campfire.</summary>
    public UnclaimedRewards Unclaimed(Role role) => role.Game.Table<expedition_site_proto>().FindById(Site) is { type: (int)SITE_TYPE.REWARD } fire
        ? new("MAIL_DUTIES", new rw(ResourceTypeDefine.EXPEDITION_SCORE, fire.rewards, 0)) : new("MAIL_LONG_WAY", Expeditions.ChestAt(role.Game, Site));
}

/// <summary>A copy of a hero. Changes to the original hero during the expedition do not affect it.</summary>
public sealed class Traveller
{
    public Combatant Hero = new();
    /// <summary>The kind and level of each of the hero's robots.</summary>
    public List<int[]> Robots = [];
}

[SavedAs("TrekRecord")]
public sealed class ExpeditionRecord
{
    [JsonPropertyName("Opened")] public int MaxDifficulty = 1;
    /// <summary>The number of Trail Marks earned on each route, for the leaderboards.</summary>
    public SortedDictionary<int, int> Marks = [];
}

[SavedAs("TrekVote")]
public sealed class ExpeditionVote
{
    public int Hero;
}

/// <summary>The daily expedition: copies of heroes go from site to site. They and the monsters keep their injuries until midnight.</summary>
public sealed class Expeditions(Game game) : IFeature, IBattleMode, ILeaderboardSource
{
    const int BattlegroundId = 15;

    LuckyVote Vote => game.Get<LuckyVote>();

    public void Register(Routes on)
    {
        on.Msg<expedition_apply_c2s>(SetOut);
        on.Msg<expedition_query_hero_c2s>((role, ask) => role.Send(new expedition_hero_info_s2c(HeroPageOf(Find(role, ask.heroid)))));
        on.Msg<expedition_prepare_battle_c2s>((role, ask) =>
        {
            var site = Stop(role, ask.site, SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.BOSS_BATTLE);
            Refusal.If(!role.Today<ExpeditionRun>().Team.Exists(IsAlive), Refusal.TooEarly);
            game.Get<Battles>().Offer(role, StageOf(role, site));
        });
        on.Msg<expedition_reward_site_recv_c2s>(CollectMarks);
        on.Msg<expedition_reward_site_relive_c2s>(Cure);
        on.Msg<expedition_final_site_recv_c2s>(OpenChest);
    }

    public void OnLogin(Role role)
    {
        var run = role.Today<ExpeditionRun>();
        role.Send(new expedition_init_s2c(Vote.Lucky(), (byte)role.State<ExpeditionRecord>().MaxDifficulty, (byte)run.Difficulty, SitesOf(run), [.. run.Team.Select(ToWire)],
            run.Site, TrailShop.Bought(role), role.Today<ExpeditionVote>().Hero));
    }

    public void NewDay(Role role)
    {
        // The first call of Today on a new day sends the unclaimed rewards of the previous expedition by mail. This must happen before the client
        // receives its mail.
        if (role.Today<ExpeditionRun>().Difficulty == 0) role.Send(new expedition_day_changed_s2c());
    }

    internal void SetOut(Role role, expedition_apply_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_EXPEDITION);
        var (run, route) = (role.Today<ExpeditionRun>(), game.Table<expedition_difficulty_proto>().GetOrRefuse(ask.difficulty));
        Refusal.If(run.Difficulty != 0, Refusal.DailyLimitReached);
        Refusal.If(ask.difficulty > role.State<ExpeditionRecord>().MaxDifficulty, Refusal.TooEarly);
        Hero[] heroes = [.. ask.heroids.Select(role.Hero)];
        Refusal.If(heroes.Length == 0 || heroes.Length > route.limit || heroes.DistinctBy(static hero => hero.Proto).Count() < heroes.Length, Refusal.Failed);
        (run.Difficulty, run.Site) = (ask.difficulty, ExpeditionRows.IdOf(ask.difficulty, game.Weekday, 1));
        run.Team = [.. heroes.Select(hero => Copy(role, hero))];
        role.Send(new expedition_update_cur_site_s2c(run.Site));
        role.Send(new expedition_apply_success_s2c(ask.difficulty, SitesOf(run), [.. run.Team.Select(ToWire)]));
    }

    /// <summary>
    /// Returns the table row of the team's current site. Refuses the request if the team is at another site, or if the site has none of the given
    /// types.
    /// </summary>
    expedition_site_protoItem Stop(Role role, int site, params SITE_TYPE[] types)
    {
        var run = role.Today<ExpeditionRun>();
        Refusal.If(run.Difficulty == 0 || run.Site == 0 || run.Site != site, Refusal.TooEarly);
        var row = game.Table<expedition_site_proto>().FindById(site)!;
        Refusal.If(!types.Contains((SITE_TYPE)row.type), Refusal.Failed);
        return row;
    }

    void MoveOn(Role role)
    {
        var run = role.Today<ExpeditionRun>();
        run.Site = run.Site % 100 < ExpeditionRows.SiteCount ? run.Site + 1 : 0;
        (run.RemainingEnemyHealth, run.LostHealth) = (Units.PerMille, []);
        role.Send(new expedition_update_cur_site_s2c(run.Site));
        if (ChestAt(game, run.Site).Length > 0) OpenRouteAfter(role, run.Difficulty);
    }

    /// <summary>The rewards in the chest at the end of a route. Empty if the site is not the end of a route.</summary>
    internal static rw[] ChestAt(Game game, int site) =>
        game.Table<expedition_site_proto>().FindById(site) is { type: (int)SITE_TYPE.FIANLE_SITE } end ? RewardLists.All(end.final_rewards) : [];

    /// <summary>Unlocks the next route if the finished one was the hardest route unlocked so far.</summary>
    internal static void OpenRouteAfter(Role role, int route)
    {
        var record = role.State<ExpeditionRecord>();
        if (route == record.MaxDifficulty && role.Game.Table<expedition_difficulty_proto>().FindById(route + 1) is not null)
            role.Send(new expedition_update_max_difficulty_s2c((byte)++record.MaxDifficulty));
    }

    void CollectMarks(Role role, expedition_reward_site_recv_c2s ask)
    {
        var marks = new rw(ResourceTypeDefine.EXPEDITION_SCORE, Stop(role, ask.site, SITE_TYPE.REWARD).rewards, 0);
        role.Give(marks);
        role.Today<ExpeditionRun>().Marks += marks.count;
        MoveOn(role);
        role.Send(new expedition_reward_site_recv_success_s2c(ask.site, [marks]));
    }

    void Cure(Role role, expedition_reward_site_relive_c2s ask)
    {
        Stop(role, ask.site, SITE_TYPE.REWARD);
        var hero = Find(role, ask.heroid);
        Refusal.If(hero.Hero.LostHealth == 0 && hero.Hero.Wounds.Count == 0, Refusal.Failed);
        (hero.Hero.LostHealth, hero.Hero.Wounds) = (0, []);
        role.Send(new expedition_update_heros_s2c([ToWire(hero)]));
        MoveOn(role);
        role.Send(new expedition_reward_site_relive_s2c(ask.site, ask.heroid));
    }

    void OpenChest(Role role, expedition_final_site_recv_c2s ask)
    {
        var site = Stop(role, ask.site, SITE_TYPE.FIANLE_SITE);
        var prizes = RewardLists.All(site.final_rewards);
        role.Receive(Mail.NoRoom, prizes);
        MoveOn(role);
        role.Report(PlayerAction.FinishedExpedition);
        role.Send(new expedition_final_site_recv_s2c(ask.site, prizes));
    }

    public bool Handles(BattleType type) => type == BattleType.EXPEDITION;

    public IEnumerable<Combatant> Team(Role role, Stage stage) => role.Today<ExpeditionRun>().Team.Where(IsAlive).Select(static traveller => traveller.Hero);

    Stage StageOf(Role role, expedition_site_protoItem site)
    {
        var (id, run) = (role.Today<ExpeditionRun>().Site, role.Today<ExpeditionRun>());
        return new Stage { Type = (int)BattleType.EXPEDITION, InstanceId = BattlegroundId, Outpost = site.outpostId,
            Level = id, Waves = Stage.WavesOf(game, BattleType.EXPEDITION, id), LostHealth = new(run.LostHealth) };
    }

    /// <summary>Refuses a fight that was offered for another site, for example on the day before.</summary>
    public void Begin(Role role, Battle battle) => Refusal.If(role.Today<ExpeditionRun>().Site != battle.Stage.Level, Refusal.IsOver);

    /// <summary>Ends a fight. If midnight has passed during the last fight of a route, a victory still brings the final chest.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        var (run, foes) = (role.Today<ExpeditionRun>(), EnemiesAt(battle.Stage, outcome));
        var fallen = foes.Where(foe => outcome.IsWon || foe.Left == 0).ToArray();
        var marks = fallen.Where(static foe => !foe.HadFallen).Sum(foe => MarksOf(foe.Row));
        if (outcome.IsWon) role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, battle.TeamIds());
        if (run.Difficulty == 0 || run.Site != battle.Stage.Level)
            return new BattleEnd(outcome.IsWon, [.. AddMarks(role, battle.Stage.Level, marks), .. outcome.IsWon ? ChestAfter(role, battle.Stage.Level) : []]);
        run.Marks += marks;
        role.Send(new expedition_update_heros_s2c([.. battle.Team.Select(hero => ToWire(ApplyInjuries(Find(role, hero.Id), outcome)))]));
        run.LostHealth = new(foes.ToDictionary(static foe => foe.Id, static foe => foe.Row.hpmax - foe.Left));
        run.RemainingEnemyHealth = outcome.IsWon ? 0 : (int)Math.Max(1, Units.PerMille * foes.Sum(static foe => foe.Left) / foes.Sum(static foe => (long)foe.Row.hpmax));
        role.Send(new expedition_update_site_data_s2c(new expedition_site((ushort)run.Site, (ushort)run.RemainingEnemyHealth)));
        if (outcome.IsWon)
        {
            MoveOn(role);
            return new BattleEnd(true, AddMarks(role, battle.Stage.Level, marks));
        }
        // If some heroes can still fight, the player can try again, so the expedition is not lost yet. The rewards for fallen enemies are given
        // immediately.
        if (run.Team.Exists(IsAlive)) return new BattleEnd(false, AddMarks(role, battle.Stage.Level, marks));
        role.Send(new expedition_lose_s2c(run.Marks, [.. foes.GroupBy(static foe => foe.Wave).First(static wave => wave.Any(static foe => foe.Left > 0))
            .Select(foe => new expedition_monster(foe.Row.Number, (int)foe.Left, foe.Left == 0 ? MarksOf(foe.Row) : 0))]));
        return new BattleEnd(false, AddMarks(role, battle.Stage.Level, marks));
    }

    rw[] ChestAfter(Role role, int site)
    {
        var chest = ChestAt(game, site + 1);
        if (chest.Length > 0) OpenRouteAfter(role, ExpeditionRows.RouteOf(site));
        return chest;
    }

    /// <summary>An enemy at the current site.</summary>
    /// <param name="HadFallen">Whether the enemy fell in an earlier fight.</param>
    readonly record struct Enemy(long Id, int Wave, creature_protoItem Row, long Left, bool HadFallen);

    /// <summary>All enemies at the site, including those who fell in earlier fights.</summary>
    Enemy[] EnemiesAt(Stage stage, BattleOutcome outcome) =>
    [
        .. stage.Waves.SelectMany((wave, number) => wave.Select((kind, index) =>
        {
            var (id, row) = (Stage.IdOf(number, index), game.Table<creature_proto>().FindById(kind)!);
            var before = stage.LostHealth.GetValueOrDefault(id);
            return new Enemy(id, number, row, Math.Clamp(row.hpmax - before - outcome.Damage.GetValueOrDefault(id), 0, row.hpmax), before >= row.hpmax);
        })),
    ];

    int MarksOf(creature_protoItem monster) => game.Table<drop_proto>()._table.Find(drop => monster.drops.Contains(drop.dropId))?.item_nums ?? 0;

    /// <summary>Adds Trail Marks to the route's total for the leaderboards, and returns them as a reward.</summary>
    static rw[] AddMarks(Role role, int site, int count)
    {
        if (count == 0) return [];
        var marks = role.State<ExpeditionRecord>().Marks;
        var route = ExpeditionRows.RouteOf(site);
        marks[route] = marks.GetValueOrDefault(route) + count;
        role.UpdateLeaderboard(RankType.RANK_TYPE_EXPEDITION_EASY + route - 1);
        return [new rw(ResourceTypeDefine.EXPEDITION_SCORE, count, 0)];
    }

    public bool HasScoresFor(RankType type) => type >= RankType.RANK_TYPE_EXPEDITION_EASY;

    public int Score(Role role, RankType type) => role.State<ExpeditionRecord>().Marks.GetValueOrDefault(type - RankType.RANK_TYPE_EXPEDITION_EASY + 1);

    static Traveller ApplyInjuries(Traveller traveller, BattleOutcome outcome)
    {
        var hero = traveller.Hero;
        hero.LostHealth = Math.Clamp(hero.Attributes[ATTR_HPMAX] - outcome.Left[hero.Id], 0, hero.Attributes[ATTR_HPMAX]);
        foreach (var wound in Array.Find(outcome.Team, member => member.Id == hero.Id).Wounds ?? [])
            hero.Wounds[wound] = (byte)Math.Min(WoundRows.Levels, hero.Wounds.GetValueOrDefault(wound) + 1);
        return traveller;
    }

    static bool IsAlive(Traveller traveller) => traveller.Hero.Health() > 0;

    static Traveller Find(Role role, long hero) =>
        role.Today<ExpeditionRun>().Team.Find(traveller => traveller.Hero.Id == hero) ?? throw new Refusal(Refusal.Failed);

    /// <summary>Returns a copy of a hero, with full health. Copies of this week's lucky heroes are stronger than the originals.</summary>
    Traveller Copy(Role role, Hero hero)
    {
        var copy = Combatant.CopyOf(role, hero);
        // Removes the references to equipment. These are slot numbers in the player's bag, whose content may change.
        (copy.Attributes[ATTR_SELF_EQUIP_SLOT_1], copy.Attributes[ATTR_SELF_EQUIP_SLOT_2]) = (0, 0);
        if (Vote.Lucky().Contains(hero.Proto))
        {
            copy.Mood = (byte)ExploreDefine.HERO_MOOD_STATU.LUCK;
            var improve = game.Table<expedition_lucky_proto>().FindById(role.HeroRow(hero.Proto).star)?.improve ?? 0;
            copy.Strengthen(Units.PerMille + improve, Units.PerMille);
        }
        return new Traveller { Hero = copy, Robots = [.. hero.RobotSlots.Where(static slot => slot > 0).Select(role.ItemAt).Select(static robot => new[] { robot.Proto, robot.Level })] };
    }

    expedition_site[] SitesOf(ExpeditionRun run) => run.Difficulty == 0 ? [] :
    [
        .. game.Table<expedition_site_proto>()._table.Where(row => row.difficulty == run.Difficulty && row.datenum == game.Weekday).OrderBy(static row => row.index)
            .Select(row => new expedition_site((ushort)row.Number, (ushort)(row.Number == run.Site ? run.RemainingEnemyHealth : Units.PerMille))),
    ];

    /// <summary>Describes a hero for the client. Includes attributes that are 0, since clients do not accept new attributes later.</summary>
    static expedition_hero ToWire(Traveller traveller) => new(traveller.Hero.Display(), Numbers(traveller));

    static kvobject[] Numbers(Traveller traveller) =>
    [
        .. traveller.Hero.Attributes.Select(number => kvobject.Of((uint)number.Key, number.Key switch
        {
            ATTR_HP => traveller.Hero.Health(),
            ATTR_STATE => IsAlive(traveller) ? 1 : 0,
            _ => number.Value,
        })),
        HeroAttributes.ToWire(traveller.Hero.Wounds),
    ];

    static hero_inspect_info HeroPageOf(Traveller traveller)
    {
        kvobject[][] robots = [.. traveller.Robots.Select(static robot => new[] { kvobject.Of(ATTR_PROTOID, robot[0]), kvobject.Of(ATTR_LEVEL, robot[1]) })];
        return new(traveller.Hero.Id, Numbers(traveller), traveller.Hero.SkillsToWire(), robots.ElementAtOrDefault(0) ?? [], robots.ElementAtOrDefault(1) ?? []);
    }
}
