using Client;

namespace StandIn.Tests;

public sealed class PassTests : ModeFixture
{
    const int PassProduct = 1601, StampsProduct = 1611, StampResource = ResourceTypeDefine.LINKAGE_SCORE;

    PassRecord Record => WithRole(LampPass.Of);

    static TaskRecord Finish(Role role, TaskRecord task)
    {
        task.Value = role.Task(task.Id).maxval;
        return task;
    }

    async Task Start()
    {
        Begin(EventCalendar.Pass);
        var start = One<linkage_act_start_s2c>(await Player.Ask(null));
        Assert.Equal((1, 4, 1), (start.act_tag, start.day_quests.Length, start.step_quests.Length));
        Assert.Equal(4, start.day_quests.DistinctBy(static task => task.protoid).Count());
        WithRole(static role => role[RoleKey.Gold] = 1000);
    }

    [Fact]
    public async Task Each_pass_level_pays_once_and_once_more_with_the_paid_pass()
    {
        await AssertRefused<linkage_error_s2c>(new linkage_recv_normal_level_c2s(1));
        await Start();
        WithRole(static role => role.Give(StampResource, 250));
        Assert.Equal((2, 10), (Record.Level, Record.Stamps));
        var first = await Player.Ask(new linkage_recv_normal_level_c2s(1));
        Assert.Equal((1, 7), (One<linkage_add_recved_normal_level_s2c>(first).level, One<linkage_recv_normal_level_success_s2c>(first).rewards[0].protoid));
        foreach (var level in (int[])[1, 3, 0, -1]) await AssertRefused<linkage_error_s2c>(new linkage_recv_normal_level_c2s(level));
        await AssertRefused<linkage_error_s2c>(new linkage_recv_advanced_level_c2s(2));

        var bought = await Player.Ask(new group_purchase_buy_c2s(PassProduct));
        Assert.Equal((1, 2, 400L), ((int)One<linkage_update_advanced_tag_s2c>(bought).advanced_tag, bought.OfType<linkage_add_day_quest_s2c>().Count(), Count(ResourceTypeDefine.GOLD)));
        Assert.Empty((await Player.Ask(new group_purchase_buy_c2s(PassProduct))).OfType<linkage_update_advanced_tag_s2c>());
        var taken = One<linkage_add_recved_advanced_levels_s2c>(await Player.Ask(new linkage_recv_advanced_level_c2s(2))).levels;
        Assert.Equal([2], taken);
        await AssertRefused<linkage_error_s2c>(new linkage_recv_advanced_level_c2s(2));

        var stamps = await Player.Ask(new group_purchase_buy_c2s(StampsProduct));
        Assert.Equal((3, 10, 240, 340), (One<linkage_levelup_s2c>(stamps).newlevel, One<linkage_update_score_s2c>(stamps).score, One<linkage_purchase_score_success_s2c>(stamps).add_score,
            Count(ResourceTypeDefine.GOLD)));
    }

    [Fact]
    public async Task Stamps_beyond_the_last_pass_level_become_gold()
    {
        await Start();
        WithRole(static role => role.Give(StampResource, 29 * 240 + 500));
        Assert.Equal((30, 20, 1020), (Record.Level, Record.Stamps, Count(ResourceTypeDefine.GOLD)));
        Assert.Empty((await Player.Ask(new group_purchase_buy_c2s(StampsProduct))).OfType<linkage_purchase_score_success_s2c>());
        Assert.Equal(1020, Count(ResourceTypeDefine.GOLD));
        // These stamps were paid for before the player reached the last level of the pass, but are delivered afterwards. They are of no use then, so
        // their price is refunded in gold.
        WithRole(static role => role.Deliver(role.Product(StampsProduct)!));
        Assert.Equal(1080, Count(ResourceTypeDefine.GOLD));
    }

    [Fact]
    public async Task Pass_tasks_pay_once_can_be_changed_and_survive_midnight()
    {
        await Start();
        await AssertRefused<linkage_error_s2c>(new linkage_recv_day_quest_rewards_c2s(1));
        await AssertRefused<linkage_error_s2c>(new linkage_recv_day_quest_rewards_c2s(9));
        var known = Record.Tasks.Select(static task => task.Id).ToArray();
        var changed = One<linkage_update_day_quest_s2c>(await Player.Ask(new linkage_refresh_day_quest_c2s(2))).quest;
        Assert.DoesNotContain(changed.protoid, known);
        Assert.Equal(990, Count(ResourceTypeDefine.GOLD));

        // A finished chapter adds 10% to the rewards of tasks.
        WithRole(static role =>
        {
            foreach (var task in LampPass.Of(role).ChapterTasks[1]) Finish(role, task);
            foreach (var task in LampPass.Of(role).Tasks.Take(2)) Finish(role, task);
        });
        await AssertRefused<linkage_error_s2c>(new linkage_refresh_day_quest_c2s(1));
        for (byte i = 1; i <= 3; i++)
            Assert.Equal(3, One<linkage_update_step_quest_s2c>(await Player.Ask(new linkage_recv_step_quest_rewards_c2s(1, i))).quest.status);
        await AssertRefused<linkage_error_s2c>(new linkage_recv_step_quest_rewards_c2s(1, 1));
        await AssertRefused<linkage_error_s2c>(new linkage_recv_step_quest_rewards_c2s(2, 1));
        Assert.Equal(180, Record.Stamps);
        var worth = WithRole(static role => LampPass.Of(role).Tasks.Take(2).Select(task => role.Task(task.Id).reward[0].list[1] * 11 / 10).ToArray());
        Assert.Equal(worth[0], One<linkage_recv_day_quest_rewards_s2c>(await Player.Ask(new linkage_recv_day_quest_rewards_c2s(1))).rewards[0].count);
        await AssertRefused<linkage_error_s2c>(new linkage_recv_day_quest_rewards_c2s(1));

        // Just after midnight, the player still sees yesterday's tasks. A request to replace one of them must be refused.
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        var midnight = await Player.Ask(new linkage_refresh_day_quest_c2s(3));
        Assert.Equal((4, 990), (One<linkage_refresh_all_quests_s2c>(midnight).quests.Length, Count(ResourceTypeDefine.GOLD)));
        Assert.Single(midnight.OfType<linkage_error_s2c>());
        Assert.Equal(180 + worth.Sum(), (Record.Level - 1) * 240 + Record.Stamps);
    }

