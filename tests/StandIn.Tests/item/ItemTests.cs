namespace StandIn.Tests;

public sealed class ItemTests : RoleFixture
{
    [Fact]
    public async Task Packs_and_boxes_give_their_content_once()
    {
        WithRole(role => role.Give([new rw(7051, 7, 0), new rw(7003, 1, 0), new rw(6001, 1, 0)]));
        var opened = await Player.Ask(new batch_item_c2s([new sitem(Slot(7051), 5)], 0));
        Assert.Equal((2, 500), Pair(opened.OfType<obtain_res_by_using_item_s2c>().Single().resource));
        Assert.Equal((5001, 10), Pair(opened.OfType<obtain_item_by_using_item_s2c>().Single().items));
        Assert.Equal((1000, 10, 2), WithRole(role => ((int)role.Count(2), (int)role.Count(5001), (int)role.Count(7051))));
        foreach (short count in (short[])[0, -1, 3]) await AssertRefused<item_error_s2c>(new batch_item_c2s([new sitem(Slot(7051), count)], 0));

        var box = Slot(7003);
        await AssertRefused<item_error_s2c>(new item_custom_box_choose_c2s(box, 5));
        Assert.Equal((130201, 1), Pair((await Player.Ask(new item_custom_box_choose_c2s(box, 2))).OfType<item_custom_box_result_s2c>().Single().rewards));
        Assert.Equal(30201, WithRole(role => role.Company.Heroes[^1].Proto));
        await AssertRefused<item_error_s2c>(new item_custom_box_choose_c2s(box, 2));

        var cabbage = Slot(6001);
        Assert.Equal((18, 2), Pair((await Player.Ask(new sell_item_c2s(cabbage, 1))).OfType<sell_success_s2c>().Single().rewards));
        await AssertRefused<item_error_s2c>(new sell_item_c2s(cabbage, 1));
        await AssertRefused<item_error_s2c>(new sell_item_c2s(Slot(7051), 1));
    }

    [Fact]
    public async Task Crate_of_a_task_can_be_opened_at_once_and_holds_more_at_higher_levels()
    {
        var (early, late) = (await EssenceInCrate(10), await EssenceInCrate(50));
        Assert.InRange(late, 4 * early, 6 * early);
    }

    async Task<int> EssenceInCrate(int playerLevel)
    {
        const int weeklyTask = 300006;
        WithRole(role =>
        {
            role[RoleKey.Level] = playerLevel;
            role.Week<Duties>().Tasks = [new TaskRecord { Id = weeklyTask, Value = role.Task(weeklyTask).maxval }];
        });
        var crate = (await Ask<quest_rewards_s2c>(new quest_recv_rewards_c2s(weeklyTask))).rewards.Single();
        var slot = WithRole(role => role.Bag.Items.Single(item => item.Id == crate.itemid).Slot);
        return (await Ask<item_custom_box_result_s2c>(new item_custom_box_choose_c2s(slot, 1))).rewards.Single().count;
    }

    [Fact]
    public void Full_bag_accepts_nothing_and_loses_nothing()
    {
        WithRole(role => role.Give(14001, 60));
        Assert.Equal(Refusal.BagIsFull, Assert.Throws<Refusal>(() => WithRole(role => role.Give(14001, 1))).Number);
        WithRole(role => role.Give(5001, 1500));
        Assert.Equal([999, 501], WithRole(role => role.Bag.Items.Where(item => item.Proto == 5001).Select(item => item.Count).ToArray()));
    }

    [Fact]
    public void Experience_raises_the_players_level()
    {
        WithRole(role => role.Give(1, 40));
        Assert.Equal((3, 5, 26, 120), WithRole(role => ((int)role[RoleKey.Level], (int)role[4001], (int)role[RoleKey.NextLevelExperience], (int)role[RoleKey.Stamina])));
    }

    [Fact]
    public async Task Amulet_can_be_upgraded_changed_and_reset()
    {
        WithRole(role => role.Give([new rw(12001, 1, 0), new rw(21, 1000, 0), new rw(22, 5, 0)]));
        var slot = Slot(12001);
        for (var level = 2; level <= 10; level++) await Ask<amulet_levelup_success_s2c>(new amulet_levelup_c2s(slot));
        await AssertRefused<amulet_error_s2c>(new amulet_levelup_c2s(slot));
        await Ask<amulet_upgrade_success_s2c>(new amulet_upgrade_c2s(slot));
        await Ask<amulet_levelup_success_s2c>(new amulet_levelup_c2s(slot));
        Assert.Equal((11, 1, 0), WithRole(role => (role.ItemAt(slot).Level, (int)role.ItemAt(slot).Grade, (int)role.Count(22))));

        await Ask<amulet_reform_success_s2c>(new amulet_reform_c2s(slot));
        var drawn = WithRole(role => role.ItemAt(slot).NewSkills);
        Assert.Equal(3, drawn.Distinct().Count());
        await Ask<amulet_save_reform_success_s2c>(new amulet_save_reform_c2s(slot));
        Assert.Equal(drawn, WithRole(role => role.ItemAt(slot).Skills));
        await AssertRefused<amulet_error_s2c>(new amulet_save_reform_c2s(slot));

        await Ask<amulet_reset_success_s2c>(new amulet_reset_c2s(slot));
        Assert.Equal((1, 1000, 5, 450), WithRole(role => (role.ItemAt(slot).Level, (int)role.Count(21), (int)role.Count(22), (int)role.Count(2))));
        await AssertRefused<amulet_error_s2c>(new amulet_reset_c2s(slot));

        // Sets the highest level of the last grade, so that no upgrade is possible.
        WithRole(role => (role.ItemAt(slot).Level, role.ItemAt(slot).Grade) = (60, 6));
        await AssertRefused<amulet_error_s2c>(new amulet_levelup_c2s(slot));
    }

    [Fact]
    public void Identical_amulets_are_distinguished_by_a_number()
    {
        WithRole(role => role.Give([new rw(12001, 1, 0), new rw(12002, 1, 0), new rw(12001, 1, 0)]));
        Assert.Equal(["", "", " #2"], Numbers());
        // An amulet keeps its number when other amulets are added or removed.
        WithRole(static role => role.Bag.Items.Remove(role.Bag.Items.Find(static item => item.Proto == 12001)!));
        Assert.Equal(["", " #2"], Numbers());
        WithRole(static role => role.Give(12001, 2));
        Assert.Equal(["", " #2", "", " #3"], Numbers());

        string[] Numbers() =>
            WithRole(static role => role.Items().Where(static item => item.protoid is 12001 or 12002).Select(static item => item.rand_no).ToArray());
    }

    [Fact]
    public async Task Amulet_of_the_last_battle_is_remembered()
    {
        WithRole(role => role.Give(12001, 1));
        var (amulet, hero) = WithRole(role => (role.Bag.Items.Find(item => item.Proto == 12001)!.Id, role.Company.Heroes[0].Id));
        WithRole(role => role.Game.Get<Battles>().Offer(role, new Stage { Type = (int)BattleType.MAIN_QUEST, Waves = [[101_001]] }));
        await Ask<battle_data_init_s2c>(new battle_start_c2s([new battle_location(1, hero)], amulet));
        await Player.LogIn();
        Assert.Equal(amulet, (await Player.Enter(Player.RoleId)).OfType<amulet_init_s2c>().Single().last_amulet_id);
    }

    static (int, int) Pair(rw[] rewards) => (rewards.Single().protoid, rewards.Single().count);
}
