using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Exploration;

/// <summary>What waits at the sites of a level, by touch.</summary>
public sealed class SiteTests : WindowFixture
{
    [Opens(WndNameDefine.EXPLORE_CAMPINFO_WND)]
    static object?[] Camp() => [new explore_camp_info_s2c(3)];

    [Opens(WndNameDefine.EXPLORE_STARMALL_WND)]
    static object?[] Stall() => [new explore_star_mall_s2c([new(2, 15, 0), new(1, 8, 0), new(3, 40, 1)])];

    [Opens(WndNameDefine.EXPLORE_STUFFACTION_WND)]
    static object?[] Finds() => [new ExploreStuffActionWndData(new explore_stuff_options_s2c([11001, 0, 11002]))];

    [Opens(WndNameDefine.EXPLORE_FAVOR_WND)]
    static object?[] Moment() => [new explore_intimacy_event_s2c(1)];

    readonly Outbox outbox = new();

    static ExploreManager Road => ExploreManager.Instance;

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    Node Open(string name, params object?[] list)
    {
        SampleRun.Team(90, 45, 0, 70);
        Windows.open(name, list);
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    bool IsOpen(string name) => Windows.getWndByname(name) is not null;

    [Fact]
    public void Whoever_rests_again_on_the_way_hears_something_new()
    {
        string[] said = [.. explore_section_proto.Instance._table.Where(static level => level.difficulty == 1).OrderBy(static level => level.Number)
            .SelectMany(static level => Enumerable.Range(1, level.floors.Count).Select(floor => ExploreManager.CampWordsOn(level.Number, floor)))];
        Assert.True(said.Length > 50);
        Assert.All(said.Zip(said.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.All(said.Distinct(), static key => Assert.NotEqual(key, LanguageManager.Instance.getLanStr(key)));
    }

    /// <summary>The servers may refuse what is asked for. Then the window stays, can be asked again, and can be left.</summary>
    [Theory]
    [InlineData(WndNameDefine.EXPLORE_CAMPINFO_WND, "infonode/rightmiddle/actionnode/searchBtn", "explore_camp_search")]
    [InlineData(WndNameDefine.EXPLORE_COLLECTINFO_WND, "infonode/effectnode/boxnode", "explore_collect_recv")]
    [InlineData(WndNameDefine.EXPLORE_STUFFACTION_WND, "infonode/giveupBtn", "explore_new_stuff_discard")]
    public void A_refusal_keeps_nobody(string name, string button, string request)
    {
        var window = Open(name, OpensAttribute.For(name) ?? []);
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Hand.Click(window.Child(button));
            Assert.Equal(request, outbox.Read());
            Road.recv_explore_error_s2c(new(1));
            Settle();
        }
        Assert.True(Windows.GetIsCurCanBackCloseWnd());
        Windows.OnCurWndBackClose();
        Settle();
        Assert.Equal((true, true), (IsOpen(name), DialogManager.Instance.TopDialog is not null));
    }

    [Fact]
    public void A_chest_opens_once_and_what_else_was_in_it_waits_for_the_rewards()
    {
        var window = Open(WndNameDefine.EXPLORE_COLLECTINFO_WND);
        Hand.Click(window.Child("infonode/effectnode/boxnode"));
        Road.recv_explore_new_stuff_s2c(new(11001));
        Road.recv_explore_collect_recv_success_s2c(new([new rw(2, 30, 0)]));
        Hand.Click(window.Child("infonode/effectnode/boxnode"));
        Assert.Equal("explore_collect_recv", outbox.Read());
        RunSeconds(2);
        Assert.Equal((false, true, false), (IsOpen(WndNameDefine.EXPLORE_COLLECTINFO_WND), IsOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND)));
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Settle();
        Assert.True(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    [Fact]
    public void What_chance_has_chosen_is_shown_before_the_cards_go()
    {
        Come(new explore_stuff_options_s2c([11001, 11002, 0]));
        NetWorkManager.Instance.ReceiveMsg(new explore_addition_add_s2c(new explore_stuff(1, 11003, 1, 0)));
        NetWorkManager.Instance.ReceiveMsg(new explore_stuff_options_choose_s2c(0));
        RunSeconds(1.5);
        var cards = Windows.getWndByname(WndNameDefine.EXPLORE_STUFFACTION_WND)!.Node.GetAll<ExploreStuffActionCell>();
        Assert.Equal([new ExploreStuffVo(11003).GetStuffName()], cards.Select(static card => card.Node.FindDeep("actionLb")!.Get<UILabel>()!.Text));
        RunSeconds(2.5);
        Assert.False(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    /// <summary>Where a level stands, and what the servers may have to tell of it.</summary>
    void Come(params base_message[] news)
    {
        SampleRun.Team(90, 45, 0, 70);
        Hear([SampleRun.Return(20022, 49), .. news]);
    }

    void Hear(params base_message[] news)
    {
        foreach (var message in news) NetWorkManager.Instance.ReceiveMsg(message);
        Settle();
        Settle();
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        Assert.Equal([], Errors);
    }

    public static TheoryData<base_message> LateNews =>
        [new explore_collect_info_s2c(), new explore_camp_info_s2c(3), new explore_intimacy_event_s2c(1), new explore_new_stuff_s2c(11001), new explore_stuff_options_s2c([11001, 0]),
        new explore_mini_game_stone_fall_s2c()];

    /// <summary>The back key asks also while an answer is awaited. In the town nobody could close what it brings: the level is not there any more.</summary>
    [Theory]
    [MemberData(nameof(LateNews))]
    public void An_answer_that_comes_after_the_player_has_paused_opens_nothing(base_message answer)
    {
        Come();
        Road.BackFromExplore();
        RunSeconds(2);
        Hear(answer);
        Assert.Equal([], Windows.Showing);
        Come(answer);
        Assert.Equal(2, Windows.Showing.Count);
        Road.BackFromExplore();
        RunSeconds(2);
        Assert.Equal([], Windows.Showing);
    }

    /// <summary>Nobody can open it again, and over the find it would keep the player for good.</summary>
    [Fact]
    public void An_empty_chest_gives_way_to_the_find()
    {
        Come(new explore_collect_info_s2c());
        Hear(new explore_new_stuff_s2c(11001));
        Assert.Equal((false, true), (IsOpen(WndNameDefine.EXPLORE_COLLECTINFO_WND), IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND)));
    }

    /// <summary>Something has cleared the screen while the chest sprang open, so the rewards never came that the find waits for.</summary>
    [Fact]
    public void Back_on_the_road_no_find_waits_for_an_earlier_chest()
    {
        Come(new explore_collect_info_s2c());
        RunSeconds(2);
        Hand.Click(Windows.getWndByname(WndNameDefine.EXPLORE_COLLECTINFO_WND)!.Node.Child("infonode/effectnode/boxnode"));
        Assert.Equal("explore_collect_recv", outbox.Read());
        Road.recv_explore_new_stuff_s2c(new(11001));
        Road.recv_explore_collect_recv_success_s2c(new([new rw(2, 30, 0)]));
        World.Run(3);
        Windows.hideAll();
        Come(new explore_new_stuff_s2c(11001));
        Assert.True(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    [Theory]
    [InlineData(new[] { 11001 }, 0, "explore_stuff_arm_new")]
    [InlineData(new[] { 11001, 0 }, 1, "explore_stuff_options_choose 0")]
    [InlineData(new[] { 11001, 0, 11002 }, 2, "explore_stuff_options_choose 11002")]
    public void A_find_is_taken_by_its_card(int[] finds, int card, string request)
    {
        var window = Open(WndNameDefine.EXPLORE_STUFFACTION_WND, finds.Length == 1 ? new ExploreStuffActionWndData(new explore_new_stuff_s2c(finds[0]))
            : new ExploreStuffActionWndData(new explore_stuff_options_s2c(finds)));
        var cards = window.GetAll<ExploreStuffActionCell>().ToArray();
        Assert.Equal(finds.Select((_, i) => $"pos{finds.Length}_{i + 1}"), cards.Select(static cell => cell.Node.Parent!.Name));
        Hand.Click(cards[card].GetGuideArea().Node);
        Assert.Equal(request, outbox.Read());
        if (finds.Length == 1) Road.recv_explore_stuff_arm_new_success_s2c(new(finds[0]));
        else Road.recv_explore_stuff_options_choose_s2c(new(finds[card]));
        Hand.Click(cards[card].GetGuideArea().Node);
        Hand.Click(window.Child("infonode/giveupBtn"));
        RunSeconds(1);
        Assert.Equal(("", false), (outbox.Read(), Windows.isHaveOpenWnd()));
    }

    /// <summary>After a broken connection the servers say again what they offer.</summary>
    [Fact]
    public void An_offer_that_comes_again_can_still_be_declined()
    {
        Open(WndNameDefine.EXPLORE_STUFFACTION_WND, Finds());
        var window = Open(WndNameDefine.EXPLORE_STUFFACTION_WND, new ExploreStuffActionWndData(new explore_new_stuff_s2c(11001)));
        Assert.Equal([11001], window.GetAll<ExploreStuffActionCell>().Select(static cell => cell.GetData()));
        Hand.Click(window.Child("infonode/giveupBtn"));
        Assert.Equal("explore_new_stuff_discard", outbox.Read());
    }

    [Fact]
    public void A_stall_sells_each_thing_once_and_asks_before_the_player_leaves_for_good()
    {
        var window = Open(WndNameDefine.EXPLORE_STARMALL_WND, Stall());
        var cells = window.GetAll<ExploreStarMallCell>().Where(static cell => cell.Node.Active).ToArray();
        Assert.Equal("1 10 for 8, 2 15, 3 sold", string.Join(", ", cells.Select(Describe)));
        Buy(2);
        Assert.False(Windows.isOpen(WndNameDefine.MALLINFO_WND));
        Buy(0);
        Hand.Click(Windows.getWndByname(WndNameDefine.MALLINFO_WND)!.Node.Child("bg/BuyBtn"));
        Assert.Equal("explore_star_mall_buy 1", outbox.Read());
        Road.recv_explore_star_mall_buy_success_s2c(new(1, [new rw(4011, 2, 0)]));
        Assert.Equal("1 sold", Describe(cells[0]));
        Settle();
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Leave();
        Assert.Equal("", outbox.Read());
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDeep("BtnCancel")!);
        Settle();
        Assert.Equal([WndNameDefine.EXPLORE_STARMALL_WND], Windows.Showing);
        Leave();
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDeep("BtnOK")!);
        RunSeconds(1);
        Assert.Equal(("explore_star_mall_quit", false), (outbox.Read(), Windows.isHaveOpenWnd()));
        // There is nothing to come back for.
        Open(WndNameDefine.EXPLORE_STARMALL_WND, new explore_star_mall_s2c([new(2, 15, 1)]));
        Leave();
        Assert.Equal(("explore_star_mall_quit", false), (outbox.Read(), Windows.isHaveOpenWnd()));

        void Leave()
        {
            Windows.OnCurWndBackClose();
            RunSeconds(1);
        }

        void Buy(int cell)
        {
            Hand.Click(cells[cell].Node.Child("bg/BuyNode/BuyBtn"));
            Settle();
        }

        static string Describe(ExploreStarMallCell cell)
        {
            if (cell.Node.Child("bg/HadbuyNode").Active) return $"{cell.GetDataId()} sold";
            var price = cell.Node.Child("bg/BuyNode/BuyBtn");
            return price.Child("Normalprice").Active ? $"{cell.GetDataId()} {Read("Normalprice/costLb")}" : $"{cell.GetDataId()} {Read("Discountprice/origionLb")} for {Read("Discountprice/saleLb")}";

            string Read(string label) => price.Child(label).Get<UILabel>()!.Text;
        }
    }

    [Fact]
    public void An_answer_shows_what_the_heroes_make_of_it_and_a_tap_goes_on()
    {
        var window = Open(WndNameDefine.EXPLORE_FAVOR_WND, Moment());
        Hand.Click(new Vector2(-640, -360));
        Assert.Equal("", outbox.Read());
        var options = window.GetAll<ExploreFavorOptionCell>().Where(static cell => cell.Node.Active).ToArray();
        Assert.Equal([0f, -90, -180], options.Select(static option => option.Node.LocalPosition.Y));
        Hand.Click(options[1].Node);
        Assert.Equal("explore_intimacy_event_option 2", outbox.Read());
        Road.recv_explore_intimacy_event_option_success_s2c(new(11, [new(1, 3), new(2, -2), new(3, 10), new(4, 0)]));
        Hand.Click(options[0].Node);
        RunSeconds(1);
        Assert.Equal("", outbox.Read());
        Assert.Equal("3: +10, 1: +3, 4: +0, 2: -2", string.Join(", ", window.GetAll<ExploreFavorChangeCell>().OrderBy(static cell => cell.index)
            .Select(static cell => $"{cell.GetDataId()}: {cell.Node.Child("heropos/favornode/changLb").Get<UILabel>()!.Text}")));
        Hand.Click(new Vector2(-640, -360));
        RunSeconds(1);
        Assert.Equal(("explore_intimacy_event_quit", false), (outbox.Read(), Windows.isHaveOpenWnd()));
    }

    [Theory]
    [InlineData(3, WndNameDefine.EXPLORE_CAMPINFO_WND)]
    [InlineData(1, WndNameDefine.TREAT_WND)]
    public void A_camp_that_has_helped_before_goes_on_with_it(byte remedies, string window)
    {
        SampleRun.Team(90, 45, 0, 70);
        Road.recv_explore_return_s2c(SampleRun.Return(20022, 49));
        Settle();
        Settle();
        Road.recv_explore_camp_info_s2c(new(remedies));
        Settle();
        Settle();
        Assert.Equal(window, Windows.getCurrentWnd());
        Assert.Equal([], Errors);
    }

    /// <summary>Everybody at a camp explores, so that this must not hide who has fallen.</summary>
    [Fact]
    public void A_fallen_hero_is_marked_at_the_camp_and_offered_to_be_brought_back()
    {
        SampleRun.Team(90, 45, 0, 70);
        Hear(SampleRun.Return(20022, 49), new explore_camp_info_s2c(1));
        Settle();
        var window = Windows.getWndByname(WndNameDefine.TREAT_WND)!.Node;
        // The weakest of those who stand is chosen first: a remedy helps him.
        Assert.StartsWith("1800", window.Child("ContentNode/hpform/hppercentLb").Get<UILabel>()!.Text);
        Assert.Null(DialogManager.Instance.CommonDialog);
        var cells = window.GetAll<BaseHeroChooseCell>();
        Assert.Equal([3L], cells.Where(static cell => cell.Node.Child("heropos/StateNode").Active).Select(static cell => cell.GetDataId()));
        Hand.Click(cells.Single(static cell => cell.GetDataId() is 3L).Node.Child("heropos"));
        Settle();
        Assert.NotNull(DialogManager.Instance.CommonDialog);
    }

    void Arrive(params int[] health)
    {
        SampleRun.Team(health);
        Road.recv_explore_return_s2c(SampleRun.Return(20022, 49));
        Settle();
        Settle();
        // What is said at the gate
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
    }

    [Fact]
    public void Each_hero_stands_beside_one_answer()
    {
        Arrive(90, 45, 0, 70);
        Road.recv_explore_intimacy_event_s2c(new(1));
        Settle();
        Settle();
        var options = Windows.getWndByname(WndNameDefine.EXPLORE_FAVOR_WND)!.Node.GetAll<ExploreFavorOptionCell>().Where(static cell => cell.Node.Active);
        Assert.Equal(SampleRun.Heroes.Length, options.Sum(static option => Enumerable.Range(0, 4).Count(face => option.Node.Child($"{face}").Active)));
    }

    [Fact]
    public void What_a_rested_team_has_dug_out_at_a_camp_comes_before_the_finds()
    {
        Arrive(100, 95, 90, 100);
        SampleRun.Find(0, 3);
        Road.recv_explore_camp_info_s2c(new(3));
        Settle();
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.EXPLORE_CAMPINFO_WND)!.Node.Child("infonode/rightmiddle/actionnode/searchBtn"));
        Road.recv_explore_trophy_add_s2c(new([new(4, 1001, 25, 0)]));
        Road.recv_explore_camp_search_success_s2c(new());
        Road.recv_explore_stuff_options_s2c(new([11001, 11002, 0]));
        Settle();
        var popup = (BoxSuccessWnd)Windows.getWndByname(WndNameDefine.BOX_REWARD_SUCCESS_WND)!;
        Assert.Single(popup.Node.GetAll<BaseItemCell>(), static cell => cell.Node.ActiveInHierarchy);
        Assert.False(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Settle();
        Assert.True(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Nobody_is_tended_who_needs_it_not()
    {
        var window = Open(WndNameDefine.EXPLORE_CAMPINFO_WND, Camp());
        Hand.Click(window.Child("infonode/rightmiddle/actionnode/treatmentBtn"));
        Assert.Equal(("Nobody here needs tending.", ""), (FlyWordManager.Instance.SystemTips.Last(), outbox.Read()));
        Hand.Click(window.Child("infonode/rightmiddle/actionnode/searchBtn"));
        Road.recv_explore_camp_search_success_s2c(new());
        Assert.False(IsOpen(WndNameDefine.EXPLORE_CAMPINFO_WND));
    }
}
