using Client;

namespace StandIn.Tests;

/// <summary>Editions that sell gold count it apart, as their terms promise.</summary>
public sealed class BoughtGoldTests : RoleFixture
{
    [Fact]
    public void Earned_gold_goes_first_and_some_prices_take_bought_gold_alone()
    {
        Own(static role =>
        {
            role.Account.Edition = "Marl";
            role[RoleKey.Gold] = 1000;
            role.CountBoughtGold(300);
            role.Pay(ResourceTypeDefine.GOLD, 600);
            Assert.Equal((400, 300), Purse(role));
            role.Pay(ResourceTypeDefine.GOLD, 200);
            role.Give(ResourceTypeDefine.GOLD, 50);
            Assert.Equal((250, 200), Purse(role));
            Assert.Equal(Refusal.NotEnoughBoughtGold, Assert.Throws<Refusal>(() => role.PayBoughtGold(201)).Number);
            role.PayBoughtGold(150);
            Assert.Equal((100, 50), Purse(role));

            // Where none is sold, all of it will do.
            role.Account.Edition = "Test";
            role.PayBoughtGold(90);
            Assert.Equal((10, 10), Purse(role));
        });
    }

    /// <summary>Its order was not handed in before he moved, and nobody has logged in there yet.</summary>
    [Fact]
    public void What_was_paid_buys_packs_though_the_captain_has_moved_meanwhile() => Own(static role =>
    {
        role.Account.Edition = "";
        role[RoleKey.Gold] = 1000;
        role.CountBoughtGold(680);
        role.Account.Edition = "Marl";
        Assert.Equal((1000, 680), Purse(role));
    });

    [Fact]
    public async Task Nobody_pays_with_earned_gold_because_his_client_calls_itself_another()
    {
        await Player.LogIn(edition: "Marl");
        await Player.LogIn(edition: "Test");
        Own(static role =>
        {
            role[RoleKey.Gold] = 1000;
            Assert.Throws<Refusal>(() => role.PayBoughtGold(1));
        });
    }

    static (long, long) Purse(Role role) => (role[RoleKey.Gold], role[RoleKey.BoughtGold]);
}
