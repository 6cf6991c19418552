using Client;
using static Shared.BuildingDefine;

namespace StandIn.Tests;

// The heroes' training. The bot trains one team evenly, with a fighter in front and a healer.
sealed partial class PlayerBot
{
    /// <summary>
    /// The number of heroes to train, including the team. Heroes outside the team are only trained while the team itself cannot grow. They are needed
    /// for errands, expeditions, the Barge and the town's defence.
    /// </summary>
    const int TrainedHeroes = 12;
    /// <summary>
    /// The bot keeps a reserve of essence for the team's next levels: enough for LevelsAhead levels, but at most MaxReserve. Heroes outside the team
    /// only get a second breakthrough if there is more essence than this reserve.
    /// </summary>
    const int LevelsAhead = 5, MaxReserve = 40_000;

    /// <summary>
    /// Higher levels of trust cost the same materials as breakthroughs. The bot therefore waits until every hero in the team has made the
    /// breakthroughs that unlock the highest levels.
    /// </summary>
    const int LastCheapTrustLevel = 4, BreakThroughsForMaxLevel = 5;
    const int MaxAwakenings = 4;

    const int Ticket = 3101, TenGuests = 10, PriceOfTen = 1350, LevelsPerStar = 6;

    static readonly int[] trends = [1, 2, 3, 1, 1];

    const int MaxTries = 3;

    public int Retries { get; private set; }

    Hero[] Team(int size) => WithRole(role => DefaultTeam.Of(
        role.Company.Heroes.OrderByDescending(hero => hero.Level + LevelsPerStar * role.HeroRow(hero.Proto).star).DistinctBy(static hero => hero.Proto),
        trends.Take(size), hero => role.HeroRow(hero.Proto).trend));

    public double TeamLevel => Team(TeamSize).Average(static hero => hero.Level);

