using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Feedback;

public sealed class NoticeTests : WindowFixture
{
    const int NotEnough = 10032;

    static FlyWordManager Fly => FlyWordManager.Instance;

    static string[] Shown => [.. UIManager.Instance.msgLayer!.GetAll<FlyWordLabel>().Select(static toast => toast.m_content)];

    public NoticeTests() => World.Step();

    [Theory]
    [InlineData(WndNameDefine.BOX_REWARD_SUCCESS_WND)]
    [InlineData(WndNameDefine.ZOMBIE_TIDE_COMING_WND)]
    public void Prizes_and_people_are_seen_before_notices(string window)
    {
        Fly.showSystemTips("Swept");
        Assert.Equal(["Swept"], Shown);
        Assert.True(Windows.open(window, [new BoxSuccessWndData(1, [new rw(2, 10, 0)])]));
        Settle();
        Fly.showSystemTips("Sold");
        Assert.Empty(Shown);
        Windows.hide(window, false);
        World.Step();
        Assert.Equal(["Swept", "Sold"], Shown);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Whoever_is_refused_hears_it_over_prizes_too()
    {
        Windows.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData(1, [new rw(2, 10, 0)])]);
        Settle();
        Fly.showSystemError(NotEnough, false);
        World.Run(5);
        Assert.Single(Shown);
    }

    [Fact]
    public void What_has_been_read_does_not_come_again()
    {
        Fly.showSystemTips("Swept");
        RunSeconds(1.5f);
        Windows.open(WndNameDefine.ZOMBIE_TIDE_COMING_WND);
        Settle();
        Windows.hide(WndNameDefine.ZOMBIE_TIDE_COMING_WND, false);
        World.Run(5);
        Assert.Empty(Shown);
    }
}
