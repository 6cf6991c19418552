using static Shared.ResourceTypeDefine;

namespace StandIn.Tests;

public sealed class RobotTests : RoleFixture
{
    const int Gold = 2, FactoryBuilding = 104, Robot = 14009, RedAttack = 13101;

    int PrepareFactory() => WithRole(role =>
    {
        role.UpgradeTown(5);
        foreach (var material in (int[])[ALPHA, BETA, GAMMA]) role.Give(material, 5000);
        role.Give(Gold, 1000);
        return role.Town.Buildings.Find(static building => building.Type == FactoryBuilding)!.Id;
    });

    void AdvanceClock(int seconds) => Servers.Clock.Ahead += TimeSpan.FromSeconds(seconds);

    [Fact]
    public async Task Robot_construction_takes_its_time_and_one_of_two_robots_is_kept()
    {
        var hall = PrepareFactory();
        await AssertRefused<robot_error_s2c>(new robot_start_make_c2s(hall, 1, 99, 100, 100));
        await AssertRefused<robot_error_s2c>(new robot_start_make_c2s(hall, 4, 100, 100, 100));
        var begun = await Player.Ask(new robot_start_make_c2s(hall, 1, 100, 250, 999));
        Assert.Equal([typeof(robot_maker_update_s2c), typeof(robot_start_make_s2c)], begun.Select(static message => message.GetType()).Where(static type => type.Name.StartsWith("robot")));
        Assert.Equal((4900, 4750, 4001), WithRole(static role => ((int)role.Count(ALPHA), (int)role.Count(BETA), (int)role.Count(GAMMA))));
        await AssertRefused<robot_error_s2c>(new robot_start_make_c2s(hall, 1, 100, 100, 100));
        await AssertRefused<robot_error_s2c>(new robot_check_product_options_c2s(1));

        var seconds = begun.OfType<robot_maker_update_s2c>().Single().maker.sec_to_finish;
        AdvanceClock(seconds - 10);
        await AssertRefused<robot_error_s2c>(new robot_check_product_options_c2s(1));
        AdvanceClock(10);
        Assert.Equal((byte)MakerType.Complete, (await Player.Ask(null)).OfType<robot_maker_update_s2c>().Single().maker.status);

        var offered = (await Ask<robot_product_options_s2c>(new robot_check_product_options_c2s(1))).robot_options;
        Assert.Equal(2, offered.Select(static robot => robot.protoid).Distinct().Count());
        Assert.All(offered, static robot => Assert.Equal((3, "1234"), (robot.extra_effects.Length, string.Concat(robot.ic_list.Select(static slot => slot.index)))));

        // The player cannot take a robot while the bag is full. The same two robots are offered again.
        WithRole(static role =>
        {
            while (role.HasRoomFor([new rw(14001, 1, 0)])) role.Give(14001, 1);
        });
        await AssertRefused<robot_error_s2c>(new robot_choose_product_c2s(2));
        Assert.Equal(offered.Select(static robot => robot.protoid), (await Ask<robot_product_options_s2c>(new robot_check_product_options_c2s(1))).robot_options.Select(static robot => robot.protoid));
        WithRole(static role => role.Pay(14001, 1));
        var chosen = await Player.Ask(new robot_choose_product_c2s(2));
        var mine = chosen.OfType<add_item_s2c>().Single().item_attr;
        Assert.Equal((offered[1].protoid, offered[1].ic_list[0].protoid), (mine.protoid, mine.ic_list[0].protoid));
        Assert.Equal((100, 250, 999), chosen.OfType<robot_make_record_add_s2c>().Single().record is var record ? (record.alpha, record.beta, record.gamma) : default);
        await AssertRefused<robot_error_s2c>(new robot_choose_product_c2s(1));
    }

    /// <summary>Counts the pairs from 200 machines with the maximum of all materials.</summary>
    [Fact]
    public void Machines_with_many_materials_offer_different_robots() => WithRole(static role =>
    {
        var maker = new Maker { Alpha = BuildRules.MAX_NUM, Beta = BuildRules.MAX_NUM, Gamma = BuildRules.MAX_NUM };
        var pairs = Enumerable.Range(0, 200).Select(_ => string.Join(' ', RobotBuilder.Two(role, maker).Select(static robot => robot.Proto).Order())).CountBy(static pair => pair);
        Assert.InRange(pairs.Max(static pair => pair.Value), 1, 100);
    });

