/*
 * Raises heroes through levels, breakthroughs and awakenings, and manages the specialities that
 * the last two earn. A handler checks the request, takes the price, changes the hero and then
 * informs the client. SpecialityChoices counts the picks a hero has left, and OfferedSpecialities
 * holds the current offer. AddChoice grants a pick, ChooseSpeciality spends one, and
 * ResetSpecialities gives spent ones back, and OfferSpecialities draws the offers for all three.
 */
using static Shared.CommonValueDefine;

namespace StandIn;

/// <summary>Levels, breakthroughs, awakenings and specialities of heroes.</summary>
public sealed class HeroGrowth(Game game) : IFeature
{
    const int MaxOfferedSpecialities = 3;

    public void Register(Routes on)
    {
        on.Msg<hero_enhance_levelup_c2s>(LevelUp);
        on.Msg<hero_enhance_break_c2s>(BreakThrough);
        on.Msg<hero_enhance_weak_c2s>(Awaken);
        on.Msg<hero_enhance_skill_levelup_c2s>(ChooseSpeciality);
        on.Msg<hero_reset_trait_c2s>(ResetSpecialities);
    }

    /// <summary>
    /// Returns the essence that the player gets back when a hero is dismissed or used for an awakening: four fifths of the essence spent on this
    /// hero.
    /// </summary>
    public static int EssenceRefundOf(Role role, Hero hero) => (int)Math.Round(EssenceSpentOn(role, hero) * 0.8);

    /// <summary>
    /// Adds up the price of each level that was paid for, plus the experience towards the next one
    /// and PaidEssence. Levels below FreeLevel and levels gained by awakening cost no essence. At
    /// level 30 with 5 awakened levels and FreeLevel 10, this sums the 15 rows from 10 to 24.
    /// Math.Max is needed because Range throws on a negative count.
    /// </summary>
    internal static int EssenceSpentOn(Role role, Hero hero)
    {
        var levels = role.Game.Table<level_proto>();
        return Enumerable.Range(hero.FreeLevel, Math.Max(0, hero.Level - role.AwakenedLevels(hero) - hero.FreeLevel)).Sum(level => levels.FindById(level)!.hero_exp)
            + hero.Experience + hero.PaidEssence;
    }

    /// <summary>
    /// Returns the essence needed for the next levels, less the experience the hero already has.
    /// Prices follow the level without awakenings: at level 30 with 5 awakened levels, 3 levels use
    /// rows 25 to 27. Levels without a row add nothing, and for 0 levels the result is zero or
    /// below.
    /// </summary>
    public static int EssenceFor(Role role, Hero hero, int levels) =>
        Enumerable.Range(hero.Level - role.AwakenedLevels(hero), levels).Sum(level => role.Game.Table<level_proto>().FindById(level)?.hero_exp ?? 0) - hero.Experience;

    static void LevelUp(Role role, hero_enhance_levelup_c2s ask)
    {
        var hero = role.HeroAtHome(ask.heroid);
        Refusal.If(hero.Level >= Math.Min(role.LevelCap(hero), role.TrainingLevelCap), Refusal.MaxLevelReached);
        // Experience counts towards the price: if 500 is needed and the hero has 120, the player
        // pays 380. The level-up then sets the experience to 0.
        role.Pay(Shared.ResourceTypeDefine.ESSENCE, Math.Max(0, role.ExperienceToNextLevel(hero) - hero.Experience));
        role.Change(hero, grown => (grown.Level, grown.Experience) = (grown.Level + 1, 0));
        role.Report(PlayerAction.TrainedHero, [hero.Id]);
        role.Send(new hero_enhance_levelup_s2c(hero.Id, hero.Level));
        role.RaiseWeakHeroes();
    }

    void BreakThrough(Role role, hero_enhance_break_c2s ask)
    {
        var hero = role.HeroAtHome(ask.heroid);
        Refusal.If(hero.BreakThroughs >= game.Table<hero_break_limit_proto>().Count, Refusal.MaxLevelReached);
        // A breakthrough is only possible once the hero has reached its current level cap.
        Refusal.If(hero.Level < role.LevelCap(hero), Refusal.TooEarly);
        // The prices are indexed by the breakthroughs made so far, so the first uses entry 0, and
        // this has to run before the increment below. Each list is a flat row of pairs of resource
        // and amount: four numbers mean two payments.
        foreach (var price in role.HeroRow(hero.Proto).break_prop[hero.BreakThroughs].list.Chunk(2)) role.Pay(price[0], price[1]);
        var gains = role.Change(hero, grown => grown.BreakThroughs++);
        AddChoice(role, hero);
        role.Report(PlayerAction.BrokeThrough);
        role.Send(new hero_enhance_break_s2c(hero.Id, gains, [.. hero.OfferedSpecialities]));
        role.RaiseWeakHeroes();
        if (hero.OfferedSpecialities.Count > 0) role.SendSpecialityChoice();
    }

