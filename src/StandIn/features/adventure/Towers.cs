namespace StandIn;

public sealed class TowerRecord
{
    /// <summary>By tower.</summary>
    [JsonPropertyName("Passed")] public SortedDictionary<int, int> LastPassedFloors = [];
    /// <summary>The floors for which the player has claimed the reward for the first victory.</summary>
    [JsonPropertyName("Prizes")] public List<int> ClaimedFloors = [];
    /// <summary>The IDs of the heroes in the last team, by tower.</summary>
    [JsonPropertyName("Teams")] public SortedDictionary<int, long[]> LastTeams = [];
    [JsonPropertyName("Helpers")] public List<LoanHero> LoanHeroes = [];
    /// <summary>For each tower, whether it was open or closed when the client was last notified.</summary>
    [JsonPropertyName("Known")] public SortedDictionary<int, byte> SentStates = [];
}

/// <summary>A hero on loan to the player, identified by the floor where the player met the hero.</summary>
public sealed class LoanHero
{
    public int Floor;
    /// <summary>The loan hero's row in dummy_hero_proto.</summary>
    public int Hero;
    public int Fights;
    /// <summary>The number of items that the hero gives the player as thanks.</summary>
    [JsonPropertyName("Gift")] public byte GiftCount;
    public bool IsSeen;
    /// <summary>Row IDs of quest_proto.</summary>
    [JsonPropertyName("Hopes")] public int[] GoalIds = [];
    /// <summary>The goals that were reached in the best fight so far.</summary>
    [JsonPropertyName("Met")] public int[] ReachedGoalIds = [];
}

/// <summary>
/// Towers are climbed floor by floor. The first victory on each floor brings a reward. After a victory, the player sometimes also gets a hero on
/// loan.
/// </summary>
public sealed class Towers(Game game) : IFeature, IBattleMode
{
    const byte Closed = 0, Open = 1, AlwaysOpen = 2;
    const int GoalsPerHelper = 3, HelperOdds = 4;

    /// <summary>The opening times of the towers that are not always open, by tower.</summary>
    static readonly Dictionary<int, Season> hours = new() { [2] = EventCalendar.Kiln, [3] = EventCalendar.BellTower };

    /// <summary>Row IDs of instance_proto. The index is the tower's number. Towers are numbered from 1, so the first entry is unused.</summary>
    static readonly int[] battlegrounds = [0, 2, 4, 5];

    public void Register(Routes on)
    {
        on.Msg<adventure_fight_c2s>((role, ask) => Offer(role, BattleType.INSTANCE_EXPLORE, ReachableFloor(role, ask.id)));
        on.Msg<adventure_assist_fight_c2s>((role, ask) => Offer(role, BattleType.ADVENTURE_ASSIST, FloorOf(ReadyHelper(role, ask.id))));
        on.Msg<adventure_recv_box_c2s>(ClaimReward);
        on.Msg<adventure_assist_check_c2s>(static (role, ask) =>
        {
            HelperOn(role, ask.id).IsSeen = true;
            role.Send(new adventure_assist_update_is_new_s2c(ask.id, 0));
        });
        on.Msg<adventure_assist_finish_c2s>(ClaimGift);
        on.Msg<adventure_assist_give_up_c2s>(static (role, ask) =>
        {
            RemoveHelper(role, HelperOn(role, ask.id));
            role.Send(new adventure_assist_give_up_s2c(ask.id));
        });
    }

    public void OnLogin(Role role)
    {
        var record = role.State<TowerRecord>();
        int[] towers = [.. Rows.Select(static row => row.Number)];
        role.Send(new adventure_init_s2c([.. towers.Select(tower => ToWire(role, tower))], [.. record.ClaimedFloors],
            [.. towers.Select(tower => new adventure_battle_array(tower, record.LastTeams.GetValueOrDefault(tower, [])))], [.. record.LoanHeroes.Select(ToWire)]));
    }

    public void CatchUp(Role role)
    {
        var known = role.State<TowerRecord>().SentStates;
        foreach (var tower in hours.Keys)
        {
            var now = StateOf(tower);
            if (known.TryGetValue(tower, out var before) && before != now) role.Send(new adventure_entrance_update_s2c([ToWire(role, tower)]));
            known[tower] = now;
        }
    }

    List<instance_explore_protoItem> Rows => game.Table<instance_explore_proto>()._table;

    internal static instance_explore_level_protoItem FloorRow(Role role, int id) => role.Game.Table<instance_explore_level_proto>().GetOrRefuse(id);

    byte StateOf(int tower) => !hours.TryGetValue(tower, out var season) ? AlwaysOpen : season.At(game).State == Season.Running ? Open : Closed;

    adventure_entrance ToWire(Role role, int tower)
    {
        var (state, season) = (StateOf(tower), hours.GetValueOrDefault(tower));
        var left = state == Open ? season.At(game).Left : state == Closed ? season.UntilNext(game) : 0;
        return new adventure_entrance(tower, state, left, role.State<TowerRecord>().LastPassedFloors.GetValueOrDefault(tower));
    }

