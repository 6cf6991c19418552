/*
 * Drives the real windows through moments when client and servers disagree: double taps, servers
 * that are gone, and seasons that end while a window is open. Each test first brings the clock and
 * the windows into place with Pass, LightTheRoad and Open, then does the awkward thing and waits
 * for the client to settle. Afterwards it checks that no errors were noted and that prizes, gold
 * or windows are as they should be. Pass moves the servers' clock and makes the client hear of it
 * at once, while a test that wants the client to be late moves the clock by itself.
 */
using Client;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Somebody with bad luck on the road of the pass and in the tents of the first days: quick fingers, servers that fall over, ends that come too soon.</summary>
public sealed class FairBadLuckTests : ClientFixture
{
    public FairBadLuckTests() : base(Interface.Build) => SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city does not stand");

    static PopWindowManager Windows => PopWindowManager.Instance;

    string[] Refusals => [.. Servers.Lines.ToArray().Where(static line => line.Contains("refused with error"))];

    void Pass(TimeSpan time)
    {
        Servers.Clock.Ahead += time;
        Global.httpClietnMgr.ForceHeartBeat();
    }

    void LightTheRoad()
    {
        // If no season runs, the clock goes a minute beyond the start of the next one, so that it
        // does not stop right on the border.
        Pass(TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => Almanac.Pass.At(game.Now).State == Season.Runs ? 0 : Almanac.Pass.UntilNext(game.Now) + 60)));
        Change(SamplePass.Walk);
        // The heartbeat in Pass came before the walk was changed, so the client needs another one
        // to learn of it.
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => LinkageManager.Instance.getActiveType() == ActivityOpenTag.OPEN, "the road stays dark");
    }

    Node Open(string name, params object?[] list)
    {
        Windows.open(name, list);
        // A window can stand while requests are still under way, so both are waited for before
        // anything in it is touched.
        SpinUntil(() => Windows.IsStanding(name) && !LoadingManager.Instance.Jobs.Any(), $"{name} does not open");
        World.Run(40);
        return Windows.getWndByname(name)!.Node;
    }

    [Fact]
    public void Two_taps_take_a_prize_once_and_a_fall_of_the_servers_loses_none()
    {
        LightTheRoad();
        var prize = Open(LINKAGE_INFO_WND).GetAll<LinkageInfoCell>().Select(static lamp => lamp.Node.Child("NomarNode/RewardNode")).First(static prize => prize.ActiveInHierarchy);
        var hand = new Hand(World);
        // Both taps fall within the wait for a single answer. Had the second one sent a request
        // that the servers refuse, the refusal would show up in Refusals at the end.
        Next<linkage_recv_normal_level_success_s2c>(() =>
        {
            hand.Click(prize);
            hand.Click(prize);
        });
        // The same reward window is the sign for the second prize further down, so it must be
        // gone, or that wait would be over at once.
        Windows.hide(BOX_REWARD_SUCCESS_WND, false);

        CarnivalManager.Instance.OpenTaskInfo(1);
        SpinUntil(static () => Windows.IsStanding(CARNIVAL_TASK_WND) && !LoadingManager.Instance.Jobs.Any(), "there are no tasks");
        World.Run(40);
        var task = Windows.getWndByname(CARNIVAL_TASK_WND)!.Node.GetAll<CarnivalTaskCell>().First(static cell => ((TaskVo)cell.GetData()!).p_state == TASK_STATE.UNRECEIVED);
        Finish(Servers.Without(() =>
        {
            hand.Click(task.Node.Child("bg/BtnNode"));
            hand.Click(task.Node.Child("bg/BtnNode"));
            SpinUntil(static () => Windows.IsStanding(TOP_DIALOG), "nobody says that the servers are gone");
        }));
        World.Run(40);
        // The task is not tapped again after this: the prize has to come from what was asked while
        // the servers were away.
        hand.Click(Windows.getWndByname(TOP_DIALOG)!.Node.FindDeep("BtnCancel")!);
        SpinUntil(static () => Windows.IsStanding(BOX_REWARD_SUCCESS_WND), "the task does not pay");
        Assert.Equal([], Refusals);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void The_road_goes_dark_under_the_feet_of_somebody_who_is_just_buying()
    {
        LightTheRoad();
        var gold = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD);
        Open(LINKAGE_INFO_WND);
        var offer = Open(LINKAGE_ADVANCE_WND, false);
        // Here the clock moves to the end of the season without a forced heartbeat, so the buy
        // button is touched while the client still shows the road as open.
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => Almanac.Pass.At(game.Now).Left));
        new Hand(World).Click(offer.Child("BuyBtn"));
        SpinUntil(static () => !Windows.isOpen(LINKAGE_INFO_WND) && !Windows.isOpen(LINKAGE_ADVANCE_WND), "the windows stay");
        World.Run(60);
        // Nothing was paid, no tip is left glowing and no request hangs.
        Assert.Equal((gold, false, false), (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD), LinkageManager.Instance.getNewTips(), LoadingManager.Instance.Jobs.Any()));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void The_last_night_folds_the_tents_around_whoever_stands_in_one()
    {
        Open(ACTIVITY_ENTRY_WND);
        Open(CARNIVAL_INFO_WND);
        CarnivalManager.Instance.OpenTaskInfo(1);
        Open(CARNIVAL_BUY_WND);
        Pass(TimeSpan.FromDays(7));
        SpinUntil(static () => !new[] { CARNIVAL_INFO_WND, CARNIVAL_TASK_WND, CARNIVAL_BUY_WND }.Any(Windows.isOpen), "a tent stays");
        World.Run(60);
        Assert.Equal((false, false), (CarnivalManager.Instance.GetIsInActivity(), CarnivalManager.Instance.GetShowTip()));
        // Asking for the activity once more after its end must not bring the window back.
        ActivityManager.Instance.OpenActivity(activity_proto.Instance.FindById((int)ActivityDefine.ActivityId.CARNIVAL)!);
        Assert.False(Windows.isOpen(CARNIVAL_INFO_WND));
        Assert.Equal([], Errors);
    }
}
