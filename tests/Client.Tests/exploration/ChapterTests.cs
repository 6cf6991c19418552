using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Exploration;

public sealed class ChapterTests : WindowFixture
{
    readonly Outbox outbox = new();

    static ExploreManager Explorer => ExploreManager.Instance;

    [Opens(WndNameDefine.EXPLORE_CAHPTER_WND)]
    static object?[] AnyLevel() => [0];

    [Opens(WndNameDefine.EXPLORE_LEVELINFO_WND)]
    static object?[] Level() => [2003];

    [Opens(WndNameDefine.EXPLORE_SWEEP_WND)]
    static object?[] SweepLevel() => [2003];

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    Node Open(string name, params object?[] list)
    {
        Windows.open(name, list);
        World.Run(40);
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    static string ShownChapter(Node window)
    {
        var road = window.Get<ExploreChapterWnd>()!;
        return $"{road.GetCurChapterId()} {road.GetCurDifficulty()}";
    }

    static ExploreLevelCell LevelCellOf(Node window, int level) => window.GetAll<ExploreLevelCell>().Single(cell => level.Equals(cell.GetDataId()));

    static string MarkedLevel(Node window) =>
        window.GetAll<ExploreLevelCell>().SingleOrDefault(static cell => cell.Node.Child("choosenode").Active)?.GetData().ToString() ?? "";

    static string LatestTip => FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "";

    [Theory]
    [InlineData("new player", 1, new[] { 0 }, true, 0, 0, "1 1", "1001")]
    [InlineData("reward not claimed yet", 9, new[] { 8 }, false, 2005, 0, "1 1", "")]
    [InlineData("chapter in progress", 20, new[] { 11 }, true, 3003, 0, "3 1", "3004")]
    [InlineData("last played at night difficulty", 30, new[] { 11, 2 }, true, 11002, 0, "1 2", "11003")]
    [InlineData("next chapter locked, night difficulty open", 16, new[] { 13, 0 }, true, 3005, 0, "1 2", "11001")]
    [InlineData("next chapter and night difficulty locked", 14, new[] { 13, 0 }, true, 3005, 0, "4 1", "")]
    [InlineData("all open levels completed", 53, new[] { 38, 28, 18 }, true, 14003, 0, "7 2", "")]
    [InlineData("specific level requested", 30, new[] { 11, 2 }, true, 11002, 2004, "2 1", "2004")]
    [InlineData("all levels completed", 99, new[] { 38, 38, 38 }, true, 0, 0, "1 1", "")]
    public void Map_opens_at_the_current_chapter(string _, int player, int[] done, bool isRewarded, int last, int requested, string shown, string marked)
    {
        Standing.At(player, done, isRewarded, last);
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, requested);
        Assert.Equal((shown, marked), (ShownChapter(window), MarkedLevel(window)));
    }

    [Fact]
    public void Locked_chapters_say_why_and_can_still_be_selected()
    {
        const string day = "toppanel/rightbottom/moveunvisible/difficulty/difficulty_1/chooseBtn", night = "toppanel/rightbottom/moveunvisible/difficulty/difficulty_2/chooseBtn";
        Standing.At(16, [13, 0], lastLevel: 3005);
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0);
        Assert.Equal(("1 2", "", false), (ShownChapter(window), OpeningNotice(), window.Child(night + "/tipsp").Active));
        Hand.Click(window.Child(day));
        World.Run(20);
        Assert.Equal(("", true), (OpeningNotice(), window.Child(night + "/tipsp").Active));

