using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Items;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;

namespace Client.Tests.Robots;

public sealed class RobotWindowTests : WindowFixture
{
    const int Robot = 14009, RedAttack = 13101;

    [Opens(BUILDLIST_WND)]
    static object?[] WorkshopArguments() => [1];

    [Opens(BUILDCONTRAL_WND)]
    static object?[] MakerArguments() => [1, 1];

    [Opens(BUILDCOMPLETE_WND)]
    static object?[] TwoRobotsArguments() => [new List<ItemVo> { AddRobot(), AddRobot() }, false];

    [Opens(ITEM_ROBOT_WND)]
    static object?[] RobotSlotArguments() => [null, Heroes.Pages.AddHeroes()[1], 1];

    [Opens(ITEN_ROBOTUPLEVEL_WND)]
    static object?[] RobotUpgradeArguments() => [AddRobot()];

    [Opens(ITEM_CIRCUIT_WND)]
    static object?[] ChipSlotsArguments() => [AddRobot(), 0];

    [Opens(ITEM_CIRCUITUP_WND)]
    static object?[] Chip() => [AddChip()];

    static ic_port[] Ports(byte left, byte right) => [new ic_port(left, 2), new ic_port(right, 3)];

    static ItemVo AddChip(int level = 1, int experience = 0, int proto = RedAttack) =>
        Bag.Add(proto, slot: 6001 + ItemManager.Instance.getItemListByType(6).Count, more: chip => (chip.level, chip.exp, chip.ic_ports) = (level, experience, Ports(1, 2)));

    static ItemVo AddRobot(params ic_port[][] chips) => Bag.Add(Robot, more: robot =>
    {
        (robot.level, robot.extra_effects) = (12, [new ik(1, 2)]);
        robot.ic_list = [.. Enumerable.Range(1, 4)
            .Select(slot => chips.ElementAtOrDefault(slot - 1) is { } ports ? new ic((byte)slot, 1, RedAttack, 3, 0, ports) : new ic((byte)slot, 1, 0, 0, 0, []))];
    });