    internal static bool HasPassed(Role role, instance_explore_level_protoItem floor) =>
        role.State<TowerRecord>().LastPassedFloors.TryGetValue(floor.own_id, out var last) && FloorRow(role, last).index >= floor.index;

    instance_explore_level_protoItem ReachableFloor(Role role, int id)
    {
        var floor = FloorRow(role, id);
        Refusal.If(floor.pre_Id != 0 && !HasPassed(role, FloorRow(role, floor.pre_Id)), Refusal.TooEarly);
        return floor;
    }

    void ClaimReward(Role role, adventure_recv_box_c2s ask)
    {
        var (floor, prizes) = (FloorRow(role, ask.box_id), role.State<TowerRecord>().ClaimedFloors);
        Refusal.If(!HasPassed(role, floor) || prizes.Contains(ask.box_id), Refusal.TooEarly);
        prizes.Add(ask.box_id);
        var rewards = role.Award(floor.first_rewards);
        role.Send(new adventure_add_recved_box_s2c(ask.box_id));
        role.Send(new adventure_recv_box_success_s2c(ask.box_id, rewards));
    }

    public bool Handles(BattleType type) => type is BattleType.INSTANCE_EXPLORE or BattleType.ADVENTURE_ASSIST;

    void Offer(Role role, BattleType type, instance_explore_level_protoItem floor)
    {
        CheckOpen(role, floor);
        var id = floor.Number;
        game.Get<Battles>().Offer(role, StageOf(game, type, floor, HasPassed(role, floor), type == BattleType.ADVENTURE_ASSIST ? HelperOn(role, id).GoalIds : []));
    }

    internal static Stage StageOf(Game game, BattleType type, instance_explore_level_protoItem floor, bool hadWon, int[] goalIds) => new()
    {
        Type = (int)type, InstanceId = battlegrounds[Math.Min(floor.own_id, battlegrounds.Length - 1)], Outpost = ModeStages.IdOf(BattleType.INSTANCE_EXPLORE, floor.Number), Level = floor.Number,
        Waves = Stage.WavesOf(game, BattleType.INSTANCE_EXPLORE, floor.Number), HasWonBefore = hadWon, LoanHeroGoalIds = goalIds,
    };

    void CheckOpen(Role role, instance_explore_level_protoItem floor)
    {
        role.Needs(FunctionOpenDefine.FUNC_ADVENTURE);
        Refusal.If(StateOf(floor.own_id) == Closed, Refusal.TooEarly);
    }

    public IEnumerable<Combatant> Team(Role role, Stage stage) =>
        stage.Type == (int)BattleType.ADVENTURE_ASSIST && role.State<TowerRecord>().LoanHeroes.Find(helper => helper.Floor == stage.Level) is { } helper
            ? [.. Combatant.OwnHeroes(role), CreateLoanHero(role, helper)] : Combatant.OwnHeroes(role);

    public void Begin(Role role, Battle battle)
    {
        var floor = FloorRow(role, battle.Stage.Level);
        CheckOpen(role, floor);
        role.Pay(ResourceTypeDefine.PHYSICAL, floor.cost_res);
        if (battle.Stage.Type == (int)BattleType.ADVENTURE_ASSIST) BeginAssistedFight(role, battle);
        else
        {
            long[] team = battle.TeamIds();
            role.State<TowerRecord>().LastTeams[floor.own_id] = team;
            role.Send(new adventure_update_battle_array_s2c(new adventure_battle_array(floor.own_id, team)));
        }
    }

