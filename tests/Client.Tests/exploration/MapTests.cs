using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.ExploreDefine;

namespace Client.Tests.Exploration;

public sealed class MapTests : WindowFixture
{
    const int Floor = 20022, NextFloor = 20021;

    [Opens(WndNameDefine.EXPLORE_ENTERSECTION_WND)]
    static object?[] Map() => [Section()];

    [Opens(WndNameDefine.EXPLORE_FIN_WND)]
    static object?[] End() => [Section(), false];

    static ExploreEnterSectionData Section()
    {
        SampleRun.Team(90, 45, 0, 70);
        return new ExploreEnterSectionData(SampleRun.Return(Floor, 49));
    }

    readonly Outbox outbox = new();

    static ExploreManager Explorer => ExploreManager.Instance;

    ExploreEnterSectionWnd OpenMap(params int[] visited)
    {
        LoadTable(explore_section_floor_scheme_proto.Instance, """
            {
              "20022": { "lines": [49052,52023,23058,58064,52087,87058,87092,92064], "map": "49:1,52:4,23:7,58:8,64:2,87:5,92:3" },
              "20021": { "lines": [49021,21026,26064], "map": "49:1,21:4,26:3,64:6" }
            }
            """);
        SampleRun.Team(90, 45, 0, 70);
        Explorer.recv_explore_return_s2c(SampleRun.Return(Floor, visited));
        Settle();
        // Skips the dialogue at the start of the level.
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        Settle();
        Assert.Equal([], Errors);
        return Assert.IsType<ExploreEnterSectionWnd>(Windows.getWndByname(WndNameDefine.EXPLORE_ENTERSECTION_WND));
    }

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    void TapSite(ExploreEnterSectionWnd map, int site) => Hand.Click(map.GetGuideArea(site)!.Node);

    static void Move(int site, EnterSiteCurUpdateType updateType = EnterSiteCurUpdateType.ACTIVE_UPDATE)
    {
        Explorer.recv_explore_cur_site_update_s2c(new(site, (byte)updateType));
        Explorer.recv_explore_visited_site_add_s2c(new(site));
    }

    static string Hints(ExploreEnterSectionWnd map) =>
        string.Join(' ', map.Node.GetAll<ExploreSiteCell>().Where(static cell => cell.Node.Child("nexttip").Active).Select(static cell => cell.GetDataId()));

    static string VisitedPaths(ExploreEnterSectionWnd map) =>
        string.Join(' ', map.Node.GetAll<ExplorePathCell>().Where(static cell => cell.Node.Child("passnode/hadpassnode").Active).Select(static cell => cell.GetDataId()));

    static Vector3 MarkerPosition(ExploreEnterSectionWnd map) => map.Node.Child("infonode/curpos").LocalPosition;

    bool IsOpen(string name) => Windows.getWndByname(name) is not null;

    [Fact]
    public void Hint_about_remedies_appears_once_when_a_wounded_hero_joins_but_not_when_one_leaves()
    {
        OpenMap(49);
        Heroes.Heroes.Change(1, AttrKeyDefine.ATTR_HP, 4000L);
        Windows.open(WndNameDefine.BATTLE_PREPARE_WND, [new BattlePrepareWndData(new((byte)BattleType.EXPLORE, 1, [new battle_feature(101_010, 7, 9, 600, [], 0, 0)], [], 0, 0))]);
        Settle();
        Settle();
        var cells = Windows.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.Node.GetAll<BaseHeroWithStateChooseCell>().ToDictionary(static cell => (long)cell.GetDataId()!);
        // All three heroes are in the team at first, so the first click on each removes the hero, and the second one adds the hero again.
        foreach (var (hero, messageCount) in ((long, int)[])[(1, 0), (1, 0), (2, 0), (2, 1), (4, 1), (4, 1)])
        {
            Hand.Click(cells[hero].Node.FindDescendant("choosebtn")!);
            World.Run(10);
            Assert.Equal(messageCount, FlyWordManager.Instance.SystemTips.Count(static tip => tip == "On the road, remedies are used at a camp"));
        }
    }

