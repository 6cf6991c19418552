namespace StandIn.Tests;

/// <summary>
/// Tests the rewards for logging in: the three daily rewards of an event, those for a new player's first seven days, and those for each day of a
/// month. Also tests the gift below the holiday tree.
/// </summary>
public sealed class CheckInTests : RoleFixture
{
    const int Ticket = 3101, Grain = 5001;

    static void FillBag(Role role)
    {
        var pile = role.Row(Grain)!.maxpile;
        while (Record.Exception(() => role.Give(Grain, pile)) is null) { }
    }

    /// <summary>Moves the clock, and returns the messages that the player then receives.</summary>
    async Task<base_message[]> NextDay(int days = 1)
    {
        Servers.Clock.Ahead += TimeSpan.FromDays(days);
        return await Player.Ask(null);
    }

    async Task<base_message[]> GoToSeason(Season season)
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(role => season.UntilNext(role.Game)) + 4 * 3600);
        return await Player.Ask(null);
    }

    [Fact]
    public async Task Check_in_event_gives_three_daily_rewards_even_if_a_day_is_missed()
    {
        await GoToSeason(EventCalendar.Lanterns);
        await AssertRefused<three_checkin_error_s2c>(new three_checkin_recv_c2s());
        var start = (await GoToSeason(EventCalendar.CheckIn)).OfType<three_checkin_act_start_s2c>().Single();
        Assert.Equal((1, TimeSpan.FromDays(4)), ((int)start.recv_tag, DateOf(start.end_date) - DateOf(start.start_date)));
        rw[] prizes = [start.reward_1, start.reward_2, start.reward_3];
        for (byte day = 1; day <= prizes.Length; day++)
        {
            var answer = await Player.Ask(new three_checkin_recv_c2s());
            Assert.Equal(day, answer.OfType<three_checkin_update_recved_day_s2c>().Single().recved_day);
            Assert.Equal(prizes[day - 1].protoid, answer.OfType<three_checkin_recv_success_s2c>().Single().rewards.Single().protoid);
            await AssertRefused<three_checkin_error_s2c>(new three_checkin_recv_c2s());
            var messages = await NextDay(day == 1 ? 2 : 1);
            // Clients update all red dots when they receive the message about check-ins. This message must be the last one of the day change, so that
            // the clients already have all other new data.
            Assert.Equal(day < prizes.Length ? 1 : 0, Assert.IsType<three_checkin_update_recv_tag_s2c>(messages[^1]).recv_tag);
        }
        var end = await NextDay();
        Assert.Equal((1, 0), (end.OfType<three_checkin_act_end_s2c>().Count(), end.OfType<three_checkin_reinit_s2c>().Single().act_tag));
        Assert.Equal(Refusal.IsOver, (await Ask<three_checkin_error_s2c>(new three_checkin_recv_c2s())).errno);

        static DateTime DateOf(msg_date date) => new(date.year, date.month, date.day);
    }

    [Fact]
    public async Task First_seven_days_can_be_claimed_late_and_in_any_order_but_only_once()
    {
        await Take(1);
        foreach (byte day in (byte[])[0, 1, 2, 8, 255]) await AssertRefused<seven_checkin_error_s2c>(new seven_checkin_recv_c2s(day));
        // Only days on which the player logs in count.
        await NextDay(20);
        await AssertRefused<seven_checkin_error_s2c>(new seven_checkin_recv_c2s(3));
        for (var visit = 3; visit <= 7; visit++) await NextDay();
        foreach (byte day in (byte[])[7, 3, 2, 6, 5, 4]) await Take(day);
        Assert.Equal(1, WithRole(static role => role.Count(Ticket)));

        async Task Take(byte day) => Assert.Equal(day, (await Ask<seven_checkin_add_recved_s2c>(new seven_checkin_recv_c2s(day))).recved_day);
    }

    [Fact]
    public async Task Monthly_check_in_counts_once_a_day_and_ends_before_the_new_day_message()
    {
        await NextDay(WithRole(static role => DateTime.DaysInMonth(role.Game.Date.Year, role.Game.Date.Month) - role.Game.Date.Day));
        // The reward must not be lost when the bag is full.
        WithRole(FillBag);
        var reward = WithRole(static role => role.Game.Table<month_sign_proto>().Find($"{role.Game.Date:yyyyMMdd}")!);
        var before = Owned();
        var answer = await Player.Ask(new month_sign_do_c2s());
        Assert.True(Array.FindIndex(answer, static message => message is month_sign_add_recved_s2c) is >= 0 and var added
            && added < Array.FindIndex(answer, static message => message is month_sign_do_success_s2c));
        await AssertRefused<month_sign_error_s2c>(new month_sign_do_c2s());
        Assert.Equal(before + reward.reward_count, Owned());

        var messages = await NextDay();
        Assert.True(Array.FindIndex(messages, static message => message is month_sign_clear_s2c) is >= 0 and var cleared
            && cleared < Array.FindIndex(messages, static message => message is server_day_change_s2c));
        Assert.Equal(1, (await Ask<month_sign_add_recved_s2c>(new month_sign_do_c2s())).recved_day);

        long Owned() => WithRole(role => role.CountWithMails(reward.reward_item));
    }

    [Fact]
    public void Every_day_of_the_coming_years_has_something_in_the_calendar() =>
        Assert.True(WithRole(static role => Enumerable.Range(0, 3 * 365).All(day => role.Game.Table<month_sign_proto>().Find($"{role.Game.Date.AddDays(day):yyyyMMdd}") is not null)));

    [Fact]
    public async Task Lantern_gift_is_claimed_once_or_sent_by_mail()
    {
        WithRole(static role => role[RoleKey.Level] = 5);
        await AssertRefused<christmas_act_error_s2c>(new christmas_act_recv_c2s());
        Assert.Equal((1, 0), (await GoToSeason(EventCalendar.Lanterns)).OfType<christmas_act_reinit_s2c>().Select(static message => ((int)message.act_state, (int)message.act_reward_state)).Single());
        var gift = (await Ask<christmas_act_recv_suc_s2c>(new christmas_act_recv_c2s())).rewards;
        await AssertRefused<christmas_act_error_s2c>(new christmas_act_recv_c2s());
        Assert.Equal(0, (await NextDay(4)).OfType<christmas_act_update_act_state_s2c>().Single().act_state);
        Assert.Empty(Letters());

        await GoToSeason(EventCalendar.Lanterns);
        await NextDay(4);
        Assert.Equal(gift.Select(static each => each.protoid), Assert.Single(Letters()).Items.Select(static each => each.protoid));

        Letter[] Letters() => WithRole(static role => role.State<Mailbox>().Letters.Where(static letter => letter.Text == "MAIL_LANTERNS").ToArray());
    }

    [Fact]
    public async Task Check_in_reward_can_be_claimed_once_the_bag_has_room()
    {
        await GoToSeason(EventCalendar.CheckIn);
        WithRole(static role =>
        {
            role.State<RoleRecord>().LoginDays = 7;
            FillBag(role);
        });
        await AssertRefused<seven_checkin_error_s2c>(new seven_checkin_recv_c2s(6));
        await AssertRefused<three_checkin_error_s2c>(new three_checkin_recv_c2s());
        WithRole(static role => role.Bag.Items.RemoveRange(0, 4));
        await Ask<seven_checkin_add_recved_s2c>(new seven_checkin_recv_c2s(6));
        await Ask<three_checkin_recv_success_s2c>(new three_checkin_recv_c2s());
    }
}