    void BeginAssistedFight(Role role, Battle battle)
    {
        var helper = ReadyHelper(role, battle.Stage.Level);
        Refusal.If(!battle.Team.Any(hero => hero.Id == helper.Hero), Refusal.Failed);
        helper.Fights++;
        role.Send(new adventure_assist_update_fight_times_s2c(helper.Floor, (byte)helper.Fights));
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        var floor = FloorRow(role, battle.Stage.Level);
        var isAssisted = battle.Stage.Type == (int)BattleType.ADVENTURE_ASSIST;
        if (isAssisted) SaveReachedGoals(role, battle.Stage.Level, outcome.ReachedGoals);
        if (!outcome.IsWon) return new BattleEnd(false, []);
        if (!isAssisted)
        {
            Pass(role, floor);
            SendHelperByChance(role, floor);
        }
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, [.. battle.Team.Where(static hero => hero.IsOwn).Select(static hero => hero.Id)]);
        role.Report(PlayerAction.WonTowerFloor);
        return new BattleEnd(true, RewardLists.Of(floor.rewards));
    }

    static void Pass(Role role, instance_explore_level_protoItem floor)
    {
        if (HasPassed(role, floor)) return;
        role.State<TowerRecord>().LastPassedFloors[floor.own_id] = floor.Number;
        role.Send(new adventure_progress_update_s2c(floor.own_id, floor.Number));
    }

    static LoanHero HelperOn(Role role, int floor) =>
        role.State<TowerRecord>().LoanHeroes.Find(helper => helper.Floor == floor) ?? throw new Refusal(Refusal.NotFound);

    instance_explore_level_protoItem FloorOf(LoanHero helper) => game.Table<instance_explore_level_proto>().FindById(helper.Floor)!;

    /// <summary>Returns a loan hero for a fight. Refuses the request if the hero has no fights left, or has already reached all goals.</summary>
    static LoanHero ReadyHelper(Role role, int floor)
    {
        var helper = HelperOn(role, floor);
        Refusal.If(helper.Fights >= role.CommonSetting(CommonValueDefine.COMMON_ADVENTURE_ASSIST_TIMES) || helper.GiftCount == AdventureDefine.ADVENTURE_ASSISTANT_FIN_NUM, Refusal.DailyLimitReached);
        return helper;
    }

    void SendHelperByChance(Role role, instance_explore_level_protoItem floor)
    {
        var helpers = role.State<TowerRecord>().LoanHeroes;
        if (GameRandom.Next(HelperOdds) == 0 && !helpers.Exists(helper => helper.Floor == floor.Number)) SendHelper(role, floor);
    }

    /// <summary>
    /// Lends the player a hero whose strength suits the floor. Also sets three goals of different types for the fights with this hero.
    /// </summary>
    internal void SendHelper(Role role, instance_explore_level_protoItem floor)
    {
        int[] all = [.. game.Table<dummy_hero_proto>()._table.OrderBy(static row => row.level).Select(static row => row.Number)];
        var kinds = game.Table<dummy_hero_proto>()._table.DistinctBy(static row => row.protoId).Count();
        var stretch = Math.Min((floor.index - 1) / TowerRows.FloorsPerHelper, all.Length / kinds - 1);
        quest_protoItem[] goals = [.. game.Table<quest_proto>()._table.Where(static row => row.desType is >= (int)TaskDefine.TaskType.KILL_BOSS and <= (int)TaskDefine.TaskType.ASSIST_WIN_WITH_BUFF)];
        GameRandom.Shuffle(goals);
        var helper = new LoanHero { Floor = floor.Number, Hero = Game.Any(all[(stretch * kinds)..((stretch + 1) * kinds)]),
            GoalIds = [.. goals.DistinctBy(static row => row.desType).Take(GoalsPerHelper).Select(static row => row.Number)] };
        role.State<TowerRecord>().LoanHeroes.Add(helper);
        role.Send(new adventure_assist_add_s2c(ToWire(helper)));
    }

    adventure_assist ToWire(LoanHero helper) =>
        new(helper.Floor, helper.Hero, (byte)helper.Fights, GoalsOf(helper), helper.GiftCount, (byte)(helper.IsSeen ? 0 : 1));

    adventure_assist_target[] GoalsOf(LoanHero helper) =>
        [.. helper.GoalIds.Select((hope, i) => new adventure_assist_target((byte)(i + 1), hope, helper.ReachedGoalIds.Contains(hope) ? game.Table<quest_proto>().FindById(hope)!.maxval : 0))];

    Combatant CreateLoanHero(Role role, LoanHero helper)
    {
        var (hero, help) = (game.Table<dummy_hero_proto>().FindById(helper.Hero)!, game.Table<adventure_assist_proto>().FindById(helper.Hero)!);
        var lent = Combatant.Of(role, new Hero { Proto = hero.protoId, Level = hero.level, BreakThroughs = hero.breaktimes, Awakenings = hero.weaktimes })
            .Lent(helper.Hero - TowerRows.FirstLoanHeroId);
        (lent.Attributes[ATTR_HPMAX], lent.LostHealth) = (help.total_hp, help.total_hp - help.init_hp);
        return lent;
    }

    /// <summary>
    /// Saves the goals that were reached in a fight with a hero on loan. Does nothing if an earlier fight has reached at least as many goals, or if
    /// the hero has left during the fight.
    /// </summary>
    void SaveReachedGoals(Role role, int floor, int[] met)
    {
        if (role.State<TowerRecord>().LoanHeroes.Find(helper => helper.Floor == floor) is not { } helper || met.Length <= helper.ReachedGoalIds.Length) return;
        helper.ReachedGoalIds = met;
        helper.GiftCount = (byte)(met.Length == helper.GoalIds.Length ? AdventureDefine.ADVENTURE_ASSISTANT_FIN_NUM : met.Length);
        role.Send(new adventure_assist_update_targets_s2c(floor, GoalsOf(helper)));
        role.Send(new adventure_assist_update_max_count_s2c(floor, helper.GiftCount));
    }

    void ClaimGift(Role role, adventure_assist_finish_c2s ask)
    {
        var helper = HelperOn(role, ask.id);
        Refusal.If(helper.GiftCount == 0, Refusal.TooEarly);
        var gift = new rw(game.Table<adventure_assist_proto>().FindById(helper.Hero)!.item_protoId, helper.GiftCount, 0);
        role.Give(gift);
        RemoveHelper(role, helper);
        role.Send(new adventure_assist_finish_s2c(ask.id, [gift]));
    }

    static void RemoveHelper(Role role, LoanHero helper)
    {
        role.State<TowerRecord>().LoanHeroes.Remove(helper);
        role.Send(new adventure_assist_delete_s2c(helper.Floor));
    }
}
