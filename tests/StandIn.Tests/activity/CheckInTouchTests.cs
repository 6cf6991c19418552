using System.Numerics;
using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class CheckInTouchTests : HeroWindowFixture
{
    static Node? FindIn(string window, string path) => Windows.getWndByname(window)?.Node.Find(path);

    TimeSpan TimeUntil(Season season) => TimeSpan.FromSeconds(Servers.Host.Server.Run(game => season.UntilNext(game)) + 3600);

    [Fact]
    public void Calendar_requests_todays_check_in_once_however_often_it_is_drawn()
    {
        var answerCount = 0;
        foreach (var answer in (base_message[])[new month_sign_do_success_s2c(), new month_sign_error_s2c()])
            NetWorkManager.Instance.AddHandler(answer.msgid, _ => answerCount++);
        Windows.open(MONTH_CHECKIN_WND);
        SpinUntil(static () => Windows.getWndByname(MONTH_CHECKIN_WND) is { } opened && opened.Node.GetAll<MonthCheckInCell>().Count > 0, "the calendar did not open");
        // The response has not arrived yet, so the client does not count today as checked in.
        var calendar = (MonthCheckInWnd)Windows.getWndByname(MONTH_CHECKIN_WND)!;
        Assert.True(ActivityManager.Instance.TodayIsNotSign());
        calendar.UpdateAllCell();
        CloseRewardWindow();
        Assert.Equal((1, false), (answerCount, ActivityManager.Instance.TodayIsNotSign()));
        Assert.Contains(calendar.Node.GetAll<MonthCheckInCell>(), static cell => cell.Node.Child("bg/TodayNode/Type1").ActiveInHierarchy);
        // If the calendar's window is still open at midnight, it also checks in for the new day.
        AdvanceClock(TimeSpan.FromDays(1), () => answerCount == 2);
        CloseRewardWindow();
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Check_in_reward_is_shown_after_its_window_was_closed()
    {
        Open(SEVEN_CHECKIN_WND);
        Tap(static () => FindIn(SEVEN_CHECKIN_WND, "contentnode/content")?.GetAll<SevenCheckInCell>().First().Node.Child("choosewd"));
        SpinUntil(static () => SevenCheckinManager.Instance.GetRewardStateByDay(1) == (int)ActivityDefine.RewardState.HadGet, "the reward was not claimed");
        Windows.hide(SEVEN_CHECKIN_WND, false);
        CloseRewardWindow();
        Assert.False(SevenCheckinManager.Instance.GetHadCanGetReward());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Check_in_event_gives_its_reward_and_closes_at_the_end()
    {
        AdvanceClock(TimeUntil(EventCalendar.CheckIn), static () => ActivityManager.Instance.GetHadCanGetReward());
        Open(THREE_CHECKIN_WND);
        Tap(static () => FindIn(THREE_CHECKIN_WND, "contentnode/content/0")?.GetAll<ThreeCheckInCell>().First().Node.Child("bg/BtnNode"));
        CloseRewardWindow();
        Assert.Equal((CHECKSTATE.History, CHECKSTATE.Expecation, 1),
            (ActivityManager.Instance.getThreeState(0), ActivityManager.Instance.getThreeState(1), ActivityManager.Instance.getThreeDistance(1)));
        AdvanceClock(TimeSpan.FromDays(5), static () => !Windows.isOpen(THREE_CHECKIN_WND));
        Assert.False(ActivityManager.Instance.GetOneActivityTipsShow((int)ActivityDefine.ActivityId.THREE_CHECKIN));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Light_stops_at_the_granted_wish()
    {
        Open(WISH_POOL_WND, true);
        var wish = Next<wish_pool_do_success_s2c>(() => Tap(WISH_POOL_WND, "contentnode/content/wishnode/wishBtn"));
        SpinUntil(static () => FindIn(WISH_POOL_WND, "contentnode/content/wishnode/wishingnode") is { Active: true }, "the light did not start moving");
        // The free wish counts as used while the light is still moving around the prizes. The button already shows the price of the next wish.
        Assert.Equal("20", FindIn(WISH_POOL_WND, "contentnode/content/wishnode/wishBtn/cost/unfree/costLb")!.Get<UILabel>()!.Text);
        Assert.False(WishPoolManager.Instance.GetIsFree());
        CloseRewardWindow();
        Assert.Equal([wish.index], Enumerable.Range(1, 8)
            .Where(static slot => FindIn(WISH_POOL_WND, $"contentnode/content/pos{slot}")!.GetAll<WishPoolCell>().Single().Node.Child("chooseSp").Active).Select(static slot => (byte)slot));
        // If the window is closed while the light is still moving around the prizes, the reward appears immediately.
        Tap(WISH_POOL_WND, "contentnode/content/wishnode/wishBtn");
        SpinUntil(static () => FindIn(WISH_POOL_WND, "contentnode/content/wishnode/wishingnode") is { Active: true }, "the light did not start moving");
        Windows.hide(WISH_POOL_WND, false);
        World.Run(15);
        CloseRewardWindow();
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Wish_in_another_town_goes_to_its_owners_pool()
    {
        var host = BotPlayers.IdOf(3);
        Next<inspect_role_buildings_s2c>(() => BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(host));
        Open(WISH_POOL_WND, false);
        Assert.Equal(host, Next<wish_pool_add_other_roleid_s2c>(() => Tap(WISH_POOL_WND, "contentnode/content/wishnode/wishBtn")).roleid);
        CloseRewardWindow();
        Assert.Equal((1, 3), (WishPoolManager.Instance.GetOtherLeftDoTimes(), WishPoolManager.Instance.GetSelfLeftDoTimes()));
        // The player can only make one wish in this town's pool. The client refuses a second one without asking the server.
        Assert.Equal("Your next wish belongs to another pool", FindIn(WISH_POOL_WND, "contentnode/lefttimesLb")!.Get<UILabel>()!.Text);
        ExpectTip(() => Tap(WISH_POOL_WND, "contentnode/content/wishnode/wishBtn"));
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Click_on_the_tree_or_its_bubble_gives_the_present(bool isBubble)
    {
        // Sets a level at which there are no sieges yet, since a siege would block the town.
        Change(static role => role[RoleKey.Level] = 8);
        AdvanceClock(TimeUntil(EventCalendar.Lanterns), static () => ChristmasActManager.Instance.GetIsInAct());
        SpinUntil(() => Bubble?.p_head is { } bubble && World.Ui.Touch.Pick(Hand.Middle(bubble)) == bubble, "the tree's bubble is missing or covered");
        World.Run(30);
        if (isBubble) new Hand(World).Click(Bubble!.p_head!);
        else
        {
            var body = BuildingCityManager.Instance.GetTilePosToWorldPos(christmas_act_proto.Instance.Find("1")!.pos) + 3 * Vector3.UnitY;
            var pixel = CameraManager.Instance.GetWorldCamera()!.View.ToScreen(body).AsVector2();
            World.Ui.Input.ReportPress(pixel);
            World.Step();
            World.Ui.Input.ReportRelease(pixel);
            World.Step();
        }
        CloseRewardWindow();
        Assert.Null(Bubble);
        Assert.Equal([], Errors);
    }

    static TreeBubble? Bubble => HeadManager.Instance.getAllhead().OfType<TreeBubble>().SingleOrDefault();
}
