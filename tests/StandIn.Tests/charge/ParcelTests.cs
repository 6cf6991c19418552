/*
 * Checks when packs, gifts and meals are offered, how often they can be taken, and what they cost.
 * The tests set the role's gold and level directly, advance the clock, and then call
 * Player.Ask(null), which sends no request but returns the messages that have become due. Lists
 * that the server sends only at login are read by logging in again. After refused requests, the
 * tests often compare the gold, so that a refusal does not cost anything.
 */
namespace StandIn.Tests;

/// <summary>Tests weekly packs, level packs, gifts that are offered after certain events, and free meals.</summary>
public sealed class ParcelTests : RoleFixture
{
    const int Gold = ResourceTypeDefine.GOLD, Stamina = ResourceTypeDefine.PHYSICAL, Start = 5000;

    long CountOf(int thing) => WithRole(role => role.Count(thing));

    void AdvanceDays(double days) => Servers.Clock.Ahead += TimeSpan.FromDays(days);

    /// <summary>Advances the clock to the given day of the week, where 1 is Monday.</summary>
    async Task GoToWeekday(int weekday)
    {
        // Goes forward by 0 to 6 days and keeps the time of day. From Friday to Monday, this is (1
        // - 5 + 7) % 7 = 3 days. If it is already the right day, the clock does not move.
        AdvanceDays((weekday - WithRole(static role => role.Game.Weekday) + 7) % 7);
        // Lets the server handle the days that have passed and takes their messages, so that they
        // do not appear in later answers.
        await Player.Ask(null);
    }

    /// <summary>
    /// Returns the messages that follow the choice of the role, which include the initial lists of
    /// offers.
    /// </summary>
    async Task<base_message[]> LogInAgain()
    {
        await Player.LogIn();
        return await Player.Enter(Player.RoleId);
    }

    async Task<t_r_package[]> RequestOffers() => (await LogInAgain()).OfType<time_restrict_init_s2c>().Single().list;

    [Fact]
    public async Task Packs_have_their_week_and_purchase_limits()
    {
        WithRole(role => role[RoleKey.Gold] = Start);
        // Starts on a Saturday, so that the first change of day stays within the week and the
        // second begins a new one.
        await GoToWeekday(6);
        var packs = await RequestOffers();
        var rows = packs.Select(pack => WithRole(role => role.Game.Table<time_restrict_gift_proto>().Find(Role.KeyOfProduct(pack.chargeid))!)).ToArray();
        // A limittype of 1 marks the daily pack. Single also checks that there is exactly one pack
        // of each kind.
        var (weekly, daily) = (rows.Single(static row => row.limittype != 1), rows.Single(static row => row.limittype == 1));
        var price = WithRole(role => role.Product(weekly.chargeid)!.marlusegoldnum);
        // The first number is the item and the second is how many of it the pack contains.
        var thing = weekly.rewards[0].list;
        var before = CountOf(thing[0]);
        for (var time = 1; time <= weekly.limittime; time++)
        {
            var answer = await Player.Ask(new time_restrict_charge_gold_buy_c2s(weekly.chargeid));
            Assert.Equal(time, answer.OfType<time_restrict_update_s2c>().Single().data.bought_times);
            Assert.Equal(thing[1], answer.OfType<time_restrict_content_s2c>().Single().rewards[0].count);
        }
        await AssertRefused<time_restrict_error_s2c>(new time_restrict_charge_gold_buy_c2s(weekly.chargeid));
        // Only the purchases within the limit may have cost gold and brought items, not the
        // refused one after them.
        Assert.Equal((Start - price * weekly.limittime, before + thing[1] * weekly.limittime), (CountOf(Gold), CountOf(thing[0])));

        await Ask<time_restrict_content_s2c>(new time_restrict_charge_gold_buy_c2s(daily.chargeid));
        await AssertRefused<time_restrict_error_s2c>(new time_restrict_charge_gold_buy_c2s(daily.chargeid));
        AdvanceDays(1);
        // On Sunday, the daily pack can be bought again, but the weekly one stays used up. Sorting
        // makes the comparison independent of the order of the messages.
        Assert.Equal([(weekly.chargeid, weekly.limittime), (daily.chargeid, 0)],
            (await Player.Ask(null)).OfType<time_restrict_update_s2c>().Select(static pack => (pack.data.chargeid, (int)pack.data.bought_times)).Order());
        await Ask<time_restrict_content_s2c>(new time_restrict_charge_gold_buy_c2s(daily.chargeid));

        // The new packs arrive before the old ones are deleted, so that the shop is never empty.
        AdvanceDays(1);
        var change = (await Player.Ask(null)).Where(static message => message is time_restrict_add_s2c or time_restrict_delete_s2c).ToArray();
        Assert.Equal([typeof(time_restrict_add_s2c), typeof(time_restrict_add_s2c), typeof(time_restrict_delete_s2c), typeof(time_restrict_delete_s2c)],
            change.Select(static message => message.GetType()));
        var left = CountOf(Gold);
        await AssertRefused<time_restrict_error_s2c>(new time_restrict_charge_gold_buy_c2s(weekly.chargeid));
        Assert.Equal(left, CountOf(Gold));
        // A pack that was paid for before the offer ended is still delivered.
        WithRole(role => role.Deliver(role.Product(weekly.chargeid)!));
        // The late delivery counts on top of the full limit, so limits are checked when a pack is
        // bought for gold, not when it is delivered.
        Assert.Equal(before + thing[1] * (weekly.limittime + 1), CountOf(thing[0]));
    }

