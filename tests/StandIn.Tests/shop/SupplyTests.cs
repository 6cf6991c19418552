using Client;

namespace StandIn.Tests;

public sealed class SupplyTests : RoleFixture
{
    const int Gold = ResourceTypeDefine.GOLD, Stamina = ResourceTypeDefine.PHYSICAL;

    long Has(int resource) => Own(role => role.Count(resource));

    [Fact]
    public async Task Stamina_price_rises_with_each_purchase_and_restarts_the_next_day()
    {
        Own(role => role.Give(Gold, 1000));
        foreach (var (i, price) in new[] { 60, 60, 90, 120 }.Index())
        {
            var (gold, stamina) = (Has(Gold), Has(Stamina));
            var answer = await Player.Ask(new res_supply_buy_physical_c2s());
            Assert.Equal(i + 1, answer.OfType<res_supply_physical_bought_times_update_s2c>().Single().physical_bought_times);
            Assert.Equal(60, answer.OfType<res_supply_buy_physical_success_s2c>().Single().add_physical);
            Assert.Equal((gold - price, stamina + 60), (Has(Gold), Has(Stamina)));
        }
        var left = Has(Gold);
        await Refused<res_supply_error_s2c>(new res_supply_buy_physical_c2s());
        Assert.Equal(left, Has(Gold));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Contains(await Player.Ask(null), static message => message is res_supply_physical_bought_times_update_s2c { physical_bought_times: 0 });
        await Player.Ask(new res_supply_buy_physical_c2s());
        Assert.Equal(left - 60, Has(Gold));
    }

    [Fact]
    public async Task Step_and_supply_purchases_need_enough_gold()
    {
        Own(role => role.Give(Gold, 1000));
        var (gold, steps) = (Has(Gold), Has(ResourceTypeDefine.MOVE_POINT));
        Assert.Equal(60, (await Ask<move_point_buy_success_s2c>(new move_point_buy_c2s())).add_move_point);
        Assert.Equal((gold - 40, steps + 60), (Has(Gold), Has(ResourceTypeDefine.MOVE_POINT)));
        var (essence, sold) = (Has(ResourceTypeDefine.ESSENCE), await Ask<res_supply_buy_s2c>(new res_supply_buy_c2s(7)));
        Assert.Equal((ResourceTypeDefine.ESSENCE, 200), (sold.type, sold.count));
        Assert.Equal((gold - 60, essence + 200), (Has(Gold), Has(ResourceTypeDefine.ESSENCE)));
        await Refused<res_supply_error_s2c>(new res_supply_buy_c2s(0));
        Own(role => role.Pay(Gold, (int)role.Count(Gold)));
        var stamina = Has(Stamina);
        await Player.Ask(new res_supply_buy_physical_c2s());
        Assert.Equal((0, stamina), (Has(Gold), Has(Stamina)));
        Assert.Equal(0, Own(static role => role.Today<Supplies.SuppliesToday>().Stamina));
    }
}
