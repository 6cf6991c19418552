using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class PassTouchTests : ClientFixture
{
    public PassTouchTests() : base(Interface.Build)
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        var wait = Servers.Host.Server.Run(static game => EventCalendar.Pass.At(game).State == Season.Running ? 0 : EventCalendar.Pass.UntilNext(game) + 60);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(wait);
        Change(SamplePass.SetProgress);
        Global.httpClietnMgr.ForceHeartBeat();
        // The pass opens before the player's progress arrives, so the test waits for both.
        SpinUntil(static () => LinkageManager.Instance.getNowLevel() > 1 && LinkageManager.Instance.haveDayTask(), "the Lamp Pass did not load");
    }

    protected override string State => $"top window: {Wanderer.Top}; node under the finger: {World.Ui.Touch.Under?.Path}; ";

    Node Wnd(string name)
    {
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(name) && !LoadingManager.Instance.ActiveTypes.Any(), $"{name} does not open");
        World.Run(30);
        // Clicks are ignored while a response is pending.
        SpinUntil(static () => !NetWorkManager.Instance.IsWaiting, "the response did not arrive");
        return PopWindowManager.Instance.getWndByname(name)!.Node;
    }

    void Buy(Node button, string question)
    {
        new Hand(World).Click(button);
        var dialog = Wnd(WndNameDefine.COMMON_DIALOG);
        Assert.Contains(dialog.GetAll<UILabel>(), label => label.Text == question);
        new Hand(World).Click(dialog.Child("actionnode/shownode/Bottom/BtnOK"));
    }

    [Fact]
    public void Player_can_claim_a_task_and_a_reward_and_buy_the_pass()
    {
        var hand = new Hand(World);
        ActivityManager.Instance.OpenActivity(activity_proto.Instance.FindById(5)!);
        var road = Wnd(WndNameDefine.LINKAGE_INFO_WND);
        hand.Click(road.Child("LeftNode/2"));
        World.Run(60);
        var score = LinkageManager.Instance.GetScore() + 240 * LinkageManager.Instance.getNowLevel();
        var paid = Next<linkage_recv_day_quest_rewards_s2c>(() => hand.Click(TaskButton(road, TASK_STATE.UNRECEIVED, "BtnNode")));
        Assert.Equal(score + paid.rewards[0].count, LinkageManager.Instance.GetScore() + 240 * LinkageManager.Instance.getNowLevel());
        Wnd(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        PopWindowManager.Instance.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);

        World.Run(30);
        hand.Click(road.Child("LeftNode/0"));
        World.Run(60);
        Node? Prize() =>
            road.GetAll<LinkageInfoCell>().Select(static lamp => lamp.Node.Child("NomarNode/RewardNode")).FirstOrDefault(static prize => prize.ActiveInHierarchy);
        SpinUntil(() => Prize() is not null, "no lamp has a reward to claim");
        var prize = Prize()!;
        Next<linkage_recv_normal_level_success_s2c>(() => hand.Click(prize));
        Wnd(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        PopWindowManager.Instance.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        World.Run(30);
        Assert.False(prize.Active);
        hand.Click(road.Child("RightNode/NormalPanel/AdvanceBtn"));
        var offer = Wnd(WndNameDefine.LINKAGE_ADVANCE_WND);
        Next<linkage_update_advanced_tag_s2c>(() => Buy(offer.Child("BuyBtn"), "Pay 600 gold for 1 Lamp Pass?"));
        World.Run(30);
        Assert.True(offer.Child("HistoryNode").Active);
        PopWindowManager.Instance.hide(WndNameDefine.LINKAGE_ADVANCE_WND, false);

        // The window that sells the pass also shows its content. Players who already own the pass can still open it.
        World.Run(30);
        hand.Click(road.Child("RightNode/NormalPanel/AdvanceBtn"));
        Assert.True(Wnd(WndNameDefine.LINKAGE_ADVANCE_WND).Child("HistoryNode").Active);
        PopWindowManager.Instance.hide(WndNameDefine.LINKAGE_ADVANCE_WND, false);

        World.Run(30);
        hand.Click(road.Child("RightNode/NormalPanel/StoreBtn"));
        var stamps = Wnd(WndNameDefine.LINKAGE_INTEGRAL_WND);
        Next<linkage_purchase_score_success_s2c>(() => Buy(stamps.GetAll<LinkIntegralCell>().First(static cell => cell.Node.Active).Node.Child("bg/BtnNode"), "Pay 60 gold for 240 Stamps?"));
        Assert.Equal([], Errors);
    }

    /// <summary>Returns the button of a task in the given state. The list of tasks only appears once its panel has loaded.</summary>
    Node TaskButton(Node window, TASK_STATE state, string button)
    {
        LinkageTaskCell? Find() =>
            window.GetAll<LinkageTaskCell>().FirstOrDefault(cell => cell.Node.ActiveInHierarchy && cell.GetData() is linkage_q task && task.status == (int)state);
        SpinUntil(() => Find() is not null, $"no visible task is in the state {state}; all tasks (visible/state): {string.Join(' ', window.GetAll<LinkageTaskCell>().Select(static cell => $"{cell.Node.ActiveInHierarchy}/{(cell.GetData() as linkage_q)?.status}"))}");
        World.Run(30);
        return Find()!.Node.Child($"bg/NormalNode/{button}");
    }

    [Fact]
    public void Task_can_be_exchanged_for_gold_and_chapters_give_stamps()
    {
        var hand = new Hand(World);
        PopWindowManager.Instance.open(WndNameDefine.LINKAGE_INFO_WND);
        var road = Wnd(WndNameDefine.LINKAGE_INFO_WND);
        hand.Click(road.Child("LeftNode/2"));
        World.Run(60);
        hand.Click(TaskButton(road, TASK_STATE.UNFINISH, "ChangeBtn"));
        var changed = Next<linkage_update_day_quest_s2c>(() => hand.Click(Wnd(WndNameDefine.COMMON_DIALOG).Child("actionnode/shownode/Bottom/BtnOK")));
        Assert.Equal((0, (int)TASK_STATE.UNFINISH), (changed.quest.value, changed.quest.status));
        World.Run(30);

        // The window shows the first chapter, and must switch to the third one, which has a finished task.
        PopWindowManager.Instance.open(WndNameDefine.LINKAGE_STAGE_WND, [1]);
        Wnd(WndNameDefine.LINKAGE_STAGE_WND);
        PopWindowManager.Instance.open(WndNameDefine.LINKAGE_STAGE_WND, [3]);
        var chapter = Wnd(WndNameDefine.LINKAGE_STAGE_WND);
        var paid = Next<linkage_recv_step_quest_rewards_s2c>(() => hand.Click(TaskButton(chapter, TASK_STATE.UNRECEIVED, "BtnNode")));
        Assert.Equal(ResourceTypeDefine.LINKAGE_SCORE, paid.rewards[0].protoid);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Lesson_with_Wick_leads_to_the_pass()
    {
        const int wick = 6601;
        var guide = GuideManager.Instance;
        guide.recv_role_guide_init_s2c(new(Servers.Host.Server.Run(game => game.Role(RoleId).State<Lessons.StepsDone>().CompletedLessons.Where(static lesson => lesson != wick / 100).ToArray())));
        guide.TriggerEvent(GuideDefine.GuideTriggerType.NewFuncOpen, FunctionOpenDefine.FUNC_LINKAGE);
        SpinUntil(() => guide.CurrentStep == wick, "the lesson about the Lamp Pass did not start");
        SpinUntil(() =>
        {
            if (World.Clock.Frame % 20 == 0 && TutorialBot.Next() is var (from, _)) new Hand(World).Drag(from, from);
            return PopWindowManager.Instance.IsFullyOpen(WndNameDefine.LINKAGE_INFO_WND);
        }, "the lesson did not lead to the Lamp Pass");
        SpinUntil(() => !guide.getIsGuiding(), "the lesson did not end");
        Assert.Equal([], Errors);
    }
}
