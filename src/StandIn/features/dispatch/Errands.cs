using static Shared.SallyDefine;

namespace StandIn;

public sealed class ErrandBoard
{
    [JsonPropertyName("Places")] public SortedDictionary<int, Errand> Slots = [];
}

public sealed class Errand
{
    [JsonPropertyName("Note")] public sally_data Data = new();
    /// <summary>The time when the heroes return. For an errand that is still on offer, the time when another errand replaces it.</summary>
    [JsonPropertyName("Ends")] public int EndTime;
    /// <summary>The chance of success in thousandths, set when the team leaves. Any excess over 1,000 is the chance of an extra reward.</summary>
    [JsonPropertyName("Rate")] public int SuccessChance;
    /// <summary>Whether this errand has just replaced an expired one. The client's current request then still refers to the old errand.</summary>
    [JsonPropertyName("IsUnseen")] public bool IsReplacement;

    public bool IsGoing => Data.status == (byte)SallyStatus.Going;
    public bool IsOffered => Data.status == (byte)SallyStatus.Idle;
}

/// <summary>Errands: heroes leave for some hours and bring back rewards. They can still take part in fights.</summary>
public sealed class Errands(Game game) : IFeature, IHeroOccupier, IGuildHelpTarget
{
    const int OfferLifetimeSeconds = 3600;

    const int TooManyTeams = 301;

    const int TeamLimitEffect = (int)BuildingDefine.BuildingEffectType.SALLY_LIMIT, GuaranteedRate = 1000;

    public bool CanHeroesFight => true;
    public bool AreHeroesOutOfTown => true;

    public byte HelpType => 1;

    public IEnumerable<long> BusyHeroes(Role role) =>
        role.State<ErrandBoard>().Slots.Values.Where(static errand => errand.IsGoing).SelectMany(static errand => errand.Data.heroids);

