using Client;

namespace StandIn.Tests;

public sealed class HeroLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    const int Kind = 20101, OtherKind = 20201;

    /// <summary>Returns the table ID of a hero who can be dismissed.</summary>
    static int Ordinary(Role role) => role.Game.Table<servant_hero_proto>()._table.First(static row => row.resourcetype == 0).Number;

    [Fact]
    public Task Locked_hero_cannot_be_dismissed() => Refuses(Refusal.HeroIsLocked, static (role, isLocked) =>
    {
        var hero = role.Join(Ordinary(role));
        hero.IsLocked = isLocked;
        return new hero_decompose_c2s([hero.Id]);
    });

    [Fact]
    public Task Hero_on_the_main_screen_cannot_be_dismissed() => Refuses(Refusal.Failed, static (role, isShown) =>
    {
        var hero = role.Join(Ordinary(role));
        if (isShown) role.Company.Mascot = hero.Id;
        return new hero_decompose_c2s([hero.Id]);
    });

    [Fact]
    public Task Awakening_takes_no_other_kind_of_hero() => Refuses(Refusal.NotEnoughItems, static (role, isOther) =>
        new hero_enhance_weak_c2s(role.Join(Kind).Id, [role.Join(isOther ? OtherKind : Kind).Id], 0));

    [Fact]
    public Task Last_break_through_is_the_last() => Refuses(Refusal.IsHighest, static (role, isLast) =>
    {
        var (hero, all) = (role.Join(Kind), role.Game.Table<hero_break_limit_proto>().Count);
        foreach (var price in role.HeroRow(Kind).break_prop.SelectMany(static step => step.list.Chunk(2))) role.Give(price[0], price[1]);
        hero.Breaks = isLast ? all : all - 1;
        hero.Level = role.LevelCap(hero);
        return new hero_enhance_break_c2s(hero.Id);
    });

    [Fact]
    public Task Hero_without_specialities_has_none_to_choose_again() => Refuses(Refusal.Failed, static (role, hasNone) =>
    {
        var hero = role.Join(Kind);
        role.Give(role.Common(CommonValueDefine.COMMON_UDDATESPECIAL), role.Common(CommonValueDefine.COMMON_UDDATESPECIAL, 1));
        if (!hasNone) hero.Specialities[role.HeroRow(Kind).Number * 100 + 11] = 1;
        return new hero_reset_trait_c2s(hero.Id);
    });

    [Fact]
    public Task Heroes_talk_so_many_times_a_day() => Refuses(Refusal.EnoughForToday, static (role, isOneMore) =>
    {
        var max = role.Game.Table<hero_interaction_common_proto>().Find(CampInteractiveDefine.TRIGGER_MAX_TIMES_ONEDAY)!.value[0];
        role.Today<Greetings.SpokenToday>().Count = isOneMore ? max : max - 1;
        return new camp_interactive_do_c2s(role.Company.Heroes[0].Id);
    });
}