    [Fact]
    public async Task New_task_does_not_ask_for_actions_that_are_used_up_for_the_day()
    {
        await Start();
        WithRole(static role =>
        {
            role.Today<Duties>().Tasks.Clear();
            role.Today<Mascots.Touches>().Count = 3;
            role.Today<Greetings.GreetingsToday>().Count = 12;
            role.State<ArenaProgress>().FightsLeft = 0;
        });
        for (var change = 0; change < 30; change++)
        {
            var task = One<linkage_update_day_quest_s2c>(await Player.Ask(new linkage_refresh_day_quest_c2s(1))).quest.protoid;
            Assert.DoesNotContain((PlayerAction)WithRole(role => role.Task(task).desType), (PlayerAction[])[PlayerAction.FinishedDailyTask, PlayerAction.GreetedMascot, PlayerAction.TalkedToHero, PlayerAction.WonDuel]);
        }
    }

    [Fact]
    public async Task Actions_count_for_the_pass_and_chapters_unlock()
    {
        await Start();
        WithRole(static role => role.Report(PlayerAction.FinishedExploration, 3));
        Assert.Equal(1, (await Player.Ask(null)).OfType<linkage_update_step_quest_s2c>().Single(static message => message.quest.protoid == 811_101).quest.status);
        WithRole(static role => role.Give(StampResource, 3 * 240));
        Assert.Equal((2, 3), One<linkage_add_step_quest_s2c>(await Player.Ask(null)).step_quest is var step ? (step.step, step.quests.Length) : default);
        Assert.Equal(1, One<linkage_update_step_comic_checked_s2c>(await Player.Ask(new linkage_check_step_comic_c2s(2))).comic_checked);
    }

    [Fact]
    public async Task Unclaimed_rewards_of_the_pass_come_by_mail_and_the_next_pass_is_new()
    {
        await Start();
        WithRole(static role =>
        {
            role.Give(StampResource, 230);
            Finish(role, LampPass.Of(role).ChapterTasks[1][0]);
            LampPass.Of(role).HasPass = true;
        });
        await Player.Ask(new linkage_recv_normal_level_c2s(1));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.Pass.At(role.Game).Left));
        var end = await Player.Ask(new linkage_recv_normal_level_c2s(2));
        Assert.Equal((0, 1), (One<linkage_act_end_s2c>(end).act_tag, One<linkage_act_end_s2c>(end).level));
        Assert.Equal(2, One<linkage_pre_s2c>(end).act_tag);
        Assert.InRange(One<linkage_pre_s2c>(end).left_sec, 2 * Season.Day - 60, 2 * Season.Day);
        Assert.Single(end.OfType<linkage_error_s2c>());
        // The mail contains the rewards that the player has not claimed: the normal reward of the second level, and the paid pass's rewards of the
        // first two levels. The second level is only reached with the stamps of a finished task, which were not claimed either.
        Assert.Equal([7, 9, 3102], WithRole(static role =>
            role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_PASS").Items.Select(static thing => thing.protoid).Order().ToArray()));

        // A pass that was paid for in time but delivered too late is refunded.
        WithRole(static role => role.Deliver(role.Product(PassProduct)!));
        Assert.Equal(1600, Count(ResourceTypeDefine.GOLD));
        Servers.Clock.Ahead += TimeSpan.FromDays(2);
        Assert.Single((await Player.Ask(null)).OfType<linkage_act_start_s2c>());
        Assert.Equal((1, false, 0), (Record.Level, Record.HasPass, Record.ClaimedFreeLevels.Count));
    }

    /// <summary>
    /// Friends' actions count for the player's tasks, even while the player is away. They must not start a new pass in the player's record, since
    /// this would delete the unclaimed rewards of the older pass.
    /// </summary>
    [Fact]
    public async Task Unclaimed_rewards_of_the_pass_survive_months_of_absence()
    {
        await Start();
        WithRole(static role => role.Give(StampResource, 250));
        for (var month = 0; month < 3; month++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(28);
            WithRole(static role => role.Report(PlayerAction.MadeFriend));
        }
        await Player.Ask(null);
        Assert.NotEmpty(WithRole(static role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_PASS").Items));
    }
}
