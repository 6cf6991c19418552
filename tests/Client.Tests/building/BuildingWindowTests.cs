/*
 * Opens the building windows with prepared records and checks what they show and send. Methods
 * marked Opens build the argument list for the named window, and several tests call them directly
 * to get a list of their own. Open shows a window, lets it settle and returns its node, through
 * which the tests read labels and click. Where a window must react to server messages, the
 * building is first put into BuildingManager and that same record is passed to the window, because
 * a message finds its building there by id.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.City;

public sealed class BuildingWindowTests : WindowFixture
{
    /// <summary>
    /// These must be constants because some of them are used as InlineData arguments.
    /// </summary>
    const int Lamphouse = 101, Yard = 103, Works = 104, Tower = 402, Generator = 801, Mill = 802;

    /// <summary>
    /// The 1 is the index of the type shown first, here the mill, so there is a neighbour on either
    /// side to browse to.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND)]
    static object?[] Types() => [new BuildingConstructInfoWndData([Generator, Mill, Yard], 1)];

    [Opens(WndNameDefine.BUILDING_LEVELUP_INFO_WND)]
    static object?[] FinishedBuilding() => [new BuildingVo(Stand(2, Works, 3))];

    /// <summary>
    /// Level 0 makes this building a ruin.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_RESTORE_WND)]
    static object?[] Ruin() => [new BuildingVo(Stand(2, Works, 0))];

    /// <summary>
    /// The pattern takes the first obstacle of the table. For an empty table it does not match, and
    /// the window gets an empty argument list.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_REMOVE_WND)]
    static object?[] Obstacle() => obstacle_proto.Instance._table is [var row, ..] ? [new BuildingVo(Stand(row.Number, row.type, 0))] : [];

    [Opens(WndNameDefine.BUILDING_INFO_WND)]
    static object?[] GuardedTower()
    {
        var tower = new BuildingVo(Stand(2, Tower, 3));
        // Stand creates a building without effects, so the guard limit has to be added here. It
        // opens two guard places; the others stay locked.
        tower.init((int)BuildingDefine.BuildingEffectType.ZHUZHA_LIMIT, 2);
        return [tower];
    }

    [Opens(WndNameDefine.BUILDING_GARRISON_WND)]
    static object?[] GuardableTower() => GuardedTower();

    [Opens(WndNameDefine.BUILDING_SPECIAL_INFO_WND)]
    static object?[] UnguardedBuilding() => FinishedBuilding();

    [Opens(WndNameDefine.BUILDING_RES_WND)]
    static object?[] ResourceBuilding() => [new BuildingVo(Stand(2, Generator, 3))];

    [Opens(WndNameDefine.BUILDING_RES_REPAIR_WND)]
    static object?[] DamagedBuilding() => ResourceBuilding();

    [Opens(WndNameDefine.BUILDLEVELUP_WND)]
    static object?[] UpgradingBuilding()
    {
        var building = new BuildingVo(Stand(2, Works, 3));
        // 900 of 3600 seconds are left, so three quarters of the upgrade are done, which the
        // progress bar shows as 0.75.
        building.UpdateBuildingCountDown((int)BuildingDefine.BuildingCountTimeType.UPGRADING, 900, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 3600);
        return [BuildUpType.Build, building];
    }

    [Fact]
    public void Upgrade_time_can_be_shortened_in_three_ways()
    {
        // The list is kept because the test later ends the countdown on the very record that the
        // window is showing.
        var list = UpgradingBuilding();
        var node = Open(WndNameDefine.BUILDLEVELUP_WND, list);
        Assert.Equal((3, 300), (node.GetAll<BuildLevelUpCell>().Count, ((BuildLevelUpVo)node.GetAll<BuildLevelUpCell>()[2].GetData()!).m_itemaddvalue));
        Assert.Equal(0.75, node.Child("Top/RateNode").Get<UIProgressBar>()!.Value, 0.01);
        ((BuildingVo)list[1]!).UpdateBuildingCountDown((int)BuildingDefine.BuildingCountTimeType.UPGRADING, 0, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 3600);
        // With no time left, the window has to notice the end and close by itself.
        RunSeconds(4);
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Theory]
    [InlineData(1003)]
    [InlineData(1001, 1002, 1003)]
    public void Every_owned_size_of_hourglass_can_be_used(params int[] sizes)
    {
        foreach (var (i, size) in sizes.Index()) ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(i + 1, size, 5, size)));
        var node = Open(WndNameDefine.BUILDLEVELUP_WND, UpgradingBuilding());
        // Scrolls to the end of the list, since the last hourglass may be below its visible part.
        var list = Hand.Middle(node.Child("ContentNode/view/Node"));
        Hand.Drag(list, list with { Y = list.Y + 400 });
        RunSeconds(1);
        // The outbox is created just before the click, so Single sees what the click sends and
        // nothing from opening or scrolling.
        using var outbox = new Exploration.Outbox();
        // The cell with the largest time value is picked by its data, since its place in the list
        // changes with the number of owned sizes.
        Hand.Click(node.GetAll<BuildLevelUpCell>().MaxBy(static cell => ((BuildLevelUpVo)cell.GetData()!).m_itemaddvalue)!.Node.Child("bg/UseBtn"));
        Assert.Equal(1003, Assert.IsType<building_speedup_by_item_c2s>(outbox.Sent.Single()).slot);
    }

    [Fact]
    public void Arrows_browse_the_available_buildings()
    {
        var left = Open(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND, Types()).Child("shownode/buildinginfo/leftinfo");
        Assert.Equal("Essence Mill <>", Shown());
        // The digit after the plus must not be 0, so a mill whose output was not looked up fails
        // here.
        Assert.Matches("Essence per hour \\+[1-9]", left.Parent!.Child("rightinfo/usenode/useLb").Get<UILabel>()!.Text);
        Hand.Click(left.Child("leftrowSp"));
        Assert.Equal("Generator >", Shown());
        // Two steps to the right lead from the generator past the mill to the yard, the last type,
        // where the right arrow disappears.
        Hand.Click(left.Child("rightrowSp"));
        Hand.Click(left.Child("rightrowSp"));
        Assert.Equal("Training Yard <", Shown());
        Assert.DoesNotContain(" per hour", left.Parent!.Child("rightinfo/usenode/useLb").Get<UILabel>()!.Text);

        // Gives the name followed by the visible arrows: "<>" in the middle of the list, ">" at
        // its start and "<" at its end.
        string Shown() =>
            $"{left.Child("namenode/nameLb").Get<UILabel>()!.Text} {(left.Child("leftrowSp").Active ? "<" : "")}{(left.Child("rightrowSp").Active ? ">" : "")}";
    }

    [Fact]
    public void Ruin_window_names_the_future_building()
    {
        var node = Open(WndNameDefine.BUILDING_RESTORE_WND, Ruin()).Child("shownode/contentnode");
        Assert.Equal(("Robot Works", "Builds robots, and lets quarries, stills and glassworks grow in number."),
            (node.Child("leftinfo/namenode/nameLb").Get<UILabel>()!.Text, node.Child("useLb").Get<UILabel>()!.Text));
    }

    [Theory]
    [InlineData(3, "Lamphouse at level 4", true)]
    [InlineData(5, "Lamphouse at level 4", false)]
    public void Upgrade_names_the_required_Lamphouse_level(int lamphouse, string condition, bool warns)
    {
        // The required level is compared with the Lamphouse known to the manager, so it has to be
        // there before the window opens. Level 3 is below the required 4 and shows the warning;
        // level 5 does not. The condition text stays the same.
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([Stand(1, Lamphouse, lamphouse)], [], [], [], []));
        var node = Open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, FinishedBuilding()).Child("shownode/buildinginfo/leftinfo/conditionnode");
        Assert.Equal((condition, warns), (node.Child("conditionLb").Get<UILabel>()!.Text, node.Child("tipSp").Active));
    }

    [Fact]
    public void Guards_take_the_first_free_slot_and_surplus_ones_are_refused()
    {
        var heroes = Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101), Heroes.Heroes.Of(2, 20102), Heroes.Heroes.Of(3, 20103));
        var list = GuardedTower();
        var tower = (BuildingVo)list[0]!;
        // Hero 1 is put on guard before the window opens, so it starts in the first place.
        tower.p_garrison.Add(1);
        // Tower 9 is a different building, guarded by hero 3. The manager has to know it so that
        // the window can find out that this hero is taken.
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([Stand(9, Tower, 3, 3)], [], [], [], []));
        var node = Open(WndNameDefine.BUILDING_GARRISON_WND, list);
        Assert.Equal("1 - x x", Places());
        Tap(2);
        // Tapping a placed hero takes it out. Hero 2 keeps the second place instead of moving up,
        // and the next tap puts hero 1 back into the gap.
        Tap(1);
        Assert.Equal("- 2 x x", Places());
        Tap(1);
        Assert.Equal("1 2 x x", Places());
        Tap(2);
        // The third hero already guards a different tower. The player must confirm that the hero leaves it.
        Tap(3);
        // Hero 3 is not placed yet, because the dialog is still waiting for an answer.
        Assert.Equal("1 - x x", Places());
        RunSeconds(1);
        Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.FindDescendant("BtnOK")!);
        RunSeconds(1);
        Assert.Equal("1 3 x x", Places());
        // Both open places are taken, so a further hero changes nothing.
        Tap(2);
        Assert.Equal("1 3 x x", Places());

        // A double click counts once.
        void Tap(long hero)
        {
            // The parameter is a long because Equals on a boxed id also compares the type: an int
            // with the same value would not match.
            var cell = node.GetAll<BuildingGarrisonChooseCell>().First(shown => shown.GetDataId()!.Equals(hero)).Node.Child("choosenode");
            Hand.Click(cell);
            Hand.Click(cell);
            World.Run(10);
        }

        // Sorts the cells by place and writes one sign for each: the hero's position in the owned
        // list counted from 1, "x" for a locked place, or "-" for a free one.
        string Places() => string.Join(" ", node.GetAll<BuildingGarrisonSelectShowCell>().OrderBy(cell => cell.GetDataId()).Select(cell =>
            cell.GetData() is HeroSlot { p_herodata: { } hero } ? $"{heroes.IndexOf(hero) + 1}" : cell.Node.Child("chooseBtn/emptynode/locknode").Active ? "x" : "-"));
    }

    [Fact]
    public void Building_page_lists_effects_and_marks_damaged_ones()
    {
        var mill = new BuildingVo(new(new building_base(2, Tower, 70070, 1, 3, 0, 0, 900, [], 0, 250, [], 1, 0, 0, 0, 0, 0),
            [new ik(1, 3), new ik(2, 900), new ik(7, 4), new ik(8, 500), new ik(13, 5), new ik(17, 30)]));
        var rows = Open(WndNameDefine.BUILDING_INFO_WND, [mill]).GetAll<BuildingInfoAttrCell>();
        // The effects hold totals, and the page splits off the 25 % bonus: 500 is 400 * 1.25 and
        // appears as 400 + 100, while 30 is 24 * 1.25 and appears as 24 + 6. Durability and beds
        // are shown unsplit.
        Assert.Equal(
        [
            "Efficiency: 50.0 % +25.0 % !", "Durability: 900 !", "Beds: 4", "Health per hour: 400/h +100/h", "Hero level limit: 24 +6",
        ], rows.Select(row => $"{Read(row, "attrstrLb")}: {Read(row, "arrtLb")}{(row.Node.Child("breakdown").Active ? " !" : "")}"));

        // Removes tags in square brackets, such as colours, so that the plain text can be
        // compared.
        static string Read(BuildingInfoAttrCell row, string label) =>
            System.Text.RegularExpressions.Regex.Replace(row.Node.Child(label).Get<UILabel>()!.Text, @"\[[^\]]*\]", "");
    }

    /// <summary>
    /// After an upgrade, the server first sends the building's new level, and later its new effects. The open page must be updated both times.
    /// </summary>
    [Fact]
    public void Page_of_a_building_without_guards_is_updated_after_an_upgrade()
    {
        const int beds = 7;
        var owned = Stand(2, Works, 3);
        owned.effects = [new ik(beds, 4)];
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([owned], [], [], [], []));
        var node = Open(WndNameDefine.BUILDING_SPECIAL_INFO_WND, [BuildingManager.Instance.GetBuildingVo(2)]);
        Assert.Equal("4", Given());
        // This message carries the base data without effects, so the page still has the old number
        // of beds after it. Only the second message brings the 6.
        BuildingManager.Instance.recv_building_update_building_base_s2c(new building_update_building_base_s2c(Stand(2, Works, 4).base_data));
        BuildingManager.Instance.recv_building_update_building_effects_s2c(new building_update_building_effects_s2c(2, [new ik(beds, 6)]));
        Assert.Equal("6", Given());

        string Given() => UILabel.StripTags(node.GetAll<BuildingSpecialInfoAttrCell>().Single().Node.Child("arrtLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Increased_repair_price_is_shown_before_payment()
    {
        var owned = Stand(2, Generator, 3);
        owned.base_data.endurance = 350;
        owned.effects = [new ik(2, 800)];
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([owned], [], [], [], []));
        var node = Open(WndNameDefine.BUILDING_RES_REPAIR_WND, [BuildingManager.Instance.GetBuildingVo(2)]);
        // 800 - 350 = 450 points are missing, which costs 45 of resource 9, one for every ten
        // points.
        Assert.Equal("9: 45, 310002: 3", Costs());
        BuildingManager.Instance.recv_building_update_endurance_s2c(new building_update_endurance_s2c(2, 150));
        // The damage has grown, but the open page keeps the old price until the player clicks.
        Assert.Equal("9: 45, 310002: 3", Costs());
        // The click finds that the price has changed and shows the new one: 800 - 150 = 650
        // missing points cost 65, and a third material is added.
        Hand.Click(node.Child("shownode/buildinginfo/rightinfo/RepairBtn"));
        Assert.Equal("9: 65, 310002: 5, 310001: 1", Costs());

        string Costs() =>
            string.Join(", ", node.GetAll<BuildingConstructResCell>().Select(cell => (BuildingConstructResCellData)cell.GetData()!).Select(cost => $"{cost.p_resId}: {cost.p_resNum}"));
    }

    [Fact]
    public void Generator_page_shows_its_storage_until_it_is_emptied()
    {
        var owned = Stand(2, Generator, 3);
        owned.effects = [new ik(2, 800), new ik(3, 1440), new ik(4, 180)];
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([owned], [], [], [], []));
        var store = Open(WndNameDefine.BUILDING_RES_WND, [BuildingManager.Instance.GetBuildingVo(2)]).Child("shownode/buildinginfo/rightinfo/attrnode/resnode");
        Deliver(180, BuildingDefine.BuildingStockUpdateType.AUTO);
        // The label does not change at once. It reaches the new amount within the next second.
        Assert.Equal("0/1440", store.Child("barLbLb").Get<UILabel>()!.Text);
        RunSeconds(1);
        // The bar shows the filled share of the storage: 180 / 1440 = 0.125.
        Assert.Equal(("180/1440", 0.125f), (store.Child("barLbLb").Get<UILabel>()!.Text, store.Child("bgbgsp/bgsp").Get<UIProgressBar>()!.Value));
        // Collecting empties the storage, and the page then closes itself. The update type tells
        // this apart from automatic production.
        Deliver(0, BuildingDefine.BuildingStockUpdateType.COLLECT);
        RunSeconds(1);
        Assert.False(Windows.isHaveOpenWnd());

        static void Deliver(int count, BuildingDefine.BuildingStockUpdateType type) =>
            BuildingManager.Instance.recv_building_update_stock_s2c(new building_update_stock_s2c([new building_stock(2, [new rw(9, count, 0)], 0, 1)], (byte)type));
    }

    [Theory]
    [InlineData(WndNameDefine.BUILDING_INFO_WND, Tower)]
    [InlineData(WndNameDefine.BUILDING_RES_WND, Generator)]
    [InlineData(WndNameDefine.BUILDING_SPECIAL_INFO_WND, Works)]
    public void Every_building_information_window_leads_to_the_upgrade(string window, int type)
    {
        var owned = Stand(2, type, 3);
        owned.effects = [new ik(2, 800)];
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([owned], [], [], [], []));
        var button = Open(window, [BuildingManager.Instance.GetBuildingVo(2)]).GetAll<BuildingUpgradeButton>().Single().Node.Child("levelUpBtn");
        Assert.Equal("Upgrade", button.Child("btnLb").Get<UILabel>()!.Text);
        RunSeconds(1);
        Hand.Click(button);
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.BUILDING_LEVELUP_INFO_WND));
        // The first window stays alive under the upgrade window, so its button can be checked
        // again. Once the countdown runs, the same button offers to speed it up.
        BuildingManager.Instance.recv_building_update_countdown_s2c(new building_update_countdown_s2c(2, 1, 40, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 90));
        Assert.Equal("Speed up", button.Child("btnLb").Get<UILabel>()!.Text);
    }

    Node Open(string name, object?[] list)
    {
        // Settling comes before the lookup, so that the window's node is complete when a test
        // searches it.
        Windows.open(name, list);
        Settle();
        return Windows.getWndByname(name)!.Node;
    }

    /// <summary>
    /// Creates a server row at a fixed position with no effects. Tests that need durability,
    /// storage or beds assign effects before sending it.
    /// </summary>
    static building Stand(int id, int type, int level, params long[] guards) =>
        new(new building_base(id, type, 70070, 1, level, 0, 0, 0, guards, 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}
