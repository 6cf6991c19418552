/*
 * Plays through the shop windows with simulated clicks against a running server, and checks what
 * is paid, delivered and shown. The constructor waits until the city scene is up, because the
 * tests open windows straight away. Each test opens a shop window, then Buy clicks through the
 * goods, the purchase window and the reward window, while Left reads the limit label of one of the
 * goods. The client's state changes only as the world runs, so steps that depend on the server
 * wait with SpinUntil. Each test ends by checking that no errors were collected.
 */
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class ShopTouchTests : HeroWindowFixture
{
    const string Shop = WndNameDefine.MALL_WND, Bar = WndNameDefine.COMMON_SHOP_WND, SnackBarWindow = WndNameDefine.SNACKBAR_WND, RewardWindow = WndNameDefine.BOX_REWARD_SUCCESS_WND;
    const int Coins = ResourceTypeDefine.DROP_TYPE_COIN, Pumpkin = 6002, Bandage = 1, Ticket = 11, Seeds = 15, Neighbour = 9001;

    public ShopTouchTests() => SpinUntil(static () => BuildingCityManager.Instance.P_IsInBuildingScene, "the city did not load");

    static Node Window(string name) => PopWindowManager.Instance.getWndByname(name)!.Node;

    /// <summary>
    /// The search is repeated until the window is fully open and the finder returns a node; null
    /// means that there is nothing to click yet.
    /// </summary>
    void Tap(string window, Func<Node, Node?> find) => Tap(() => Windows.IsFullyOpen(window) ? find(Window(window)) : null, $"element to click in {window}");

    /// <summary>
    /// Gives null if no cell carries the ID, so callers can wait for the goods to be listed.
    /// </summary>
    static Node? FindGood(Node window, int id) => window.GetAll<MallCell>().Find(cell => id.Equals(cell.GetDataId()))?.Node.Child("bg");

    /// <summary>
    /// Needs the shop window to be open or opening, and leaves it open, so that purchases can
    /// follow each other. The reward window has to be hidden at the end, or the next call would
    /// take it for its own result.
    /// </summary>
    void Buy(string window, int good)
    {
        Tap(window, node => FindGood(node, good));
        Tap(WndNameDefine.MALLINFO_WND, static node => node.Child("bg/BuyBtn"));
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(RewardWindow), "nothing is bought");
        World.Run(60);
        PopWindowManager.Instance.hide(RewardWindow, false);
    }

    string Left(string window, int good)
    {
        // Gives the label time to follow the last purchase. Tests call this method inside
        // SpinUntil, so each try also moves the world on.
        World.Run(5);
        return FindGood(Window(window), good)!.Child("Title/LimitNode/Label").Get<UILabel>()!.Text;
    }

    [Fact]
    public void Goods_without_a_limit_can_be_bought_again()
    {
        PopWindowManager.Instance.open(Shop, [OPENMALLTYPE.MALL, 0]);
        Buy(Shop, Seeds);
        Buy(Shop, Seeds);
        Assert.Equal([], Errors);
    }

    /// <summary>Midnight passes during the outage, so the purchase counts for the new day.</summary>
    [Fact]
    public void Purchase_during_an_outage_is_delivered_once()
    {
        PopWindowManager.Instance.open(Shop, [OPENMALLTYPE.MALL, 0]);
        Buy(Shop, Ticket);
        // Buy is not used here, because the connection must break between opening the purchase
        // window and clicking its button.
        Tap(Shop, static node => FindGood(node, Ticket));
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.MALLINFO_WND), "the purchase window did not open");
        World.Run(30);
        // Read after the first purchase, so the later comparison covers only the one made during
        // the outage.
        var before = Owned();
        Finish(Servers.WhileDown(() =>
        {
            var buy = Window(WndNameDefine.MALLINFO_WND).Child("bg/BuyBtn");
            new Hand(World).Click(buy);
            // The first click may already have removed the button. If it is still there, a second
            // click must not lead to a second purchase.
            if (!buy.IsDestroyed) new Hand(World).Click(buy);
            SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG), "the message about the lost connection did not appear");
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }));
        new Hand(World).Click(Window(WndNameDefine.TOP_DIALOG).FindDescendant("BtnCancel")!);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(RewardWindow), "the purchase was not delivered");
        World.Run(60);
        // One ticket for 150 gold, although the button may have been clicked twice.
        Assert.Equal((before.Gold - 150, before.Tickets + 1), Owned());
        // The first ticket belongs to the previous day. If both counted for the same day, the
        // label would say 2/3.
        SpinUntil(() => Left(Shop, Ticket) == "Bought today: 1/3", "the shop does not show today's purchases");
        Assert.Equal([], Errors);

        (long Gold, long Tickets) Owned() => Servers.Host.Server.Run(game => (game.Role(RoleId).Count(ResourceTypeDefine.GOLD), game.Role(RoleId).Count(3101)));
    }

    [Fact]
    public void Harvest_can_be_sold_and_spent_on_snacks_at_home_and_elsewhere()
    {
        Change(static role =>
        {
            role.UpgradeTown(1);
            // Takes all coins away, so that coins seen later can only come from the sale.
            role.Pay(Coins, role.Count(Coins));
            role.Give(Pumpkin, 20);
        });
        // Without this wait, the client's old coins could satisfy the check for 100 coins below.
        SpinUntil(static () => ItemUtil.getItemNum(Coins) == 0, "the client still has coins");
        PopWindowManager.Instance.open(SnackBarWindow);
        Tap(SnackBarWindow, static node => node.GetAll<BaseItemCell>().Find(static cell => cell.GetData() is ItemVo item && item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == Pumpkin)?.Node.Child("item"));
        Tap(WndNameDefine.SNACKINFO_WND, static node => node.Child("BuyBtn"));
        SpinUntil(static () => ItemUtil.getItemNum(Coins) >= 100, "the coins for the harvest did not arrive");
        PopWindowManager.Instance.hideAll();

        PopWindowManager.Instance.open(Bar, [MallType.FoodShop]);
        Buy(Bar, Bandage);
        SpinUntil(() => Left(Bar, Bandage).StartsWith('4'), "the shop does not show the remaining stock");
        PopWindowManager.Instance.hideAll();

        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(Neighbour);
        // The first flag is already true in the player's own town, so only the second one shows
        // that the town has changed.
        SpinUntil(static () => BuildingCityManager.Instance is { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: false } && !LoadingManager.Instance.ActiveTypes.Any(), "the neighbour's town did not load");
        PopWindowManager.Instance.open(Bar, [MallType.FoodShop]);
        // Left fails if the goods are not listed yet, so the test waits for the cell as well as
        // the window.
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(Bar) && FindGood(Window(Bar), Bandage) is not null, "the neighbour's shop did not open");
        // The test sets no stock for the neighbour, so it compares the label with its earlier text
        // instead of a fixed number.
        var before = Left(Bar, Bandage);
        Buy(Bar, Bandage);
        SpinUntil(() => Left(Bar, Bandage) != before, "the stock in the neighbour's shop did not change");
        Assert.Equal([], Errors);
    }
}
