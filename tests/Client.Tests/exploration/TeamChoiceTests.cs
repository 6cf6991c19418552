using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Exploration;

public sealed class TeamChoiceTests : WindowFixture
{
    const int Rowan = 50101, Aldous = 50201, Juniper = 40101, Bram = 20201, Dag = 30401;

    readonly Outbox outbox = new();

    [Opens(WndNameDefine.EXPLORE_PREPARE_WND)]
    static object?[] Preparation()
    {
        Heroes.Heroes.SetOwned([.. ((int[])[Rowan, Aldous, Juniper, Bram, Rowan, Dag]).Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto, 20 - i))]);
        return [Preparation(2003)];
    }

    [Opens(WndNameDefine.EXPLORE_LUCKSTARINFO_WND)]
    static object?[] LuckyHeroes() => [new List<int> { Rowan, Bram, Juniper }];

    static ExplorePrepareWndData Preparation(int level) =>
        new(new explore_section_prepare_s2c(level, [.. Enumerable.Range(1, 6).Select(static id => new battle_hero_status(id, (byte)(id == 2 ? 4 : 2), new display_hero(), []))],
            [Rowan, Bram, Juniper]));

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    static Node Window => Windows.getWndByname(WndNameDefine.EXPLORE_PREPARE_WND)!.Node;

    Node Open(int level)
    {
        Preparation();
        Windows.open(WndNameDefine.EXPLORE_PREPARE_WND, [Preparation(level)]);
        World.Run(40);
        Assert.Equal([], Errors);
        return Window;
    }

    static string Team => string.Join(' ', Window.Child("infonode/chooseedview/content").Get<QorGridList>()!.getDatas().Cast<BaseHeroSelectShowCellData>()
        .Select(static slot => slot.p_herodata?.p_heroid ?? 0));

    void TapHeroes(params long[] heroes)
    {
        foreach (var hero in heroes)
            Hand.Click(Window.GetAll<BaseHeroWithStateChooseCell>().Single(cell => hero.Equals(cell.GetDataId())).Node.Child("choosebtn"));
    }

    void Go() => Hand.Click(Window.Child("rightbottom/challengeBtn"));

    static string TextOf(string path) => Window.Child(path).Get<UILabel>()!.Text;

    static string LatestTip => FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "";

    /// <summary>
    /// Higher difficulties also allow larger teams, but the player reaches them much later than chapter 2. The hint must therefore name chapter 2.
    /// </summary>
    [Fact]
    public void Locked_slot_names_the_chapter_that_unlocks_it()
    {
        Open(1001);
        Assert.Equal(["Chapter 2"], Window.GetAll<UILabel>().Where(static label => label.Node.Name == "whenLb" && label.Text.Length > 0).Select(static label => label.Text));
    }

    [Fact]
    public void Hero_tile_shows_the_sort_value()
    {
        const int byForce = 2;
        Open(2003);
        Assert.Equal([1, 2, 3, 4, 5, 6], Offered());
        Assert.Equal("19", Shown(2));
        Windows.hideAll();
        World.Run(20);
        DropMenuManager.Instance.setDropIndex(DropMenuType.EXPLORE_PREPARE, byForce);
        Open(2003);
        Assert.Equal(NumberTexts.Of(HeroListManager.Instance.getHeroDataById(2)!.getValueInt64(ATTR_FIGHTFORCE)), Shown(2));

        static IEnumerable<long> Offered() =>
            Window.Child("lefttop/choosehero/chooseview/content").Get<QorGridList>()!.getDatas().Cast<BattleheroStatusVo>().Select(static hero => hero.p_heroid);
        static string Shown(long hero) =>
            Window.GetAll<BaseHeroWithStateChooseCell>().Single(cell => hero.Equals(cell.GetDataId())).Node.FindDescendant("levelLb")!.Get<UILabel>()!.Text;
    }

    [Fact]
    public void Tutorial_never_points_at_a_selected_hero()
    {
        Open(2003);
        var window = Window.Get<ExplorePrepareWnd>()!;
        long PointedAt() =>
            Window.GetAll<BaseHeroWithStateChooseCell>().Single(cell => cell.GetGuildArea() == window.GetGuildArea(Bram)).GetDataId() is long id ? id : 0;
        Assert.Equal(4, PointedAt());
        TapHeroes(1, 4);
        Assert.Equal(2, PointedAt());
        // All other heroes are in the team, so the tutorial points at the start button.
        TapHeroes(2, 3, 6);
        Assert.Same(Window.Child("rightbottom/challengeBtn"), window.GetGuildArea(Bram)!.Node);
    }

    [Fact]
    public void Removed_hero_leaves_a_gap_for_the_next_one()
    {
        Open(2003);
        Go();
        Assert.Equal("Choose a hero first", LatestTip);
        TapHeroes(1, 2, 3);
        Assert.Equal(("1 2 3 0", "3/4", "Lucky heroes: 1"), (Team, TextOf("rightbottom/chooseinfo/member/memberLb"), TextOf("rightbottom/chooseinfo/star/checkBtn/btnLb")));
        TapHeroes(5);
        Assert.Equal(("1 2 3 0", "This hero is already in the team"), (Team, LatestTip));
        TapHeroes(1, 4);
        Assert.Equal("4 2 3 0", Team);
        TapHeroes(6, 1);
        Assert.Equal(("4 2 3 6", "All slots are taken. Click a chosen hero to remove them."), (Team, LatestTip));
        outbox.Read();
        Go();
        Assert.Equal("explore_enter_section 2003", outbox.Read());

        Windows.open(WndNameDefine.EXPLORE_PREPARE_WND, [Preparation(2003)]);
        World.Run(10);
        Assert.Equal(("0 0 0 0", 0), (Team, Window.Get<ExplorePrepareWnd>()!.GetHadChooseHeroNums()));
    }

    [Theory]
    [InlineData(1001, 3, "2 6 1 0", true)]
    [InlineData(6001, 5, "2 6 1 0 0", false)]
    public void Last_team_of_this_size_is_preselected(int level, int size, string team, bool isFourthLocked)
    {
        ExploreManager.Instance.recv_explore_update_member_count_heroids_s2c(new explore_update_member_count_heroids_s2c(new explore_member_count_heroids((byte)size, [2, 77, 6, 1])));
        Open(level);
        Assert.Equal(team, Team);
        Assert.Equal(isFourthLocked, Window.Get<ExplorePrepareWnd>()!.OnGetIsLocked(4));
    }

    [Fact]
    public void Wounded_heroes_need_confirmation_and_fallen_ones_cannot_go()
    {
        Open(2003);
        Heroes.Heroes.Change(1, ATTR_HP, 4L);
        Heroes.Heroes.Change(2, ATTR_HP, 0L);
        outbox.Read();
        TapHeroes(2);
        Go();
        Assert.Equal(("", "Build the Infirmary to get this hero back on their feet"), (outbox.Read(), LatestTip));
        TapHeroes(2, 1);
        Go();
        Assert.Equal("explore_enter_section 2003", outbox.Read());

        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        TapHeroes(3);
        Assert.True(Window.Child("rightbottom/treatmentBtn").Active);
        Go();
        World.Run(20);
        Assert.Equal(("", true), (outbox.Read(), DialogManager.Instance.CommonDialog is not null));
    }

    [Theory]
    [InlineData(100, false)]
    [InlineData(91, true)]
    public void Slightly_wounded_heroes_need_confirmation_too(int percent, bool isAsked)
    {
        Open(2003);
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        Heroes.Heroes.Change(1, ATTR_HP, HeroListManager.Instance.getHeroDataById(1)!.getValueInt64(ATTR_HPMAX) * percent / 100);
        outbox.Read();
        TapHeroes(1);
        Go();
        World.Run(20);
        Assert.Equal((isAsked ? "" : "explore_enter_section 2003", isAsked), (outbox.Read(), DialogManager.Instance.CommonDialog is not null));
    }

    [Theory]
    [InlineData(1003, 1, false)]
    [InlineData(2001, 3, true)]
    [InlineData(2001, 4, false)]
    [InlineData(12001, 3, false)]
    public void Weak_team_gets_one_warning_and_may_still_go(int level, int heroLevel, bool isTold)
    {
        long[] team = [1, 3, 4, 6];
        Open(level);
        foreach (var hero in team) Heroes.Heroes.Change(hero, ATTR_LEVEL, heroLevel);
        outbox.Read();
        TapHeroes(team);
        Assert.Equal(isTold, FlyWordManager.Instance.SystemTips.Any(static notice => notice.EndsWith("Training makes it stronger.", StringComparison.Ordinal)));
        Go();
        Assert.Equal($"explore_enter_section {level}", outbox.Read());
    }

    [Fact]
    public void Lucky_heroes_missing_from_the_team_are_marked()
    {
        Open(2003);
        TapHeroes(1);
        Hand.Click(Window.Child("rightbottom/chooseinfo/star/checkBtn"));
        World.Run(30);
        var cells = Windows.getWndByname(WndNameDefine.EXPLORE_LUCKSTARINFO_WND)!.Node.GetAll<ExploreLuckStarCell>().Where(static cell => cell.Node.Active);
        Assert.Equal("20201 away, 40101 away, 50101 here", string.Join(", ", cells.Select(static cell => $"{cell.GetDataId()} {(cell.Node.Child("unchoosenode").Active ? "away" : "here")}").Order()));
    }

    [Theory]
    [InlineData(0, SortType.ATTR_LEVEL, 0)]
    [InlineData(2, SortType.ATTR_FIGHT, 2)]
    [InlineData(7, SortType.ATTR_GETTIME, 3)]
    [InlineData(-1, SortType.ATTR_GETTIME, 3)]
    public void Menu_entries_map_to_sort_orders(int index, SortType type, int back) =>
        Assert.Equal((type, back), (ExplorePrepareWnd.GetSortTypeByIndex(index), ExplorePrepareWnd.GetIndexBySortType((SortType)index)));
}
