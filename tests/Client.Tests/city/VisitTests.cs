using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.City;

public sealed class VisitTests : WindowFixture
{
    const string RecordWindow = WndNameDefine.BUILDING_VISITRECORD_NAME;
    const float RowHeight = 116;

    static BuildingInfoManager Visits => BuildingInfoManager.Instance;

    [Opens(RecordWindow)]
    static object?[] Page() => [new BuildingRecordData(Page(3, Visit(50, 1), Visit(20, 6)))];

    [Fact]
    public void Visitor_pages_are_appended_until_the_list_is_complete()
    {
        var node = Open(Page(0));
        Assert.Equal((true, false), (node.Child("shownode/empty").Active, node.Child("shownode/toppanel/extra").Active));
        // The first page was empty, so the list has already requested the second one, which is empty, too.
        Visits.recv_building_visit_record_s2c(Page(0));
        Windows.hideAll();
        Settle();
        node = Open(Page(0, Visit(50, 1), Visit(20, 6)));
        // This time, the first page has visitors. The list must not request the next page before the player scrolls to the end.
        Assert.False(LoadingManager.Instance.ActiveTypes.Any());
        Visits.recv_building_visit_record_s2c(Page(7, Visit(10, 2, 6001, 2, 6002, 1)));
        Visits.recv_building_update_to_be_collected_coin_s2c(new(5));
        Settle();
        Assert.Equal("made a wish at your Wishing Pool|likes your town|took 2 Cabbage, 1 Pumpkin and left 9 Snack Coins", string.Join('|', Deeds(node)));
        Assert.Equal("5", node.Child("shownode/toppanel/extra/reward/rewardLb").Get<UILabel>()!.Text);
    }

    /// <summary>The row with the coins disappears, so the list becomes larger.</summary>
    [Fact]
    public void No_visit_is_cut_off_after_the_coins_have_been_collected()
    {
        var node = Open(Page(5, [.. Enumerable.Range(1, 6).Select(static i => Visit(10 * i, 1))]));
        Visits.recv_building_update_to_be_collected_coin_s2c(new(0));
        Settle();
        var view = node.Child("shownode/listpos/contentview");
        var area = view.Get<UIPanel>()!.ClipArea;
        var rows = node.GetAll<BuildingVisitRecordCell>().Select(cell => view.ToLocal(cell.Node.Position).Y).Where(y => y < area.Top && y > area.Bottom).ToArray();
        Assert.Equal(4, rows.Length);
        Assert.All(rows, y => Assert.InRange(y, area.Bottom + RowHeight / 2, area.Top - RowHeight / 2));
    }

    [Fact]
    public void Messages_about_other_cities_do_not_change_the_visited_one()
    {
        const int field = 11, tree = 12, other = 5;
        var data = Visits.GetVisitData();
        data.InitData(new(77, "Lamp End", 7, [], [new(5005, 2), new(5005, 3)], [new(field, [new(1, 0, 0, [], [])])], [new(tree, 1001, -100_000, [])], [new(3, 1)]));
        Assert.Equal(((byte)3, 1, true), (data.GetFloorDatas()[5005], data.GetSnakeBoughts().Count, data.GetFruitTreeIsRipe(tree)));
        foreach (var (role, crop, snacks, isRipe) in new[] { (other, 0, 1, true), (77, 4, 0, false) })
        {
            Visits.recv_inspect_update_farmland_s2c(new(role, new(field, [new(1, 4, 0, [], []), new(2, 4, 0, [], [])])));
            Visits.recv_inspect_update_snake_bought_list_s2c(new([], role));
            Visits.recv_inspect_update_fruit_tree_s2c(new(role, [new(tree, 1001, ServerDataTimeManager.Instance.getCurrentTimeStamp(), [])]));
            Assert.Equal([crop], data.GetFarmLandGrids(field).Select(grid => grid.p_type));
            Assert.Equal((snacks, isRipe), (data.GetSnakeBoughts().Count, data.GetFruitTreeIsRipe(tree)));
        }
        data.InitData(new(78, "", 0, [], [], [], [], []));
        Assert.Equal((0, 0, null), (data.GetSnakeBoughts().Count, data.GetFarmLandGrids(field).Count, data.GetFruitTree(tree)));
    }

    [Theory]
    [InlineData("", "[F5EFFF]Town of [FFF3B9]Ida[-][-]")]
    [InlineData(" ", "[FFF3B9] [-]")]
    public void City_without_a_name_is_called_after_its_owner(string name, string shown)
    {
        MainCharManager.Instance.initBaseData(new o(1, [new kvobject { key = AttrKeyDefine.ATTR_NAME, value = "Ida" }]));
        Visits.recv_building_info_init_s2c(new(name, [], 0));
        Assert.Equal(shown, Visits.GetNameStr());
    }

    Node Open(building_visit_record_s2c page)
    {
        Visits.recv_building_visit_record_s2c(page);
        Settle();
        return Windows.getWndByname(RecordWindow)!.Node;
    }

    static IEnumerable<string> Deeds(Node node) => node.GetAll<BuildingVisitRecordCell>().OrderByDescending(cell => cell.Node.Position.Y)
        .Select(cell => UILabel.StripTags(string.Join(' ', cell.Node.Child("MsgContent").GetAll<UILabel>().Skip(1).Select(label => label.Text))).Trim());

    static building_visit_record_s2c Page(int coins, params building_visit[] visits) => new(visits, coins);
    static building_visit Visit(int time, byte type, params int[] args) => new(time, new display_role(9001, "Otis", 9, 17_001, 16_001, 0), type, args, 9);
}
