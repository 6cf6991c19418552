/*
 * Plays the night market event by passing server messages straight to FlexibleManager, then
 * reading its data or the windows that show it. ReceiveProgress sends the usual opening message,
 * and a test that needs other fields builds the message itself. Window tests open a window, run
 * enough frames for it to appear, and look up labels and buttons by their node paths. Several also
 * check that no errors were logged.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Modes;

public sealed class NightMarketTests : WindowFixture
{
    static FlexibleManager Market => FlexibleManager.Instance;
    static FlexibleData Data => Market.GetData();

    /// <summary>
    /// Gives the arguments with which the level page is opened: the id of one site.
    /// </summary>
    [Opens(WndNameDefine.FLEXIBLE_LEVELINFO_WND)]
    static object?[] Site() => [103];

    static void ReceiveProgress(int site, int lastSite = 0, int points = 0, int story = 0, params flexible_ins_t[] targets) =>
        Market.recv_flexible_ins_init_s2c(new(1, 90_000, site, lastSite, points, 50, [], [], targets, story, [], []));

    /// <summary>
    /// No message has arrived here, so the manager must answer with false, zero and an empty list
    /// rather than fail on missing data.
    /// </summary>
    [Fact]
    public void Without_an_event_dungeon_nothing_is_open_or_marked()
    {
        Assert.Equal((false, 0, 0, false), (Market.GetIsInAct(), Market.GetActLeftTime(), Market.GetHadBoughtTimes(1), Market.ShowRecordTips()));
        Assert.Empty(Data.GetCurActAllLevelIdsByDifficulty(1));
    }

    /// <summary>Sites 101 to 106 belong to the part of the market before midnight, and 107 to 112 to the part after it.</summary>
    [Theory]
    [InlineData(103, 103, true, false, 103, 103)]
    [InlineData(103, 105, false, false, 103, 103)]
    [InlineData(108, 105, true, true, 106, 108)]
    [InlineData(0, 112, true, true, 106, 112)]
    public void Sites_are_open_up_to_the_current_one(int current, int site, bool isOpen, bool isLate, int lastEarly, int lastLate)
    {
        // With 103 as the current site the late part is closed, and both parts report 103 as their
        // last open site. With 108 the early part is open to its end, 106, and the late part up to
        // 108. A current site of 0 leaves every tested site open, up to 112.
        ReceiveProgress(current);
        Assert.Equal((isOpen, isLate, lastEarly, lastLate),
            (Data.GetLevelIsOpen(site), Data.GetDifficultyIsOpen(2), Data.GetCurActOpenMaxLevelIdByDifficulty(1), Data.GetCurActOpenMaxLevelIdByDifficulty(2)));
    }

    [Fact]
    public void Map_opens_the_page_of_the_nearest_open_site_once()
    {
        ReceiveProgress(103);
        // Site 106 lies beyond the current site 103, so the request must end at a nearer site's
        // page, with the map open below it.
        Market.GoToFlexibleLevel(106, true);
        World.Run(60);
        Assert.Equal([WndNameDefine.FLEXIBLE_ENTERSECTION_WND, WndNameDefine.FLEXIBLE_LEVELINFO_WND], Windows.OpenWindowNames);
        var page = Windows.getWndByname(WndNameDefine.FLEXIBLE_LEVELINFO_WND)!.Node;
        Assert.Equal("Bottled Sighs", page.Child("leftbottom/qiunode/focuenode/levelnode/infonode/levelLb").Get<UILabel>()!.Text);
        var map = Windows.getWndByname(WndNameDefine.FLEXIBLE_ENTERSECTION_WND)!.Node.Get<FlexibleEnterSectionWnd>()!;
        Assert.Equal((730, -516), (map.GetSitePos(103).X, map.GetSitePos(103).Y));
        // The second difficulty isn't open yet at site 103, so the choice is refused and the map
        // stays on 1.
        map.OnChooseDifficultyGo(2);
        Assert.Equal(1, map.GetCurDifficulty());
        Market.recv_flexible_ins_act_end_s2c(new());
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.COMMON_DIALOG));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Open_shop_sells_daily_goods_again_at_midnight()
    {
        const int goods = 4, limit = 2;
        // Sends the message directly because ReceiveProgress leaves the list of purchases empty.
        // Two bought pieces use up the limit of this item.
        Market.recv_flexible_ins_init_s2c(new(1, 90_000, 103, 0, 0, 50, [], [new(goods, limit)], [], 0, [], []));
        Windows.open(WndNameDefine.COMMON_SHOP_WND, [MallType.Flexible]);
        World.Run(40);
        // GetDataId returns an object, so the constant pattern compares type and value together.
        // This needs goods to be a const.
        var soldOut = Windows.getWndByname(WndNameDefine.COMMON_SHOP_WND)!.Node.GetAll<MallCell>().Single(static cell => cell.GetDataId() is goods).Node.Child("bg/CanotBuyNode");
        Assert.True(soldOut.Active);
        // The shop stays open while the limit is cleared, so the cell has to refresh itself on the
        // message.
        Market.recv_flexible_ins_mall_clear_day_limit_s2c(new([goods]));
        Settle();
        Assert.False(soldOut.Active);
    }

    [Fact]
    public void Claimable_targets_are_listed_first()
    {
        ReceiveProgress(103, points: 95, targets: [new(1, 1, 3), new(2, 1, 2), new(3, 1, 1)]);
        Windows.open(WndNameDefine.FLEXIBLE_LOG_WND);
        World.Run(40);
        var log = Windows.getWndByname(WndNameDefine.FLEXIBLE_LOG_WND)!.Node;
        Assert.Equal("Find the other shoe|Buy three sighs|Ask for an umbrella", Names<FlexibleTargetCell>());
        // Opening the window again with an argument of 2 switches the log to its rewards.
        Windows.open(WndNameDefine.FLEXIBLE_LOG_WND, [2]);
        World.Run(40);
        // Once reward 1 has been collected, the list must be sorted again. Only the first three
        // names are compared, as more may follow.
        Market.recv_flexible_ins_add_recved_awards_s2c(new(1));
        World.Run(40);
        Assert.StartsWith("A stool at the stall|Credit until dawn|A name in red ink", Names<FlexibleRewardCell>(), StringComparison.Ordinal);
        Assert.Empty(Errors);

        // Reads the names as they appear from top to bottom. Sorting by height is needed because
        // the order of nodes need not match the screen, and inactive cells are left out.
        string Names<T>() where T : QorBaseCell =>
            string.Join('|', log.GetAll<T>().Where(static cell => cell.Node.Active).OrderByDescending(static cell => cell.Node.LocalPosition.Y)
            .Select(static cell => cell.Node.Child("bg/nameLb").Get<UILabel>()!.Text));
    }

    /// <summary>A row handles drags, so that the list can be scrolled. Clicks must still reach the button in the row.</summary>
    [Fact]
    public void Ledger_entry_leads_to_its_site()
    {
        ReceiveProgress(103, targets: [new(2, 1, 2)]);
        Windows.open(WndNameDefine.FLEXIBLE_LOG_WND);
        World.Run(40);
        var line = Windows.getWndByname(WndNameDefine.FLEXIBLE_LOG_WND)!.Node.GetAll<FlexibleTargetCell>().First(static cell => cell.Node.Active);
        Hand.Click(line.Node.Child("bg/BtnNode"));
        World.Run(60);
        // The log is absent from this list, so following the entry also has to close it.
        Assert.Equal([WndNameDefine.FLEXIBLE_ENTERSECTION_WND, WndNameDefine.FLEXIBLE_LEVELINFO_WND], Windows.OpenWindowNames);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Story_is_announced_once_before_its_dialogue()
    {
        ReceiveProgress(103, story: 2);
        Windows.open(WndNameDefine.FLEXIBLE_ENTERSECTION_WND);
        World.Run(40);
        // After 40 frames the announcement is showing. This click dismisses it, and the dialogue
        // follows.
        Hand.Click(new System.Numerics.Vector2(0, 0));
        World.Run(40);
        Assert.True(Windows.isOpen(WndNameDefine.SCENARIOTALK_WND_NAME));
        Assert.Empty(Errors);
    }
}