    [Fact]
    public async Task Robot_construction_can_be_shortened_with_gold_or_hourglasses()
    {
        var hall = PrepareFactory();
        var seconds = (await Ask<robot_maker_update_s2c>(new robot_start_make_c2s(hall, 1, 100, 100, 100))).maker.sec_to_finish;
        WithRole(static role => role.Give(1021, 2));
        Assert.InRange((await Ask<robot_maker_update_s2c>(new robot_make_speedup_by_item_c2s(1, Slot(1021), 1))).maker.sec_to_finish, seconds - 305, seconds - 300);
        await AssertRefused<robot_error_s2c>(new robot_make_speedup_by_item_c2s(1, Slot(1021), 2));
        var before = WithRole(static role => role.Count(Gold));
        await Ask<robot_maker_update_s2c>(new robot_make_speedup_c2s(1));
        Assert.InRange(before - WithRole(static role => role.Count(Gold)), BuildRules.GoldFor(seconds - 310, 100), BuildRules.GoldFor(seconds - 300, 100));
        await AssertRefused<robot_error_s2c>(new robot_make_speedup_c2s(1));
    }

    [Fact]
    public async Task Hourglasses_for_robots_come_in_several_sizes()
    {
        await Ask<robot_maker_update_s2c>(new robot_start_make_c2s(PrepareFactory(), 1, 100, 100, 100));
        WithRole(static role => Array.ForEach([1003, 1023], each => role.Give(each, 1)));
        await AssertRefused<robot_error_s2c>(new robot_make_speedup_by_item_c2s(1, Slot(1003), 1));
        Assert.Equal((byte)MakerType.Complete, (await Ask<robot_maker_update_s2c>(new robot_make_speedup_by_item_c2s(1, Slot(1023), 1))).maker.status);
    }

    [Fact]
    public async Task Every_tenth_robot_comes_with_two_special_ones()
    {
        PrepareFactory();
        await Player.Ask(null);
        WithRole(static role =>
        {
            role.State<Workshop>().MadeCount = 9;
            var maker = role.State<Workshop>().Makers[0];
            maker.Status = (byte)MakerType.Complete;
            maker.Alpha = 100;
            maker.Beta = 100;
            maker.Gamma = 100;
        });
        await Player.Ask(new robot_check_product_options_c2s(1));
        var offered = (await Ask<robot_exclusive_plz_choose_s2c>(new robot_choose_product_c2s(1))).exclusive_options;
        Assert.Equal(2, offered.Select(static robot => robot.protoid).Distinct().Count());
        var another = await Ask<robot_exclusive_retry_suc_s2c>(new robot_exclusive_retry_c2s(2));
        Assert.DoesNotContain(another.exclusive_option.protoid, offered.Select(static robot => robot.protoid));
        Assert.Equal(1450, WithRole(static role => role.Count(Gold)));
        await Player.LogIn();
        var waiting = (await Player.Enter(Player.RoleId)).OfType<robot_init_s2c>().Single().exclusive_options;
        Assert.Equal([offered[0].protoid, another.exclusive_option.protoid], waiting.Select(static robot => robot.protoid));
        Assert.Equal(another.exclusive_option.protoid, (await Player.Ask(new robot_exclusive_choose_c2s(2))).OfType<add_item_s2c>().Single().item_attr.protoid);
        await AssertRefused<robot_error_s2c>(new robot_exclusive_choose_c2s(1));
    }

    [Fact]
    public async Task Open_choices_of_special_robots_are_kept()
    {
        PrepareFactory();
        await Player.Ask(null);
        foreach (var made in (int[])[9, 19])
        {
            WithRole(role =>
            {
                role.State<Workshop>().MadeCount = made;
                var maker = role.State<Workshop>().Makers[0];
                maker.Status = (byte)MakerType.Complete;
                maker.Alpha = 100;
                maker.Beta = 100;
                maker.Gamma = 100;
            });
            await Player.Ask(new robot_check_product_options_c2s(1));
            await Player.Ask(new robot_choose_product_c2s(1));
        }
        await Ask<robot_exclusive_plz_choose_s2c>(new robot_exclusive_choose_c2s(1));
        Assert.Empty((await Player.Ask(new robot_exclusive_choose_c2s(1))).OfType<robot_exclusive_plz_choose_s2c>());
        await AssertRefused<robot_error_s2c>(new robot_exclusive_choose_c2s(1));
    }