        // The chapter that was selected last stays selected until something new is unlocked.
        Windows.hideAll();
        World.Run(20);
        window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0);
        Assert.Equal("1 1", ShownChapter(window));
        Windows.hideAll();
        World.Run(20);
        window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 3005);
        Assert.Equal("The next chapter opens at level 18", OpeningNotice());
        Windows.hideAll();
        World.Run(20);
        Standing.Set(AttrKeyDefine.ATTR_LEVEL, (short)18);
        Assert.Equal("4 1", ShownChapter(Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0)));
        Windows.hideAll();
        World.Run(20);
        window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 5001);
        Assert.Equal("Opens at level 25", OpeningNotice());
        Hand.Click(LevelCellOf(window, 5001).Node.Child("bgsp"));
        Assert.Equal("Opens at level 25", LatestTip);

        // At the second difficulty, a different chapter is the next one, and it requires a different player level.
        Windows.hideAll();
        World.Run(20);
        Standing.At(29, [23, 13], lastLevel: 13005);
        window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 13005);
        Assert.Equal("The next chapter opens at level 33", OpeningNotice());

        string OpeningNotice() => window.GetAll<ExploreChapterInfoCell>()
            .Single(page => page.GetData().Equals(window.Get<ExploreChapterWnd>()!.GetCurChapterId())).Node.Child("explorenode/chapterinfo/opensnode") is { Active: true } sign
            ? TextOf(sign, "opensLb") : "";
    }

    [Theory]
    [InlineData(2, "Daily tasks and new stages give the most experience")]
    [InlineData(3, "Daily tasks give the most experience")]
    public void Hint_mentions_new_stages_only_if_there_are_any(int done, string expected)
    {
        Standing.At(1, [done], lastLevel: 1003);
        Assert.Equal(expected, ExploreManager.Instance.LevelUpHint());
    }

    /// <summary>The player clicks while the list is still sliding in.</summary>
    [Fact]
    public void List_and_page_stay_in_sync_when_clicked_during_the_animation()
    {
        Standing.At(30, [8]);
        Windows.open(WndNameDefine.EXPLORE_CAHPTER_WND, [0]);
        World.Run(8);
        var window = Windows.getWndByname(WndNameDefine.EXPLORE_CAHPTER_WND)!.Node;
        Hand.Drag(new Vector2(-520, 0), new Vector2(-520, -250));
        World.Run(60);
        var page = window.Child("infonode/contentview/content").Get<QorGridList>()!.CrtPage;
        Assert.Equal(($"{page} 1", true), (ShownChapter(window), window.Child("toppanel/rightbottom/moveunvisible").Active));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Clicks_select_chapter_difficulty_and_level()
    {
        Standing.At(30, [8, 2]);
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0);
        Assert.Equal("3 1", ShownChapter(window));
        Hand.Click(window.GetAll<ExploreChapterCell>().Single(static cell => cell.GetData().Equals(2)).Node.Child("node/iconsp"));
        World.Run(20);
        Assert.Equal(("2 1", "0"), (ShownChapter(window), $"{window.Child("infonode/contentview/content").GetAll<ExploreChapterInfoCell>().Count(static page => !page.Node.Active)}"));

        // Clicking a locked level only shows a message.
        Hand.Click(window.Child("toppanel/rightbottom/moveunvisible/difficulty/difficulty_2/chooseBtn"));
        World.Run(20);
        Assert.Equal(("2 2", 5), (ShownChapter(window), window.Child("infonode/contentview/content").GetAll<ExploreLevelCell>().Count(static cell => (int)cell.GetData() / 1000 == 12)));
        Hand.Click(LevelCellOf(window, 12002).Node.Child("bgsp"));
        World.Run(20);
        Assert.Equal(("Win stage 1-3 (Hard)", false), (LatestTip, Windows.getWndByname(WndNameDefine.EXPLORE_LEVELINFO_WND) is not null));
    }

    /// <summary>
    /// The level's window opens when the marker has reached the level. It must not open twice after a second click, and not at all if the map was
    /// closed in the meantime.
    /// </summary>
    [Theory]
    [InlineData(1, false, true)]
    [InlineData(2, false, true)]
    [InlineData(1, true, false)]
    public void Level_window_opens_once(int taps, bool leaves, bool opens)
    {
        Standing.At(30, [8]);
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 2003);
        var tower = LevelCellOf(window, 2001).Node.Child("bgsp");
        for (var i = 0; i < taps; i++) Hand.Click(tower);
        if (leaves) Windows.hide(WndNameDefine.EXPLORE_CAHPTER_WND, false);
        World.Run(40);
        Assert.Equal(opens, Windows.getWndByname(WndNameDefine.EXPLORE_LEVELINFO_WND) is not null);
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(2003, "Enemies: level 7")]
    [InlineData(28005, "Enemies: level 97 · Dangerous fight")]
    public void Level_window_shows_how_strong_the_enemies_are(int level, string text) =>
        Assert.Equal(text, Open(WndNameDefine.EXPLORE_LEVELINFO_WND, level).Child("infonode/foesnode/foesLb").Get<UILabel>()!.Text);

    [Fact]
    public void Level_window_closes_after_its_exit_animation()
    {
        var page = Open(WndNameDefine.EXPLORE_LEVELINFO_WND, 2003, new Vector3(-300, 120, 0)).Get<ExploreLevelInfoWnd>()!;
        var sign = page.Node.Find("leftbottom/qiunode/xingqiunode")!;
        page._playOutAction();
        World.Run(27);
        Assert.True(sign.LocalScale.X < 0.5f && Windows.IsFullyOpen(WndNameDefine.EXPLORE_LEVELINFO_WND));
        World.Run(15);
        Assert.Null(Windows.getWndByname(WndNameDefine.EXPLORE_LEVELINFO_WND));
    }

    [Fact]
    public void Chapter_reward_can_be_claimed_after_the_last_task()
    {
        Standing.At(9, [2], isRewarded: false);
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0);
        var reward = window.Child("toppanel/lefttop/moveunvisible/passreward");
        Assert.Equal(("66%", true), (reward.Child("rewardnode/progress/percentLb").Get<UILabel>()!.Text, reward.Active));
        Windows.hideAll();
        World.Run(20);

        Standing.At(9, [3], isRewarded: false);
        window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 0);
        reward = window.Child("toppanel/lefttop/moveunvisible/passreward");
        outbox.Read();
        Hand.Click(reward.Child("rewardnode/itempos").GetAll<BaseItemCell>().Single().Node.GetAll<HitBox>().First().Node);
        Assert.Equal("explore_recv_pass_rewards 1", outbox.Read());
        Explorer.recv_explore_error_s2c(new explore_error_s2c(10000));
        Assert.True(reward.Active);
        Explorer.recv_explore_chapter_pass_recv_tag_update_s2c(new explore_chapter_pass_recv_tag_update_s2c(1, 1, 1));
        World.Step();
        Assert.False(reward.Active);
    }

    [Fact]
    public void Tasks_without_a_level_start_by_themselves()
    {
        Standing.At(20, [10]);
        // The third task of chapter 3 is a dialogue.
        var chapter = explore_chapter_proto.Instance.FindById(3)!;
        var talk = chapter.tasks[0].list[2];
        TaskManager.Instance.recv_quest_init_s2c(new quest_init_s2c([new q(talk, 0, (int)TASK_STATE.UNFINISH, 0)], [.. chapter.tasks[0].list.Take(2)]));
        Explorer.recv_explore_chapter_quest_update_s2c(new explore_chapter_quest_update_s2c(3, 1, talk));
        outbox.Read();
        var window = Open(WndNameDefine.EXPLORE_CAHPTER_WND, 3001);
        Assert.DoesNotContain("explore_dialog", outbox.Read());
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        World.Run(20);
        Assert.Contains("explore_dialog 30024", outbox.Read());
        Assert.True(LevelCellOf(window, 3003).Node.Child("lucknode").Active);

        var next = chapter.tasks[0].list[3];
        TaskManager.Instance.recv_quest_init_s2c(new quest_init_s2c([new q(next, 0, (int)TASK_STATE.UNFINISH, 0)], [.. chapter.tasks[0].list.Take(3)]));
        Explorer.recv_explore_chapter_quest_update_s2c(new explore_chapter_quest_update_s2c(3, 1, next));
        Assert.Equal((false, "3003"), (LevelCellOf(window, 3003).Node.Child("lucknode").Active, MarkedLevel(window)));
    }

    [Fact]
    public void Reward_box_opens_above_the_map()
    {
        Standing.At(20, [12]);
        var (chapter, count) = (explore_chapter_proto.Instance.FindById(3)!, 5);
        var box = chapter.tasks[0].list[count];
        TaskManager.Instance.recv_quest_init_s2c(new quest_init_s2c([new q(box, 0, (int)TASK_STATE.UNFINISH, 0)], [.. chapter.tasks[0].list.Take(count)]));
        Explorer.recv_explore_chapter_quest_update_s2c(new explore_chapter_quest_update_s2c(3, 1, box));
        Open(WndNameDefine.EXPLORE_CAHPTER_WND, 3004);
        World.Run(60);
        Assert.Equal(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, Windows.getCurrentWnd());
        outbox.Read();
        Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_BOX_REWARD_WND_NAME)!.Node.Child("bode/bottom/getBtn"));
        Assert.Equal("explore_quest_recv_box 1", outbox.Read());
    }

    [Theory]
    [InlineData(2, 9, false)]
    [InlineData(8, 0, true)]
    [InlineData(8, 1, true)]
    public void Sweep_needs_a_won_level_and_tickets(int done, int tickets, bool isOffered)
    {
        Standing.At(20, [done]);
        if (tickets > 0) ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(7, 3102, tickets, 9001)));
        var window = Open(WndNameDefine.EXPLORE_LEVELINFO_WND, 2003, new Vector3(100, 50, 0));
        Assert.Equal(isOffered, window.Child("infonode/sweepBtn").Active);
        Assert.Equal(("2-3 (Normal)", "6"), (TextOf(window, "leftbottom/qiunode/focuenode/levelnode/infonode/levelLb"), TextOf(window, "infonode/challengeBtn/cost/costLb")));
        outbox.Read();
        Hand.Click(window.Child("infonode/challengeBtn"));
        Assert.Equal("explore_section_prepare 2003", outbox.Read());
        if (!isOffered) return;
        Hand.Click(window.Child("infonode/sweepBtn"));
        World.Run(20);
        var tip = TipsManager.Instance.GetItemTips();
        Assert.Equal((tickets > 0, tickets == 0 ? "Sweep Ticket" : null), (Windows.getWndByname(WndNameDefine.EXPLORE_SWEEP_WND) is not null, tip is null ? null : TextOf(tip.Node, "bg/NameLb")));
    }

    [Fact]
    public void Sweep_rewards_appear_one_by_one_until_the_next_sweep()
    {
        Standing.At(20, [8]);
        var window = Open(WndNameDefine.EXPLORE_SWEEP_WND, 2003);
        var list = window.Child("shownode/contentview/content").Get<QorGridList>()!;
        Assert.Equal(ColorDefine.UnFinishConditionColor, window.Child("shownode/sweepBtn/cost/costLb").Get<UILabel>()!.Color);
        outbox.Read();
        Hand.Click(window.Child("shownode/sweepBtn"));
        Assert.Equal("explore_sweep 2003", outbox.Read());
        Explorer.recv_explore_sweep_success_s2c(new explore_sweep_success_s2c(2004, [new rw(1, 6, 0)]));
        Explorer.recv_explore_sweep_success_s2c(new explore_sweep_success_s2c(2003, [new rw(1, 6, 0), new rw(7, 36, 0), new rw(6, 120, 0)]));
        Assert.Equal("0 1 1 2 2 3", string.Join(' ', Enumerable.Range(0, 6).Select(_ => Count())));

        Explorer.recv_explore_sweep_success_s2c(new explore_sweep_success_s2c(2003, [new rw(1, 6, 0), new rw(7, 36, 0)]));
        World.Run(5);
        Explorer.recv_explore_sweep_success_s2c(new explore_sweep_success_s2c(2003, [new rw(1, 6, 0)]));
        Assert.Equal(2, list.getDatas().Length);
        Hand.Click(window.Child("shownode/sweepBtn"));
        Assert.Equal("", outbox.Read());
        World.Run(20);
        Assert.Single(list.getDatas());

        int Count()
        {
            World.Step();
            return list.getDatas().Length;
        }
    }

    static string TextOf(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;
}