    [Fact]
    public async Task Invalid_pack_requests_are_refused()
    {
        WithRole(role => role[RoleKey.Gold] = Start);
        // Besides numbers that belong to no product, this tries products that are bought with
        // other requests.
        foreach (var strange in new[] { 0, -1, 1001, 1714, int.MinValue })
            await AssertRefused<time_restrict_error_s2c>(new time_restrict_charge_gold_buy_c2s(strange));
        // This gift was never offered to the player, so it cannot be bought.
        await AssertRefused<trigger_gift_error_s2c>(new trigger_gift_buy_c2s(1714));
        Assert.Equal(Start, CountOf(Gold));
    }

    [Fact]
    public async Task Level_pack_is_given_once()
    {
        // One level too low for the first pack.
        WithRole(role => (role[RoleKey.Gold], role[RoleKey.Level]) = (Start, 9));
        await AssertRefused<level_pack_error_s2c>(new level_pack_receive_c2s(10));
        WithRole(role => role[RoleKey.Level] = 10);
        Assert.Equal(3, (await Ask<level_pack_rewards_s2c>(new level_pack_receive_c2s(10))).rewards.Length);
        // The pack for level 10 has been taken, and the player has not reached the other levels.
        foreach (var level in new[] { 10, 11, 20 }) await AssertRefused<level_pack_error_s2c>(new level_pack_receive_c2s(level));
        Assert.Equal(Start - 100, CountOf(Gold));
        // The login must report the pack as received, or the client would offer it again.
        Assert.Equal((IEnumerable<int>)[10], (await LogInAgain()).OfType<level_pack_init_s2c>().Single().recved_levels);
    }

    /// <summary>
    /// Reports all actions before asking for messages, so that several events in a row can be seen
    /// to bring only one offer.
    /// </summary>
    async Task<int[]> OffersAfter(params PlayerAction[] actions)
    {
        WithRole(role => Array.ForEach(actions, action => role.Report(action)));
        return [.. (await Player.Ask(null)).OfType<trigger_gift_add_s2c>().SelectMany(static added => added.list).Select(static gift => gift.chargeid)];
    }

