namespace StandIn.Tests;

/// <summary>Tests the weeks in which spending and purchases bring extra rewards.</summary>
public sealed class RebateServerTests : RoleFixture
{
    const int Card = 1001;

    Task<base_message[]> GoToSeason(Season season)
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(role => season.UntilNext(role.Game)) + 12 * 3600);
        return Player.Ask(null);
    }

    [Fact]
    public async Task Spent_gold_is_rewarded_once_and_unclaimed_rewards_are_sent_by_mail()
    {
        WithRole(role => role[RoleKey.Gold] = 5000);
        WithRole(role => role.Pay(ResourceTypeDefine.GOLD, 400));
        var begun = (await GoToSeason(EventCalendar.Spending)).OfType<acc_cost_act_start_s2c>().Single();
        Assert.Equal((0, 7 * 86400), (begun.acc_cost, begun.end_timestamp - begun.start_timestamp));
        WithRole(role => role.Pay(ResourceTypeDefine.GOLD, 500));
        Assert.Equal(500, (await Player.Ask(null)).OfType<acc_cost_update_acc_cost_s2c>().Last().acc_cost);

        var paid = await Player.Ask(new acc_cost_recv_c2s(200));
        Assert.Equal(3, paid.OfType<acc_cost_recv_success_s2c>().Single().rewards.Length);
        foreach (var strange in new[] { 200, 1000, 0, -1, 201 }) await AssertRefused<acc_cost_error_s2c>(new acc_cost_recv_c2s(strange));

        Servers.Clock.Ahead += TimeSpan.FromDays(7);
        var ended = await Player.Ask(null);
        Assert.Equal((0, 0), ended.OfType<acc_cost_act_end_s2c>().Select(static end => (end.end_timestamp, end.rewards.Length)).Single());
        Assert.Equal(3, WithRole(role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_SPENDING").Items.Length));
        await AssertRefused<acc_cost_error_s2c>(new acc_cost_recv_c2s(500));
        Assert.Equal((0, 0), (await GoToSeason(EventCalendar.Spending)).OfType<acc_cost_act_start_s2c>().Select(static next => (next.acc_cost, next.recved_list.Length)).Single());
    }

    [Fact]
    public async Task Purchases_give_rebates_individually_and_in_total()
    {
        WithRole(role => role[RoleKey.Gold] = 5000);
        var tiers = (await GoToSeason(EventCalendar.Rebates)).OfType<single_charge_act_start_s2c>().Single().rewards;
        Assert.Contains(tiers, static tier => tier.chargeid == Card);
        await AssertRefused<single_charge_error_s2c>(new single_charge_recv_c2s(Card));
        var bought = await Player.Ask(new group_purchase_buy_c2s(Card));
        Assert.Equal((300, Card), (bought.OfType<acc_charge_update_acc_score_s2c>().Single().acc_score, bought.OfType<single_charge_add_charged_s2c>().Single().chargeid));

        Assert.Single((await Player.Ask(new acc_charge_recv_c2s(300))).OfType<acc_charge_recv_success_s2c>());
        await AssertRefused<acc_charge_error_s2c>(new acc_charge_recv_c2s(300));
        Assert.Equal(Card, (await Ask<single_charge_recv_success_s2c>(new single_charge_recv_c2s(Card))).chargeid);
        await AssertRefused<single_charge_error_s2c>(new single_charge_recv_c2s(Card));

        // Purchases of products that were first offered during the event also count towards it.
        WithRole(static role => TriggeredOffers.Offer(role, 1711));
        var offered = await Player.Ask(new trigger_gift_buy_c2s(1711));
        Assert.Contains(offered.OfType<single_charge_act_start_s2c>().Single().rewards, static tier => tier.chargeid == 1711);
        await Ask<single_charge_recv_success_s2c>(new single_charge_recv_c2s(1711));

        var entered = await Player.Ask(new init_module_c2s());
        Assert.Equal((360, 300, Card), (entered.OfType<acc_charge_init_s2c>().Single().acc_score,
            entered.OfType<acc_charge_init_s2c>().Single().recved_list.Single(), entered.OfType<single_charge_init_s2c>().Single().recved_list[0]));
        Servers.Clock.Ahead += TimeSpan.FromDays(7);
        Assert.Empty((await Player.Ask(null)).OfType<single_charge_act_end_s2c>().Single().charged_ids);
        // The player never claimed the reward for a score of 100, so it arrives by mail.
        Assert.Equal(3, WithRole(role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_REBATE").Items.Length));
    }
}