    [Fact]
    public void Only_connected_sites_can_be_clicked()
    {
        var map = OpenMap(49, 52);
        Assert.Equal(("23 87", "49052"), (Hints(map), VisitedPaths(map)));
        Assert.Equal([new Vector3(-520, 200, 0), new Vector3(530, 200, 0), new Vector3(-520, 130, 0)], new[] { 1, 16, 17 }.Select(map.GetSiteCellPos));
        TapSite(map, 49);
        TapSite(map, 52);
        Assert.Equal(("", 0), (outbox.Read(), FlyWordManager.Instance.SystemTips.Count));
        TapSite(map, 58);
        Assert.Equal(("", "You cannot go straight to the fountain from here."), (outbox.Read(), FlyWordManager.Instance.SystemTips.Last()));
        TapSite(map, 87);
        Assert.Equal("explore_touch_site 87", outbox.Read());
    }

    [Theory]
    [InlineData(100, 0, 0)]
    [InlineData(-100, 0, 180)]
    [InlineData(0, 100, 90)]
    [InlineData(70, -70, -45)]
    public void Route_sprite_points_to_the_next_site(int right, int up, float degrees) => Assert.Equal(degrees, PathStrip.AngleOf(new Vector3(right, up, 0)), 0.01f);

    [Fact]
    public void Site_opens_after_the_move()
    {
        var map = OpenMap(49, 52);
        var from = MarkerPosition(map);
        Move(23);
        Explorer.recv_explore_camp_info_s2c(new(3));
        TapSite(map, 87);
        World.Run(5);
        Assert.Equal(("", true, false), (outbox.Read(), map.GetIsMoving(), IsOpen(WndNameDefine.EXPLORE_CAMPINFO_WND)));
        Assert.InRange(MarkerPosition(map).X, from.X + 1, map.GetSiteCellPos(23).X - 1);
        World.Run(5);
        Assert.Equal((map.GetSiteCellPos(23), false, "58", "49052 52023"), (MarkerPosition(map), map.GetIsMoving(), Hints(map), VisitedPaths(map)));
        Settle();
        Assert.True(IsOpen(WndNameDefine.EXPLORE_CAMPINFO_WND));
    }

    /// <summary>A click that begins just before the chest appears must not lead the team away from it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Clicking_during_a_move_does_not_skip_the_site(int extraFrames)
    {
        var map = OpenMap(49);
        Move(52);
        Explorer.recv_explore_collect_info_s2c(new());
        World.Run(extraFrames);
        while (map.GetIsMoving()) TapSite(map, 23);
        Settle();
        Assert.Equal(("", true), (outbox.Read(), IsOpen(WndNameDefine.EXPLORE_COLLECTINFO_WND)));
    }

    [Fact]
    public void Stamina_is_refunded_only_before_the_first_move()
    {
        static bool ComesBack() => Explorer.QuitQuestion(static () => { }, static () => { }).info!.Contains("stamina comes back", StringComparison.Ordinal);
        Explorer.recv_explore_return_s2c(SampleRun.Return(20021, 49));
        Assert.True(ComesBack());
        Move(21);
        Assert.False(ComesBack());
    }

    [Fact]
    public void Marker_is_visible_after_a_teleport_behind_a_window()
    {
        var map = OpenMap(49, 52);
        Move(58, EnterSiteCurUpdateType.PROP_UPDATE);
        var team = map.Node.Child("infonode/curpos/rowaction/rowsp");
        World.Run(12);
        Assert.Equal((false, false), (team.Active, MarkerPosition(map) == map.GetSiteCellPos(58)));
        World.Run(4);
        Windows.open(WndNameDefine.ITEM_WND, [0, true]);
        Settle();
        Windows.hide(WndNameDefine.ITEM_WND, false);
        World.Run(14);
        Assert.Equal((true, map.GetSiteCellPos(58), false, "64"), (team.Active, MarkerPosition(map), map.GetIsMoving(), Hints(map)));
    }

