using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Charge;

/// <summary>Tests the packs that the shop sells, and the gifts that are offered for a limited time.</summary>
public sealed class PackTests : WindowFixture
{
    const int Now = 1_800_000_000, Daily = 1702, Weekly = 1701, HouseCall = 1711, Party = 1714;

    public PackTests()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = Now });
        Standing.At(20, [0]);
    }

    [Opens(WndNameDefine.GIFTINFO_WND)]
    static object?[] Pack() => [new GiftVo(new t_r_package(Weekly, int.MaxValue, 0))];

    [Opens(WndNameDefine.ACTIVECHARGE_WND)]
    static object?[] Gift() => [new ActiveChargeVo(new trigger_gift(HouseCall, 0))];

    static ChargeManager Charges => ChargeManager.Instance;

    static void Offer(params (int Id, int Left, int Bought)[] packs) =>
        Charges.recv_time_restrict_reinit_s2c(new([.. packs.Select(static pack => new t_r_package(pack.Id, ServerDataTimeManager.Instance.getCurrentTimeStamp() + pack.Left, (byte)pack.Bought))]));

    Node OpenPackShop()
    {
        Windows.open(WndNameDefine.MALL_WND, [OPENMALLTYPE.GIFT, 0]);
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(WndNameDefine.MALL_WND)!.Node.Child("ContentNode/GiftPanel");
    }

    static string[] Tabs(Node post) =>
        [.. post.Child("Tab").Children.Where(static tab => tab.Active && tab.Find("btnLb") is not null).Select(static tab => tab.Child("btnLb").Get<UILabel>()!.Text)];

    static ChargeGiftCell[] Cells(Node post) => [.. post.GetAll<ChargeGiftCell>().Where(static cell => cell.Node.Active)];

    /// <summary>Returns the reason why a pack cannot be bought. Empty if it can be bought.</summary>
    static string BlockReasonOf(ChargeGiftCell cell) =>
        cell.Node.Child("bg/CanotBuyNode") is { Active: true } veil ? veil.Child("Label").Get<UILabel>()!.Text : "";

    /// <summary>Editions that sell nothing for real money only have level packs.</summary>
    [Fact]
    public void Pack_shop_starts_with_level_packs_if_there_are_no_others() => Assert.NotEmpty(Cells(OpenPackShop()));

    [Fact]
    public void Weekly_packs_have_a_tab_while_there_are_any()
    {
        Offer((Daily, 500, 0), (Weekly, 500, 0));
        var post = OpenPackShop();
        Assert.Equal(["This week", "Permanent", "By level"], Tabs(post));
        Assert.Equal([Weekly, Daily], Cells(post).OrderBy(static cell => cell.Node.LocalPosition.X).Select(static cell => (int)cell.GetDataId()));
        Hand.Click(post.Child("Tab").Children.Last(static tab => tab.Active));
        Settle();
        // The server reports the removal of the weekly pack twice. The second report must not cause an error.
        foreach (var id in new[] { Daily, Weekly, Weekly }) Charges.recv_time_restrict_delete_s2c(new(id));
        Settle();
        Assert.Equal(["Permanent", "By level"], Tabs(post));
        Assert.Equal(["", "", "Requires level 30", "Requires level 40", "Requires level 50"], Cells(post).OrderBy(static cell => (int)cell.GetDataId()!).Select(BlockReasonOf));
    }

    [Fact]
    public void Expired_or_sold_out_pack_is_marked_and_cannot_be_opened()
    {
        Offer((Weekly, 3, 1), (Daily, 500, 1));
        var post = OpenPackShop();
        Assert.Equal("Bought", BlockReasonOf(Cells(post).Single(static cell => cell.GetDataId() is Daily)));
        World.Run(6 * Clock.FramesPerSecond);
        var over = Cells(post).Single(static cell => cell.GetDataId() is Weekly);
        Assert.Equal("Expired", BlockReasonOf(over));
        foreach (var cell in Cells(post)) Hand.Click(cell.Node.Child("bg"));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.GIFTINFO_WND));
        Offer((Weekly, 500, 1));
        Settle();
        Hand.Click(Cells(post)[0].Node.Child("bg"));
        Settle();
        var info = Windows.getWndByname(WndNameDefine.GIFTINFO_WND)!.Node;
        Assert.Equal(("Builder's Parcel", "1 left", "100"), (TextOf(info, "bg/TopsNode/NameLb"), TextOf(info, "bg/TopsNode/numLb"), TextOf(info, "bg/GoldBut/valueLb")));
    }

    [Fact]
    public void Open_pack_can_be_bought_again_at_midnight()
    {
        const int pack = 1023, limit = 2;
        Charges.recv_group_purchase_init_s2c(new([new(pack, limit, 0)]));
        Windows.open(WndNameDefine.GIFTINFO_WND, [Charges.getAllGift(GiftType.NORMALGIFT).Single()]);
        Settle();
        var left = Windows.getWndByname(WndNameDefine.GIFTINFO_WND)!.Node.Child("bg/TopsNode/numLb").Get<UILabel>()!;
        Assert.Equal("0 left", left.Text);
        ServerDataTimeManager.Instance.recv_server_day_change_s2c(new() { timestamp = Now + 86_400 });
        Charges.recv_group_purchase_update_s2c(new([new(pack, 0, 0)]));
        Settle();
        Assert.Equal($"{limit} left", left.Text);
    }

    [Theory]
    [InlineData(1000, 99, true)]
    [InlineData(1000, 100, false)]
    public void Price_is_red_if_the_required_kind_of_gold_is_missing(long gold, long bought, bool isRed)
    {
        MainCharManager.Instance.getMainCharData().init(ATTR_SELF_GOLD, gold);
        MainCharManager.Instance.getMainCharData().init(ATTR_SELF_PAY_GOLD, bought);
        Offer((Weekly, 500, 0));
        var price = Cells(OpenPackShop()).Single(static cell => cell.GetDataId() is Weekly).Node.Child("bg/BuyNode/GoldNode/PayGold/Label").Get<UILabel>()!;
        Assert.Equal(("100", isRed), (price.Text, price.Color == ColorDefine.UnFinishConditionColor));
    }

    static string TextOf(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;

    [Theory]
    [InlineData(-5, "00:00:00", true)]
    [InlineData(0, "00:00:00", false)]
    [InlineData(86_400, "24:00:00", false)]
    [InlineData(86_401, "1 d left", false)]
    public void Remaining_time_of_a_pack_is_shown_in_days_or_as_a_countdown(int left, string text, bool isOver)
    {
        var pack = new GiftVo(new t_r_package(Weekly, ServerDataTimeManager.Instance.getCurrentTimeStamp() + left, 0));
        Assert.Equal((text, isOver), (pack.getLeftStr(), pack.IsOver));
    }

    [Theory]
    [InlineData(9, 0)]
    [InlineData(10, 1)]
    public void Level_pack_can_be_claimed_once_at_its_level(int level, int state)
    {
        MainCharManager.Instance.initBaseData(new o { attrs = [new kvobject { key = (uint)ATTR_LEVEL, value = (short)level }] });
        Assert.Equal(state, Charges.getAllGift(GiftType.LEVELGIFT)[0].p_canreward);
        Charges.recv_level_pack_add_recved_s2c(new(10));
        Assert.Equal(state * 2, Charges.getAllGift(GiftType.LEVELGIFT)[0].p_canreward);
    }

    [Fact]
    public void Gift_window_shows_the_last_selected_gift()
    {
        var gifts = new[] { HouseCall, Party }.Select(static id => new ActiveChargeVo(new trigger_gift(id, Now))).ToArray();
        foreach (var (gift, expected) in gifts.Zip([("House Call", 3, "60", true), ("Victory Round", 3, "150", false)]))
        {
            Windows.open(WndNameDefine.ACTIVECHARGE_WND, [gift]);
            Settle();
            var window = Windows.getWndByname(WndNameDefine.ACTIVECHARGE_WND)!.Node;
            Assert.Equal(expected, (TextOf(window, "TitleLb"), window.GetAll<BaseItemCell>().Count(), TextOf(window, "RewardList/BuyBtn/GoldBut/valueLb"), window.Child("DesType1Node").Active));
        }
        Assert.Equal([], Errors);
    }

    [Fact]
    public void New_gift_opens_once_when_no_lesson_is_running()
    {
        var gifts = ActiveChargeManager.Instance;
        gifts.recv_trigger_gift_init_s2c(new([]));
        gifts.TestOpenChargeTips();
        Assert.False(Windows.isOpen(WndNameDefine.ACTIVECHARGE_WND));
        gifts.recv_trigger_gift_add_s2c(new([new(HouseCall, Now), new(4, Now), new(Party, Now)]));
        Assert.Equal([HouseCall, Party], gifts.getAllCharge().Select(static gift => gift.p_chargeid));
        gifts.AddOpenChargeTips();
        Settle();
        Assert.Equal("Victory Round", TextOf(Windows.getWndByname(WndNameDefine.ACTIVECHARGE_WND)!.Node, "TitleLb"));
        gifts.recv_trigger_gift_purchase_success_s2c(new(Party, []));
        Settle();
        gifts.AddOpenChargeTips();
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.ACTIVECHARGE_WND));
        // A new gift is offered while the player reads a different window, which must stay open.
        Windows.open(WndNameDefine.EXPLAIN_WND, [5]);
        gifts.recv_trigger_gift_add_s2c(new([new(HouseCall, Now + 1)]));
        gifts.AddOpenChargeTips();
        Settle();
        Assert.Equal((false, true), (Windows.isOpen(WndNameDefine.ACTIVECHARGE_WND), gifts.CanShow));
    }
}
