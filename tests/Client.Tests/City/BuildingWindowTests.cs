/*
 * Opens the windows for constructing, upgrading, restoring and removing a building and checks what
 * three of them show. The methods under Opens pair a window's name with its argument list, and the
 * tests here call some of them for their own windows. Stand makes the server's record of a
 * building from id, type and level; Open shows a window, lets it settle and returns its node for
 * reading.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.City;

/// <summary>Windows about one building, with the game's own rows.</summary>
public sealed class BuildingWindowTests : WindowFixture
{
    /// <summary>
    /// Row ids of building types, as Stand and the construction window take them.
    /// </summary>
    const int Lamphouse = 101, Yard = 103, Works = 104, Generator = 801, Mill = 802;

    /// <summary>
    /// The 1 is an index into the three types: the window starts at the Mill, with a neighbour on
    /// either side.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND)]
    static object?[] Types() => [new BuildingConstructInfoWndData([Generator, Mill, Yard], 1)];

    [Opens(WndNameDefine.BUILDING_LEVELUP_INFO_WND)]
    static object?[] Standing() => [new BuildingVo(Stand(2, Works, 3))];

    /// <summary>
    /// The same building as in Standing, but at level 0.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_RESTORE_WND)]
    static object?[] Ruin() => [new BuildingVo(Stand(2, Works, 0))];

    /// <summary>
    /// Takes the first obstacle of the table, whose row gives both id and type. An empty table
    /// gives an empty argument list.
    /// </summary>
    [Opens(WndNameDefine.BUILDING_REMOVE_WND)]
    static object?[] Obstacle() => obstacle_proto.Instance._table is [var row, ..] ? [new BuildingVo(Stand(int.Parse(row.id), row.type, 0))] : [];

    [Opens(WndNameDefine.BUILDLEVELUP_WND)]
    static object?[] Growing()
    {
        // 900 of 3600 seconds are left, counted from the server's present time, so the bar stands
        // at 1 - 900 / 3600 = 0.75.
        var building = new BuildingVo(Stand(2, Works, 3));
        building.UpdateBuildingCountDown((int)BuildingDefine.BuildingCountTimeType.UPGRADING, 900, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 3600);
        return [BuildUpType.Build, building];
    }

    [Fact]
    public void Time_that_runs_can_be_shortened_in_three_ways_until_it_is_over()
    {
        // The list is kept because the building in it is changed below, while the window is open
        // on it.
        var list = Growing();
        var node = Open(WndNameDefine.BUILDLEVELUP_WND, list);
        // Three cells, one for each way; the third adds 300.
        Assert.Equal((3, 300), (node.GetAll<BuildLevelUpCell>().Count, ((BuildLevelUpVo)node.GetAll<BuildLevelUpCell>()[2].GetData()!).m_itemaddvalue));
        // Opening may take a second or two of those 3600.
        Assert.Equal(0.75f, node.Child("Top/RateNode").Get<UIProgressBar>()!.Value, 0.002f);
        ((BuildingVo)list[1]!).UpdateBuildingCountDown((int)BuildingDefine.BuildingCountTimeType.UPGRADING, 0, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 3600);
        // The countdown now has nothing left, and the window gets four seconds to notice and close
        // by itself.
        RunSeconds(4);
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void The_player_leafs_through_what_can_be_built()
    {
        var left = Open(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND, Types()).Child("shownode/buildinginfo/leftinfo");
        // An arrow is shown only where there is a further type on that side: both at the Mill,
        // only the right one at the Generator, only the left one at the Yard.
        Assert.Equal("Essence Mill <>", Shown());
        Hand.Click(left.Child("leftrowSp"));
        Assert.Equal("Generator >", Shown());
        Hand.Click(left.Child("rightrowSp"));
        Hand.Click(left.Child("rightrowSp"));
        Assert.Equal("Training Yard <", Shown());

        // Reads the window anew at each call, so it tells the state after the last click.
        string Shown() => $"{left.Child("namenode/nameLb").Get<UILabel>()!.Text} {(left.Child("leftrowSp").Active ? "<" : "")}{(left.Child("rightrowSp").Active ? ">" : "")}";
    }

    [Theory]
    [InlineData(3, "Lamphouse at level 4", true)]
    [InlineData(5, "Lamphouse at level 4", false)]
    public void An_upgrade_says_which_Lamphouse_it_needs(int lamphouse, string condition, bool warns)
    {
        // The player's Lamphouse must be known before the window opens. The condition asks for
        // level 4 in both cases: level 3 falls short and shows the warning sign, level 5 does not.
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([Stand(1, Lamphouse, lamphouse)], [], [], [], []));
        var node = Open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, Standing()).Child("shownode/buildinginfo/leftinfo/conditionnode");
        Assert.Equal((condition, warns), (node.Child("conditionLb").Get<UILabel>()!.Text, node.Child("tipSp").Active));
    }

    Node Open(string name, object?[] list)
    {
        Windows.open(name, list);
        Settle();
        return Windows.getWndByname(name)!.Node;
    }

    static building Stand(int id, int type, int level) => new(new building_base(id, type, 70070, 1, level, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}
