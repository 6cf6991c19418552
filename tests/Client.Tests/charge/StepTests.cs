using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Shop;

/// <summary>
/// Steps are the currency for actions in the guild's territory. Players can buy steps with gold. The first purchases of a day cost less.
/// </summary>
public sealed class StepTests : WindowFixture
{
    const int Steps = ResourceTypeDefine.MOVE_POINT;

    [Fact]
    public void Step_purchases_are_counted_per_day_and_the_price_list_follows()
    {
        BuyResonManager.Instance.recv_move_point_init_s2c(new(3));
        BuyResonManager.Instance.OpenGetMoreWindow(Steps);
        Settle();
        Settle();
        var window = Windows.getWndByname(WndNameDefine.BUY_ACTIVE_WND_NAME)!.Node;
        Assert.Equal(("Bought today: 3", "60", true), Shown());
        BuyResonManager.Instance.recv_move_point_update_bought_times_s2c(new(4));
        Assert.Equal(("Bought today: 4", false), (Shown().Item1, Shown().Item3));
        Windows.hideAll();
        BuyResonManager.Instance.OpenGetMoreWindow(Steps);
        Assert.True(Windows.isOpen(WndNameDefine.BUY_RESON_WND_NAME));
        Assert.Equal([], Errors);

        (string, string, bool) Shown() =>
            (window.Child("TimeLabel").Get<UILabel>()!.Text, window.Child("BuyBtn/costnode/costLb").Get<UILabel>()!.Text, window.Child("BuyBtn/costnode").Active);
    }

    [Fact]
    public void Double_click_asks_once_and_a_new_price_asks_again()
    {
        using var outbox = new Outbox();
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_GOLD, 1000);
        BuyResonManager.Instance.recv_move_point_init_s2c(new(2));
        BuyResonManager.Instance.OpenGetMoreWindow(Steps);
        Settle();
        Settle();
        var buy = Windows.getWndByname(WndNameDefine.BUY_ACTIVE_WND_NAME)!.Node.Child("BuyBtn");
        Hand.Click(buy);
        Hand.Click(buy);
        Assert.Equal("Pay 50 gold for 5 Steps?", Asked());
        BuyResonManager.Instance.recv_move_point_update_bought_times_s2c(new(0));
        Agree();
        Assert.Equal(("", "Pay 40 gold for 5 Steps?"), (outbox.Read(), Asked()));
        Agree();
        Assert.Equal(("move_point_buy", false), (outbox.Read(), Windows.isOpen(WndNameDefine.COMMON_DIALOG)));

        string Asked()
        {
            Settle();
            return Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.GetAll<UILabel>().Single(static label => label.Text.StartsWith("Pay", StringComparison.Ordinal)).Text;
        }

        void Agree()
        {
            Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
            Settle();
            Settle();
        }
    }
}
