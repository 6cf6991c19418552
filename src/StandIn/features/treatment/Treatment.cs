using static Shared.BuildingDefine;

namespace StandIn;

[SavedAs("Ward")]
public sealed class InfirmaryState
{
    public List<Bed> Beds = [];
    [JsonPropertyName("FreeSeconds")] public int FreeTreatmentSeconds;
    /// <summary>The last hour for which free treatment time was added.</summary>
    [JsonPropertyName("Hour")] public int LastFreeHour;
    /// <summary>The last day for which free treatment time was added.</summary>
    [JsonPropertyName("Day")] public int LastFreeDay;
    /// <summary>
    /// Heroes whose treatment the player has ended early, by ID, with the health that they still lacked. If such a hero returns to a bed without
    /// having lost more health, tasks do not count this as another treatment.
    /// </summary>
    [JsonPropertyName("Risen")] public SortedDictionary<long, long> EarlyDischarges = [];
}

public sealed class Bed
{
    /// <summary>The ID of the hero in the bed. 0 if the bed is free.</summary>
    public long Hero;
    [JsonPropertyName("Since")] public int StartTime;
    [JsonPropertyName("Ends")] public int EndTime;
}

/// <summary>
/// The infirmary, where heroes recover over time. Players can also heal heroes immediately. This uses up the player's free treatment time first, and
/// then costs gold.
/// </summary>
public sealed class Treatment(Game game) : IFeature, IHeroOccupier, IPlayerActionListener
{
    /// <summary>
    /// The maximum difference between a client's clock and the servers' clock, in seconds. This time is subtracted before the price is calculated, so
    /// that players never pay more than the price they saw.
    /// </summary>
    const int MaxClockSkewSeconds = TreatRules.MaxClockSkewSeconds;

    const int HoursInDay = 24;

    public void Register(Routes on)
    {
        on.Msg<cure_start_c2s>(StartTreatment);
        on.Msg<cure_abort_c2s>(StopTreatment);
        on.Msg<cure_speedup_c2s>((role, ask) =>
        {
            var hero = role.Hero(OccupiedBed(role, ask.building_id, ask.index).Hero);
            HealNow(role, hero);
            role.Send(new cure_speedup_success_s2c(1, [hero.Id]));
        });
        on.Msg<cure_speedup_outer_c2s>((role, ask) =>
        {
            HealNow(role, role.HeroAtHome(ask.heroid));
            role.Send(new cure_speedup_outer_success_s2c(ask.heroid));
        });
        on.Msg<cure_hero_list_c2s>((role, ask) =>
        {
            long[] heroes = [.. ask.heroids.Distinct()];
            if (heroes.Length == 0)
            {
                CountVisit(role);
                return;
            }
            HealNow(role, [.. heroes.Select(hero => role.HeroAtHome(hero))]);
            role.Send(new cure_hero_list_s2c(heroes));
        });
        on.Msg<cure_all_c2s>((role, _) =>
        {
            Hero[] hurt = [.. role.Company.Heroes.Where(hero => NeedsCure(hero) && !IsAway(role, hero.Id))];
            if (hurt.Length == 0)
            {
                CountVisit(role);
                return;
            }
            HealNow(role, hurt);
            role.Send(new cure_all_success_s2c());
        });
    }

    public static bool IsOpen(Role role) => Infirmary(role) is not null;

    public IEnumerable<long> BusyHeroes(Role role) => role.State<InfirmaryState>().Beds.Select(static bed => bed.Hero).Where(static hero => hero != 0);

    public void OnLogin(Role role)
    {
        OpenBeds(role);
        var state = role.State<InfirmaryState>();
        role.Send(new cure_init_s2c([.. state.Beds.Select(bed => ToWire(role, bed))], state.FreeTreatmentSeconds));
    }