    void Awaken(Role role, hero_enhance_weak_c2s ask)
    {
        var hero = role.HeroAtHome(ask.heroid);
        var step = game.Table<hero_weak_proto>().FindById(hero.Awakenings + 1) ?? throw new Refusal(Refusal.MaxLevelReached);
        // Distinct stops one hero that is listed twice from counting as two copies.
        Hero[] copies = [.. ask.cost_heroids.Distinct().Select(role.GetIdleHero)];
        // Copies and substitute items together have to match the step exactly: if it needs 3, two
        // copies and one item will do. The hero itself, other kinds of heroes and the mascot can't
        // be used up.
        Refusal.If(Array.Exists(copies, copy => copy == hero || copy.Proto != hero.Proto || copy.Id == role.Company.Mascot) || copies.Length + ask.item_count != step.nums, Refusal.NotEnoughItems);
        Refusal.If(Array.Exists(copies, copy => copy.IsLocked), Refusal.HeroIsLocked);
        role.Use(SubstituteItemOf(role, hero), ask.item_count);
        // The refund is worked out from the copies' levels and experience before they are
        // dismissed.
        var back = copies.Sum(copy => EssenceRefundOf(role, copy));
        rw[] returned = back > 0 ? [new rw(Shared.ResourceTypeDefine.ESSENCE, back, 0)] : [];
        role.Dismiss(copies);
        role.Give(returned);
        // The levels gained here are free. AwakenedLevels is what keeps them out of later prices
        // and refunds.
        var gains = role.Change(hero, grown => (grown.Awakenings, grown.Level) = (grown.Awakenings + 1, grown.Level + step.level));
        AddChoice(role, hero);
        role.Report(PlayerAction.BrokeThrough);
        role.Send(new hero_enhance_weak_success_s2c(hero.Id, hero.Awakenings, returned, hero.Proto, 0, [.. hero.OfferedSpecialities], gains));
        if (hero.OfferedSpecialities.Count > 0) role.SendSpecialityChoice();
    }

    /// <summary>An awakening costs copies of the hero. Returns the ID of the item that can replace a copy.</summary>
    static int SubstituteItemOf(Role role, Hero hero)
    {
        var row = role.HeroRow(hero.Proto);
        // A nonzero resourcetype decides first, whatever the stars. Otherwise heroes with five or
        // more stars use one item and the rest another.
        return role.CommonSetting(row.resourcetype != 0 ? COMMON_WEAKITEMSPECIAL : row.star > 4 ? COMMON_WEAKITEMSTART5 : COMMON_WEAKITEMSTART4);
    }

    void ChooseSpeciality(Role role, hero_enhance_skill_levelup_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        Refusal.If(!hero.OfferedSpecialities.Contains(ask.skillid), Refusal.Failed);
        // Has to be read before the next line, which adds the speciality. A new one starts at
        // level 1, since a missing entry counts as 0.
        var isNew = !hero.Specialities.ContainsKey(ask.skillid);
        var skill = new magic_skill(ask.skillid, hero.Specialities[ask.skillid] = hero.Specialities.GetValueOrDefault(ask.skillid) + 1, []);
        role.Send(isNew ? new skill_add_s2c(hero.Id, skill) : new skill_update_s2c(hero.Id, skill));
        // Spent before the new offer is drawn, because OfferSpecialities leaves the offer empty
        // when no choices remain. An empty offer then refuses further picks.
        hero.SpecialityChoices--;
        OfferSpecialities(role, hero);
        role.Send(new hero_enhance_skill_levelup_success_s2c(hero.Id, ask.skillid));
        role.SendSpecialityChoice();
        if (hero.OfferedSpecialities.Count > 0) role.Send(new hero_enhance_skill_to_levelup_s2c(hero.Id, [.. hero.OfferedSpecialities]));
    }

    void ResetSpecialities(Role role, hero_reset_trait_c2s ask)
    {
        var hero = role.HeroAtHome(ask.heroid);
        Refusal.If(hero.Specialities.Count == 0, Refusal.Failed);
        role.Use(role.CommonSetting(COMMON_UDDATESPECIAL), role.CommonSetting(COMMON_UDDATESPECIAL, 1));
        // Each level cost one choice, so specialities at levels 2 and 3 give back 5. This has to
        // be added up before Clear.
        hero.SpecialityChoices += hero.Specialities.Values.Sum();
        hero.Specialities.Clear();
        OfferSpecialities(role, hero);
        role.Send(new skill_reset_s2c(hero.Id, role.Skills(hero).skills));
        role.Send(new hero_reset_trait_success_s2c(hero.Id));
        role.SendSpecialityChoice();
        role.Send(new hero_enhance_skill_to_levelup_s2c(hero.Id, [.. hero.OfferedSpecialities]));
    }

    void AddChoice(Role role, Hero hero)
    {
        hero.SpecialityChoices++;
        // An offer that is still open is kept, so earning another choice doesn't replace the
        // specialities on show.
        if (hero.OfferedSpecialities.Count == 0) OfferSpecialities(role, hero);
    }

    /// <summary>Offers random specialities for the player to choose from, or none if all are at their highest level.</summary>
    static void OfferSpecialities(Role role, Hero hero)
    {
        var row = role.HeroRow(hero.Proto);
        // Pairs each speciality with its highest level and keeps those the hero can still raise.
        int[] open = [.. row.specialids.Zip(row.specialmaxlevel).Where(each => hero.Specialities.GetValueOrDefault(each.First) < each.Second).Select(each => each.First)];
        // With nothing left to raise, leftover choices are dropped.
        if (open.Length == 0) hero.SpecialityChoices = 0;
        GameRandom.Shuffle(open);
        // Taking from the shuffled list gives up to three different specialities, or fewer if
        // fewer are open.
        hero.OfferedSpecialities = hero.SpecialityChoices > 0 ? [.. open.Take(MaxOfferedSpecialities)] : [];
    }
}
