namespace StandIn.Tests;

public sealed class TaskTests : RoleFixture
{
    const int Talk = 200005, Train = 600103, Yard = 600101, Walk = 600102;

    [Fact]
    public async Task Daily_task_pays_once_and_returns_the_next_day()
    {
        await AssertRefused<quest_error_s2c>(new quest_recv_rewards_c2s(Talk));
        var hero = WithRole(role => role.Company.Heroes[0].Id);
        await Player.Ask(new board_girl_set_c2s(hero));
        base_message[] answer = [];
        for (var times = 0; times < 3; times++) answer = [.. await Player.Ask(new board_girl_touch_c2s())];
        Assert.Equal((Talk, 3, (int)TASK_STATE.UNRECEIVED), answer.OfType<quest_update_s2c>().SelectMany(static message => message.quests).Where(static task => task.protoid == Talk)
            .Select(static task => (task.protoid, task.value, task.state)).Single());
        Assert.Single(answer.OfType<quest_complete_s2c>());

        var gold = WithRole(role => role.Count(ResourceTypeDefine.GOLD));
        Assert.Equal(10, (await Ask<quest_rewards_s2c>(new quest_recv_rewards_c2s(Talk))).rewards[0].count);
        await AssertRefused<quest_error_s2c>(new quest_recv_rewards_c2s(Talk));
        Assert.Equal(gold + 10, WithRole(role => role.Count(ResourceTypeDefine.GOLD)));

        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        answer = [.. await Player.Ask(new board_girl_touch_c2s())];
        Assert.Contains(answer.OfType<quest_add_data_s2c>(), message => message.quests.Any(static task => task.protoid == Talk));
        await AssertRefused<quest_error_s2c>(new quest_recv_rewards_c2s(Talk));
    }

    /// <summary>
    /// When the bag is full, rewards come by mail. If they were refused instead, players who claim all rewards together would see an error for each
    /// of them.
    /// </summary>
    [Fact]
    public async Task Full_bag_does_not_block_a_reward_and_the_rest_comes_by_mail()
    {
        const int ledger = 200003;
        WithRole(static role =>
        {
            role.FillBag();
            role.Today<Duties>().Tasks.Find(static task => task.Id == ledger)!.Value = role.Task(ledger).maxval;
        });
        await Player.Ask(null);
        var gold = WithRole(static role => role.Count(ResourceTypeDefine.GOLD));
        Assert.Equal(4, (await Ask<quest_rewards_s2c>(new quest_recv_rewards_c2s(ledger))).rewards.Length);
        Assert.Equal(gold + 10, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        Assert.Equal(2, Assert.Single(WithRole(static role => role.State<Mailbox>().Letters)).Items.Length);
    }

    [Fact]
    public async Task Daily_task_appears_only_if_its_destination_is_unlocked()
    {
        const int arena = 12, opens = 14;
        var row = WithRole(static role => role.Game.Table<quest_proto>().FindById(Talk)!);
        var destination = row.jump_id;
        row.jump_id = arena;
        try
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            await Player.Ask(new board_girl_touch_c2s());
            Assert.DoesNotContain(WithRole(static role => role.Today<Duties>().Tasks), static task => task.Id == Talk);
            WithRole(static role => role[RoleKey.Level] = opens);
            Assert.Contains(Talk, (await Player.Ask(new board_girl_touch_c2s())).OfType<quest_add_data_s2c>().SelectMany(static message => message.quests).Select(static task => task.protoid));
        }
        finally
        {
            row.jump_id = destination;
        }
    }

