namespace StandIn.Tests;

/// <summary>Tests the event dungeon on the server.</summary>
public sealed class MarketTests : ModeFixture
{
    [Fact]
    public async Task Event_dungeon_sites_unlock_in_order_and_give_points_tokens_and_stories()
    {
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_fight_c2s(101));
        Begin(EventCalendar.EventDungeon);
        var start = await Player.Ask(new flexible_ins_fight_c2s(102));
        Assert.Equal((1, 101, 7), (One<flexible_ins_act_start_s2c>(start).id, One<flexible_ins_act_start_s2c>(start).cur_site, One<flexible_ins_act_start_s2c>(start).targets.Length));
        Assert.Single(start.OfType<flexible_ins_error_s2c>());
        var first = await Win(new flexible_ins_fight_c2s(101));
        Assert.Equal((102, 6, 6, 1), (One<flexible_ins_update_cur_site_s2c>(first).site, One<flexible_ins_update_point_s2c>(first).point, One<flexible_ins_update_score_s2c>(first).score,
            One<flexible_ins_new_event_coming_s2c>(first).eventid));
        Assert.Equal(5001, Assert.Single(One<battle_data_init_s2c>(first).attack[0].team_skillids));
        // While the first story is unread, no further story arrives.
        Assert.Empty((await Win(new flexible_ins_fight_c2s(101))).OfType<flexible_ins_new_event_coming_s2c>());

        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_recv_event_c2s(1));
        await Ask<flexible_ins_add_finished_event_s2c>(new flexible_ins_event_finish_c2s(1));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_event_finish_c2s(1));
        await Ask<flexible_ins_recv_event_success_s2c>(new flexible_ins_recv_event_c2s(1));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_recv_event_c2s(1));

        Assert.Equal(3, Assert.Single((await Player.Ask(new flexible_ins_recv_target_c2s(1))).OfType<flexible_ins_update_targets_s2c>().Single().targets).state);
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_recv_target_c2s(1));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_recv_award_c2s(1));
    }

    [Fact]
    public async Task Night_Market_shop_has_daily_limits_and_sends_unclaimed_rewards()
    {
        Begin(EventCalendar.EventDungeon);
        await Player.Ask(null);
        WithRole(static role => role.Give([new rw(ResourceTypeDefine.FLEXIBLE_SCORE, 100, 0), new rw(ResourceTypeDefine.FLEXIBLE_POINT, 95, 0)]));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_buy_c2s(4, 3));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_buy_c2s(4, -1));
        var bought = await Player.Ask(new flexible_ins_buy_c2s(4, 2));
        Assert.Equal((64, 2), (One<flexible_ins_update_score_s2c>(bought).score, One<flexible_ins_update_bought_s2c>(bought).data.bought_count));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_buy_c2s(4, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        var nextDay = await Player.Ask(new flexible_ins_buy_c2s(4, 1));
        Assert.Contains(4, One<flexible_ins_mall_clear_day_limit_s2c>(nextDay).ids);
        Assert.Equal(1, One<flexible_ins_update_bought_s2c>(nextDay).data.bought_count);

        await Ask<flexible_ins_recv_award_success_s2c>(new flexible_ins_recv_award_c2s(1));
        // The player has two unclaimed rewards. The first one is a ticket and 600 essence. The second one is 15 tokens and three bandages. The player
        // also has 46 tokens left. At the end of the event, everything arrives by mail, with 60 essence in place of each token.
        WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).TargetProgress[1] = 1);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.EventDungeon.At(role.Game).Left));
        var end = await Player.Ask(new flexible_ins_buy_c2s(4, 1));
        Assert.Single(end.OfType<flexible_ins_act_end_s2c>());
        Assert.Single(end.OfType<flexible_ins_error_s2c>());
        Assert.Equal([(3101, 1), (ResourceTypeDefine.ESSENCE, 600 + (15 + 46) * 60), (4011, 3)],
            WithRole(static role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_MARKET").Items.Select(static thing => (thing.protoid, thing.count)).ToArray()));
        Assert.Equal(0, Count(ResourceTypeDefine.FLEXIBLE_SCORE));

        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.EventDungeon.UntilNext(role.Game)) + 60);
        Assert.Equal(101, One<flexible_ins_act_start_s2c>(await Player.Ask(null)).cur_site);
        Assert.Equal((0, 0), (Count(ResourceTypeDefine.FLEXIBLE_SCORE), Count(ResourceTypeDefine.FLEXIBLE_POINT)));
    }

    [Fact]
    public async Task Site_offered_in_one_event_is_closed_at_the_start_of_the_next()
    {
        Begin(EventCalendar.EventDungeon);
        await Win(new flexible_ins_fight_c2s(101));
        await Ask<battle_before_info_s2c>(new flexible_ins_fight_c2s(102));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.EventDungeon.UntilNext(role.Game)) + 60);
        Assert.Empty((await Player.Ask(new battle_start_c2s(Heroes, 0))).OfType<battle_data_init_s2c>());
        await Win(new flexible_ins_fight_c2s(101));
    }
}
