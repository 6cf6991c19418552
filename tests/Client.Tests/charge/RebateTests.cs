using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Shop;

/// <summary>Tests events that give rewards for purchases or for spent gold.</summary>
public sealed class RebateTests : WindowFixture
{
    const int Card = 1001, Weekly = 7001, Other = 7002;

    static readonly rw[] fewRewards = [new(4011, 3, 0), new(9, 300, 0)], manyRewards = [.. Enumerable.Repeat(new rw(4011, 1, 0), 5)];

    public RebateTests()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new(1000, 0, 2027, 1));
    }

    static ChargeFeedbackManager Rebates => ChargeFeedbackManager.Instance;
    static AccCostManager Costs => AccCostManager.Instance;

    Node Open(string window)
    {
        Assert.True(Windows.open(window));
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(window)!.Node;
    }

    /// <summary>
    /// Returns the rows from top to bottom, each as its goal and the last character of its button's sprite name: 1 if the reward was claimed, 2 if
    /// the goal has not been reached, and 3 if the reward can be claimed.
    /// </summary>
    static string Rows(Node window) => string.Join(' ', window.GetAll<RebateCell>().Where(static cell => cell.Node.ActiveInHierarchy).OrderByDescending(static cell => cell.Node.LocalPosition.Y)
        .Select(static cell => $"{cell.GetDataId()}:{cell.Node.Child("bg/BtnNode").Get<UISprite>()!.SpriteName[^1]}"));

    static void Begin(int score, int[] claimed, params int[] goals) =>
        Rebates.recv_acc_charge_init_s2c(new(900, 2000, [.. goals.Select(static goal => new acc_charge_reward(goal, goal == 600 ? manyRewards : fewRewards))], score, claimed));

    [Theory]
    [InlineData(350, new[] { 100 }, "300:3 600:2 100:1")]
    [InlineData(700, new[] { 100, 300 }, "600:3 300:1 100:1")]
    [InlineData(99, new int[0], "100:2 300:2 600:2")]
    // The score is exactly as high as the second goal requires.
    [InlineData(300, new int[0], "100:3 300:3 600:2")]
    public void Claimable_rebates_are_listed_first(int score, int[] claimed, string rows)
    {
        Begin(score, claimed, 100, 300, 600);
        Assert.Equal(rows, Rows(Open(WndNameDefine.CHARGEFEEDBACK_WND)));
        Assert.Equal(rows.Contains(":3"), Rebates.HaveChargeBackReward());
    }

    [Fact]
    public void Claimed_rebate_slides_out_and_returns_at_the_bottom()
    {
        Begin(350, [], 100, 300, 600);
        var window = Open(WndNameDefine.CHARGEFEEDBACK_WND);
        Rebates.recv_acc_charge_add_recved_s2c(new(100));
        // The animation of a claimed row takes half a second, and the order of the rows changes only at its end.
        World.Run(10);
        Assert.True(window.GetAll<RebateCell>().Max(static cell => cell.Node.LocalPosition.X) > 900);
        World.Run(20);
        Assert.Equal("300:3 600:2 100:1", Rows(window));
        Assert.Equal(3, window.GetAll<RebateCell>().Single(static cell => cell.GetDataId() is 600).Node.Child("bg/ItemNode").Children.Count(static slot => slot.Active));
        Rebates.recv_acc_charge_update_acc_score_s2c(new(600));
        World.Run(2);
        Assert.Equal("300:3 600:3 100:1", Rows(window));
        Rebates.recv_acc_charge_add_recved_s2c(new(300));
        World.Run(8);
        Rebates.recv_acc_charge_add_recved_s2c(new(600));
        World.Run(30);
        Assert.Equal("600:1 300:1 100:1", Rows(window));
        Assert.Single(window.GetAll<RebateCell>().Where(static cell => cell.Node.ActiveInHierarchy).Select(static cell => cell.Node.LocalPosition.X).Distinct());

        Rebates.recv_acc_charge_act_end_s2c(new(0, 0, [], 0, []));
        Settle();
        Assert.Equal((false, false, false), (Windows.isOpen(WndNameDefine.CHARGEFEEDBACK_WND), Rebates.FeedbackIsOpen(), Rebates.HaveChargeBackReward()));
        Assert.Equal([LanguageManager.Instance.getLanStr("ACCCOST_END_TIP_STR")], FlyWordManager.Instance.p_tipsFly.Latest);
    }

    [Fact]
    public void Single_purchases_have_their_own_rebates_and_claimed_ones_move_to_the_end()
    {
        Rebates.recv_single_charge_init_s2c(new(900, 2000, [new(Card, fewRewards), new(Weekly, fewRewards), new(Other, [])], [], []));
        var window = Open(WndNameDefine.CHARGEONCEBACK_WND);
        Assert.Equal($"{Card}:2 {Weekly}:2 {Other}:2", Rows(window));
        Rebates.recv_single_charge_add_charged_s2c(new(Weekly));
        World.Run(2);
        Assert.Equal($"{Weekly}:3 {Card}:2 {Other}:2", Rows(window));
        Rebates.recv_single_charge_add_recved_s2c(new(Weekly));
        World.Run(30);
        Assert.Equal($"{Card}:2 {Other}:2 {Weekly}:1", Rows(window));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Claim_all_button_is_shown_only_while_something_is_unclaimed()
    {
        Rebates.recv_single_charge_init_s2c(new(900, 2000, [new(Card, fewRewards), new(Weekly, fewRewards)], [Card, Weekly], []));
        var all = Open(WndNameDefine.CHARGEONCEBACK_WND).Child("RightNode/claimAllBtn");
        Assert.True(all.Active);
        Rebates.recv_single_charge_add_recved_s2c(new(Weekly));
        Assert.False(all.Active);
    }

    [Fact]
    public void Rebate_event_is_open_between_its_start_and_end_in_server_time()
    {
        foreach (var (now, isOpen, isCounting) in new[] { (900, false, true), (901, true, true), (1999, true, true), (2000, false, true), (2001, false, false) })
        {
            ServerDataTimeManager.Instance.recv_server_day_init_s2c(new(now, 0, 2027, 1));
            Begin(0, [], 100);
            Costs.recv_acc_cost_init_s2c(new(900, 2000, [], 0, []));
            Assert.Equal((now, isOpen, isCounting), (now, Rebates.FeedbackIsOpen(), Costs.GetIsInActivity()));
        }
        Costs.recv_acc_cost_init_s2c(new(0, 0, [new(1, fewRewards)], 5, []));
        Assert.False(Costs.GetShowTip());
    }

    [Fact]
    public void Spent_gold_unlocks_rewards_row_by_row()
    {
        Costs.recv_acc_cost_init_s2c(new(900, 2000, [new(200, fewRewards), new(500, manyRewards), new(1000, fewRewards)], 300, [200]));
        var window = Open(WndNameDefine.ACC_COST_WND);
        Assert.Equal("done far far", States());
        Assert.False(Costs.GetShowTip());
        Costs.recv_acc_cost_update_acc_cost_s2c(new(500));
        Assert.Equal(("done ready far", true), (States(), Costs.GetShowTip()));
        Costs.recv_acc_cost_add_recved_s2c(new(500));
        Assert.Equal(("done done far", false), (States(), Costs.GetShowTip()));

        Costs.recv_acc_cost_act_end_s2c(new(0, 0, [], 0, []));
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnMid"));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.ACC_COST_WND));

        string States() => string.Join(' ', window.GetAll<AccCostCell>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => (int)cell.GetDataId()!)
            .Select(static cell => cell.Node.Child("bg/BtnNode").Active ? "ready" : cell.Node.Child("bg/CompleteSp").Active ? "done" : "far"));
    }
}