    [Fact]
    public async Task Offer_appears_once_a_week_after_a_defeat()
    {
        WithRole(role => (role[RoleKey.Gold], role[RoleKey.Level]) = (Start, 14));
        await GoToWeekday(1);
        // At level 14, a defeat brings no offer. From level 15 on, it does.
        Assert.Empty(await OffersAfter(PlayerAction.LostBattle));
        WithRole(role => role[RoleKey.Level] = 15);
        Assert.Equal((IEnumerable<int>)[1711], await OffersAfter(PlayerAction.LostBattle, PlayerAction.BrokeThrough));
        // The offer lasts for a day, so it can still be bought after 0.9 days.
        AdvanceDays(0.9);
        Assert.Equal(1711, (await Ask<trigger_gift_purchase_success_s2c>(new trigger_gift_buy_c2s(1711))).chargeid);
        await AssertRefused<trigger_gift_error_s2c>(new trigger_gift_buy_c2s(1711));
        Assert.Equal(Start - 60, CountOf(Gold));
        // A different event in the same week must not bring a second offer, even though the first
        // one has been bought.
        Assert.Empty(await OffersAfter(PlayerAction.BeatBoss));
        AdvanceDays(7);
        Assert.Equal((IEnumerable<int>)[1713], await OffersAfter(PlayerAction.LostBattle, PlayerAction.BrokeThrough));
        // This offer is not bought. After a full day, it is withdrawn and can no longer be paid
        // for.
        AdvanceDays(1);
        Assert.Equal((IEnumerable<int>)[1713], (await Player.Ask(null)).OfType<trigger_gift_delete_s2c>().Single().chargeids);
        await AssertRefused<trigger_gift_error_s2c>(new trigger_gift_buy_c2s(1713));
        Assert.Equal(Start - 60, CountOf(Gold));
    }

    /// <summary>
    /// Each byte is one waiting meal, and its value is how often the meal counts: 1 on usual days
    /// and 2 on double days. ToArray copies the list while the role is accessible.
    /// </summary>
    byte[] GetReadyMeals() => WithRole(static role => role.State<Meals.MealState>().ReadyMeals.ToArray());

    [Fact]
    public async Task Meals_are_served_three_times_a_day_and_up_to_three_are_kept()
    {
        // Goes to noon on a Tuesday, since meals give double stamina on some weekends.
        await GoToWeekday(2);
        // Meals cannot be taken before the feature is unlocked.
        await AssertRefused<gas_error_s2c>(new gas_recv_c2s(1));
        UnlockFeature(FunctionOpenDefine.FUNC_GAINPHYSICAL);
        await Player.Ask(null);
        Assert.Equal([1], GetReadyMeals());
        // 0.3 days are 7.2 hours, which brings the next meal of the day.
        AdvanceDays(0.3);
        await Player.Ask(null);
        Assert.Equal([1, 1], GetReadyMeals());
        // Six more meals would be due in two days, but there is room for only one.
        AdvanceDays(2);
        await Player.Ask(null);
        Assert.Equal([1, 1, 1], GetReadyMeals());
        var stamina = CountOf(Stamina);
        // The request names a place in the list, counted from 1. With three meals, 0, 4 and 255
        // are outside.
        foreach (var strange in new byte[] { 0, 4, 255 }) await AssertRefused<gas_error_s2c>(new gas_recv_c2s(strange));
        var answer = await Player.Ask(new gas_recv_c2s(2));
        Assert.Equal([1, 1], answer.OfType<gas_update_pending_list_s2c>().Single().pending_list);
        Assert.Equal(stamina + answer.OfType<gas_recv_success_s2c>().Single().rewards.Single().count, CountOf(Stamina));
        // The player had saved up three meals, which is the maximum, and has eaten one of them. Meals beyond the maximum were lost, and must not
        // appear now that there is room.
        AdvanceDays(0.01);
        await Player.Ask(null);
        Assert.Equal([1, 1], GetReadyMeals());
    }

    [Fact]
    public async Task Meals_count_twice_on_some_days()
    {
        UnlockFeature(FunctionOpenDefine.FUNC_GAINPHYSICAL);
        await Player.Ask(null);
        // Stops a minute before the double days, so that meals from the usual days can be eaten
        // first and only double ones are left afterwards.
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.DoubleMeals.UntilNext(role.Game)) - 60);
        await Player.Ask(null);
        while (GetReadyMeals().Length > 0) await Player.Ask(new gas_recv_c2s(1));
        AdvanceDays(0.6);
        // The elements are evaluated in order: the server first adds the meals that are due, and
        // then the login reports them together with the period of the double days.
        var (_, days) = (await Player.Ask(null), (await LogInAgain()).OfType<gas_init_s2c>().Single());
        Assert.Equal([2, 2], days.pending_list);
        Assert.InRange(WithRole(static role => role.Game.Now), days.act_start_timestamp, days.act_end_timestamp);
        var stamina = CountOf(Stamina);
        await Player.Ask(new gas_recv_c2s(1));
        // A meal that counts twice gives 40 stamina, so the value 2 in the list stands for 2 * 20.
        Assert.Equal(stamina + 40, CountOf(Stamina));
    }
}
