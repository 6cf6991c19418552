using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class FairBadLuckTests : HeroWindowFixture
{
    string[] Refusals => [.. Servers.Lines.ToArray().Where(static line => line.Contains("refused with error"))];

    void OpenPass()
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => EventCalendar.Pass.At(game).State == Season.Running ? 0 : EventCalendar.Pass.UntilNext(game) + 60));
        Change(SamplePass.SetProgress);
        Global.httpClietnMgr.ForceHeartBeat();
        // The pass opens before the player's progress arrives, so the test waits for both.
        SpinUntil(static () => LinkageManager.Instance.getActiveType() == ActivityOpenTag.OPEN && LinkageManager.Instance.getNowLevel() > 1
            && LinkageManager.Instance.haveDayTask(), "the pass and its progress did not load");
    }

    [Fact]
    public void Double_click_claims_a_reward_once_and_a_server_failure_loses_none()
    {
        OpenPass();
        var road = Open(LINKAGE_INFO_WND);
        SpinUntil(() => Prize() is not null, "no lamp of the pass has a prize to claim");
        var (prize, hand) = (Prize()!, new Hand(World));
        Next<linkage_recv_normal_level_success_s2c>(() => TapTwice(prize));
        CloseRewardWindow();

        CarnivalManager.Instance.OpenTaskInfo(1);
        var task = WaitForWindow(CARNIVAL_TASK_WND).GetAll<CarnivalTaskCell>().First(static cell => ((TaskVo)cell.GetData()!).p_state == TASK_STATE.UNRECEIVED);
        Finish(Servers.WhileDown(() =>
        {
            hand.Click(task.Node.Child("bg/BtnNode"));
            hand.Click(task.Node.Child("bg/BtnNode"));
            SpinUntil(static () => Windows.IsFullyOpen(TOP_DIALOG), "the connection error did not appear");
        }));
        World.Run(40);
        hand.Click(Windows.getWndByname(TOP_DIALOG)!.Node.FindDescendant("BtnCancel")!);
        SpinUntil(static () => Windows.IsFullyOpen(BOX_REWARD_SUCCESS_WND), "the task's reward did not appear");
        Assert.Equal([], Refusals);
        Assert.Equal([], Errors);

        Node? Prize() =>
            road.GetAll<LinkageInfoCell>().Select(static lamp => lamp.Node.Child("NomarNode/RewardNode")).FirstOrDefault(static prize => prize.ActiveInHierarchy);
    }

    [Fact]
    public void Pass_that_ends_during_its_purchase_closes_the_windows()
    {
        OpenPass();
        var gold = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD);
        Open(LINKAGE_INFO_WND);
        var offer = Open(LINKAGE_ADVANCE_WND, false);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => EventCalendar.Pass.At(game).Left));
        new Hand(World).Click(offer.Child("BuyBtn"));
        ConfirmDialog();
        SpinUntil(static () => !Windows.isOpen(LINKAGE_INFO_WND) && !Windows.isOpen(LINKAGE_ADVANCE_WND) && IsScreenUnlocked, "the windows of the pass did not close");
        World.Run(60);
        Assert.Equal((gold, false, false), (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD), LinkageManager.Instance.getNewTips(), LoadingManager.Instance.ActiveTypes.Any()));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Carnival_that_ends_closes_its_windows()
    {
        Open(ACTIVITY_ENTRY_WND);
        Open(CARNIVAL_INFO_WND);
        CarnivalManager.Instance.OpenTaskInfo(1);
        Open(CARNIVAL_BUY_WND);
        AdvanceClock(TimeSpan.FromDays(7), static () => !new[] { CARNIVAL_INFO_WND, CARNIVAL_TASK_WND, CARNIVAL_BUY_WND }.Any(Windows.isOpen));
        World.Run(60);
        Assert.Equal((false, false), (CarnivalManager.Instance.GetIsInActivity(), CarnivalManager.Instance.GetShowTip()));
        ActivityManager.Instance.OpenActivity(activity_proto.Instance.FindById((int)ActivityDefine.ActivityId.CARNIVAL)!);
        Assert.False(Windows.isOpen(CARNIVAL_INFO_WND));
        Assert.Equal([], Errors);
    }
}