    [Fact]
    public async Task Robot_recipes_can_be_saved()
    {
        WithRole(static role => role.Game.Store.Get<TownRecords>("robots").Latest.Add(new CraftingRecord { Id = 7, Robot = Robot, Name = "Quill", Alpha = 300, Beta = 400, Gamma = 500 }));
        Assert.Equal("Quill", (await Ask<robot_all_make_records_s2c>(new robot_make_record_check_all_c2s())).records.Single().rolename);
        await AssertRefused<robot_error_s2c>(new robot_make_record_collect_c2s(8));
        Assert.Equal(2, (await Ask<robot_make_record_add_s2c>(new robot_make_record_collect_c2s(7))).record_type);
        await AssertRefused<robot_error_s2c>(new robot_make_record_collect_c2s(7));
        Assert.Equal(7, (await Ask<robot_make_record_delete_s2c>(new robot_make_record_cancel_collect_c2s(7))).record_id);
        await AssertRefused<robot_error_s2c>(new robot_make_record_cancel_collect_c2s(7));
    }

    /// <summary>
    /// Gives a hero a robot with four chip slots. All of them are red, except the third. Also gives the player some chips to insert.
    /// </summary>
    async Task<(long Hero, int Slot)> GiveRobot(int level)
    {
        WithRole(role =>
        {
            role.Give(Robot, 1);
            role.Give(ENERGY, 1000);
            var robot = role.Bag.Items.Find(static item => item.Proto == Robot)!;
            (robot.Circuits, robot.Level) = ([1, 1, 2, 1], level);
            foreach (var chip in (int[])[RedAttack, RedAttack + 2, RedAttack, 13201]) role.Give(chip, 1);
            foreach (var chip in role.Bag.Items.Where(static item => item.Proto is > 13000 and < 13300)) chip.Ports = [new ChipPort(2, 2), new ChipPort(2, 2)];
        });
        var hero = WithRole(static role => role.Company.Heroes[0].Id);
        return (hero, (await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(Robot), hero, 1))).equipslot);
    }

    long Number(int key) => WithRole(role => Convert.ToInt64(HeroAttributes.Of(role, role.Company.Heroes[0]).Single(number => number.key == key).value));

    [Fact]
    public async Task Robots_and_their_machines_survive_a_server_restart()
    {
        var hall = PrepareFactory();
        var (_, worn) = await GiveRobot(level: 5);
        await Ask<robot_inlay_ic_success_s2c>(new robot_inlay_ic_c2s(worn, 1, Slot(RedAttack)));
        var attack = Number(AttrKeyDefine.ATTR_ATTACK);
        var seconds = (await Ask<robot_maker_update_s2c>(new robot_start_make_c2s(hall, 1, 100, 250, 999))).maker.sec_to_finish;

        await Servers.Restart();
        await Player.LogIn();
        var maker = (await Player.Enter(Player.RoleId)).OfType<robot_init_s2c>().Single().maker_list[0];
        Assert.Equal(((byte)MakerType.Work, attack), (maker.status, Number(AttrKeyDefine.ATTR_ATTACK)));
        Assert.Equal((5, RedAttack, "1121"), WithRole(role => role.ItemAt(worn) is var robot ? (robot.Level, robot.Chips[1].Proto, string.Concat(robot.Circuits)) : default));

        // After a restart of the servers, the player must be offered the same two robots.
        AdvanceClock(seconds);
        var offered = (await Ask<robot_product_options_s2c>(new robot_check_product_options_c2s(1))).robot_options;
        await Servers.Restart();
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        Assert.Equal(offered[1].protoid, (await Player.Ask(new robot_choose_product_c2s(2))).OfType<add_item_s2c>().Single().item_attr.protoid);
    }

    [Fact]
    public async Task Matching_chips_strengthen_the_wearer()
    {
        var (_, robot) = await GiveRobot(level: 5);
        var (attack, defence) = (Number(AttrKeyDefine.ATTR_ATTACK), Number(AttrKeyDefine.ATTR_DEFENSE));
        var put = await Player.Ask(new robot_inlay_ic_c2s(robot, 1, Slot(RedAttack)));
        Assert.Equal(attack + 1, Number(AttrKeyDefine.ATTR_ATTACK));
        Assert.Equal([typeof(delete_item_s2c), typeof(item_ic_update_s2c), typeof(hero_update_statu_s2c), typeof(robot_inlay_ic_success_s2c)], put.Select(static message => message.GetType()));
        // The adjacent ends of the two chips match, so both ends add to the hero's defence. Their values are calculated with the chip's level plus 1,
        // as in the client.
        await Ask<robot_inlay_ic_success_s2c>(new robot_inlay_ic_c2s(robot, 2, Slot(RedAttack + 2)));
        Assert.Equal(defence + 4, Number(AttrKeyDefine.ATTR_DEFENSE));
        // The new chip replaces the first one, which returns to the bag.
        Assert.Equal(RedAttack, (await Player.Ask(new robot_inlay_ic_c2s(robot, 1, Slot(RedAttack)))).OfType<add_item_s2c>().Single().item_attr.protoid);

        await AssertRefused<robot_error_s2c>(new robot_inlay_ic_c2s(robot, 4, Slot(RedAttack)));
        await AssertRefused<robot_error_s2c>(new robot_inlay_ic_c2s(robot, 2, Slot(13201)));
        await AssertRefused<robot_error_s2c>(new robot_remove_ic_c2s(robot, 3));
        await Ask<robot_remove_ic_success_s2c>(new robot_remove_ic_c2s(robot, 1));
        Assert.Equal((attack, defence), (Number(AttrKeyDefine.ATTR_ATTACK), Number(AttrKeyDefine.ATTR_DEFENSE)));
        Assert.Equal(2, WithRole(static role => role.Count(RedAttack)));
    }

    [Fact]
    public async Task Robot_levels_cost_sparks_and_have_a_maximum()
    {
        var (_, robot) = await GiveRobot(level: 1);
        await AssertRefused<robot_error_s2c>(new robot_add_exp_c2s(robot, 20));
        var up = await Player.Ask(new robot_add_exp_c2s(robot, 10));
        Assert.Single(up.OfType<item_extra_effects_update_s2c>());
        Assert.Single(up.OfType<hero_update_statu_s2c>());
        Assert.Equal((2, 990L), WithRole(role => (role.ItemAt(robot).Level, role.Count(ENERGY))));
        WithRole(role => role.ItemAt(robot).Level = 20);
        await AssertRefused<robot_error_s2c>(new robot_add_exp_c2s(robot, 200));
    }

    [Fact]
    public async Task Chip_can_be_upgraded_with_another_chip_of_its_kind_once()
    {
        WithRole(static role =>
        {
            for (var i = 0; i < 3; i++) role.Give(RedAttack, 1);
            role.Give(13201, 1);
        });
        var slots = WithRole(static role => role.Bag.Items.Where(static item => item.Proto == RedAttack).Select(static item => item.Slot).ToArray());
        WithRole(role => (role.ItemAt(slots[0]).Level, role.ItemAt(slots[0]).Experience, role.ItemAt(slots[1]).Level) = (3, 40, 2));
        foreach (int[] food in (int[][])[[], [slots[0]], [slots[1], slots[1]], [Slot(13201)]])
            await AssertRefused<robot_error_s2c>(new robot_ic_add_exp_in_bag_c2s(slots[0], food));
        await Ask<robot_ic_add_exp_success_s2c>(new robot_ic_add_exp_in_bag_c2s(slots[0], [slots[1]]));
        Assert.Equal((4, 60, 2L), WithRole(role => (role.ItemAt(slots[0]).Level, role.ItemAt(slots[0]).Experience, role.Count(RedAttack))));
    }

    [Fact]
    public async Task Recycled_robots_return_their_materials_once()
    {
        var (hero, worn) = await GiveRobot(level: 5);
        await Ask<robot_inlay_ic_success_s2c>(new robot_inlay_ic_c2s(worn, 1, Slot(RedAttack)));
        await AssertRefused<robot_error_s2c>(new robot_decompose_c2s([worn]));
        await Ask<item_equip_success_s2c>(new item_equip_c2s(worn, hero, 1));
        var slot = Slot(Robot);
        await AssertRefused<robot_error_s2c>(new robot_decompose_c2s([slot, slot]));
        var apart = await Ask<robot_decompose_success_s2c>(new robot_decompose_c2s([slot]));
        // Taking the robot apart returns 80 energy for its type, and 80% of the 10 + 20 + 30 + 40 energy that its levels have cost.
        Assert.Equal((160, RedAttack), (apart.return_energy, apart.return_ics.Single().protoid));
        Assert.Equal((1160L, 2L, 0L), WithRole(static role => (role.Count(ENERGY), role.Count(RedAttack), role.Count(Robot))));
        await AssertRefused<robot_error_s2c>(new robot_decompose_c2s([slot]));
    }

    [Fact]
    public async Task Robot_adds_its_skill_in_battle()
    {
        await GiveRobot(level: 1);
        Assert.Contains(4009, WithRole(static role => Combatant.OwnHeroes(role).First().Skills));
        // The robot's special skill only works for the hero for whom the robot was made. Other heroes must not get this skill.
        WithRole(static role => (role.Bag.Items.Find(static item => item.Proto == Robot)!.Proto, role.Company.Heroes[0].Proto) = (14012, 40301));
        Assert.DoesNotContain(4012, WithRole(static role => Combatant.OwnHeroes(role).First().Skills));
    }
}
