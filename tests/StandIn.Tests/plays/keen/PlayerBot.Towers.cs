using System.Globalization;
using Client;

namespace StandIn.Tests;

// Towers, the Kiln Trial and the Night Market. At each visit, the bot tries the next floors and sites if its team is strong enough.
sealed partial class PlayerBot
{
    const int IdsPerKind = 1000, IdsPerTower = 100, FirstTopFloor = 16;
    const double TopFloorLevelShare = 0.7, MinGrowth = 1.01;

    /// <summary>The team's strength at its last defeat on each floor.</summary>
    readonly Dictionary<(BattleType Type, int Row), long> defeats = [];

    /// <summary>Includes fights in the Kiln Trial and the Night Market.</summary>
    public int TowerWins { get; private set; }

    sealed class Climbing : IHabit
    {
        public int Order => 60;
        public Task Arrive(PlayerBot player) => player.ClimbTowers();
    }

    async Task ClimbTowers()
    {
        if (!WithRole(static role => role.Has(FunctionOpenDefine.FUNC_ADVENTURE))) return;
        await Heal();
        var climbed = TowerWins;
        foreach (var floor in WithRole(static role => role.Game.Table<instance_explore_level_proto>()._table.Where(floor =>
            floor.pre_Id == role.State<TowerRecord>().LastPassedFloors.GetValueOrDefault(floor.own_id)).Select(Id).ToArray()))
        {
            if (await TryWin(BattleType.INSTANCE_EXPLORE, floor, new adventure_fight_c2s(floor))) await Ask(new adventure_recv_box_c2s(floor));
        }
        // If the next floors are too hard, repeats the highest floor won so far, since the player may get a hero on loan there.
        if (TowerWins == climbed && WithRole(static role => role.State<TowerRecord>().LastPassedFloors.GetValueOrDefault(1)) is not 0 and var known)
            await TryWin(BattleType.INSTANCE_EXPLORE, known, new adventure_fight_c2s(known));
        foreach (var (helper, hero) in WithRole(static role => role.State<TowerRecord>().LoanHeroes.ConvertAll(static helper => (helper.Floor, helper.Hero)))) await FightWithHelper(helper, hero);
        foreach (var helper in WithRole(static role => role.State<TowerRecord>().LoanHeroes.Where(static helper => helper.GiftCount > 0).Select(static helper => helper.Floor).ToArray()))
            await Ask(new adventure_assist_finish_c2s(helper));
        foreach (var floor in WithRole(static role => SeasonalEvents.HasJoined(role, role.Game.Get<KilnTrial>())
            ? role.Game.Table<limit_explore_level_proto>()._table.Where(row => role.Journey.PassCounts.ContainsKey(row.conditionId)).Select(Id).Reverse().ToArray() : []))
        {
            while (await TryWin(BattleType.LIMIT_ADVENTURE, floor, new limit_adventure_fight_c2s(floor))) { }
        }
        foreach (var prize in WithRole(static role => role.During<KilnTrial.TrialRecord>(EventCalendar.LimitedTower) is var trial
            ? role.Game.Table<limit_explore_reward_proto>()._table.Where(row => row.value <= trial.Score).Select(Id).Except(trial.ClaimedPrizes).ToArray()
            : [])) await Ask(new limit_scloe_recv_c2s((ushort)prize));
        await FightAtNightMarket();
    }

    /// <summary>
    /// Fights up to three times with a team that includes a borrowed hero. The player's reward depends on the best of these fights.
    /// </summary>
    async Task FightWithHelper(int floor, long helper)
    {
        while ((await AskAndRecord(new adventure_assist_fight_c2s(floor))).OfType<battle_before_info_s2c>().Any())
            if (await Fight([helper, .. Team(TeamSize).Where(hero => WithRole(role => role.CanFight(role.Hero(hero.Id)))).Take(TeamSize - 1).Select(static hero => hero.Id)]) is null)
                return;
    }

    /// <summary>If all sites have been won, fights at the last one again.</summary>
    async Task FightAtNightMarket()
    {
        if (!WithRole(static role => SeasonalEvents.HasJoined(role, role.Game.Get<NightMarket>()))) return;
        var site = WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).Site is not 0 and var next ? next
            : role.Game.Table<flexible_ins_site_proto>()._table.Max(static row => Number(row.id)));
        await TryWin(BattleType.FLEXIBLE, site, new flexible_ins_fight_c2s(site));
        if (WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).NextStory) is not 0 and var story)
            await Ask(new flexible_ins_event_finish_c2s(story));
        foreach (var number in Enumerable.Range(1, WithRole(static role => role.Game.Table<flexible_ins_mall_proto>()._table.Count)))
        {
            await Ask(new flexible_ins_recv_event_c2s(number));
            await Ask(new flexible_ins_recv_target_c2s(number));
            await Ask(new flexible_ins_recv_award_c2s(number));
        }
    }

    static int Id(Proto.instance_explore_level_protoItem row) => Number(row.id);
    static int Id(Proto.limit_explore_level_protoItem row) => Number(row.id);
    static int Id(Proto.limit_explore_reward_protoItem row) => Number(row.id);
    static int Number(string id) => int.Parse(id, CultureInfo.InvariantCulture);

    /// <summary>Fights, and returns whether the team has won. Does nothing if the team is too weak.</summary>
    async Task<bool> TryWin(BattleType type, int row, base_message request)
    {
        Hero[] team = [.. Team(TeamSize).Where(hero => WithRole(role => role.CanFight(role.Hero(hero.Id))))];
        if (team.Length < TeamSize || !IsWorthTrying(team, type, row)) return false;
        if (!(await AskAndRecord(request)).OfType<battle_before_info_s2c>().Any()) return false;
        if (await Fight(team.Select(static hero => hero.Id)) is not { } end) return false;
        var isWon = end.OfType<battle_result_common_s2c>().Single().result.result == 1;
        if (isWon) TowerWins++;
        else defeats[(type, row)] = StrengthOf(team);
        return isWon;
    }

    /// <summary>
    /// Whether the team has the monsters' level. Heroes never reach the levels of the highest floors, so the bot tries these floors earlier. After a
    /// defeat, it only tries again with a stronger team, unless it has won the floor before.
    /// </summary>
    bool IsWorthTrying(Hero[] team, BattleType type, int row)
    {
        if (type == BattleType.INSTANCE_EXPLORE && WithRole(role => Towers.HasPassed(role, role.Game.Table<instance_explore_level_proto>().FindById(row)!))) return true;
        var level = WithRole(role => Stage.WavesOf(role.Game, type, row)[^1][0] % IdsPerKind);
        var isTopFloor = type == BattleType.INSTANCE_EXPLORE && row % IdsPerTower >= FirstTopFloor;
        if (isTopFloor && defeats.TryGetValue((type, row), out var strength) && StrengthOf(team) < strength * MinGrowth) return false;
        return team.Average(static hero => hero.Level) >= (isTopFloor ? level * TopFloorLevelShare : level);
    }

    /// <summary>The strength that the client shows.</summary>
    long StrengthOf(Hero[] team) => WithRole(role => team.Sum(hero => Combatant.CopyOf(role, role.Hero(hero.Id)).Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]));
}
