/*
 * Checks that impatient double clicks on achievements and a glory chest pay only once. TapTwice
 * waits for a window's rows and clicks the first one twice, and CloseWindow waits for the reward
 * window and hides it, so that the next step does not mistake it for a new one.
 */
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class AchievementTouchTests : ClientFixture
{
    const string List = WndNameDefine.ACHIEVE_WND, ChestWindow = WndNameDefine.ACHIEVEREWARD_WND, RewardWindow = WndNameDefine.BOX_REWARD_SUCCESS_WND;

    static PopWindowManager Windows => PopWindowManager.Instance;
    /// <summary>
    /// The client's own figure, read anew on each use.
    /// </summary>
    static int Glory => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT);

    public AchievementTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    [Fact]
    public void Double_click_is_paid_once()
    {
        var glory = Glory;
        Windows.open(List, [401801]);
        TapTwice<AchievementCell>(List);
        CloseWindow(RewardWindow);
        // Claims the next achievement of the series as well, since the player has also reached level 20.
        TapTwice<AchievementCell>(List);
        CloseWindow(RewardWindow);
        // Two achievements add 20 glory together. If either were paid twice, it would be more.
        Assert.Equal(glory + 20, Glory);
        new Hand(World).Click(Windows.getWndByname(List)!.Node.Child("CentreNode/AchieveBag/AchieveBtn"));
        TapTwice<AchieveRewardCell>(ChestWindow);
        CloseWindow(RewardWindow);
        Assert.True(TaskManager.Instance.AchieveRewardState(1));
        // The second click must not even send a claim that the server has to refuse.
        Assert.DoesNotContain(Servers.Lines.ToArray(), static line => line.Contains("refused"));
        Assert.Equal([], Errors);
    }

    void TapTwice<T>(string window) where T : QorBaseCell
    {
        SpinUntil(() => Windows.getWndByname(window)?.Node.GetAll<T>().FirstOrDefault() is { Node.ActiveInHierarchy: true }, $"{window} does not show its rows");
        World.Run(30);
        // The search also finds inactive cells, and its order need not be that of the list, so the
        // active cell with the lowest index is taken.
        TapTwice(Windows.getWndByname(window)!.Node.GetAll<T>().Where(static cell => cell.Node.ActiveInHierarchy).MinBy(static cell => cell.index)!.Node.Child("bg/BtnNode"));
    }

    void CloseWindow(string window)
    {
        SpinUntil(() => Windows.IsFullyOpen(window), $"{window} did not open");
        World.Run(60);
        Windows.hide(window, false);
        World.Run(10);
    }
}
