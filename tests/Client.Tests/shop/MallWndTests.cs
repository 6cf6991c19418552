/*
 * Tests the mall window through its node tree: which tabs are visible, which panel and goods they
 * show, and how a price is coloured. The constructor loads two offers, one for gold and one for
 * friend points, before the server message that puts them on sale. The tests then open the window,
 * switch tabs and compare short texts from VisibleContent and GetVisibleTabs. Server messages are
 * simulated by direct calls to the manager's recv methods.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Client.OPENMALLTYPE;

namespace Client.Tests.Shop;

public sealed class MallWndTests : WindowFixture
{
    const int GoldOffer = 1, FriendPointOffer = 2;

    public MallWndTests()
    {
        LoadTable(funcopen_proto.Instance, "{}");
        LoadTable(mall_proto.Instance, Samples.TableText([Row(GoldOffer, ResourceTypeDefine.GOLD), Row(FriendPointOffer, ResourceTypeDefine.FRIEND_POINT)]));
        Shop.recv_mall_init_s2c(new([new(GoldOffer, 0, 90), new(FriendPointOffer, 0, 90)]));
    }

    static mall_protoItem Row(int id, int currency) => new() { id = $"{id}", name = "", protoId = 4011, itemNum = 1, priceType = currency, price = 5 };

    static MallManager Shop => MallManager.Instance;

    Node Window => Windows.getWndByname(WndNameDefine.MALL_WND)!.Node;

    [Opens(WndNameDefine.MALL_WND)]
    static object?[] MallArguments() => [MALL, 0];

    void Open(params object?[] arguments)
    {
        Assert.True(Windows.open(WndNameDefine.MALL_WND, arguments));
        Settle();
        Settle();
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Tab nodes are named by the number of their enum value, so the sign is cast to int to build
    /// the path.
    /// </summary>
    void ClickTab(OPENMALLTYPE sign)
    {
        Hand.Click(Window.Child($"LeftTopNode/Tag/{(int)sign}"));
        Settle();
    }

    /// <summary>
    /// Joins the names of the active panels with the data ids of the cells: "MallPanel 2" means
    /// that MallPanel alone is active and offer 2 is its only cell.
    /// </summary>
    string VisibleContent() => string.Join(' ', Window.Child("ContentNode").Children.Where(static panel => panel.Active).Select(static panel => panel.Name)
        .Concat(Window.GetAll<MallCell>().Select(static cell => $"{cell.GetDataId()}")));

    string GetVisibleTabs() => string.Concat(Window.Child("LeftTopNode/Tag").Children.Where(static sign => sign.Active).Select(static sign => sign.Name));

    [Fact]
    public void Shop_opens_at_the_requested_tab_and_returns_to_it()
    {
        Shop.recv_exclusive_mc_init_s2c(new(1, 3));
        Open(MALL, (int)MallType.Mall);
        Assert.Equal("MallPanel 1", VisibleContent());
        Open(MALL, (int)MallType.Friend);
        Assert.Equal("MallPanel 2", VisibleContent());
        ClickTab(SPECIALCARD);
        Assert.Equal("SpecilCardPanel", VisibleContent());
        ClickTab(MALL);
        Assert.Equal("MallPanel 2", VisibleContent());
        // Picks the inner tab with the gold offer. The trip to the card tab and back must then end
        // at offer 1, the last choice, and not at the friend tab that was requested on opening.
        Hand.Click(Window.Child("ContentNode/MallPanel/Tab/Node/0"));
        Settle();
        ClickTab(SPECIALCARD);
        ClickTab(MALL);
        Assert.Equal("MallPanel 1", VisibleContent());
    }

    [Fact]
    public void A_price_is_red_until_the_player_can_pay()
    {
        // The gold is one short of the price of 5. The later update to 5 must recolour this same
        // label within one step, without reopening the window.
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_GOLD, 4);
        Open(MALL, (int)MallType.Mall);
        var price = Window.GetAll<MallCell>().Single().Node.Child("bg/BuyNode/BuyBtn/Normalprice/Label").Get<UILabel>()!;
        Assert.Equal(("5", ColorDefine.UnFinishConditionColor), (price.Text, price.Color));
        MainCharManager.Instance.UpdateBaseData([new kvobject { key = AttrKeyDefine.ATTR_SELF_GOLD, value = 5 }]);
        World.Step();
        Assert.NotEqual(ColorDefine.UnFinishConditionColor, price.Color);
    }

    /// <summary>The panel's templates load while the player clicks other tabs.</summary>
    [Fact]
    public void Panel_that_loads_late_does_not_cover_the_current_one()
    {
        Shop.recv_exclusive_mc_init_s2c(new(1, 3));
        Assert.True(Windows.open(WndNameDefine.MALL_WND, [SPECIALCARD]));
        while (Windows.getWndByname(WndNameDefine.MALL_WND) is null) World.Step();
        var window = (MallWnd)Windows.getWndByname(WndNameDefine.MALL_WND)!;
        // No frame passes between these calls, so MALL is requested twice before its panel can
        // settle. The child count of 2 below proves that it is not created twice.
        foreach (var sign in new[] { MALL, SPECIALCARD, MALL }) window.setChooseTab((int)sign);
        Settle();
        Assert.Equal(("MallPanel 1", 2, 0), (VisibleContent(), Window.Child("ContentNode").Children.Count, Errors.Count));
    }

    [Fact]
    public void Expired_card_removes_its_badge()
    {
        // No card has been reported yet, so the request for its tab falls back to the mall.
        Open(SPECIALCARD);
        Assert.Equal("MallPanel 1", VisibleContent());
        Assert.DoesNotContain("4", GetVisibleTabs(), StringComparison.Ordinal);
        Shop.recv_exclusive_mc_update_s2c(new(1, 1));
        Assert.True(Window.Child("LeftTopNode/Tag/4/completeSp").ActiveInHierarchy);
        ClickTab(SPECIALCARD);
        Assert.Equal("SpecilCardPanel", VisibleContent());
        Shop.recv_exclusive_mc_update_s2c(new(0, 0));
        Settle();
        Assert.Equal("MallPanel 1", VisibleContent());
        Assert.DoesNotContain("4", GetVisibleTabs(), StringComparison.Ordinal);
    }
}