    /// <summary>Fights the offered battle with the given heroes, in the given order.</summary>
    /// <returns>The server's responses to the battle's result. Null if no battle begins.</returns>
    async Task<base_message[]?> Fight(IEnumerable<long> heroes)
    {
        var line = heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero)).ToArray();
        if ((await AskAndRecord(new battle_start_c2s(line, WithRole(AmuletHabit.Worn)?.Id ?? 0))).OfType<battle_data_init_s2c>().SingleOrDefault() is not { } battle)
            return null;
        var breaksThrough = WithRole(static role => role.Has(FunctionOpenDefine.FUNC_BREAKSCHEME));
        var report = Fighter.Report(battle, out var outcome, breaksThrough);
        // If the team loses a fight during an exploration, the game lets the player try again.
        for (var tries = 1; !outcome.IsWon && tries < MaxTries && BattleRules.Of((BattleType)battle.battle_type).OffersRetry; tries++)
        {
            Retries++;
            battle = (await AskAndRecord(new battle_retry_c2s(1))).OfType<battle_data_init_s2c>().Single();
            report = Fighter.Report(battle, out outcome, breaksThrough);
        }
        return await AskAndRecord(report);
    }

    sealed class Tavern : IHabit
    {
        public int Order => 30;
        public Task BeforeEachLevel(PlayerBot player) => player.RecruitHeroes();
    }

    async Task RecruitHeroes()
    {
        await MakeRoom();
        while (WithRole(static role => role.Count(Ticket)) > 0 && await Ask(new bar_draw_c2s(1, 0))) ;
        while (WithRole(static role => role.Count(ResourceTypeDefine.GOLD)) >= PriceOfTen && await Ask(new bar_draw_c2s(TenGuests, 0))) ;
    }

    sealed class Training : IHabit
    {
        public int Order => 50;
        public Task BeforeEachLevel(PlayerBot player) => player.TrainTeam();
        public Task Leave(PlayerBot player) => player.TrainTeam();
    }

    async Task TrainTeam()
    {
        var size = WithRole(static role => role.Journey.PassCounts.ContainsKey(1003)) ? 4 : 3;
        while (Team(size).OrderBy(static hero => hero.Level).ToArray() is { Length: > 0 } team && await GrowOneHero(team)) ;
        if (WithRole(role => Team(size).All(hero => hero.Level >= Math.Min(role.LevelCap(hero), role.TrainingLevelCap)))) await TrainSubstitutes(Team(size));
        foreach (var hero in Team(size)) await Awaken(hero);
        // An awakening can cost cores, and the hero's number of stars determines the kind of core. Awakens heroes outside the team only if the team
        // does not need the same kind.
        var reserved = Team(size).Where(static hero => hero.Awakenings < MaxAwakenings).Select(StarsOf).ToHashSet();
        foreach (var hero in TeamAndSubstitutes().Where(hero => !reserved.Contains(StarsOf(hero)))) await Awaken(hero);

        int StarsOf(Hero hero) => WithRole(role => role.HeroRow(hero.Proto).star);
    }

    /// <summary>The team and its substitutes, who fight when the team is away or wounded.</summary>
    Hero[] TeamAndSubstitutes() => WithRole(static role => role.Company.Heroes.DistinctBy(static hero => hero.Proto).OrderByDescending(hero => role.HeroRow(hero.Proto).star)
        .Take(TrainedHeroes).OrderBy(static hero => hero.Level).ToArray());

    async Task TrainSubstitutes(Hero[] team)
    {
        while (await GrowOneHero([.. TeamAndSubstitutes().Where(static hero => hero.BreakThroughs < 2)], static hero => hero.BreakThroughs == 0)) ;
        var kept = team.SelectMany(hero => WithRole(role => role.HeroRow(hero.Proto).break_prop.Skip(hero.BreakThroughs).SelectMany(MaterialsOf).ToArray()))
            .ToLookup(static price => price.Thing, static price => price.Count);
        while (WithRole(role => role.Count(ResourceTypeDefine.ESSENCE) > Math.Min(MaxReserve, LevelsAhead * team.Where(static hero => hero.Level < MaxHeroLevel).Sum(role.ExperienceToNextLevel))) && await GrowOneHero(TeamAndSubstitutes(), IsSpare))
            ;

        bool IsSpare(Hero hero) =>
            WithRole(role => NextBreakThroughPrice(role, hero).All(price => role.Count(price.Thing) - kept[price.Thing].Sum() >= price.Count));
    }

    static IEnumerable<(int Thing, int Count)> MaterialsOf(IntegerList step) => step.list.Chunk(2).Select(static pair => (pair[0], pair[1]));

    static IEnumerable<(int Thing, int Count)> NextBreakThroughPrice(Role role, Hero hero) =>
        role.HeroRow(hero.Proto).break_prop.Skip(hero.BreakThroughs).Take(1).SelectMany(MaterialsOf);

    /// <summary>Whether an item is missing for the team's next breakthrough. Only checks the hero with the fewest missing items.</summary>
    bool IsMissing(int thing) => WithRole(role => Team(TeamSize)
        .Select(hero => NextBreakThroughPrice(role, hero).Select(price => (price.Thing, Count: price.Count - role.Count(price.Thing))).Where(static price => price.Count > 0).ToArray())
        .Where(static lack => lack.Length > 0).MinBy(static lack => lack.Sum(static price => price.Count))?.Any(price => price.Thing == thing) == true);

    sealed class Befriending : IHabit
    {
        public int Order => 51;
        public bool IsDaily => true;

        public async Task Arrive(PlayerBot player)
        {
            foreach (var hero in player.Team(TeamSize)) await player.GiveGifts(hero);
        }
    }

    /// <summary>Awakens a hero with spare copies of the same hero, and with cores in place of missing copies.</summary>
    async Task Awaken(Hero hero)
    {
        if (WithRole(role => role.Game.Table<hero_weak_proto>().Find($"{hero.Awakenings + 1}")?.nums) is not { } needed) return;
        long[] copies = [.. WithRole(role => Copies(role, hero)).Take(needed)];
        if (await Ask(new hero_enhance_weak_c2s(hero.Id, copies, (byte)(needed - copies.Length)))) await ChooseSkills(hero);
    }

    /// <summary>Dismisses duplicates if there are not enough places for ten more heroes.</summary>
    async Task MakeRoom()
    {
        if (WithRole(static role => role.HeroCapacity - role.Company.Heroes.Count) >= TenGuests) return;
        var kept = Team(trends.Length);
        var duplicates = WithRole(role => role.Company.Heroes.DistinctBy(static hero => hero.Proto).SelectMany(hero => Copies(role, hero)).Except(kept.Select(static hero => hero.Id)).ToArray());
        await Ask(new hero_decompose_c2s(duplicates));
    }

    static long[] Copies(Role role, Hero hero) =>
        [.. role.Company.Heroes.Where(copy => copy.Proto == hero.Proto && copy.Id != hero.Id && copy.Level == copy.FreeLevel && copy.Id != role.Company.Mascot && !role.IsBusy(copy.Id))
            .Select(static copy => copy.Id)];

    async Task ChooseSkills(Hero hero)
    {
        while (WithRole(role => role.Hero(hero.Id).OfferedSpecialities.FirstOrDefault()) is not 0 and var skill && await Ask(new hero_enhance_skill_levelup_c2s(hero.Id, skill)))
            ;
    }

    async Task<bool> GrowOneHero(Hero[] team, Func<Hero, bool>? mayBreak = null)
    {
        foreach (var hero in team)
        {
            if (WithRole(role => hero.Level < Math.Min(role.LevelCap(hero), role.TrainingLevelCap) && role.Count(ResourceTypeDefine.ESSENCE) >= role.ExperienceToNextLevel(hero) - hero.Experience)
                && await Ask(new hero_enhance_levelup_c2s(hero.Id))) return true;
            if (WithRole(role => hero.Level < role.LevelCap(hero)) || mayBreak?.Invoke(hero) == false || !await Ask(new hero_enhance_break_c2s(hero.Id)))
                continue;
            await ChooseSkills(hero);
            return true;
        }
        return false;
    }

    async Task GiveGifts(Hero hero)
    {
        while (WithRole(role => role.HeroRow(hero.Proto).favorgift.Select(gift => role.Bag.Items.Find(item => item.Proto == gift.list[0])).FirstOrDefault(static item => item is not null)?.Slot) is { } gift
            && await Ask(new intimacy_send_gift_c2s(hero.Id, gift))) ;
        if (hero.TrustLevel < LastCheapTrustLevel || Team(TeamSize).All(static mate => mate.BreakThroughs >= BreakThroughsForMaxLevel))
            await Ask(new intimacy_break_c2s(hero.Id));
    }

    /// <summary>Heals heroes immediately, as long as the player has free treatment time left.</summary>
    async Task Heal()
    {
        if (WithRole(Infirmary) is not { } infirmary) return;
        foreach (var hero in WithRole(static role => role.Company.Heroes.Where(Treatment.NeedsCure).ToArray()))
        {
            var seconds = WithRole(role => TreatRules.SecondsFor(hero.LostHealth + hero.Wounds.Sum(wound => (long)role.Game.Table<unusual_level_proto>().Find($"{wound.Key}_{wound.Value}")!.hpval),
                role.EffectOf(infirmary, (int)BuildingEffectType.TREATMENT_SPEED)));
            if (seconds <= WithRole(static role => role.State<InfirmaryState>().FreeTreatmentSeconds))
                await Ask(new cure_hero_list_c2s(infirmary.Id, [hero.Id]));
        }
        await BandageTeam();
    }

    /// <summary>Bandages the heroes who fight next, with the largest bandages first.</summary>
    async Task BandageTeam()
    {
        foreach (var hero in Team(trends.Length))
        {
            while (WithRole(role => Treatment.NeedsCure(hero) && role.CanFight(hero))
                && WithRole(role => role.Bag.Items.Where(static item => item.Proto is > 4010 and < 4020 && item.Count > 1).MaxBy(static item => item.Proto)?.Slot) is { } slot
                && await Ask(new cure_replenish_c2s(hero.Id, slot, 0))) ;
        }
    }

    sealed class Nursing : IHabit
    {
        public int Order => 70;
        public Task Leave(PlayerBot player) => player.SendToInfirmary();
    }

    async Task SendToInfirmary()
    {
        await Heal();
        if (WithRole(Infirmary) is not { } infirmary) return;
        foreach (var hero in WithRole(static role => role.Company.Heroes.Where(Treatment.NeedsCure).OrderByDescending(static hero => hero.Level).ToArray()))
            if (WithRole(static role => role.State<InfirmaryState>().Beds.FindIndex(static bed => bed.Hero == 0)) is >= 0 and var bed)
                await Ask(new cure_start_c2s(infirmary.Id, (byte)(bed + 1), hero.Id));
    }

    static TownBuilding? Infirmary(Role role) =>
        role.Town.Buildings.Find(static building => building.Type == (int)BuildingType.TREATMENT && building.Level > 0);
}