    [Fact]
    public async Task Stage_ends_when_all_rewards_are_claimed_and_the_next_counts_existing_progress()
    {
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_step_c2s(1));
        WithRole(role =>
        {
            role.Town.Buildings.Find(building => building.Type == 103)!.Level = 1;
            role.Company.Heroes[0].Level = 5;
            role.Journey.PassCounts[1001] = role.Journey.PassCounts[1002] = 1;
            role.Report(PlayerAction.FinishedExploration);
        });
        foreach (var step in (int[])[Yard, Walk, Train]) Assert.Equal(step, (await Ask<step_quest_recv_s2c>(new step_quest_recv_c2s(step))).id);
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_c2s(Yard));
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_step_c2s(2));
        var next = await Ask<step_quest_add_step_s2c>(new step_quest_recv_step_c2s(1));
        Assert.Equal(2, next.step);
        // The player has already done more than the next task asks for, so it is complete from the start.
        Assert.Equal((int)TASK_STATE.UNRECEIVED, next.list.Single(static task => task.protoid == 600204).state);
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_step_c2s(1));
    }

    [Fact]
    public async Task Clearing_task_only_asks_for_remaining_obstacles()
    {
        const int one = 600306, five = 700301, few = 3;
        var rubble = WithRole(static role => role.Town.Buildings.Where(building => role.KindRow(building.Type).can_cleanup == 1).ToArray());
        WithRole(role => role.Town.Buildings.RemoveAll(building => rubble.Skip(few).Contains(building)));
        Assert.Equal([0, 2], WithRole(static role => ((int[])[one, five]).Select(task => role.NewTask(task).Value)));

        // Older saved games may contain a task to clear an obstacle, although none is left. This task must count as completed.
        WithRole(role =>
        {
            role.State<Story>().LastCompletedStage = 2;
            role.State<Story>().Stage = 3;
            role.State<Story>().Tasks = [new TaskRecord { Id = one }];
            role.Town.Buildings.RemoveAll(rubble.Contains);
        });
        await Player.LogIn();
        Assert.Equal((int)TASK_STATE.UNRECEIVED, (await Player.Enter(Player.RoleId)).OfType<step_quest_init_s2c>().Single().list.Single().state);
    }

    [Fact]
    public void Building_task_is_complete_if_everything_is_built() => WithRole(static role =>
    {
        const int build = 200004, highest = 99;
        role.UpgradeTown(highest);
        Assert.Equal(0, role.NewTask(build).Value);
        foreach (var row in role.Game.Table<building_proto>()._table.Where(row => Buildings.CanBeBuilt(role, row)))
            while (Buildings.IsBelowLimit(role, row.Number)) role.Town.Buildings.Add(new TownBuilding { Type = row.Number });
        role.UpgradeTown(highest);
        Assert.Equal(1, role.NewTask(build).Value);
        role.Town.Buildings[^1].Level--;
        Assert.Equal(0, role.NewTask(build).Value);
    });

    [Fact]
    public void Power_task_is_complete_if_nothing_costs_power() => WithRole(static role =>
    {
        const int spend = 200006, highest = 99, mill = 802;
        role.UpgradeTown(highest);
        foreach (var row in role.Game.Table<building_proto>()._table.Where(row => Buildings.CanBeBuilt(role, row) && role.LevelRow(row.Number, 1)!.cost_res[0].list[0] == ResourceTypeDefine.ELECTOR))
            while (Buildings.IsBelowLimit(role, row.Number)) role.Town.Buildings.Add(new TownBuilding { Type = row.Number });
        role.UpgradeTown(highest);
        Assert.Equal(0, role.NewTask(spend).Value);
        role.Town.Buildings.RemoveAll(building => role.KindRow(building.Type).can_cleanup == 1);
        Assert.Equal(role.Task(spend).maxval, role.NewTask(spend).Value);
        role.Town.Buildings.Find(static building => building.Type == mill)!.Level--;
        Assert.Equal(0, role.NewTask(spend).Value);
    });

    /// <summary>
    /// The player temporarily uses an older version of the game, which does not contain the task, and returns in the same week or later.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    public async Task Completed_weekly_task_is_still_paid_after_an_older_version_was_used(int days)
    {
        const int stages = 300005;
        WithRole(static role => role.Week<Duties>().Tasks.Find(static task => task.Id == stages)!.Value = role.Task(stages).maxval);
        foreach (var unknown in (int[][])[[stages], []])
        {
            await Servers.RestartWithoutRows(nameof(quest_proto), unknown);
            if (unknown.Length == 0) Servers.Clock.Ahead += TimeSpan.FromDays(days);
            await Player.LogIn();
            Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        }
        if (days == 0) await Ask<quest_rewards_s2c>(new quest_recv_rewards_c2s(stages));
        else
        {
            var letters = WithRole(static role => role.State<Mailbox>().Letters);
            Assert.Single(letters, static letter => letter.Items.Any(static item => item is { protoid: ResourceTypeDefine.GOLD, count: 20 }));
        }
    }

    /// <summary>
    /// At login, the server first catches up on the time since the last visit. This also updates the tasks. A task that no longer exists must not
    /// cause an error there.
    /// </summary>
    [Fact]
    public async Task Tasks_removed_by_newer_content_do_not_block_the_login()
    {
        const int lost = 999_999;
        Servers.Clock.Ahead = TimeSpan.FromDays(1);
        await Player.Ask(null);
        WithRole(static role =>
        {
            List<TaskRecord>[] lists =
            [
                role.Today<Duties>().Tasks, role.Week<Duties>().Tasks, role.State<Story>().Tasks, role.State<Story>().SideTasks, role.State<AchievementProgress>().Tasks,
                role.State<Fair>().Tasks, role.State<CarnivalProgress>().Tasks,
            ];
            foreach (var tasks in lists) tasks.Add(new TaskRecord { Id = lost });
            var rubble = role.Town.Buildings.Find(building => role.KindRow(building.Type).can_cleanup == 1)!;
            (rubble.WorkType, rubble.WorkEndTime) = ((byte)BuildingDefine.BuildingCountTimeType.REMOVING, role.Game.Now + 60);
        });
        await Player.LogIn();
        Servers.Clock.Ahead += TimeSpan.FromMinutes(2);
        Assert.NotEmpty((await Player.Enter(Player.RoleId)).OfType<quest_init_s2c>().Single().quests);
        Assert.DoesNotContain(Servers.Lines, static line => line.Contains("FAILED"));
    }

    [Fact]
    public async Task Side_tasks_start_with_a_stage_and_stay_until_they_are_completed()
    {
        const int Visit = 700201, Present = 700202;
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_c2s(Visit));
        WithRole(static role => role.State<Story>().Tasks.ForEach(static task => task.IsClaimed = true));
        var answer = await Player.Ask(new step_quest_recv_step_c2s(1));
        Assert.Equal([(Visit, 1), (Present, 1)], answer.OfType<step_quest_add_branch_s2c>().Single().quests.Select(static task => (task.protoid, (int)task.is_new)));

        await Ask<step_quest_clear_branch_is_new_s2c>(new step_quest_check_branch_c2s());
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_c2s(Visit));
        WithRole(static role => role.Report(PlayerAction.VisitedTown));
        answer = await Player.Ask(new step_quest_recv_c2s(Visit));
        Assert.Equal(Visit, answer.OfType<step_quest_recv_s2c>().Single().id);
        Assert.Single(answer.OfType<step_quest_delete_branch_s2c>());
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_c2s(Visit));

        await Player.LogIn();
        var entered = await Player.Enter(Player.RoleId);
        Assert.Equal([(Present, 0)], entered.OfType<step_quest_init_s2c>().Single().branch_list.Select(static task => (task.protoid, (int)task.is_new)));
    }

    [Fact]
    public async Task Story_continues_when_newer_content_extends_it()
    {
        WithRole(static role => (role.State<Story>().Stage, role.State<Story>().LastCompletedStage, role.State<Story>().Tasks) = (0, 3, []));
        await Player.LogIn();
        Assert.Equal(4, (await Player.Enter(Player.RoleId)).OfType<step_quest_init_s2c>().Single().step);
    }

    [Fact]
    public async Task Story_tasks_count_actions_with_heroes_and_their_equipment()
    {
        // The tasks, in this order: equip a robot, give a hero a breakthrough, raise an amulet's level, talk to a hero, and dye a hero's clothes.
        const int robot = 600701, broken = 600704, amulet = 600901, chat = 600603, dye = 700701;
        var hero = WithRole(role =>
        {
            role.State<Story>().Tasks = [.. ((int[])[robot, broken, amulet, chat, dye]).Select(role.NewTask)];
            role.Give(14001, 1);
            role.Give(12001, 1);
            role.Give(ResourceTypeDefine.DROP_TYPE_BATTERY, 1000);
            foreach (var material in (int[])[9001, 9011, 9021]) role.Give(material, 4);
            role.Company.Heroes[0].Level = 20;
            return role.Company.Heroes[0];
        });
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14001), hero.Id, 1));
        await Ask<amulet_levelup_success_s2c>(new amulet_levelup_c2s(Slot(12001)));
        await Ask<hero_enhance_break_s2c>(new hero_enhance_break_c2s(hero.Id));
        await Ask<camp_interactive_do_success_s2c>(new camp_interactive_do_c2s(hero.Id));
        await Ask<hero_tint_s2c>(new hero_tint_c2s(hero.Id, [new hero_tint(1, hero.OfferedColours[0][0], hero.OfferedColours[0][1], hero.OfferedColours[0][2])]));
        Assert.Equal([1, 1, 2, 1, 1], WithRole(static role => role.State<Story>().Tasks.Select(static task => task.Value)));
    }

    [Fact]
    public async Task Tasks_missing_from_newer_content_do_not_block_the_login()
    {
        const int missing = 299999;
        WithRole(role =>
        {
            role.Today<Duties>().Tasks.Add(new TaskRecord { Id = missing });
            role.State<Story>().Tasks.Add(new TaskRecord { Id = missing });
            role.State<Wishes>().OpenWishes.Add(new Wish { Task = missing });
        });
        await Player.LogIn();
        var entered = await Player.Enter(Player.RoleId);
        Assert.DoesNotContain(entered.OfType<quest_init_s2c>().Single().quests, static task => task.protoid == missing);
        Assert.DoesNotContain(entered.OfType<step_quest_init_s2c>().Single().list, static task => task.protoid == missing);
        Assert.Empty(entered.OfType<hero_time_quest_init_s2c>().Single().list);
    }

    [Fact]
    public async Task Claiming_yesterdays_task_sends_the_new_days_tasks()
    {
        WithRole(static role => role.Today<Duties>().Tasks.Find(static task => task.Id == Talk)!.Value = 3);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        var answer = await Player.Ask(new quest_recv_rewards_c2s(Talk));
        Assert.Single(answer.OfType<quest_error_s2c>());
        Assert.Contains(answer.OfType<quest_add_data_s2c>().SelectMany(static message => message.quests), static task => task is { protoid: Talk, value: 0 });
    }
}
