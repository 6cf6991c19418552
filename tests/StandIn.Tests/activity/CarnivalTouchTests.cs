using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class CarnivalTouchTests : HeroWindowFixture
{
    static readonly Vector2 outsidePoint = new(-600, 300);

    static Node? Window(string name) => PopWindowManager.Instance.getWndByname(name)?.Node;

    [Fact]
    public void Player_can_claim_both_rewards_of_the_first_carnival_day()
    {
        Change(static role =>
        {
            role.Report(PlayerAction.CollectedResources, 3);
            role.Report(PlayerAction.TrainedHero, 3);
        });
        Tap(static () => UICenterManager.Instance.GetMainUIActivityGuildArea((int)ActiveTopType.Active)?.Node, "fair button");
        Tap(static () => Window(WndNameDefine.ACTIVITY_ENTRY_WND)?.FindDescendant("activity_21")?.Find("choosewd"), "poster");
        Tap(WndNameDefine.CARNIVAL_INFO_WND, "InfoNode/TaskBtn");
        for (var i = 0; i < 3; i++)
        {
            Tap(static () => Window(WndNameDefine.CARNIVAL_TASK_WND)?.GetAll<CarnivalTaskCell>()
                .FirstOrDefault(static cell => ((TaskVo)cell.GetData()!).p_state == TASK_STATE.UNRECEIVED)?.Node.Find("bg/BtnNode"), "task to claim");
            CloseRewardWindow();
        }
        PopWindowManager.Instance.hide(WndNameDefine.CARNIVAL_TASK_WND, false);
        Tap(WndNameDefine.CARNIVAL_INFO_WND, "InfoNode/NormalReward/RewarBtn");
        CloseRewardWindow();
        Tap(WndNameDefine.CARNIVAL_INFO_WND, "InfoNode/AdvanceReward/RewarBtn");
        Tap(WndNameDefine.CARNIVAL_BUY_WND, "BuyBtn");
        ConfirmDialog();
        SpinUntil(CarnivalManager.Instance.getAdvanceIsBuy, "the ticket was not bought");
        new Hand(World).Click(outsidePoint);
        SpinUntil(static () => !PopWindowManager.Instance.isOpen(WndNameDefine.CARNIVAL_BUY_WND), "the purchase window did not close");
        Tap(WndNameDefine.CARNIVAL_INFO_WND, "InfoNode/AdvanceReward/RewarBtn");
        CloseRewardWindow();
        Assert.False(CarnivalManager.Instance.GetShowTip());
        Assert.Equal([], Errors);
    }
}
