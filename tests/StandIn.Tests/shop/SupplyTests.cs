/*
 * Checks what stamina, steps and essence cost in gold by sending the player's requests directly to
 * the server, without a client window. WithRole prepares and reads the role on the server, and
 * Player.Ask returns the messages that answer a request. The tests compare amounts before and
 * after each purchase, and move the server's clock to reach the next day.
 */
namespace StandIn.Tests;

public sealed class SupplyTests : RoleFixture
{
    const int Gold = ResourceTypeDefine.GOLD, Stamina = ResourceTypeDefine.PHYSICAL;

    long CountOf(int resource) => WithRole(role => role.Count(resource));

    [Fact]
    public async Task Stamina_price_rises_with_each_purchase_and_restarts_the_next_day()
    {
        WithRole(role => role.Give(Gold, 1000));
        // Index pairs each price with its position from 0, so the third purchase has i = 2 and
        // costs 90. All four cost 330 of the 1000 gold given, so the fifth is not refused for lack
        // of gold.
        foreach (var (i, price) in new[] { 60, 60, 90, 120 }.Index())
        {
            var (gold, stamina) = (CountOf(Gold), CountOf(Stamina));
            var answer = await Player.Ask(new res_supply_buy_physical_c2s());
            Assert.Equal(i + 1, answer.OfType<res_supply_physical_bought_times_update_s2c>().Single().physical_bought_times);
            Assert.Equal(60, answer.OfType<res_supply_buy_physical_success_s2c>().Single().add_physical);
            Assert.Equal((gold - price, stamina + 60), (CountOf(Gold), CountOf(Stamina)));
        }
        var left = CountOf(Gold);
        await AssertRefused<res_supply_error_s2c>(new res_supply_buy_physical_c2s());
        Assert.Equal(left, CountOf(Gold));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        // No request is sent, yet the new day's count of 0 must arrive.
        Assert.Contains(await Player.Ask(null), static message => message is res_supply_physical_bought_times_update_s2c { physical_bought_times: 0 });
        await Player.Ask(new res_supply_buy_physical_c2s());
        // The price is back at 60, not 120 or more.
        Assert.Equal(left - 60, CountOf(Gold));
    }

    [Fact]
    public async Task Step_and_supply_purchases_need_enough_gold()
    {
        WithRole(role => role.Give(Gold, 1000));
        var (gold, steps) = (CountOf(Gold), CountOf(ResourceTypeDefine.MOVE_POINT));
        Assert.Equal(5, (await Ask<move_point_buy_success_s2c>(new move_point_buy_c2s())).add_move_point);
        Assert.Equal((gold - 40, steps + 5), (CountOf(Gold), CountOf(ResourceTypeDefine.MOVE_POINT)));
        // The tuple is evaluated from left to right, so the essence is counted before the
        // purchase.
        var (essence, sold) = (CountOf(ResourceTypeDefine.ESSENCE), await Ask<res_supply_buy_s2c>(new res_supply_buy_c2s(7)));
        Assert.Equal((ResourceTypeDefine.ESSENCE, 200), (sold.type, sold.count));
        // Steps cost 40 and essence 20, which makes 60 in all.
        Assert.Equal((gold - 60, essence + 200), (CountOf(Gold), CountOf(ResourceTypeDefine.ESSENCE)));
        await AssertRefused<res_supply_error_s2c>(new res_supply_buy_c2s(0));
        WithRole(role => role.Pay(Gold, (int)role.Count(Gold)));
        var stamina = CountOf(Stamina);
        await Player.Ask(new res_supply_buy_physical_c2s());
        Assert.Equal((0, stamina), (CountOf(Gold), CountOf(Stamina)));
        // A failed purchase must not count, since the count decides the next price.
        Assert.Equal(0, WithRole(static role => role.Today<Supplies.SuppliesToday>().Stamina));
    }
}
