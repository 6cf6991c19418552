namespace StandIn;

/// <summary>
/// Starts the battles of all modes, and decides their results by replaying the client's record. A role can only be in one battle at a time, so a new
/// battle replaces the current one. Each result counts only once.
/// </summary>
public sealed class Battles(Game game) : IFeature
{
    [SavedAs("Standing")]
    public sealed class RoleBattles
    {
        [JsonPropertyName("Offer")] public Stage? OfferedStage;
        [JsonPropertyName("Open")] public Battle? CurrentBattle;
    }

    readonly BattleSimulator field = new(game);

    public void Register(Routes on)
    {
        on.Msg<battle_start_c2s>(Start);
        on.Msg<battle_retry_c2s>(Retry);
        on.Msg<battle_result_c2s>(End);
    }

    public void OnLogin(Role role) => role.Send(new battle_init_s2c(0, [.. role.State<KnownTraits>().Skills]));

    public void Offer(Role role, Stage stage)
    {
        var standing = role.State<RoleBattles>();
        (standing.OfferedStage, standing.CurrentBattle) = (stage, null);
        role.Send(new battle_before_info_s2c((byte)stage.Type, stage.Outpost, field.Features(stage), [.. TeamOf(role, stage).Select(static hero => hero.ToBattleStatus())],
            (byte)(stage.HasWonBefore ? 1 : 0), stage.Rival));
    }

    void Start(Role role, battle_start_c2s ask)
    {
        var standing = role.State<RoleBattles>();
        var stage = standing.OfferedStage ?? (standing.CurrentBattle is null ? AwaitedStage(role) : null) ?? throw new Refusal(Refusal.NotFound);
        var battle = new Battle { Stage = stage, Team = LineUp(role, stage, ask.hero_locations) };
        var amulet = ask.amulet_itemid == 0 ? null : role.Bag.Items.Find(item => item.Id == ask.amulet_itemid) ?? throw new Refusal(Refusal.NotEnoughItems);
        var data = field.SetUp(role, stage, battle.Team, amulet);
        battle.Start = data.toByteArray()!;
        ModeOf(stage)?.Begin(role, battle);
        role.Bag.LastAmulet = ask.amulet_itemid;
        // Removes the offer, since it can only be used for one battle.
        (standing.OfferedStage, standing.CurrentBattle) = (null, battle);
        role.Send(data);
    }

    Stage? AwaitedStage(Role role) =>
        game.Features.OfType<IBattleMode>().Select(mode => mode.PendingBattleOf(role)).FirstOrDefault(static stage => stage is not null);

    IBattleMode? ModeOf(Stage stage) => game.Features.OfType<IBattleMode>().FirstOrDefault(mode => mode.Handles((BattleType)stage.Type));

    IEnumerable<Combatant> TeamOf(Role role, Stage stage) => ModeOf(stage)?.Team(role, stage) ?? Combatant.OwnHeroes(role);

    /// <summary>Returns the chosen heroes in order of position. Refuses heroes who cannot fight, and two heroes of the same kind.</summary>
    Combatant[] LineUp(Role role, Stage stage, battle_location[] members)
    {
        Refusal.If(members.Length == 0 || members.Length > stage.MaxHeroes, Refusal.Failed);
        battle_location[] ordered = [.. members.OrderBy(static member => member.location)];
        Refusal.If(!ordered.Select(static member => (int)member.location).SequenceEqual(Enumerable.Range(1, members.Length)), Refusal.Failed);
        var offered = TeamOf(role, stage).ToDictionary(static hero => hero.Id);
        Combatant[] team = [.. ordered.Select(member => offered.GetValueOrDefault(member.heroid) ?? throw new Refusal(Refusal.HeroIsBusy))];
        Refusal.If(team.DistinctBy(static hero => hero.Proto).Count() < team.Length, Refusal.Failed);
        Refusal.If(team.Any(static hero => hero.Health() == 0), Refusal.HeroIsBusy);
        return team;
    }

    /// <summary>
    /// Restarts the battle with a new random seed. The heroes start in the same condition as the first time. If an unusually small team has lost,
    /// offers the battle again instead, so that the player can add heroes.
    /// </summary>
    void Retry(Role role, battle_retry_c2s ask)
    {
        var battle = role.State<RoleBattles>().CurrentBattle ?? throw new Refusal(Refusal.NotFound);
        Refusal.If(BattleRules.Of((BattleType)battle.Stage.Type) is { IsDuel: true } or { CanRestart: false }, Refusal.Failed);
        if (ask.is_end == 1 && battle.Team.Length < DefaultTeam.UsualSize && HasReserves(role, battle))
        {
            Offer(role, battle.Stage);
            return;
        }
        var data = battle.ReadStart();
        data.random_key = GameRandom.Key();
        battle.Start = data.toByteArray()!;
        role.Send(data);
    }

    bool HasReserves(Role role, Battle battle) =>
        TeamOf(role, battle.Stage).Any(hero => hero.Health() > 0 && !Array.Exists(battle.Team, fighter => fighter.Proto == hero.Proto));

    /// <summary>
    /// Cancels the current battle if a hero in it starts another activity. Otherwise, wounds from the battle would affect the hero during that
    /// activity.
    /// </summary>
    internal static void CancelFightOf(Role role, long hero)
    {
        var standing = role.State<RoleBattles>();
        if (standing.CurrentBattle?.Team.Any(fighter => fighter.IsOwn && fighter.Id == hero) == true) standing.CurrentBattle = null;
    }