    [Fact]
    public void Last_site_leads_to_the_next_floor()
    {
        var map = OpenMap(49, 52, 23, 58);
        Move(64);
        Explorer.recv_explore_enter_new_floor_s2c(new(SampleRun.Floor(NextFloor, 49), 49));
        World.Run(12);
        Assert.True(map.GetIsMoving());
        RunSeconds(4);
        Assert.Equal((false, "21", map.GetSiteCellPos(49), 4), (map.GetIsMoving(), Hints(map), MarkerPosition(map), map.Node.GetAll<ExploreSiteCell>().Count()));
        TapSite(map, 21);
        Assert.Equal("explore_touch_site 21", outbox.Read());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Finds_leave_no_gaps_and_are_not_duplicated()
    {
        var map = OpenMap(49);
        SampleRun.Find(3, 0);
        Explorer.recv_explore_addition_delete_s2c(new(2));
        World.Step();
        Assert.Equal("1 at 0, 3 at -81", Row());
        Windows.open(WndNameDefine.EXPLORE_ENTERSECTION_WND, [Explorer.m_sectiondata]);
        World.Run(2);
        Assert.Equal("1 at 0, 3 at -81", Row());

        string Row() => string.Join(", ", map.Node.GetAll<ExploreAdditionCell>().Select(static cell => $"{cell.GetDataId()} at {cell.Node.LocalPosition.X}"));
    }

    [Fact]
    public void Leaving_the_map_always_asks_first()
    {
        var map = OpenMap(49);
        foreach (var exit in (Action[])[() => Windows.OnCurWndBackClose(), () => Hand.Click(map.Node.FindDescendant("closeToMainUIBtn")!), () => Hand.Click(map.Node.FindDescendant("closebgsp")!)])
        {
            exit();
            Settle();
            Assert.True(IsOpen(WndNameDefine.EXPLORE_ENTERSECTION_WND));
            DialogManager.Instance.TopDialog!.CloseWnd(true);
            Settle();
        }
        Assert.Equal("", outbox.Read());
    }

    [Fact]
    public void Fallen_hero_can_be_revived_and_is_updated()
    {
        var map = OpenMap(49);
        Hand.Click(map.Node.Child("toppanel/leftbottom/hpnode/hpinfoBtn"));
        Settle();
        Settle();
        var cells = Windows.getWndByname(WndNameDefine.EXPLORE_TEAMINFO_WND)!.Node.GetAll<ExploreTeamInfoCell>().OrderBy(static cell => cell.GetDataId()).ToArray();
        Assert.Equal([false, false, true, false], cells.Select(static cell => cell.Node.Child("revival").Active));
        Hand.Click(cells[2].Node.Child("revival/revivalBtn"));
        Settle();
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        Assert.Equal("explore_hero_relive 3", outbox.Read());
        Heroes.Heroes.Change(3, AttrKeyDefine.ATTR_HP, 1200L);
        Explorer.recv_explore_hp_changed_s2c(new([3, 77]));
        Assert.False(cells[2].Node.Child("revival").Active);
        Assert.Equal([], Errors);
    }

    /// <summary>Building 103 trains heroes, and building 104 makes robots. Players who own them get additional buttons after a defeat.</summary>
    [Theory]
    [InlineData(1, 90, false, new int[0], "", "wordtex")]
    [InlineData(1, 90, true, new[] { 103, 104 }, "retry 0", "wordtex")]
    [InlineData(1, 9, false, new int[0], "draw 0", "justtex")]
    [InlineData(0, 0, false, new int[0], "draw -100, retry 100", "losetex")]
    [InlineData(0, 0, false, new[] { 103, 104 }, "draw -300, rolelevelUp -100, equipLevelUp 100, retry 300", "losetex")]
    public void Result_offers_useful_ways_to_get_stronger(byte success, int health, bool hadWon, int[] buildings, string offered, string sign)
    {
        BuildingManager.Instance.recv_building_init_s2c(new([.. buildings.Select(static (type, i) => new building(new(i + 1, type, 70070, 1, 3, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0),
            []))], [], [], [], []));
        OpenMap(49);
        SampleRun.Team(health, health, health, health);
        Explorer.m_sectiondata!.SetHadPassed(success);
        Explorer.ShowExploreFinWnd(hadWon);
        Settle();
        var end = Windows.getWndByname(WndNameDefine.EXPLORE_FIN_WND)!.Node;
        var buttons = end.Child("failnode").Active ? end.Child("failnode/actionpos").Children.Where(static button => button.Active) : [];
        Assert.Equal((offered, sign), (string.Join(", ", buttons.OrderBy(static button => button.LocalPosition.X).Select(static button => $"{button.Name[..^3]} {button.LocalPosition.X}")),
            string.Join(' ', end.Children.Where(static child => child.Active && child.Name is "wordtex" or "justtex" or "losetex").Where(static child => child.Active)
                .Select(static child => child.Name))));
        Hand.Click(new Vector2(0, 340));
        Assert.Equal(("explore_quit", false), (outbox.Read(), IsOpen(WndNameDefine.EXPLORE_FIN_WND)));
    }
}
