using Client;

namespace StandIn.Tests;

public sealed class UndertownLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    static GroupMember Member(Role role) => role.Game.Store.Get<GroupBook>("undertown") is var book ? book.Groups[book.MemberOf[role.Id]].Find(role.Id)! : null!;

    [Fact]
    public Task Member_brings_so_many_heroes() => Refuses(Refusal.Failed, static (role, isOneMore) =>
    {
        var max = role.Game.Table<group_challenge_common_proto>().Find(GroupChallengeDefine.GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY)!.value;
        Hero[] heroes = [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto)];
        Member(role).Heroes = [.. heroes.Take(isOneMore ? max : max - 1).Select(hero => Combatant.CopyOf(role, hero))];
        return new group_challenge_devote_hero_c2s(heroes[^1].Id);
    }, new group_challenge_create_c2s(1, 0));

    [Fact]
    public Task Member_who_is_ready_cannot_take_heroes_back() => Refuses(Refusal.Failed, static (role, isReady) =>
    {
        var hero = role.Company.Heroes[0];
        (Member(role).Heroes, Member(role).IsReady) = ([Combatant.CopyOf(role, hero)], isReady);
        return new group_challenge_cancel_devote_hero_c2s(hero.Id);
    }, new group_challenge_create_c2s(1, 0));

    [Fact]
    public Task Entrance_opens_with_the_story() => Refuses(Refusal.TooEarly, static (role, isEarly) =>
    {
        var entrance = role.Game.Table<group_challenge_entrance_proto>()._table.MaxBy(static row => row.need_steptask)!;
        (role.State<Story>().Stage, role.State<Story>().Told) = (1, entrance.need_steptask - (isEarly ? 1 : 0));
        return new group_challenge_create_c2s(entrance.Number, 0);
    });
}
