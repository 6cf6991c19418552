namespace StandIn.Tests;

/// <summary>Tests editions that sell gold for money. Their terms promise that bought gold is counted separately from earned gold.</summary>
public sealed class BoughtGoldTests : RoleFixture
{
    [Fact]
    public void Earned_gold_is_spent_first_and_some_prices_need_purchased_gold()
    {
        WithRole(static role =>
        {
            role.Account.Edition = "Marl";
            role[RoleKey.Gold] = 1000;
            role.ChangeBoughtGold(300);
            role.Pay(ResourceTypeDefine.GOLD, 600);
            Assert.Equal((400, 300), GoldAmounts(role));
            role.Pay(ResourceTypeDefine.GOLD, 200);
            role.Give(ResourceTypeDefine.GOLD, 50);
            Assert.Equal((250, 200), GoldAmounts(role));
            Assert.Equal(Refusal.NotEnoughBoughtGold, Assert.Throws<Refusal>(() => role.PayBoughtGold(201)).Number);
            role.PayBoughtGold(150);
            Assert.Equal((100, 50), GoldAmounts(role));

            // Some prices must be paid with bought gold. In editions that sell no gold, any gold is accepted for them.
            role.Account.Edition = "Test";
            role.PayBoughtGold(90);
            Assert.Equal((10, 10), GoldAmounts(role));
        });
    }

    /// <summary>
    /// The player buys gold in one edition, and then changes to a different edition. The gold arrives before the first login there, but must still
    /// count as bought gold.
    /// </summary>
    [Fact]
    public void Bought_gold_still_buys_packs_after_a_change_of_edition() => WithRole(static role =>
    {
        role.Account.Edition = "";
        role[RoleKey.Gold] = 1000;
        role.ChangeBoughtGold(680);
        role.Account.Edition = "Marl";
        Assert.Equal((1000, 680), GoldAmounts(role));
    });

    [Fact]
    public async Task Changing_the_edition_does_not_turn_earned_gold_into_bought_gold()
    {
        await Player.LogIn(edition: "Marl");
        await Player.LogIn(edition: "Test");
        WithRole(static role =>
        {
            role[RoleKey.Gold] = 1000;
            Assert.Throws<Refusal>(() => role.PayBoughtGold(1));
        });
    }

    static (long, long) GoldAmounts(Role role) => (role[RoleKey.Gold], role[RoleKey.BoughtGold]);
}
