namespace StandIn.Tests;

public sealed class ExpeditionLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    static long[] Heroes(Role role, int count) => [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(count).Select(static hero => hero.Id)];

    [Fact]
    public Task Team_has_room_for_so_many_heroes() => AssertRefusedAtLimit(Refusal.Failed, static (role, isOneMore) =>
    {
        var route = role.Game.Table<expedition_difficulty_proto>().FindById(1)!;
        foreach (var hero in role.Game.Table<servant_hero_proto>()._table.Where(static row => row.resourcetype == 0).Take(route.limit + 1))
            role.Join(hero.Number);
        return new expedition_apply_c2s(1, Heroes(role, isOneMore ? route.limit + 1 : route.limit));
    });

    [Fact]
    public Task Route_opens_after_the_one_before() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isEarly) =>
    {
        role.State<ExpeditionRecord>().MaxDifficulty = isEarly ? 1 : 2;
        return new expedition_apply_c2s(2, Heroes(role, 1));
    });
}
