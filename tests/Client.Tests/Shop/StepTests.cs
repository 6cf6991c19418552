/*
 * Feeds BuyResonManager the server's counts of steps bought today and reads the window that
 * GetMore opens. Up to three bought, a price is shown; from the fourth on GetMore leads to another
 * window.
 */
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Shop;

/// <summary>Steps for gold: the first of a day for less, then as many as the player wants.</summary>
public sealed class StepTests : WindowFixture
{
    const int Steps = ResourceTypeDefine.MOVE_POINT;

    [Fact]
    public void The_cheap_ones_are_counted_and_the_list_follows_them()
    {
        BuyResonManager.Instance.recv_move_point_init_s2c(new(3));
        BuyResonManager.Instance.GetMore(Steps);
        Settle();
        Settle();
        var window = Windows.getWndByname(WndNameDefine.BUY_ACTIVE_WND_NAME)!.Node;
        Assert.Equal(("Bought today: 3", "60", true), Shown());
        BuyResonManager.Instance.recv_move_point_update_bought_times_s2c(new(4));
        // No frame runs in between, so the open window has to follow the message at once.
        Assert.Equal(("Bought today: 4", "", false), Shown());
        Windows.hideAll();
        // The same call now opens BUY_RESON_WND_NAME, since the count has reached four.
        BuyResonManager.Instance.GetMore(Steps);
        Assert.True(Windows.isOpen(WndNameDefine.BUY_RESON_WND_NAME));
        Assert.Equal([], Errors);

        (string, string, bool) Shown() => (window.Child("TimeLabel").Get<UILabel>()!.Text, window.Child("BuyBtn/costnode/costLb").Get<UILabel>()!.Text, window.Child("BuyBtn/costnode").Active);
    }
}