    /// <summary>
    /// Tells the client which monster traits the player has just seen, so that the client does not explain them again. Must only be called after the
    /// battle. Otherwise, the client would never explain these traits at all.
    /// </summary>
    void RecordTraits(Role role, Stage stage, IEnumerable<int[]> waves)
    {
        var met = role.State<KnownTraits>().Skills;
        int[] seen = [.. waves.SelectMany(static wave => wave).SelectMany(row => stage.TraitsOf(game.Table<creature_proto>().FindById(row)!)).Distinct().Where(met.Add)];
        if (seen.Length > 0) role.Send(new add_met_monster_features_s2c(seen));
    }

    /// <summary>
    /// Ends a battle and pays the rewards. If the game mode refuses the result, all changes are undone, so the client can send the result again.
    /// </summary>
    void End(Role role, battle_result_c2s ask)
    {
        var standing = role.State<RoleBattles>();
        var battle = standing.CurrentBattle ?? throw new Refusal(Refusal.NotFound);
        standing.CurrentBattle = null;
        var outcome = field.ReplayBattle(battle, ask);
        if (outcome.DifferenceFrom([.. ask.attack_result_infos, .. ask.defense_result_infos]) is { Length: > 0 } difference)
            LoggerHelper.Error($"the client reported another result for the battle of stage {battle.Stage.Outpost}: {difference}\n{outcome.LastRounds}");
        var team = outcome.Team;
        ApplyInjuries(role, battle, outcome, team);
        var end = ModeOf(battle.Stage)?.End(role, battle, outcome) ?? new BattleEnd(outcome.IsWon, []);
        if (end.Rewards.Length > 0) role.Receive(Mail.NoRoom, end.Rewards);
        int[][] met = [.. battle.Stage.Waves.Take(outcome.Data.p_currentdefendwave)];
        RecordTraits(role, battle.Stage, met);
        if (end.Counts) CountForTasks(role, battle, end.IsWon, [.. met.SelectMany(static wave => wave)]);
        role.Send(new battle_result_common_s2c(new battle_result((byte)(end.IsWon ? BattleRules.Won : BattleRules.Lost),
            [.. team.Select(member => ResultOf(role, battle, member))], end.Rewards)));
    }

    /// <summary>Returns a fighter's health for the result screen. Excludes bonuses that only last for the battle.</summary>
    static battle_result_hero_info ResultOf(Role role, Battle battle, FighterResult member)
    {
        var fighter = Array.Find(battle.Team, fighter => fighter.Id == member.Id);
        if (fighter is { IsOwn: true } && role.Company.Heroes.Find(hero => hero.Id == member.Id) is { } own)
        {
            var health = HeroCondition.MaxHealth(role, own);
            return new battle_result_hero_info(member.Id, health - own.LostHealth, health, member.Wounds);
        }
        var max = fighter?.Attributes.GetValueOrDefault((int)AttrKeyDefine.ATTR_HPMAX, member.Max) ?? member.Max;
        return new battle_result_hero_info(member.Id, Math.Min(member.Left, max), max, member.Wounds);
    }

    /// <summary>Applies lost health and wounds to the player's own heroes. Skips heroes whom the player no longer has.</summary>
    static void ApplyInjuries(Role role, Battle battle, BattleOutcome outcome, FighterResult[] team)
    {
        foreach (var fighter in battle.Team.Where(static fighter => fighter.IsOwn))
        {
            if (role.Company.Heroes.Find(hero => hero.Id == fighter.Id) is not { } hero) continue;
            // Keeps the amount of lost health, not the remaining health. If the player has taken off equipment during the battle, the hero's maximum
            // health is lower now, so the same remaining health would mean a smaller injury.
            var lacks = fighter.Attributes[AttrKeyDefine.ATTR_HPMAX] - outcome.Left[hero.Id];
            HeroCondition.SetHealth(role, hero, HeroCondition.MaxHealth(role, hero) - lacks);
            if (Array.Find(team, member => member.Id == hero.Id).Wounds is { Length: > 0 } wounds) HeroCondition.Wound(role, hero, wounds);
        }
    }

    /// <summary>Counts the battle for tasks. A defeat only counts if at least one of the player's own heroes fought and could be injured.</summary>
    void CountForTasks(Role role, Battle battle, bool isWon, int[] monsters)
    {
        if (!isWon)
        {
            if (Array.Exists(battle.Team, static fighter => fighter.IsOwn)) role.Report(PlayerAction.LostBattle);
            return;
        }
        role.Report(PlayerAction.WonBattle);
        role.Report(PlayerAction.BeatEnemy, monsters.Length);
        int[] bosses = [.. monsters.Select(monster => game.Table<creature_proto>().FindById(monster)!).Where(static row => row.type == CreatureDefine.TYPE_BOSS).Select(static row => row.modelid)];
        if (bosses.Length > 0) role.Report(PlayerAction.BeatBoss, bosses.Length);
        foreach (var kind in bosses) role.Report(PlayerAction.BeatBossKind + kind);
    }

    /// <summary>The monster traits that were explained to a player.</summary>
    [SavedAs("MetNatures")]
    public sealed class KnownTraits
    {
        public SortedSet<int> Skills = [];
    }
}
