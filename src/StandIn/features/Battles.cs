using Client;
using BattleType = Client.BattleManager.BattleType;

namespace StandIn;

/// <summary>
/// Starts the battles of all modes and decides how they ended: the record that a client sends is fought again here. A
/// battle counts once, and a new one takes the place of an open one.
/// </summary>
public sealed class Battles(Game game) : IFeature
{
    const int Won = 1, Lost = 2;
    const int KindOfMonster = 1000, FirstBoss = 151, LastBoss = 160;

    /// <summary>A battle that waits for its report. It does not outlive the servers.</summary>
    sealed record Open(Stage Stage, battle_data_init_s2c Data);

    readonly Battlefield field = new(game);
    readonly Dictionary<long, Stage> offers = [];
    readonly Dictionary<long, Open> open = [];

    public void Register(Routes on)
    {
        on.Msg<battle_start_c2s>(Start);
        on.Msg<battle_retry_c2s>(Retry);
        on.Msg<battle_result_c2s>(End);
    }

    public void Greet(Role role) => role.Send(new battle_init_s2c(0, [.. role.State<MetNatures>().Skills]));

    /// <summary>Tells the role what awaits it; its player chooses who goes.</summary>
    public void Offer(Role role, Stage stage)
    {
        (offers[role.Id], _) = (stage, open.Remove(role.Id));
        role.Send(new battle_before_info_s2c((byte)stage.Type, stage.Outpost, [.. stage.Waves.SelectMany(static wave => wave).Distinct().Select(id => Feature(id, (BattleType)stage.Type))],
            [.. role.Company.Heroes.Select(hero => new battle_hero_status(hero.Id, 0, new display_hero(), HeroNumbers.Of(role, hero)))], (byte)(stage.HadWon ? 1 : 0), 0));
    }

    /// <summary>Health is told only where earlier fights may have taken some of it.</summary>
    battle_feature Feature(int id, BattleType type)
    {
        var row = game.Table<creature_proto>().FindById(id)!;
        var health = type is BattleType.EXPEDITION or BattleType.ZOMBIEBOSS ? row.hpmax : 0;
        return new battle_feature(id, 0, row.level, 2 * row.power + 2 * row.defence + (int)(row.hpmax / 5), [.. row.passiveskills.Take(4)], health, health);
    }

    void Start(Role role, battle_start_c2s ask)
    {
        var stage = offers.GetValueOrDefault(role.Id) ?? Awaited(role) ?? throw new Refusal(Refusal.NotThere);
        var places = ask.hero_locations;
        Refusal.If(places.Length == 0 || places.Length > stage.MostHeroes, Refusal.Failed);
        Refusal.If(!places.Select(static place => (int)place.location).Order().SequenceEqual(Enumerable.Range(1, places.Length)), Refusal.Failed);
        Hero[] heroes = [.. places.Select(place => role.Hero(place.heroid))];
        Refusal.If(heroes.DistinctBy(hero => hero.Proto).Count() < heroes.Length, Refusal.Failed);
        Refusal.If(!heroes.All(hero => MayGo(role, stage, hero)), Refusal.HeroIsBusy);
        var amulet = ask.amulet_itemid == 0 ? null : role.Bag.Items.Find(item => item.Id == ask.amulet_itemid) ?? throw new Refusal(Refusal.NotEnoughItems);
        var data = field.SetUp(role, stage, places, amulet);
        if (stage.Stamina > 0) role.Pay(ResourceTypeDefine.PHYSICAL, stage.Stamina);
        role.Bag.LastAmulet = ask.amulet_itemid;
        // One offer is one battle.
        offers.Remove(role.Id);
        open[role.Id] = new Open(stage, data);
        role.Send(data);
    }

    /// <summary>An offer does not outlive the servers; what the role stands before does.</summary>
    Stage? Awaited(Role role) => open.ContainsKey(role.Id) ? null : game.Features.OfType<IBattleMode>().Select(mode => mode.AwaitedBy(role)).FirstOrDefault(static stage => stage is not null);

    bool MayGo(Role role, Stage stage, Hero hero) => !BattleManager.GetIsPveBattle((BattleType)stage.Type) || (ModeOf(stage)?.MayGo(role, hero) ?? role.CanFight(hero));

    IBattleMode? ModeOf(Stage stage) => game.Features.OfType<IBattleMode>().FirstOrDefault(mode => mode.BattleType == stage.Type);

    /// <summary>The same battle once more, with other luck. The heroes are as they were before it.</summary>
    void Retry(Role role, battle_retry_c2s ask)
    {
        var battle = open.GetValueOrDefault(role.Id) ?? throw new Refusal(Refusal.NotThere);
        var type = (BattleType)battle.Stage.Type;
        Refusal.If(!BattleManager.GetIsPveBattle(type) || type == BattleType.GUILD_MYSTRAY, Refusal.Failed);
        battle.Data.random_key = Battlefield.Key();
        role.Send(battle.Data);
    }

    /// <summary>What the player has seen of monsters is not explained to him again. Told any sooner, it would not be explained at all.</summary>
    void Meet(Role role, IEnumerable<int[]> waves)
    {
        var met = role.State<MetNatures>().Skills;
        int[] seen = [.. waves.SelectMany(static wave => wave).SelectMany(row => game.Table<creature_proto>().FindById(row)!.passiveskills).Distinct().Where(met.Add)];
        if (seen.Length > 0) role.Send(new add_met_monster_features_s2c(seen));
    }

    void End(Role role, battle_result_c2s ask)
    {
        Refusal.If(!open.Remove(role.Id, out var battle), Refusal.NotThere);
        var outcome = field.FightAgain(battle!.Data, ask);
        var isWon = outcome.winner == BattleCore.AttackStatu.FACTION_ATTACK;
        var team = outcome.Core.getTeamInfo(1)!.getWithBeSubstituteMembers();
        var rewards = ModeOf(battle.Stage)?.OnBattleEnd(role, battle.Stage, isWon, team.ToDictionary(static member => member.p_id, static member => member.p_data.getCurFixHp())) ?? [];
        if (rewards.Length > 0) role.Give(rewards);
        foreach (var member in team.Where(static member => member.p_unusualIds.Count > 0))
            if (role.Company.Heroes.Find(hero => hero.Id == member.p_id) is { } hero) FieldTeam.Wound(role, hero, member.p_unusualIds);
        int[][] met = [.. battle.Stage.Waves.Take(outcome.Core.p_battledata.p_currentdefendwave)];
        Meet(role, met);
        Honour(role, isWon, [.. met.SelectMany(static wave => wave)]);
        role.Send(new battle_result_common_s2c(new battle_result((byte)(isWon ? Won : Lost),
            [.. team.Select(static member => new battle_result_hero_info(member.p_id, member.p_data.getCurFixHp(), member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX), [.. member.p_unusualIds]))], rewards)));
    }

    static void Honour(Role role, bool isWon, int[] monsters)
    {
        role.Did(isWon ? Deed.Won : Deed.Lost);
        if (!isWon) return;
        role.Did(Deed.SentHome, monsters.Length);
        var bosses = monsters.Count(static monster => monster / KindOfMonster is >= FirstBoss and <= LastBoss);
        if (bosses > 0) role.Did(Deed.BeatBoss, bosses);
    }

    /// <summary>The natures of monsters that have been explained to a player.</summary>
    public sealed class MetNatures
    {
        public SortedSet<int> Skills = [];
    }
}
