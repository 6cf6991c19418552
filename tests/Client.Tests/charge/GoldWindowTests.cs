using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Platform;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Shop;

public sealed class GoldWindowTests : EditionFixture
{
    readonly Outbox outbox = new();

    public GoldWindowTests() => Begin("Marl");

    void Begin(string edition)
    {
        CreateEdition(edition);
        LoadTable(recharge_proto.Instance, Samples.TableText([Pack(1, 3, 60), Pack(2, 1, 300, 50), Pack(3, 2, 300, 30), Pack(4, 0, 100, kind: ChargeDefine.ChargeType.MONTH)]));
        ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HADGETFIRSTCHARGE));
        SetAmount(ATTR_SELF_GOLD, 1000);
        SetAmount(ATTR_SELF_PAY_GOLD, 300);
        outbox.Read();
    }

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    static recharge_protoItem Pack(int id, int order, int gold, int extra = 0, ChargeDefine.ChargeType kind = ChargeDefine.ChargeType.NORMAL) => new()
    {
        id = $"{(int)PlatformManager.Instance.CurPlatform.ChannelType}_{id}", chargeid = id, order = order, getgoldnum = gold, givegoldnum = extra, type = (int)kind,
        icon = "thing_coin", price_ext = [1, 1],
    };

    static void SetAmount(int key, long amount) => MainCharManager.Instance.getMainCharData().init(key, amount);

    [Opens(WndNameDefine.COMMON_CHARGE_WND)]
    static object?[] AllGold() => [false];

    [Opens(WndNameDefine.CHARGE_SUC_WND)]
    static object?[] BoughtPack() => [2];

    Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(window)!.Node;
    }

    void ReceivePacks()
    {
        ChargeManager.Instance.recv_charge_recharge_wnd_s2c(new([1, 2, 3, 4]));
        Settle();
    }

    static string Packs(Node window) => string.Join(' ', window.GetAll<ChargeCell>().Select(static cell => cell.GetDataId()));
    static string Read(Node window, string label) => window.Child(label).Get<UILabel>()!.Text;

    [Fact]
    public void Gold_packs_are_ordered_and_requested_at_each_visit()
    {
        // Opens the shop, as the plus button next to the player's gold does.
        BuyResonManager.Instance.OpenGetMoreWindow(ResourceTypeDefine.GOLD);
        Settle();
        Settle();
        var shop = Windows.getWndByname(WndNameDefine.MALL_WND)!.Node;
        Assert.Equal("charge_recharge_wnd", outbox.Read());
        ReceivePacks();
        Assert.Equal("2 3 1", Packs(shop));
        // The update arrives while a different page is open, so it must be ignored. When the page with gold packs is opened again, it requests the
        // packs itself.
        Open(WndNameDefine.MALL_WND, OPENMALLTYPE.MALL, 0);
        ChargeManager.Instance.recv_charge_recharge_wnd_update_s2c(new([1]));
        Open(WndNameDefine.MALL_WND, OPENMALLTYPE.CHARGE);
        Assert.Equal(("2 3 1", "charge_recharge_wnd"), (Packs(shop), outbox.Read()));
    }

    [Theory]
    [InlineData(false, "1000")]
    [InlineData(true, "300")]
    public void Gold_window_shows_the_missing_amount(bool onlyBought, string expected)
    {
        var window = Open(WndNameDefine.COMMON_CHARGE_WND, onlyBought);
        ReceivePacks();
        Assert.Equal((expected, "2 3 1"), (Read(window, "node/curresnode/resLb"), Packs(window)));
        Hand.Click(window.Child("node/curresnode"));
        Settle();
        var tip = UIManager.Instance.tipsLayer!.GetAll<GoldTips>().Single().Node;
        Assert.Equal("1000 300 700", string.Join(' ', Enumerable.Range(0, 3).Select(i => Read(tip, $"bg/{i}/goldnumLb"))));
    }

    [Theory]
    [InlineData(100, 3)]
    [InlineData(59, 1)]
    [InlineData(400, 1)]
    public void Smallest_sufficient_gold_pack_is_offered_with_the_prompt(int missing, int pack)
    {
        var prompt = Open(WndNameDefine.PAYCHARGE_WND, 5L, 7L);
        ReceivePacks();
        // The missing amount has changed, so the window requests the packs again.
        Open(WndNameDefine.PAYCHARGE_WND, 5L, (long)missing);
        ReceivePacks();
        Assert.Equal(($"{missing}", $"{pack}"), (Read(prompt, "1/goldnumLb"), Packs(prompt)));
    }

    /// <summary>
    /// Each case has an edition, the buttons that it must show for legally required notices, and whether a tap on the gold counter opens an
    /// explanation.
    /// </summary>
    [Theory]
    [InlineData("Marl", "Btn1 Btn2", true)]
    [InlineData("Brindle", "Btn1", false)]
    [InlineData("Orrin", "", false)]
    public void Each_edition_shows_its_required_notices(string edition, string notices, bool explains)
    {
        Begin(edition);
        var list = Open(WndNameDefine.COMMON_CHARGE_WND, false);
        Assert.Equal((notices, explains), (Notices(list), list.Child("node/curresnode/tips").Active));
        Windows.hideAll();
        Settle();
        var shop = Open(WndNameDefine.MALL_WND, OPENMALLTYPE.CHARGE);
        Assert.Equal(notices, Notices(shop));
        Hand.Click(shop.GetAll<TopTitleCell>().Single().Node);
        Settle();
        Assert.Equal(explains, TipsManager.Instance.GetIsHadTip());

        static string Notices(Node window) =>
            string.Join(' ', window.Child("TopNode").Children.Where(static button => button.ActiveInHierarchy).Select(static button => button.Name));
    }

    [Theory]
    [InlineData(2, 350, "300 50 350")]
    // The second purchase of the same pack brings no bonus.
    [InlineData(2, 300, "300 0 300")]
    // The player paid for a different product, but the payment arrived too late for it. The player gets gold instead.
    [InlineData(9, 600, "600 0 600")]
    public void Purchased_gold_is_added_up(int product, int gold, string shown)
    {
        ChargeManager.Instance.recv_charge_success_s2c(new(product, gold));
        Settle();
        Settle();
        var window = Windows.getWndByname(WndNameDefine.CHARGE_SUC_WND)!.Node;
        Assert.Equal(shown, string.Join(' ', Enumerable.Range(0, 3).Select(i => Read(window, $"Content/{i}/numLb"))));
    }

    [Fact]
    public void Free_and_purchased_gold_are_shown_separately()
    {
        var bar = Open(WndNameDefine.MALL_WND, OPENMALLTYPE.GIFT).GetAll<PayTopTitle>().Single().Node;
        SetAmount(ATTR_SELF_GOLD, 1500);
        MainCharManager.Instance.UpdateBaseData([new kvobject { key = ATTR_SELF_PAY_GOLD, value = 400L }]);
        Settle();
        Assert.Equal(("1100", "400"), (Read(bar, "normalgoldnode/numLb"), Read(bar, "chargegoldnode/numLb")));
        Hand.Click(bar.Child("chargegoldnode"));
        Settle();
        Assert.Equal("charge_recharge_wnd", outbox.Read());
    }
}
