using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Exploration;

public sealed class SiteTests : WindowFixture
{
    [Opens(WndNameDefine.EXPLORE_CAMPINFO_WND)]
    static object?[] Camp() => [new explore_camp_info_s2c(3)];

    [Opens(WndNameDefine.EXPLORE_STARMALL_WND)]
    static object?[] Stall() => [new explore_star_mall_s2c([new(2, 15, 0), new(1, 8, 0), new(3, 40, 1)])];

    [Opens(WndNameDefine.EXPLORE_STUFFACTION_WND)]
    static object?[] FoundItems() => [new ExploreStuffActionWndData(new explore_stuff_options_s2c([11001, 0, 11002]))];

    [Opens(WndNameDefine.EXPLORE_FAVOR_WND)]
    static object?[] TrustEvent() => [new explore_intimacy_event_s2c(1)];

    readonly Outbox outbox = new();

    static ExploreManager Explorer => ExploreManager.Instance;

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

    [Fact]
    public void Player_is_not_asked_again_while_giving_up_a_level()
    {
        const uint request = 7;
        SampleRun.Team(90, 45, 0, 70);
        NetWorkManager.Instance.recordRequestMsg(request, true);
        Explorer.QuitExplore();
        Assert.False(Windows.isOpen(WndNameDefine.TOP_DIALOG));
        NetWorkManager.Instance.unlockMsg(request);
        Explorer.QuitExplore();
        Assert.True(Windows.isOpen(WndNameDefine.TOP_DIALOG));
    }

    bool IsOpen(string name) => Windows.getWndByname(name) is not null;

