namespace StandIn.Tests;

public sealed class WishTests : RoleFixture
{
    const int WishingPool = (int)BuildingDefine.BuildingType.WISHPOOL, StartGold = 1000;

    static void RepairPool(Role role) => role.Town.Buildings.Find(static building => building.Type == WishingPool)!.Level = 1;

    long Gold => WithRole(static role => role.Count(ResourceTypeDefine.GOLD));

    void SetStartGold() => WithRole(static role => role[RoleKey.Gold] = StartGold);

    [Fact]
    public async Task Three_wishes_are_allowed_per_day_and_the_first_is_free()
    {
        SetStartGold();
        await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_c2s());
        WithRole(RepairPool);
        foreach (var left in (int[])[StartGold, StartGold - 20, StartGold - 60])
        {
            var answer = await Player.Ask(new wish_pool_do_c2s());
            // The number of wishes must arrive before the result, so that the client already knows the next price when it shows the result.
            Assert.Equal([typeof(wish_pool_add_times_s2c), typeof(wish_pool_do_success_s2c)],
                answer.Where(static message => message is wish_pool_add_times_s2c or wish_pool_do_success_s2c).Select(static message => message.GetType()));
            var won = answer.OfType<wish_pool_do_success_s2c>().Single();
            Assert.Equal(WithRole(role => role.Game.Table<wish_pool_range_proto>().FindById(won.index)!.self_rewards[0]), won.rewards.Single().protoid);
            Assert.Equal(left, Gold);
        }
        await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Single((await Player.Ask(new wish_pool_do_c2s())).OfType<wish_pool_reset_s2c>());
        Assert.Equal(StartGold - 60, Gold);
    }

    [Fact]
    public async Task Wish_without_enough_gold_is_refused()
    {
        WithRole(static role =>
        {
            RepairPool(role);
            role[RoleKey.Gold] = 19;
        });
        await Player.Ask(new wish_pool_do_c2s());
        await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_c2s());
        Assert.Equal((1, 19), ((int)WithRole(static role => role.Today<WishingPools.WishesToday>().WishesInOwnPool), (int)Gold));
    }

    [Fact]
    public async Task Player_can_wish_once_a_day_at_two_other_pools_whose_owners_are_told()
    {
        SetStartGold();
        WithRole(RepairPool);
        var (host, neighbour) = (await Player.CreateInGame(Servers, "Neighbour"), BotPlayers.IdOf(0));
        await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_in_other_c2s(host.RoleId));
        Servers.Host.Server.Run(game => RepairPool(game.Role(host.RoleId)));
        foreach (var nobody in (long[])[Player.RoleId, 77, -1]) await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_in_other_c2s(nobody));
        foreach (var id in (long[])[host.RoleId, neighbour])
        {
            Assert.Equal(id, (await Ask<wish_pool_add_other_roleid_s2c>(new wish_pool_do_in_other_c2s(id))).roleid);
            await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_in_other_c2s(id));
        }
        await AssertRefused<wish_pool_error_s2c>(new wish_pool_do_in_other_c2s(BotPlayers.IdOf(1)));
        Assert.Equal(StartGold - 20, Gold);
        var book = (await host.Ask(new building_query_visit_record_c2s())).OfType<building_visit_record_s2c>().Single();
        Assert.Equal((Player.RoleId, (byte)BuildingInfoDefine.BuildingVisitType.WISH_POOL), (book.list[^1].role.roleid, book.list[^1].type));
    }
}