    BaseWnd Open(string name, params object?[] list)
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!;
    }

    static int SlotOf(ItemVo item) => item.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT);

    static string Text(BaseWnd window, string path) => window.Node.Child(path).Get<UILabel>()!.Text;

    static robot_maker MakerAtWork(byte status, int seconds, byte index = 1, int ago = 0) =>
        new(index, status, seconds, 0, 0, ServerDataTimeManager.Instance.getCurrentTimeStamp() - ago);

    [Fact]
    public void Remaining_work_time_counts_from_the_servers_message()
    {
        var maker = new RobotMaker(MakerAtWork(1, 600, ago: 10));
        Assert.InRange(maker.getNeedtime(), 589, 590);
        Assert.Equal(6, BuildManager.Instance.getquickGold(maker.getNeedtime()));
        Assert.Equal(0, new RobotMaker(MakerAtWork(1, 5, ago: 10)).getNeedtime());
    }

    [Theory]
    [InlineData(0, 60, 0)]
    [InlineData(1, 60, 1)]
    [InlineData(60, 60, 1)]
    [InlineData(61, 60, 2)]
    [InlineData(61, 0, 0)]
    public void Started_units_of_time_cost_a_full_one(int seconds, int ofOne, int gold) => Assert.Equal(gold, BuildRules.GoldFor(seconds, ofOne));

    [Fact]
    public void Robot_works_show_the_chance_for_the_chosen_resources()
    {
        var window = (BuildContralWnd)Open(BUILDCONTRAL_WND, MakerArguments());
        Assert.Contains(": 0% ", Text(window, "ContentNode/chanceLb"));
        window.setRes(999, 100, 999);
        World.Step();
        Assert.Contains(": 66% ", Text(window, "ContentNode/chanceLb"));
    }

    [Fact]
    public void Robot_list_shows_the_state_of_each_workbench()
    {
        BuildManager.Instance.recv_robot_init_s2c(new robot_init_s2c([MakerAtWork(1, 5000, 2), MakerAtWork(0, 0)], [], [], []));
        var hall = Open(BUILDLIST_WND, 1);
        string[] States() => [.. hall.Node.GetAll<BuildListCell>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => cell.index)
            .Select(static cell => ((string[])["Idle", "Work", "Complete", "Lock"]).Single(state => cell.Node.Child($"bg/{state}State").Active))];
        Assert.Equal(["Idle", "Work", "Lock"], States());
        BuildManager.Instance.recv_robot_maker_update_s2c(new robot_maker_update_s2c(MakerAtWork(2, 0, 2)));
        Assert.Equal(["Idle", "Complete", "Lock"], States());
        BuildManager.Instance.recv_robot_maker_add_s2c(new robot_maker_add_s2c(MakerAtWork(0, 0, 3)));
        Settle();
        Assert.Equal(["Idle", "Complete", "Idle"], States());
    }

    [Fact]
    public void Guild_helpers_are_counted_while_the_window_is_open()
    {
        Guild.GuildWindowTests.JoinGuild();
        BuildManager.Instance.recv_robot_init_s2c(new robot_init_s2c([Helped(0)], [], [], []));
        var window = Open(BUILDLEVELUP_WND, BuildUpType.Robot, BuildManager.Instance.getMakerById(1));
        var guild = window.Node.GetAll<BuildLevelUpCell>().Single(static cell => cell.Type == BuildLevelType.Guild);
        BuildManager.Instance.recv_robot_maker_update_s2c(new robot_maker_update_s2c(Helped(3)));
        Assert.Contains("(3/", guild.Node.Child("bg/UseBtn/btnLb").Get<UILabel>()!.Text);

        static robot_maker Helped(byte times) => new(1, (byte)MakerType.Work, 5000, 1, times, ServerDataTimeManager.Instance.getCurrentTimeStamp());
    }

    /// <summary>Two open windows show this robot. Only one of them may announce that an attribute has risen.</summary>
    [Fact]
    public void Attribute_gain_of_a_robot_is_shown_once()
    {
        const int attack = 1;
        var robot = AddRobot();
        Open(ITEM_ROBOT_WND, null, Heroes.Pages.AddHeroes()[1], 1);
        Open(ITEN_ROBOTUPLEVEL_WND, robot);
        ItemManager.Instance.recv_item_extra_effects_update_s2c(new(robot.getValueInt64(ItemAttrKey.ITEM_ATTR_ID), [new ik(attack, 3)]));
        World.Run(40);
        var gain = ItemUtil.AttrLevelStar2Value(attack, robot.getValueInt32(ItemAttrKey.ITEM_ATTR_STARLEVEL), 1);
        Assert.Equal([ItemUtil.getOnlyAttrEffectStr(attack, gain)],
            UIManager.Instance.msgLayer!.GetAll<UILabel>().Where(static label => label.Node.Name == "attrLb").Select(static label => label.Text));
    }

    [Fact]
    public void Refused_choice_of_a_robot_can_be_repeated()
    {
        var window = Open(BUILDCOMPLETE_WND, new List<ItemVo> { AddRobot(), AddRobot() }, false);
        using var outbox = new Outbox();
        Node Offer(string side) => window.Node.Child($"NormalNode/{side}Node/cellGo");
        void Choose(string side, string expected)
        {
            Hand.Click(Offer(side).Child("keepSp"));
            Assert.Equal(expected, outbox.Read());
        }

        // A click next to the button shows the robot's description, but does not choose the robot.
        Hand.Click(Hand.Middle(Offer("Left")) + new System.Numerics.Vector2(0, 60));
        Settle();
        var tip = UIManager.Instance.tipsLayer!.GetAll<RobotTips>().Single();
        Assert.Equal("", outbox.Read());
        Assert.NotEmpty(tip.Node.Child("Bg/DesLb").Get<UILabel>()!.Text);
        TipsManager.Instance.DirectCloseRobotTips();
        World.Run(30);

        Choose("Left", "robot_choose_product 1");
        Choose("Right", "");
        RobotManage.Instance.recv_robot_error_s2c(new robot_error_s2c(34));
        Choose("Right", "robot_choose_product 2");
        BuildManager.Instance.recv_robot_choose_product_success_s2c(new robot_choose_product_success_s2c(2));
        // The next two robots arrive immediately. They must stay hidden until the player has seen which of the first two was kept.
        ItemManager.Instance.OpenSpecialWnd([AddRobot(), AddRobot()]);
        World.Run(60);
        Assert.Equal((false, true), (window.Node.Child("NormalNode/LeftNode").Active, window.Node.Child("NormalNode/BottomNode").Active));

        Hand.Click(window.Node.Child("NormalNode/BottomNode/ReturnBtn"));
        Settle();
        Assert.Equal((true, false, true), (window.Node.Child("NormalNode/LeftNode").Active, window.Node.Child("NormalNode/BottomNode").Active, window.Node.Child("NormalNode/UpdateBtn").Active));

        Hand.Click(window.Node.Child("NormalNode/UpdateBtn/LeftBuyBtn"));
        Settle();
        Hand.Click(Windows.getWndByname(COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        Assert.Equal("robot_exclusive_retry 1", outbox.Read());
        Choose("Left", "");
        ItemManager.Instance.recv_robot_exclusive_retry_suc_s2c(new(1, Items.ItemManagerTests.Item(9, Robot, 1, 0)));
        Choose("Left", "");
        World.Run(60);
        Choose("Left", "robot_exclusive_choose 1");
    }

    [Fact]
    public void Matching_chips_add_bonuses()
    {
        // Neighbouring chips are linked if the ports between them have the same type. The ports between the first two chips both have type 2. The
        // next two ports have the types 3 and 4.
        var window = Open(ITEM_CIRCUIT_WND, AddRobot(Ports(1, 2), Ports(2, 3), Ports(4, 1)), 0);
        Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(link => window.Node.Child($"RightNode/IcportCon/Link{link}").Active));
        // The attack comes from three chips of level 3. Defence and health come from the two linked ports. For linked ports, the chip's level counts
        // as one higher.
        Assert.Equal(("+9", "+4", "+36"), (Text(window, "RightNode/AttrCon/0/valueLb"), Text(window, "RightNode/AttrCon/1/valueLb"), Text(window, "RightNode/AttrCon/2/valueLb")));
    }

    [Fact]
    public void Chip_is_moved_from_the_list_into_the_selected_slot()
    {
        var (robot, chip) = (AddRobot(), AddChip());
        AddChip(proto: 13201);
        var window = Open(ITEM_CIRCUIT_WND, robot, 0);
        using var outbox = new Outbox();
        var listed = window.Node.GetAll<CircuitChoseCell>().Single(static cell => cell.Node.ActiveInHierarchy);
        Hand.Click(window.Node.Child("RightNode/IcportCon/Cell1").GetAll<BaseIcportCell>().Single().Node.Child("addcell"));
        Hand.Click(listed.Node.FindDescendant("bg")!);
        Settle();
        var tip = UIManager.Instance.tipsLayer!.GetAll<CircuitTips>().Single().Node;
        Hand.Click(tip.FindDescendant("EquipBtn")!);
        var request = Assert.IsType<robot_inlay_ic_c2s>(Assert.Single(outbox.Sent));
        Assert.Equal((SlotOf(robot), 2, SlotOf(chip)), (request.robot_slot, request.index, request.ic_slot));
        World.Step();
        Assert.Empty(UIManager.Instance.tipsLayer!.GetAll<CircuitTips>());
    }

    [Fact]
    public void Chip_upgrade_previews_the_result()
    {
        var (chip, food) = (AddChip(3, 40), AddChip(2));
        var window = Open(ITEM_CIRCUITUP_WND, chip);
        var (level, button) = ("RightNode/NormalCon/LevelNode/", window.Node.Child("RightNode/NormalCon/upgrade"));
        using var outbox = new Outbox();
        Assert.Equal(("40/100", false), (Text(window, level + "expnode/expLb"), button.Get<HitBox>()!.Enabled));
        var listed = window.Node.GetAll<BasecircuitLevelUpCell>().Single(static cell => cell.Node.ActiveInHierarchy).Node;
        Hand.Click(listed.FindDescendant("bg")!);
        Settle();
        Assert.Equal([], Errors);
        Assert.Equal(("60/150", "Level 4"), (Text(window, level + "expnode/expLb"), Text(window, level + "newlevel")));
        Hand.Click(button);
        var request = Assert.IsType<robot_ic_add_exp_in_bag_c2s>(Assert.Single(outbox.Sent));
        Assert.Equal((SlotOf(chip), SlotOf(food)), (request.ic_slot, request.consume_slots.Single()));

        ItemManager.Instance.recv_update_item_s2c(new update_item_s2c(chip.getValueInt64(ItemAttrKey.ITEM_ATTR_ID), [kvobject.Of(3003, 4), kvobject.Of(3004, 60)]));
        ItemManager.Instance.recv_delete_item_s2c(new delete_item_s2c(food.getValueInt64(ItemAttrKey.ITEM_ATTR_ID), 0));
        World.Run(90);
        Assert.Equal(("60/150", "Level 4", false), (Text(window, level + "expnode/expLb"), Text(window, level + "oldlevel"), button.Get<HitBox>()!.Enabled));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Dismantled_robots_return_energy_and_chips()
    {
        NetWorkManager.Instance.ReceiveMsg(new robot_decompose_success_s2c(120, [new ic(1, 1, RedAttack, 3, 0, Ports(1, 2))]));
        World.Run(60);
        ItemVo[] rewards = [.. Windows.getWndByname(BOX_REWARD_SUCCESS_WND)!.Node.GetAll<BoxSuccessCell>().Select(static cell => ((BoxSucCellVo)cell.GetData()!).p_itemdata!)];
        Assert.Equal([RedAttack, ResourceTypeDefine.ENERGY], rewards.Select(static item => item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        Assert.Equal((3, 120), (rewards[0].getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL), rewards[1].getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT)));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void New_record_has_the_same_position_as_after_the_next_login()
    {
        var works = BuildManager.Instance;
        works.recv_robot_init_s2c(new robot_init_s2c([], [], [.. ((int[])[2, 1]).Select(Made)], []));
        works.recv_robot_make_record_add_s2c(new robot_make_record_add_s2c((byte)RobotRecordType.MYSELF, Made(3)));
        Assert.Equal([3, 2, 1], works.getallMyselfDate().Select(static record => record.m_id));
    }

    static robot_make_record Made(int id) => new(id, 14001, "", 0, 0, 0);

    [Fact]
    public void Noted_mixes_are_listed_after_a_login()
    {
        NetWorkManager.Instance.ReceiveMsg(new robot_init_s2c([], [Made(2), Made(1)], [Made(3)], []));
        var window = Open(BUILDRECORD_WND);
        Hand.Click(window.Node.GetAll<BaseIconTab>().Single().getAllCells()[1]);
        Settle();
        Assert.Equal([2, 1], window.Node.GetAll<BuildRecordsCell>().Where(static cell => cell.Node.ActiveInHierarchy).Select(static cell => ((BuildRecord)cell.GetData()!).m_id));
    }

    static BuildRecord Record(int id, int robot) => new(new robot_make_record(id, robot, "", 0, 0, 0));

    [Theory]
    [InlineData(RecordSlectType.ALL, "9 5 2")]
    [InlineData(RecordSlectType.FIVE, "5")]
    [InlineData(RecordSlectType.FOUR, "9")]
    [InlineData(RecordSlectType.ONE, "2")]
    public void Records_are_sorted_by_stars_and_age(RecordSlectType type, string expected)
    {
        List<BuildRecord> records = [Record(5, 14010), Record(9, 14009), Record(2, 14001)];
        Assert.Equal(expected, string.Join(' ', BuildManager.Instance.SortRecords(records, (int)type).Select(static record => record.m_id)));
    }

    [Fact]
    public void Hero_on_an_exploration_must_return_before_choosing_a_robot()
    {
        SampleRun.Team(90, 45, 0, 70);
        AddRobot();
        var hero = HeroListManager.Instance.getAllHeroData()[0];
        RobotManage.Instance.ChooseRobotFor(hero, 1);
        Settle();
        Assert.Equal([ITEM_ROBOT_WND], Windows.OpenWindowNames);
        Windows.hideAll();
        ExploreManager.Instance.recv_explore_return_s2c(SampleRun.Return(20022, 49));
        Settle();
        RobotManage.Instance.ChooseRobotFor(hero, 1);
        Settle();
        Assert.Equal((false, true), (Windows.isOpen(ITEM_ROBOT_WND), DialogManager.Instance.CommonDialog is not null));
    }

    [Fact]
    public void Robots_can_be_filtered_by_kind()
    {
        var hero = Heroes.Pages.AddHeroes()[1];
        AddRobot();
        var window = Open(ITEM_ROBOT_WND, null, hero, 1);
        int Shown() => window.Node.GetAll<BaseRobotCell>().Count(static cell => cell.Node.ActiveInHierarchy);
        Assert.Equal(3, Shown());
        Hand.Click(window.Node.Child("LeftNode/Screen"));
        Settle();
        Hand.Click(Windows.getWndByname(ITEM_ROBOTRANK_WND)!.Node.GetAll<RobotRankCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("bg"));
        Settle();
        Assert.Equal((1, false), (Shown(), Windows.isOpen(ITEM_ROBOTRANK_WND)));
        Hand.Click(window.Node.Child("LeftNode/Screen"));
        Assert.Equal(3, Shown());
    }

    [Fact]
    public void Back_key_continues_with_the_next_pair_of_robots()
    {
        var window = Open(BUILDCOMPLETE_WND, new List<ItemVo> { AddRobot(), AddRobot() }, false);
        BuildManager.Instance.recv_robot_choose_product_success_s2c(new robot_choose_product_success_s2c(1));
        ItemManager.Instance.OpenSpecialWnd([AddRobot(), AddRobot()]);
        World.Run(60);
        window.OnClickBackClose();
        Settle();
        Assert.Equal((true, true), (Windows.isOpen(BUILDCOMPLETE_WND), window.Node.Child("NormalNode/UpdateBtn").Active));
        window.OnClickBackClose();
        Settle();
        Assert.False(Windows.isOpen(BUILDCOMPLETE_WND));
    }
}
