/*
 * Checks rules about heroes exactly where they start to apply. Each test hands
 * AssertRefusedAtLimit a refusal and a function that prepares a role and returns the request to
 * send. The function's flag sets the one condition on which the refusal depends, so the two
 * variants of a test differ in nothing else.
 */
namespace StandIn.Tests;

public sealed class HeroLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    const int HeroType = 20101, OtherHeroType = 20201;

    /// <summary>Returns the hero's table ID.</summary>
    static int DismissibleHero(Role role) => role.Game.Table<servant_hero_proto>()._table.First(static row => row.resourcetype == 0).Number;

    [Fact]
    public Task Locked_hero_cannot_be_dismissed() => AssertRefusedAtLimit(Refusal.HeroIsLocked, static (role, isLocked) =>
    {
        var hero = role.Join(DismissibleHero(role));
        hero.IsLocked = isLocked;
        return new hero_decompose_c2s([hero.Id]);
    });

    [Fact]
    public Task Hero_on_the_main_screen_cannot_be_dismissed() => AssertRefusedAtLimit(Refusal.Failed, static (role, isShown) =>
    {
        var hero = role.Join(DismissibleHero(role));
        if (isShown) role.Company.Mascot = hero.Id;
        return new hero_decompose_c2s([hero.Id]);
    });

    [Fact]
    public Task Awakening_takes_no_other_kind_of_hero() => AssertRefusedAtLimit(Refusal.NotEnoughItems, static (role, isOther) =>
        new hero_enhance_weak_c2s(role.Join(HeroType).Id, [role.Join(isOther ? OtherHeroType : HeroType).Id], 0));

    [Fact]
    public Task Last_break_through_is_the_last() => AssertRefusedAtLimit(Refusal.MaxLevelReached, static (role, isLast) =>
    {
        var (hero, all) = (role.Join(HeroType), role.Game.Table<hero_break_limit_proto>().Count);
        // Each step's list holds pairs of item and amount. Giving the price of all steps keeps a
        // shortage of materials from deciding the outcome.
        foreach (var price in role.HeroRow(HeroType).break_prop.SelectMany(static step => step.list.Chunk(2))) role.Give(price[0], price[1]);
        hero.BreakThroughs = isLast ? all : all - 1;
        // The level cap rises with breakthroughs, so the level must be set after them.
        hero.Level = role.LevelCap(hero);
        return new hero_enhance_break_c2s(hero.Id);
    });

    [Fact]
    public Task Hero_without_specialities_has_none_to_choose_again() => AssertRefusedAtLimit(Refusal.Failed, static (role, hasNone) =>
    {
        var hero = role.Join(HeroType);
        role.Give(role.CommonSetting(CommonValueDefine.COMMON_UDDATESPECIAL), role.CommonSetting(CommonValueDefine.COMMON_UDDATESPECIAL, 1));
        // The key is the row number followed by 11, so row 20101 gives 2010111.
        if (!hasNone) hero.Specialities[role.HeroRow(HeroType).Number * 100 + 11] = 1;
        return new hero_reset_trait_c2s(hero.Id);
    });

    [Fact]
    public Task Heroes_talk_so_many_times_a_day() => AssertRefusedAtLimit(Refusal.DailyLimitReached, static (role, isOneMore) =>
    {
        var max = role.Game.Table<hero_interaction_common_proto>().Find(CampInteractiveDefine.TRIGGER_MAX_TIMES_ONEDAY)!.value[0];
        // The counter holds the talks already used: at max the next is refused, at max - 1 one is
        // left.
        role.Today<Greetings.GreetingsToday>().Count = isOneMore ? max : max - 1;
        return new camp_interactive_do_c2s(role.Company.Heroes[0].Id);
    });
}