    [Fact]
    public void Camps_of_one_level_have_different_texts()
    {
        string[] lines = [.. explore_section_proto.Instance._table.Where(static level => level.difficulty == 1).OrderBy(static level => level.Number)
            .SelectMany(static level => Enumerable.Range(1, level.floors.Count).Select(floor => ExploreManager.CampTextKeyOn(level.Number, floor)))];
        Assert.True(lines.Length > 50);
        Assert.All(lines.Zip(lines.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.All(lines.Distinct(), static key => Assert.NotEqual(key, LanguageManager.Instance.getLanStr(key)));
    }

    /// <summary>After an error from the server, the window must stay open and usable, and the player must be able to leave.</summary>
    [Theory]
    [InlineData(WndNameDefine.EXPLORE_CAMPINFO_WND, "infonode/rightmiddle/actionnode/searchBtn", "explore_camp_search")]
    [InlineData(WndNameDefine.EXPLORE_COLLECTINFO_WND, "infonode/effectnode/boxnode", "explore_collect_recv")]
    [InlineData(WndNameDefine.EXPLORE_STUFFACTION_WND, "infonode/giveupBtn", "explore_new_stuff_discard")]
    public void Window_can_be_left_after_an_error(string name, string button, string request)
    {
        var window = Open(name, OpensAttribute.For(name) ?? []);
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Hand.Click(window.Child(button));
            Assert.Equal(request, outbox.Read());
            Explorer.recv_explore_error_s2c(new(1));
            Settle();
        }
        Assert.True(Windows.GetIsCurCanBackCloseWnd());
        Windows.OnCurWndBackClose();
        Settle();
        Assert.Equal((true, true), (IsOpen(name), DialogManager.Instance.TopDialog is not null));
    }

    [Fact]
    public void Chest_opens_once_and_finds_appear_after_its_rewards()
    {
        var window = Open(WndNameDefine.EXPLORE_COLLECTINFO_WND);
        Hand.Click(window.Child("infonode/effectnode/boxnode"));
        Explorer.recv_explore_new_stuff_s2c(new(11001));
        Explorer.recv_explore_collect_recv_success_s2c(new([new rw(2, 30, 0)]));
        Hand.Click(window.Child("infonode/effectnode/boxnode"));
        Assert.Equal("explore_collect_recv", outbox.Read());
        RunSeconds(2);
        Assert.Equal((false, true, false), (IsOpen(WndNameDefine.EXPLORE_COLLECTINFO_WND), IsOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND)));
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Settle();
        Assert.True(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    [Fact]
    public void Random_find_is_revealed_before_the_cards_disappear()
    {
        StartFloor(new explore_stuff_options_s2c([11001, 11002, 0]));
        NetWorkManager.Instance.ReceiveMsg(new explore_addition_add_s2c(new explore_stuff(1, 11003, 1, 0)));
        NetWorkManager.Instance.ReceiveMsg(new explore_stuff_options_choose_s2c(0));
        RunSeconds(1.5);
        var cards = Windows.getWndByname(WndNameDefine.EXPLORE_STUFFACTION_WND)!.Node.GetAll<ExploreStuffActionCell>();
        Assert.Equal([new ExploreStuffVo(11003).GetStuffName()], cards.Select(static card => card.Node.FindDescendant("actionLb")!.Get<UILabel>()!.Text));
        RunSeconds(2.5);
        Assert.False(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    void StartFloor(params base_message[] messages)
    {
        SampleRun.Team(90, 45, 0, 70);
        Receive([SampleRun.Return(20022, 49), .. messages]);
    }

    void Receive(params base_message[] messages)
    {
        foreach (var message in messages) NetWorkManager.Instance.ReceiveMsg(message);
        Settle();
        Settle();
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        Assert.Equal([], Errors);
    }

    public static TheoryData<base_message> LateMessages =>
        [new explore_collect_info_s2c(), new explore_camp_info_s2c(3), new explore_intimacy_event_s2c(1), new explore_new_stuff_s2c(11001), new explore_stuff_options_s2c([11001, 0]),
        new explore_mini_game_stone_fall_s2c()];

    /// <summary>
    /// The player can leave the level while a request is pending. If the late response opened a window in the city, the player could not close it,
    /// since the level is gone.
    /// </summary>
    [Theory]
    [MemberData(nameof(LateMessages))]
    public void Late_answer_opens_no_window_in_the_city(base_message answer)
    {
        StartFloor();
        Explorer.BackFromExplore();
        RunSeconds(2);
        Receive(answer);
        Assert.Equal([], Windows.OpenWindowNames);
        StartFloor(answer);
        Assert.Equal(2, Windows.OpenWindowNames.Count);
        Explorer.BackFromExplore();
        RunSeconds(2);
        Assert.Equal([], Windows.OpenWindowNames);
    }

    /// <summary>
    /// If the chest's window stayed open behind the window with the finds, the player could neither open the chest again nor close its window.
    /// </summary>
    [Fact]
    public void Open_chest_closes_when_finds_are_offered()
    {
        StartFloor(new explore_collect_info_s2c());
        Receive(new explore_new_stuff_s2c(11001));
        Assert.Equal((false, true), (IsOpen(WndNameDefine.EXPLORE_COLLECTINFO_WND), IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND)));
    }

    /// <summary>
    /// Normally, an item that the team has found is shown after the rewards of an open chest. If the player closes the chest's window during its
    /// animation, these rewards never appear. The found item must then be shown immediately.
    /// </summary>
    [Fact]
    public void Finds_are_not_held_back_by_a_chest_from_before()
    {
        StartFloor(new explore_collect_info_s2c());
        RunSeconds(2);
        Hand.Click(Windows.getWndByname(WndNameDefine.EXPLORE_COLLECTINFO_WND)!.Node.Child("infonode/effectnode/boxnode"));
        Assert.Equal("explore_collect_recv", outbox.Read());
        Explorer.recv_explore_new_stuff_s2c(new(11001));
        Explorer.recv_explore_collect_recv_success_s2c(new([new rw(2, 30, 0)]));
        World.Run(3);
        Windows.hideAll();
        StartFloor(new explore_new_stuff_s2c(11001));
        Assert.True(IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND));
    }

    [Theory]
    [InlineData(new[] { 11001 }, 0, "explore_stuff_arm_new")]
    [InlineData(new[] { 11001, 0 }, 1, "explore_stuff_options_choose 0")]
    [InlineData(new[] { 11001, 0, 11002 }, 2, "explore_stuff_options_choose 11002")]
    public void Clicking_a_card_takes_the_find(int[] finds, int card, string request)
    {
        var window = Open(WndNameDefine.EXPLORE_STUFFACTION_WND, finds.Length == 1 ? new ExploreStuffActionWndData(new explore_new_stuff_s2c(finds[0]))
            : new ExploreStuffActionWndData(new explore_stuff_options_s2c(finds)));
        var cards = window.GetAll<ExploreStuffActionCell>().ToArray();
        Assert.Equal(finds.Select((_, i) => $"pos{finds.Length}_{i + 1}"), cards.Select(static cell => cell.Node.Parent!.Name));
        Hand.Click(cards[card].GetGuideArea().Node);
        Assert.Equal(request, outbox.Read());
        if (finds.Length == 1) Explorer.recv_explore_stuff_arm_new_success_s2c(new(finds[0]));
        else Explorer.recv_explore_stuff_options_choose_s2c(new(finds[card]));
        Hand.Click(cards[card].GetGuideArea().Node);
        Hand.Click(window.Child("infonode/giveupBtn"));
        RunSeconds(1);
        Assert.Equal(("", false), (outbox.Read(), Windows.isHaveOpenWnd()));
    }

    /// <summary>After a reconnection, the server offers the same finds again.</summary>
    [Fact]
    public void Repeated_offer_can_be_declined()
    {
        Open(WndNameDefine.EXPLORE_STUFFACTION_WND, FoundItems());
        var window = Open(WndNameDefine.EXPLORE_STUFFACTION_WND, new ExploreStuffActionWndData(new explore_new_stuff_s2c(11001)));
        Assert.Equal([11001], window.GetAll<ExploreStuffActionCell>().Select(static cell => cell.GetData()));
        Hand.Click(window.Child("infonode/giveupBtn"));
        Assert.Equal("explore_new_stuff_discard", outbox.Read());
    }

    [Fact]
    public void Shop_sells_each_item_once_and_asks_before_closing()
    {
        var window = Open(WndNameDefine.EXPLORE_STARMALL_WND, Stall());
        var cells = window.GetAll<ExploreStarMallCell>().Where(static cell => cell.Node.Active).ToArray();
        Assert.Equal("1 10 for 8, 2 15, 3 sold", string.Join(", ", cells.Select(Describe)));
        Buy(2);
        Assert.False(Windows.isOpen(WndNameDefine.MALLINFO_WND));
        Buy(0);
        Hand.Click(Windows.getWndByname(WndNameDefine.MALLINFO_WND)!.Node.Child("bg/BuyBtn"));
        Assert.Equal("explore_star_mall_buy 1", outbox.Read());
        Explorer.recv_explore_star_mall_buy_success_s2c(new(1, [new rw(4011, 2, 0)]));
        Assert.Equal("1 sold", Describe(cells[0]));
        Settle();
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Leave();
        Assert.Equal("", outbox.Read());
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnCancel")!);
        Settle();
        Assert.Equal([WndNameDefine.EXPLORE_STARMALL_WND], Windows.OpenWindowNames);
        Leave();
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        RunSeconds(1);
        Assert.Equal(("explore_star_mall_quit", false), (outbox.Read(), Windows.isHaveOpenWnd()));
        // The player has already bought everything, so the game asks no question when the player leaves the shop.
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
    public void Answer_shows_reactions_and_a_click_closes_the_window()
    {
        var window = Open(WndNameDefine.EXPLORE_FAVOR_WND, TrustEvent());
        Hand.Click(new Vector2(-640, -360));
        Assert.Equal("", outbox.Read());
        var options = window.GetAll<ExploreFavorOptionCell>().Where(static cell => cell.Node.Active).ToArray();
        Assert.Equal([0f, -90, -180], options.Select(static option => option.Node.LocalPosition.Y));
        Hand.Click(options[1].Node);
        Assert.Equal("explore_intimacy_event_option 2", outbox.Read());
        Explorer.recv_explore_intimacy_event_option_success_s2c(new(11, [new(1, 3), new(2, -2), new(3, 10), new(4, 0)]));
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
    public void Camp_continues_with_remedies_already_in_use(byte remedies, string window)
    {
        SampleRun.Team(90, 45, 0, 70);
        Explorer.recv_explore_return_s2c(SampleRun.Return(20022, 49));
        Settle();
        Settle();
        Explorer.recv_explore_camp_info_s2c(new(remedies));
        Settle();
        Settle();
        Assert.Equal(window, Windows.getCurrentWnd());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Camp_shows_how_many_remedies_can_still_be_used()
    {
        StartFloor(new explore_camp_info_s2c(2));
        Assert.Contains("2/3", RemediesLeft());
        Receive(new explore_camp_update_left_replenish_times_s2c(1));
        Assert.Contains("1/3", RemediesLeft());

        static string RemediesLeft() => Windows.getWndByname(WndNameDefine.TREAT_WND)!.Node.Child("RightNode/SupplyForm/Label").Get<UILabel>()!.Text;
    }

    /// <summary>All heroes at a camp are marked as "exploring", but a fallen hero must be marked as "fallen" instead.</summary>
    [Fact]
    public void Fallen_hero_is_marked_at_the_camp_and_can_be_revived()
    {
        SampleRun.Team(90, 45, 0, 70);
        Receive(SampleRun.Return(20022, 49), new explore_camp_info_s2c(1));
        Settle();
        var window = Windows.getWndByname(WndNameDefine.TREAT_WND)!.Node;
        // The weakest hero who has not fallen is selected first.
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
        Explorer.recv_explore_return_s2c(SampleRun.Return(20022, 49));
        Settle();
        Settle();
        // Skips the dialogue at the start of the level.
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
    }

    [Fact]
    public void Each_hero_prefers_one_answer()
    {
        Arrive(90, 45, 0, 70);
        Explorer.recv_explore_intimacy_event_s2c(new(1));
        Settle();
        Settle();
        var options = Windows.getWndByname(WndNameDefine.EXPLORE_FAVOR_WND)!.Node.GetAll<ExploreFavorOptionCell>().Where(static cell => cell.Node.Active);
        Assert.Equal(SampleRun.Heroes.Length, options.Sum(static option => Enumerable.Range(0, 4).Count(face => option.Node.Child($"{face}").Active)));
    }

    [Fact]
    public void Search_says_what_it_has_found_and_offers_items_at_once()
    {
        Arrive(100, 95, 90, 100);
        SampleRun.Find(0, 3);
        Explorer.recv_explore_camp_info_s2c(new(3));
        Settle();
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.EXPLORE_CAMPINFO_WND)!.Node.Child("infonode/rightmiddle/actionnode/searchBtn"));
        Explorer.recv_explore_trophy_add_s2c(new([new(4, ResourceTypeDefine.ESSENCE, 25, 0)]));
        Explorer.recv_explore_camp_search_success_s2c(new());
        Explorer.recv_explore_stuff_options_s2c(new([11001, 11002, 0]));
        Settle();
        Assert.Equal(("You got <7>25", true), (FlyWordManager.Instance.SystemTips.Last(), IsOpen(WndNameDefine.EXPLORE_STUFFACTION_WND)));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Remedies_need_a_wounded_hero()
    {
        var window = Open(WndNameDefine.EXPLORE_CAMPINFO_WND, Camp());
        Hand.Click(window.Child("infonode/rightmiddle/actionnode/treatmentBtn"));
        Assert.Equal(("Nobody here needs tending.", ""), (FlyWordManager.Instance.SystemTips.Last(), outbox.Read()));
        Hand.Click(window.Child("infonode/rightmiddle/actionnode/searchBtn"));
        Explorer.recv_explore_camp_search_success_s2c(new());
        Assert.False(IsOpen(WndNameDefine.EXPLORE_CAMPINFO_WND));
    }
}
