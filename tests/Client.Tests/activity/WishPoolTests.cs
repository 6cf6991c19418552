namespace Client.Tests.Activity;

public sealed class WishPoolTests : GameFixture
{
    static WishPoolManager Pool => WishPoolManager.Instance;

    public WishPoolTests()
    {
        LoadGameTables();
        LoadTable(wish_pool_common_proto.Instance, """{ "1": { "value": 2 }, "2": { "value": 2 }, "3": { "value": 10 } }""");
        LoadTable(wish_pool_cost_proto.Instance, """{ "1": { "cost": 0 }, "2": { "cost": 20 }, "3": { "cost": 0 } }""");
    }

    [Fact]
    public void Wishing_pool_has_a_badge_while_a_wish_is_free()
    {
        Pool.recv_wish_pool_init_s2c(new wish_pool_init_s2c(0, [7]));
        var seen = new List<(int Left, int Cost, bool IsFree)>();
        for (var i = 0; i < 5; i++)
        {
            seen.Add((Pool.GetSelfLeftDoTimes(), Pool.GetSelfDoCostValue(), Pool.GetIsFree()));
            Pool.recv_wish_pool_add_times_s2c(new wish_pool_add_times_s2c());
        }
        // When no wishes are left, the price is 0. This must not be shown as a free wish.
        Assert.Equal([(3, 0, true), (2, 20, false), (1, 0, true), (0, 0, false), (0, 0, false)], seen);
    }

    [Fact]
    public void Wishes_in_other_towns_are_counted_separately_and_reset_each_day()
    {
        Pool.recv_wish_pool_init_s2c(new wish_pool_init_s2c(3, [7]));
        Assert.Equal(1, Pool.GetOtherLeftDoTimes());
        Pool.recv_wish_pool_add_other_roleid_s2c(new wish_pool_add_other_roleid_s2c(8));
        Pool.recv_wish_pool_add_other_roleid_s2c(new wish_pool_add_other_roleid_s2c(9));
        Assert.Equal((0, 0), (Pool.GetOtherLeftDoTimes(), Pool.GetSelfLeftDoTimes()));
        Pool.recv_wish_pool_reset_s2c(new wish_pool_reset_s2c());
        Assert.Equal((2, 3), (Pool.GetOtherLeftDoTimes(), Pool.GetSelfLeftDoTimes()));
    }
}