    /// <summary>Removes the given heroes from their teams, since the player no longer has them. The remaining heroes finish the errand.</summary>
    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        foreach (var errand in role.State<ErrandBoard>().Slots.Values.Where(static errand => errand.IsGoing))
            errand.Data.heroids = [.. errand.Data.heroids.Except(heroes)];
    }

    public void Register(Routes on)
    {
        on.Msg<sally_refresh_c2s>(RefreshErrand);
        on.Msg<sally_go_c2s>(Go);
        on.Msg<sally_abort_c2s>(CallBack);
        on.Msg<sally_help_c2s>(AskForHelp);
        on.Msg<sally_check_result_c2s>(ClaimResult);
    }

    public void OnLogin(Role role) => role.Send(new sally_init_s2c([.. role.State<ErrandBoard>().Slots.Values.Select(ToWire)]));

    public void CatchUp(Role role)
    {
        if (!role.Has(FunctionOpenDefine.FUNC_SALLY)) return;
        var board = role.State<ErrandBoard>();
        foreach (var seen in board.Slots.Values) seen.IsReplacement = false;
        foreach (var row in game.Table<sally_proto>()._table.Where(row => !board.Slots.ContainsKey(row.Number) && IsOpen(role, row)))
        {
            var errand = board.Slots[row.Number] = CreateErrand(role, row.Number);
            role.Send(new sally_add_data_s2c(ToWire(errand)));
        }
        foreach (var errand in board.Slots.Values.Where(errand => errand.IsGoing && errand.EndTime <= game.Now))
            SetStatus(role, errand, SallyStatus.Finish, errand.Data.heroids);
        Errand[] old = [.. board.Slots.Values.Where(errand => errand.IsOffered && errand.EndTime <= game.Now)];
        if (old.Length == 0) return;
        role.Send(new sally_update_list_s2c((byte)SallyUpdateType.Server_Time, [.. old.Select(errand => Replace(role, errand))]));
        foreach (var errand in old) errand.IsReplacement = true;
    }

    static bool IsOpen(Role role, sally_protoItem row) => row.open_level == 0 || role.Journey.PassCounts.ContainsKey(row.open_level);

    void RefreshErrand(Role role, sally_refresh_c2s ask)
    {
        var errand = OfferedErrand(role, ask.id);
        role.Pay(ResourceTypeDefine.GOLD, SallyPlan.CostOfSkipping(errand.EndTime - game.Now, Setting(COMMON_SALLY_COST_GOLD)));
        role.Send(new sally_update_list_s2c((byte)SallyUpdateType.Self_Refresh, [Replace(role, errand)]));
        role.Send(new sally_refresh_s2c(ask.id));
    }

    sally_data Replace(Role role, Errand errand)
    {
        var next = CreateErrand(role, errand.Data.id);
        errand.Data = next.Data;
        errand.EndTime = next.EndTime;
        errand.SuccessChance = 0;
        return ToWire(errand);
    }

    /// <summary>Creates an errand that suits the role's best heroes and is not on the board yet.</summary>
    Errand CreateErrand(Role role, int slot)
    {
        const int team = 3;
        var level = role.Company.Heroes.Select(static hero => hero.Level).OrderDescending().Take(team).DefaultIfEmpty(1).Average();
        int[] hanging = [.. role.State<ErrandBoard>().Slots.Values.Select(static errand => ErrandRows.KindOf(errand.Data.protoid))];
        var kind = Game.Any([.. ErrandRows.Kinds(game.Table<sally_data_proto>()).Except(hanging)]);
        var grade = ErrandRows.GradeFor((int)level);
        var id = ErrandRows.IdOf(grade, kind);
        var hours = Row(id).costtime / OfferLifetimeSeconds;
        var better = ErrandRows.PrizeOf(grade, kind, hours);
        return new Errand
        {
            Data = new sally_data
            {
                id = slot, protoid = id, status = (byte)SallyStatus.Idle, heroids = [], infos = CreateBonuses(role),
                base_rewards = [better is var (thing, count) ? new rw(thing, count, 0) : ExchangeRates.Of(ErrandRows.Goods[kind % ErrandRows.Goods.Length], hours)],
                extra_rewards = [better is null ? ExchangeRates.Of(ErrandRows.Goods[(kind + slot) % ErrandRows.Goods.Length], hours / 2.0) : new rw(ResourceTypeDefine.GOLD, hours, 0)],
            },
            EndTime = game.Now + OfferLifetimeSeconds,
        };
    }

    /// <summary>
    /// Chooses a random speciality that one of the player's heroes has, and returns a bonus for teams with this speciality. The same speciality has a
    /// different ID for each hero, so the bonus lists several IDs. Returns no bonus if no hero has a speciality, as with new players.
    /// </summary>
    sally_info[] CreateBonuses(Role role)
    {
        (SallyEffectType Effect, int Value)[] thanks = [(SallyEffectType.ReduceTime, 300), (SallyEffectType.ReduceCost, 500), (SallyEffectType.TaskAddRate, 100),
            (SallyEffectType.TaskExtraAddRate, 200)];
        int[] known = [.. role.Company.Heroes.SelectMany(static hero => hero.Specialities.Keys).Distinct()];
        if (known.Length == 0) return [];
        var skills = game.Table<skill_proto>();
        var wanted = Game.Any(known);
        var (effect, value) = Game.Any(thanks);
        var others = role.Company.Heroes.SelectMany(hero => role.HeroRow(hero.Proto).specialids).Where(other => other != wanted && skills.FindById(other)?.name == skills.FindById(wanted)?.name);
        return [new sally_info((byte)SallyGrade.Important, [wanted, .. others.Distinct()], 1, (int)effect, value)];
    }

    // Departure and return

    internal void Send(Role role, int slot, params long[] heroes) => Go(role, new sally_go_c2s(slot, heroes));

    void Go(Role role, sally_go_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_SALLY);
        var (errand, board) = (OfferedErrand(role, ask.id), role.State<ErrandBoard>());
        var row = Row(errand.Data.protoid);
        Hero[] heroes = [.. ask.heroids.Distinct().Select(role.Hero)];
        Refusal.If(heroes.Length == 0 || heroes.Length > row.limit_nums, Refusal.Failed);
        Refusal.If(heroes.Any(hero => IsBusy(role, hero.Id)), Refusal.HeroIsBusy);
        Refusal.If(board.Slots.Values.Count(static other => other.IsGoing) >= role.TownEffect(TeamLimitEffect), TooManyTeams);
        var force = heroes.Sum(hero => HeroAttributes.ForceOf(role, hero));
        var plan = SallyPlan.Of(row, force, errand.Data.infos.Where(wish => heroes.Any(hero => HasSkillFor(hero, wish))).Select(static wish => (wish.type, wish.value)), Setting);
        role.Pay(ResourceTypeDefine.PHYSICAL, plan.Stamina);
        (errand.SuccessChance, errand.EndTime) = (plan.Rate, game.Now + plan.Seconds);
        SetStatus(role, errand, SallyStatus.Going, [.. heroes.Select(static hero => hero.Id)]);
        role.Send(new sally_go_s2c(ask.id));
        role.Report(PlayerAction.SentErrandTeam, 1, [.. heroes.Select(static hero => hero.Id)]);
    }

    static bool HasSkillFor(Hero hero, sally_info wish) => wish.ids.Any(skill => hero.Specialities.GetValueOrDefault(skill) >= wish.level);

    /// <summary>Heroes on guard duty and fallen heroes can still go on an errand.</summary>
    bool IsBusy(Role role, long hero) =>
        this.Occupies(role, hero) || game.Features.OfType<IHeroOccupier>().Any(feature => !feature.CanHeroesFight && feature.Occupies(role, hero));

    /// <summary>Calls the team back before the errand is finished. The stamina is not refunded, and the errand is offered again.</summary>
    void CallBack(Role role, sally_abort_c2s ask)
    {
        var errand = Going(role, ask.id);
        var heroes = errand.Data.heroids;
        errand.EndTime = game.Now + OfferLifetimeSeconds;
        errand.Data.help_times = 0;
        role.Guild?.Withdraw(role.Id, HelpType, ask.id);
        SetStatus(role, errand, SallyStatus.Idle, []);
        ResetHelp(role, ask.id);
        role.Send(new sally_abort_s2c(ask.id, heroes));
    }

    void AskForHelp(Role role, sally_help_c2s ask)
    {
        var errand = Going(role, ask.id);
        var guild = role.Guild ?? throw new Refusal(Refusal.TooEarly);
        Refusal.If(errand.Data.help_tag != (byte)SallyHelptag.UnSend, Refusal.Failed);
        errand.Data.help_tag = (byte)SallyHelptag.HadSended;
        guild.Ask(role.Id, HelpType, ask.id, errand.EndTime, errand.Data.help_times);
        role.Send(new sally_help_tag_update_s2c(ask.id, errand.Data.help_tag));
        role.Send(new sally_help_s2c(ask.id));
    }

    /// <summary>Shortens an errand with a guild member's help. Returns whether the team is still away.</summary>
    public bool Help(Role role, long subject, int times)
    {
        if (role.State<ErrandBoard>().Slots.GetValueOrDefault((int)subject) is not { IsGoing: true } errand || errand.EndTime <= game.Now) return false;
        errand.EndTime = Math.Max(game.Now, errand.EndTime - Guild.TimeSavedBy(Row(errand.Data.protoid).costtime));
        errand.Data.help_times = (ushort)times;
        role.Send(new sally_help_times_update_s2c((int)subject, errand.Data.help_times, Left(errand), game.Now));
        return errand.EndTime > game.Now;
    }

    public void ResetHelp(Role role, long subject)
    {
        if (role.State<ErrandBoard>().Slots.GetValueOrDefault((int)subject) is not { } errand) return;
        errand.Data.help_tag = (byte)SallyHelptag.UnSend;
        role.Send(new sally_help_tag_update_s2c((int)subject, errand.Data.help_tag));
        role.Send(new sally_help_times_update_s2c((int)subject, errand.Data.help_times, Left(errand), game.Now));
    }

    void ClaimResult(Role role, sally_check_result_c2s ask)
    {
        var errand = ErrandAt(role, ask.id);
        Refusal.If(errand.Data.status != (byte)SallyStatus.Finish, Refusal.TooEarly);
        var (note, rate) = (errand.Data, errand.SuccessChance);
        var isDone = GameRandom.Next(GuaranteedRate) < rate;
        rw[] rewards = !isDone ? [] : GameRandom.Next(GuaranteedRate) < rate - GuaranteedRate ? [.. note.base_rewards, .. note.extra_rewards] : note.base_rewards;
        role.Receive(Mail.NoRoom, rewards);
        role.Send(new sally_update_list_s2c((byte)SallyUpdateType.Check_Result, [Replace(role, errand)]));
        role.Send(new sally_result_s2c(ask.id, (byte)(isDone ? 1 : 0), rewards, rate));
    }

    void SetStatus(Role role, Errand errand, SallyStatus status, long[] heroes)
    {
        (errand.Data.status, errand.Data.heroids) = ((byte)status, heroes);
        role.Send(new sally_status_update_s2c(errand.Data.id, errand.Data.status, Left(errand), heroes));
    }

    static Errand ErrandAt(Role role, int slot) => role.State<ErrandBoard>().Slots.GetValueOrDefault(slot) ?? throw new Refusal(Refusal.Failed);

    /// <summary>
    /// Returns the errand on offer in a slot. Refuses the request if the errand has just replaced another one, since the player has not seen it yet.
    /// </summary>
    Errand OfferedErrand(Role role, int slot)
    {
        var errand = ErrandAt(role, slot);
        Refusal.If(!errand.IsOffered, Refusal.Failed);
        Refusal.If(errand.IsReplacement, Refusal.IsOver);
        return errand;
    }

    static Errand Going(Role role, int slot) => ErrandAt(role, slot) is { IsGoing: true } errand ? errand : throw new Refusal(Refusal.Failed);

    sally_data_protoItem Row(int kind) => game.Table<sally_data_proto>().GetRequired(kind);

    int Setting(string key) => game.Table<sally_common_proto>().Find(key)?.value ?? 0;

    int Left(Errand errand) => Math.Max(0, errand.EndTime - game.Now);

    sally_data ToWire(Errand errand)
    {
        errand.Data.left_sec = Left(errand);
        return errand.Data;
    }
}
