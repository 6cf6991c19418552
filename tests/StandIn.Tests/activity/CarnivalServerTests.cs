namespace StandIn.Tests;

public sealed class CarnivalServerTests : RoleFixture
{
    const int LoginTask = 800101, CollectTask = 800103, TrainTask = 800104, BuildTask = 800105, FirstPrize = 800191, SecondPrize = 800192, TomorrowsTask = 800201, Ticket = 1706;

    Task<novice_recv_suc_s2c> Claim(int task) => Ask<novice_recv_suc_s2c>(new novice_recv_c2s(task));

    Task AssertClaimRefused(int task) => AssertRefused<novice_error_s2c>(new novice_recv_c2s(task));

    int Gold => WithRole(static role => (int)role[RoleKey.Gold]);

    void DoTasks() => WithRole(static role =>
    {
        role.Report(PlayerAction.CollectedResources, 99);
        role.Report(PlayerAction.TrainedHero, 3);
        role.Report(PlayerAction.BeganBuilding, 1);
    });

    void AdvanceDays(int days) => Servers.Clock.Ahead += TimeSpan.FromDays(days);

    [Fact]
    public async Task Three_tasks_unlock_the_rewards_of_their_day_and_the_second_needs_a_ticket()
    {
        DoTasks();
        foreach (var task in (int[])[BuildTask, FirstPrize, SecondPrize, TomorrowsTask, 200001, -1]) await AssertClaimRefused(task);
        foreach (var task in (int[])[LoginTask, CollectTask, TrainTask])
        {
            await AssertClaimRefused(FirstPrize);
            Assert.NotEmpty((await Claim(task)).rewards);
            await AssertClaimRefused(task);
        }
        await Claim(FirstPrize);
        await AssertClaimRefused(SecondPrize);

        WithRole(static role => role[RoleKey.Gold] = 299);
        Assert.DoesNotContain(await Player.Ask(new novice_buy_card_c2s()), static answer => answer is novice_buy_card_suc_s2c);
        WithRole(static role => role[RoleKey.Gold] = 700);
        var bought = await Player.Ask(new novice_buy_card_c2s());
        Assert.Equal((1, 400), (bought.OfType<novice_update_has_card_s2c>().Single().has_card, Gold));
        await AssertRefused<novice_error_s2c>(new novice_buy_card_c2s());
        Assert.Equal(400, Gold);
        await Claim(SecondPrize);
        await AssertClaimRefused(SecondPrize);
    }

    [Fact]
    public async Task Carnival_day_opens_each_day_and_counts_progress_from_then_on()
    {
        WithRole(static role => role.Report(PlayerAction.TrainedHero, 50));
        AdvanceDays(1);
        var morning = await Player.Ask(null);
        Assert.Equal(7, morning.OfType<novice_add_s2c>().Single().quests.Length);
        Assert.Equal((0, 2), WithRole(static role => (role.State<CarnivalProgress>().Tasks.Find(static task => task.Id == 800205)!.Value, role.DaysSinceCreation)));
        // The client's countdown must end shortly before midnight, so that it is over when the day changes.
        var untilMidnight = WithRole(static role => (role.Game.Today + 6) * Season.Day - role.Game.Now);
        Assert.InRange((await Player.Enter(Player.RoleId)).OfType<novice_init_s2c>().Single().left_sec, untilMidnight - 60, untilMidnight - 2);
    }

    [Fact]
    public async Task Carnival_ends_after_the_new_day_and_sends_earned_rewards()
    {
        DoTasks();
        AdvanceDays(6);
        Assert.Empty((await Player.Ask(null)).OfType<novice_reinit_s2c>());
        AdvanceDays(1);
        var messages = (await Player.Ask(null)).ToList();
        var (day, end) = (messages.FindIndex(static message => message is role_update_days_after_create_s2c), messages.FindIndex(static message => message is novice_reinit_s2c));
        Assert.InRange(end, day + 1, messages.Count);
        Assert.Equal((0, 0), (((novice_reinit_s2c)messages[end]).left_sec, ((novice_reinit_s2c)messages[end]).quests.Length));
        // The mail contains the rewards for the three completed tasks, and the first of the day's two additional rewards. The second one is not
        // included, since it needs a ticket.
        var things = WithRole(static role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_CARNIVAL")
            .Items.ToDictionary(static thing => thing.protoid, static thing => thing.count));
        Assert.Equal((1, 700, 2, false), (things[3101], things[ResourceTypeDefine.ESSENCE], things[5002], things.ContainsKey(2004)));
        await AssertClaimRefused(LoginTask);
        await AssertRefused<novice_error_s2c>(new novice_buy_card_c2s());

        // A ticket that was paid for in time but arrives too late is refunded.
        var before = Gold;
        WithRole(static role => role.Deliver(role.Product(Ticket)!));
        Assert.Equal(before + 300, Gold);
        AdvanceDays(30);
        Assert.Empty((await Player.Ask(null)).OfType<novice_reinit_s2c>());
    }
}
