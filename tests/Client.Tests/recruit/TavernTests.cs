using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.BarDefine;

namespace Client.Tests.Recruit;

public sealed class TavernTests : WindowFixture
{
    const int Odalys = 50601, Juniper = 40101, Linnet = 30101;
    const string SingleDrawWindow = WndNameDefine.BAR_SINGLEDRAW_WND;

    public TavernTests() => _ = Bar;

    [Opens(WndNameDefine.BAR_FIVEDRAW_WND)]
    static object?[] TenRecruitsArguments() => [TenRecruits(Linnet, Juniper)];

    [Opens(SingleDrawWindow)]
    static object?[] Reward() => [new BarDrawSingleData(BarDrawFromType.OTHER_REWARD, Juniper, false)];

    static BarManager Bar => BarManager.Instance;

    static BarSingleDrawWnd? SingleDraw => (BarSingleDrawWnd?)Windows.getWndByname(SingleDrawWindow);

    static bool IsVisible(BaseWnd? window, string path) => window!.Node.Find(path)!.ActiveInHierarchy;

    static void InitTavern(byte limitTag = 0, byte scoreTag = 0, int scoreLeft = 0, params bar_score_mall_bought[] bought) =>
        Bar.recv_bar_init_s2c(new bar_init_s2c(1, limitTag, 100, 0, 0, scoreTag, scoreLeft, bought));