    public void CatchUp(Role role)
    {
        AddFreeTime(role, role.State<InfirmaryState>());
        OpenBeds(role);
        foreach (var bed in role.State<InfirmaryState>().Beds.Where(bed => bed.Hero != 0 && bed.EndTime - game.Now <= MaxClockSkewSeconds))
            Heal(role, role.Hero(bed.Hero));
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action is PlayerAction.BuildingLevel or PlayerAction.BeganBuilding) OpenBeds(role);
    }

    /// <summary>Adds free treatment time. Unused time is kept, but never more than a player gets in one day.</summary>
    void AddFreeTime(Role role, InfirmaryState state)
    {
        var now = game.Hour;
        if (now == state.LastFreeHour) return;
        var (hours, midnights) = state.LastFreeHour == 0 ? (1, 0) : (Math.Max(0, now - state.LastFreeHour), Math.Max(0, game.Today - state.LastFreeDay));
        var (secondsPerHour, atMidnight) = (role.CommonSetting(CommonValueDefine.COMMON_FREECURETIME), role.CommonSetting(CommonValueDefine.COMMON_FREECUREDAY));
        state.FreeTreatmentSeconds = (int)Math.Min(HoursInDay * secondsPerHour + atMidnight, state.FreeTreatmentSeconds + (long)hours * secondsPerHour + (long)midnights * atMidnight);
        (state.LastFreeHour, state.LastFreeDay) = (now, game.Today);
        role.Send(new cure_update_free_seconds_s2c(state.FreeTreatmentSeconds));
    }

    static TownBuilding? Infirmary(Role role) => role.WorkingBuilding(BuildingType.TREATMENT);

    void OpenBeds(Role role)
    {
        if (Infirmary(role) is not { } infirmary) return;
        var beds = role.State<InfirmaryState>().Beds;
        while (beds.Count < role.EffectOf(infirmary, (int)BuildingEffectType.TREATMENT_LIMIT))
        {
            beds.Add(new Bed());
            role.Send(new cure_add_data_s2c(ToWire(role, beds[^1])));
        }
    }

    static Bed? BedOf(Role role, long hero) => role.State<InfirmaryState>().Beds.Find(bed => bed.Hero == hero);

    static Bed BedAt(Role role, int building, int number)
    {
        Refusal.If(Infirmary(role)?.Id != building, Refusal.Failed);
        return role.State<InfirmaryState>().Beds.ElementAtOrDefault(number - 1) ?? throw new Refusal(Refusal.Failed);
    }

    static Bed OccupiedBed(Role role, int building, int number)
    {
        var bed = BedAt(role, building, number);
        Refusal.If(bed.Hero == 0, Refusal.Failed);
        return bed;
    }

    void StartTreatment(Role role, cure_start_c2s ask)
    {
        var (bed, hero) = (BedAt(role, ask.building_id, ask.index), role.HeroAtHome(ask.heroid));
        Refusal.If(bed.Hero != 0 || BedOf(role, hero.Id) is not null || IsAway(role, hero.Id), Refusal.HeroIsBusy);
        Refusal.If(!NeedsCure(hero), Refusal.Failed);
        Battles.CancelFightOf(role, hero.Id);
        var seconds = Seconds(role, hero);
        bed.Hero = hero.Id;
        bed.StartTime = game.Now;
        bed.EndTime = game.Now + seconds;
        var isSame = role.State<InfirmaryState>().EarlyDischarges.Remove(hero.Id, out var lacked) && lacked == hero.LostHealth;
        role.Report(PlayerAction.TreatedHero, isSame ? 0 : 1, [hero.Id]);
        role.Send(new cure_update_data_s2c(ToWire(role, bed)));
        role.Send(new cure_start_s2c(ask.building_id, ask.index, hero.Id));
    }

    /// <summary>The hero keeps the health regained so far, but wounds only heal at the end.</summary>
    void StopTreatment(Role role, cure_abort_c2s ask)
    {
        var bed = OccupiedBed(role, ask.building_id, ask.index);
        var hero = role.Hero(bed.Hero);
        var regained = (int)((hero.LostHealth + HealthOfWounds(hero)) * (long)(game.Now - bed.StartTime) / Math.Max(1, bed.EndTime - bed.StartTime));
        role.Change(hero, each => each.LostHealth -= Math.Min(each.LostHealth, regained));
        role.State<InfirmaryState>().EarlyDischarges[hero.Id] = hero.LostHealth;
        ClearBed(role, bed);
        role.Send(new cure_abort_s2c());
    }

    void ClearBed(Role role, Bed bed)
    {
        bed.Hero = 0;
        bed.StartTime = bed.EndTime = 0;
        role.Send(new cure_update_data_s2c(ToWire(role, bed)));
    }

    cure_room ToWire(Role role, Bed bed) =>
        new(Infirmary(role)?.Id ?? 0, (byte)(role.State<InfirmaryState>().Beds.IndexOf(bed) + 1), bed.Hero, bed.Hero == 0 ? 0 : Math.Max(0, bed.EndTime - game.Now));

    internal static bool NeedsCure(Hero hero) => hero.LostHealth > 0 || hero.Wounds.Count > 0;

    bool IsAway(Role role, long hero) =>
        game.Features.OfType<IHeroOccupier>().Any(feature => feature != this && feature.AreHeroesOutOfTown && feature.Occupies(role, hero));

    /// <summary>
    /// If no hero needs treatment, the player's request still counts for tasks that ask for a treatment. Otherwise, the player could not complete
    /// these tasks.
    /// </summary>
    static void CountVisit(Role role)
    {
        if (!role.Company.Heroes.Exists(NeedsCure)) role.Report(PlayerAction.FoundNoPatients);
    }

    long HealthOfWounds(Hero hero) => hero.Wounds.Sum(wound => (long)(game.Table<unusual_level_proto>().Find($"{wound.Key}_{wound.Value}")?.hpval ?? 0));

    int Seconds(Role role, Hero hero) => BedOf(role, hero.Id) is { } bed
        ? Math.Max(0, bed.EndTime - game.Now)
        : TreatRules.SecondsFor(Math.Min(hero.LostHealth, HeroCondition.MaxHealth(role, hero)) + HealthOfWounds(hero), role.EffectOf(Infirmary(role)!, (int)BuildingEffectType.TREATMENT_SPEED));

    /// <summary>Heals heroes immediately. This uses up free treatment time first, and then costs gold.</summary>
    void HealNow(Role role, params Hero[] heroes)
    {
        Refusal.If(Infirmary(role) is null || heroes.Length == 0 || !Array.TrueForAll(heroes, NeedsCure), Refusal.Failed);
        var (state, seconds) = (role.State<InfirmaryState>(), heroes.Sum(hero => Seconds(role, hero)));
        var free = Math.Min(state.FreeTreatmentSeconds, seconds);
        state.FreeTreatmentSeconds -= free;
        role.Send(new cure_update_free_seconds_s2c(state.FreeTreatmentSeconds));
        role.Pay(ResourceTypeDefine.GOLD, TreatRules.GoldFor(Math.Max(0, seconds - free - MaxClockSkewSeconds), role.TownSetting(TreatRules.CurePriceKey)));
        // Only counts heroes who are not in beds. The others were already counted when their treatment began.
        role.Report(PlayerAction.TreatedHero, heroes.Count(hero => BedOf(role, hero.Id) is null), [.. heroes.Select(static hero => hero.Id)]);
        foreach (var hero in heroes) Heal(role, hero);
    }

    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        foreach (var bed in role.State<InfirmaryState>().Beds.Where(bed => heroes.Contains(bed.Hero))) ClearBed(role, bed);
        foreach (var hero in heroes) role.State<InfirmaryState>().EarlyDischarges.Remove(hero);
    }

    void Heal(Role role, Hero hero)
    {
        HeroCondition.Recover(role, hero);
        if (BedOf(role, hero.Id) is { } bed) ClearBed(role, bed);
    }
}