    /// <summary>The price in gold is only shown if there are not enough tickets.</summary>
    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void Price_is_shown_in_tickets_if_there_are_enough(int owned, bool isEnough)
    {
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(1, Things.TavernTicket, owned, 4001)));
        var price = new Node("price");
        foreach (var form in (string[])["Props", "Gold"]) new Node("costLb", new Node(form, price)).Add<UILabel>();
        price.Add<DrawCost>().Show(10);
        Assert.Equal((isEnough, !isEnough), (price.Child("Props").Active, price.Child("Gold").Active));
    }

    [Fact]
    public void Recruiting_chances_follow_the_current_pool()
    {
        InitTavern();
        Assert.Equal((1, 3, 1), (Bar.GetPoolId(), Bar.GetDrawProbability(50301), Bar.GetDrawProbability(Odalys)));
        Bar.recv_bar_time_limt_act_update_s2c(new bar_time_limt_act_update_s2c(1, 50));
        Assert.Equal((2, 1, 3), (Bar.GetPoolId(), Bar.GetDrawProbability(50301), Bar.GetDrawProbability(Odalys)));
        Assert.InRange(Bar.GetTimeLimitActLeftTime(), 45, 50);
        Bar.recv_bar_time_limt_act_update_s2c(new bar_time_limt_act_update_s2c(1, -50));
        Assert.Equal(0, Bar.GetTimeLimitActLeftTime());
    }

    [Fact]
    public void Token_shop_counts_purchases_until_the_next_event()
    {
        InitTavern(scoreTag: 1, bought: new bar_score_mall_bought(3, 2));
        Bar.recv_bar_score_mall_add_bought_s2c(new bar_score_mall_add_bought_s2c(new bar_score_mall_bought(3, 7)));
        Bar.recv_bar_score_mall_update_bought_s2c(new bar_score_mall_update_bought_s2c(new bar_score_mall_bought(3, 4)));
        Assert.Equal((4, 0), (Bar.MaxBoughtCount(3), Bar.MaxBoughtCount(5)));
        Bar.recv_bar_reinit_s2c(new bar_reinit_s2c(1, 0, 0, 1, 12, 0, 0, []));
        Assert.Equal((0, true, 12), (Bar.MaxBoughtCount(3), Bar.GetIsEnhance(), Bar.GetAccDrawTimes()));
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "2026/01/05 – 2026/01/19")]
    [InlineData(2, "2026/01/12 – 2026/01/26")]
    public void Token_shop_shows_its_dates(byte tag, string days)
    {
        // Noon on 12 January 2026.
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = 1768219200 });
        var half = activity_proto.Instance.Find("8")!.duration / 2;
        InitTavern(scoreTag: tag, scoreLeft: tag == 2 ? 60 : half);
        Assert.Equal(days, Bar.GetScoreActTimeStr());
    }

    /// <summary>Heroes who do not come from the tavern are shown immediately, without the animation at the tavern's door.</summary>
    [Theory]
    [InlineData(BarDrawFromType.OTHER_REWARD, true)]
    [InlineData(BarDrawFromType.HEROCHIPS, false)]
    public void Hero_from_another_source_is_presented_and_leaves_with_a_click(BarDrawFromType from, bool hasTitle)
    {
        Windows.open(SingleDrawWindow, [new BarDrawSingleData(from, Juniper, true)]);
        RunSeconds(0.3f);
        Assert.Equal([], Errors);
        SingleDraw!.OnClickBackClose();
        RunSeconds(3);
        Assert.Equal("Juniper", SingleDraw.Node.Child("shownode/righttop/heroinfo/nameLb").Get<UILabel>()!.Text);
        Assert.Equal((hasTitle, false, true), (IsVisible(SingleDraw, "lefttop/reward"), IsVisible(SingleDraw, "shownode/Middle/action"), IsVisible(SingleDraw, "shownode/righttop/newtagsp")));
        Assert.Equal(4, SingleDraw.Node.Child("shownode/righttop/heroinfo/star/startpos").Children.Count(static star => star.Active));
        Hand.Click(SingleDraw.Node.Child("shownode/righttop/next/nextcollider"));
        Settle();
        Assert.Null(SingleDraw);
        Assert.Equal([], LoadedAssets);
        Assert.Equal([], Errors);
    }

    /// <summary>The second hero arrives before the first hero's stars have appeared. Then a different window covers the animation.</summary>
    [Fact]
    public void Interrupted_recruit_animation_shows_every_hero()
    {
        Windows.open(SingleDrawWindow, [new BarDrawSingleData(BarDrawFromType.OTHER_REWARD, Odalys, false)]);
        RunSeconds(1.4f);
        Windows.open(SingleDrawWindow, [new BarDrawSingleData(BarDrawFromType.OTHER_REWARD, Linnet, false)]);
        RunSeconds(0.2f);
        Windows.open(WndNameDefine.HEROLIST_WND);
        RunSeconds(2);
        Assert.False(SingleDraw!.Node.Active);
        Windows.hide(WndNameDefine.HEROLIST_WND, false);
        RunSeconds(3);
        Assert.True(IsVisible(SingleDraw, "shownode/righttop/next"));
        Assert.Equal(3, SingleDraw.Node.Child("shownode/righttop/heroinfo/star/startpos").Children.Count(static star => star.Active));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// The next hero can arrive while the previous hero's name is still animated. The previous hero's stars have not appeared by then, and must not
    /// appear next to the new hero.
    /// </summary>
    [Fact]
    public void Next_guest_appears_at_the_door_without_the_previous_ones_stars()
    {
        Windows.open(SingleDrawWindow, [new BarDrawSingleData(BarDrawFromType.OTHER_REWARD, Odalys, false)]);
        RunUntil(() => SingleDraw is not null && IsVisible(SingleDraw, "shownode"));
        RunSeconds(0.2f);
        Windows.open(SingleDrawWindow, [new BarDrawSingleData(BarDrawFromType.BARDRAW, Juniper, true)]);
        RunSeconds(1.5f);
        Assert.False(SingleDraw!.Node.Child("shownode/righttop/newtagsp").Active);
        Assert.Single(SingleDraw.Node.Child("shownode/righttop/heroinfo/star/startpos").Children);
    }

    [Fact]
    public void Recruit_buttons_cost_tickets_once_there_are_enough()
    {
        InitTavern();
        Windows.open(WndNameDefine.BAR_UI_WND);
        RunSeconds(1);
        bool TakesTickets(string button) => IsVisible(Windows.getWndByname(WndNameDefine.BAR_UI_WND), $"Middle/DrawTop/DrawBtn/{button}/DrawBtn/Cost/Props");
        Assert.False(TakesTickets("DrawOne"));
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(1, 3101, 9, 4001)));
        World.Step();
        Assert.Equal((true, false), (TakesTickets("DrawOne"), TakesTickets("DrawFive")));
    }

    /// <summary>The switch for the guaranteed hero is easily overlooked.</summary>
    [Fact]
    public void Tavern_asks_once_about_the_guaranteed_hero_after_the_second_recruitment()
    {
        InitTavern();
        Windows.open(WndNameDefine.BAR_UI_WND);
        RunSeconds(1);
        Assert.Null(QuestionAfter(draws: 1));
        Assert.Contains("Choose Vesper instead, at no extra cost?", QuestionAfter(draws: 2));
        using var outbox = new Outbox();
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        Assert.Equal("bar_enhance_tag_change 1", outbox.Read());
        Assert.Null(QuestionAfter(draws: 3));

        string? QuestionAfter(int draws)
        {
            Bar.recv_bar_draw_times_update_s2c(new bar_draw_times_update_s2c(draws));
            Event.BAR_SUC_CLOSE.Publish((byte)BarDrawTimesType.ONE);
            RunSeconds(0.5);
            return DialogManager.Instance.CommonDialog?.Args.info;
        }
    }

    static BarDrawSuccessData TenRecruits(params int[] heroes) => new(new bar_draw_success_s2c(0, 10, heroes, [], 0));

    static BarFiveDrawWnd? TenDraw => (BarFiveDrawWnd?)Windows.getWndByname(WndNameDefine.BAR_FIVEDRAW_WND);

    static int TurnedCardCount => TenDraw!.Node.GetAll<BarFiveDrawHeroCell>().Count(static cell => cell.HasTurned);

    void SkipDoor(BaseWnd window)
    {
        RunUntil(() => IsVisible(window, "BarDrawSceneNode/collider") && window.Node.Child("BarDrawSceneNode").Get<BarDrawSceneController>()!.IsShowing);
        for (var tap = 0; tap < 2; tap++) Hand.Click(window.Node.Child("BarDrawSceneNode/collider"));
    }

    void RunUntil(Func<bool> isReached, int frames = 200)
    {
        for (var frame = 0; frame < frames && !isReached(); frame++) World.Step();
        Assert.True(isReached(), string.Join('\n', Errors));
    }

    /// <summary>Each card turns over after a delay, which depends on the stars of the previous card.</summary>
    [Fact]
    public void Recruit_cards_turn_over_on_schedule()
    {
        OpenTenDraw();
        RunUntil(() => TurnedCardCount == 1);
        var start = World.Clock.Time;
        RunUntil(() => IsVisible(TenDraw, "shownode/action"), 300);
        Assert.InRange(World.Clock.Time - start, 7.8, 8.2);
        Assert.Equal(10, TurnedCardCount);
    }

    [Fact]
    public void Glowing_rare_card_turns_over_even_if_another_window_is_opened()
    {
        OpenTenDraw();
        RunUntil(() => TurnedCardCount == 5);
        RunSeconds(0.7);
        Assert.Equal(5, TurnedCardCount);
        Windows.open(WndNameDefine.HEROLIST_WND);
        RunSeconds(3);
        Windows.hide(WndNameDefine.HEROLIST_WND, false);
        RunSeconds(1);
        Assert.Equal(6, TurnedCardCount);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Achievement_banners_do_not_cover_the_recruits()
    {
        const int Tusk = 402101;
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        OpenTenDraw();
        TipsManager.Instance.DirectOpenAchieveTip(Tusk, true);
        RunSeconds(2.5f);
        Assert.False(TipsManager.Instance.GetIsHadTip());
        Windows.hide(WndNameDefine.BAR_FIVEDRAW_WND, false);
        RunSeconds(2.5f);
        Assert.True(TipsManager.Instance.GetIsHadTip());
    }

    void OpenTenDraw()
    {
        Windows.open(WndNameDefine.BAR_FIVEDRAW_WND, [TenRecruits(Linnet, Linnet, Juniper, Linnet, Linnet, Odalys, Linnet, Linnet, Linnet, Linnet)]);
        World.Run(5);
        SkipDoor(TenDraw!);
    }

    [Fact]
    public void Recruits_appear_immediately_if_the_stage_is_missing()
    {
        Assets.Add("Prefabs/Scenes/doorstep.prefab", "no stage");
        Windows.open(WndNameDefine.BAR_FIVEDRAW_WND, [TenRecruits(Linnet)]);
        RunUntil(() => IsVisible(TenDraw, "shownode/action"));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
    }

    [Fact]
    public void Click_turns_over_all_remaining_cards()
    {
        Windows.open(WndNameDefine.BAR_FIVEDRAW_WND, [TenRecruits(Linnet, Linnet, Juniper, Odalys)]);
        World.Run(5);
        SkipDoor(TenDraw!);
        Hand.Click(TenDraw!.Node.Child("shownode/bgnode/bgtexture"));
        Assert.Equal(0, TurnedCardCount);
        RunUntil(() => TurnedCardCount == 2);
        Hand.Click(TenDraw.Node.Child("shownode/bgnode/bgtexture"));
        Assert.Equal(4, TurnedCardCount);
        TenDraw.OnClickBackClose();
        Settle();
        Assert.NotNull(TenDraw);
        RunUntil(() => IsVisible(TenDraw, "shownode/action"));
        TenDraw.OnClickBackClose();
        Settle();
        Assert.Null(TenDraw);
        Assert.Equal([], LoadedAssets);
    }

    /// <summary>
    /// The screen is locked while the tavern's bell rings. The screen must be unlocked again even if a window covers the tavern, or if new data
    /// arrives from the server.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Recruits_are_shown_even_if_the_animation_is_interrupted(bool covers)
    {
        InitTavern();
        Windows.open(WndNameDefine.BAR_UI_WND);
        RunSeconds(1);
        Bar.recv_bar_draw_success_s2c(new bar_draw_success_s2c(0, 1, [Linnet], [], 0));
        Assert.Contains(LoadingDefine.LoadingType.WIAIACTION, LoadingManager.Instance.ActiveTypes);
        RunSeconds(1.1);
        if (covers) Windows.open(WndNameDefine.HEROLIST_WND);
        else Bar.recv_bar_reinit_s2c(new bar_reinit_s2c(1, 0, 0, 0, 1, 0, 0, []));
        RunUntil(() => SingleDraw is not null && !LoadingManager.Instance.ActiveTypes.Any());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Unseen_recruit_is_still_shown_after_a_hero_from_another_source()
    {
        InitTavern();
        Bar.recv_bar_draw_success_s2c(new bar_draw_success_s2c(0, 1, [Linnet], [], 0));
        Present(BarDrawFromType.OTHER_REWARD);
        Assert.Equal(Linnet, BarManager.UnseenRecruits?.GetSingleHeroProtoId());
        Present(BarDrawFromType.BARDRAW);
        Assert.Null(BarManager.UnseenRecruits);

        void Present(BarDrawFromType from)
        {
            Windows.open(SingleDrawWindow, [new BarDrawSingleData(from, Juniper, true)]);
            Settle();
            Windows.hide(SingleDrawWindow, false);
            Settle();
        }
    }
}
