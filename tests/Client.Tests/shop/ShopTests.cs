/*
 * Tests buying from the offers to the request that leaves the client: the shop's goods, the
 * purchase dialog with its amount chooser, the prompt for missing gold and the shops that use
 * other currencies. The constructor loads four offers of the same item that differ in currency,
 * price, sale and limit. A test sets balances and offers, opens a window with Open or lets the
 * game open it and fetches it with SettledNodeOf, then acts through Hand. Results are read from
 * labels, from callbacks or from the outbox, which records the requests.
 */
using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Shop;

public sealed class ShopTests : WindowFixture
{
    const int SaleOffer = 1, PlainOffer = 2, LimitedOffer = 3, FriendPointOffer = 4, ItemId = 4011;

    readonly Outbox outbox = new();

    public ShopTests()
    {
        ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HADGETFIRSTCHARGE));
        LoadTable(mall_proto.Instance, Samples.TableText([
        Row(SaleOffer, ResourceTypeDefine.GOLD, 40, sale: 33), Row(PlainOffer, ResourceTypeDefine.GOLD, 50), Row(LimitedOffer, ResourceTypeDefine.GOLD, 10, limit: 3),
        Row(FriendPointOffer, ResourceTypeDefine.FRIEND_POINT, 50)]));
    }

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// A sale price or a limit above 0 also sets the flag that goes with it, so a row with the
    /// default values is neither on sale nor limited.
    /// </summary>
    static mall_protoItem Row(int id, int currency, int price, int sale = 0, int limit = 0) => new()
    {
        id = $"{id}", name = "", protoId = ItemId, itemNum = 5, priceType = currency, price = price, activityPrice = sale, isActivityGood = sale > 0 ? 1 : 0,
        limitType = limit > 0 ? 1 : 0, limitNum = limit,
    };

    static MallManager Shop => MallManager.Instance;

    static void SetBalance(int key, long amount) => MainCharManager.Instance.getMainCharData().init(key, amount);

    /// <summary>
    /// Only the id and the count already bought vary here; currency, price and limit come from the
    /// rows loaded in the constructor.
    /// </summary>
    static void SetOffers(params (int Id, int Bought)[] goods) =>
        Shop.recv_mall_init_s2c(new([.. goods.Select(static each => new mall_goods(each.Id, each.Bought, 90))]));

    [Opens(WndNameDefine.MALLINFO_WND)]
    static object?[] PurchaseArguments() => [new MallInfoData(ItemId, 5, ResourceTypeDefine.GOLD, 0, null, "", "", 90, MallInfoType.Mall, "")];

    [Opens(WndNameDefine.COMMON_SHOP_WND)]
    static object?[] TokenShopArguments() => [MallType.HONOR];

    [Opens(WndNameDefine.NORMALCHARGE_WND)]
    static object?[] MissingGoldArguments() => [84L, 66L];

    [Opens(WndNameDefine.PAYCHARGE_WND)]
    static object?[] MissingBoughtGoldArguments() => MissingGoldArguments();

    Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        return SettledNodeOf(window);
    }

    /// <summary>
    /// Checks for errors before it looks up the window, so a logged error is reported first. The
    /// window must be open by then, because a null lookup result ends the test with an exception.
    /// </summary>
    Node SettledNodeOf(string window)
    {
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(window)!.Node;
    }

    static string Read(Node window, string label) => window.Child(label).Get<UILabel>()!.Text;

    /// <summary>
    /// The sale price counts: 3 × 33 = 99, so 99 gold is just enough and 98 leaves 1 missing. Two
    /// plain offers cost 100, again 1 too much. 100,000,000 of them cost 5,000,000,000, more than
    /// an int holds, and leave 4,999,999,901 missing. The limited offer has 3 of 3 bought, so
    /// nothing is sent or prompted. The friend point offer must not ask for gold either.
    /// </summary>
    [Theory]
    [InlineData(SaleOffer, 3, 99, "mall_buy 1", null)]
    [InlineData(SaleOffer, 3, 98, "", "98 1")]
    [InlineData(PlainOffer, 2, 99, "", "99 1")]
    [InlineData(PlainOffer, 100_000_000, 99, "", "99 4,999,999,901")]
    [InlineData(LimitedOffer, 1, 99, "", null)]
    [InlineData(FriendPointOffer, 2, 99, "", null)]
    public void Purchase_is_sent_or_the_missing_gold_is_offered(int id, int count, int owned, string request, string? prompt)
    {
        SetOffers((SaleOffer, 0), (PlainOffer, 7), (LimitedOffer, 3), (FriendPointOffer, 0));
        SetBalance(ATTR_SELF_GOLD, owned);
        Shop.getMallData(id)!.p_clickAction(count);
        // The number in "mall_buy 1" is the id of the offer, not the count of 3.
        Assert.Equal(request, outbox.Read());
        Assert.Equal(prompt is not null, Windows.isOpen(WndNameDefine.NORMALCHARGE_WND));
        if (prompt is null) return;
        var shown = SettledNodeOf(WndNameDefine.NORMALCHARGE_WND);
        Assert.Equal(prompt, $"{Read(shown, "0/goldnumLb")} {Read(shown, "1/goldnumLb")}");
        Hand.Click(shown.Child("CancelBtn"));
        Settle();
        // Cancelling must leave no window at all behind, not just close the prompt.
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Missing_gold_reported_by_the_server_opens_the_prompt()
    {
        SetBalance(ATTR_SELF_GOLD, 98);
        // The server reports the 99 gold that are needed. With 98 owned, the prompt must work out
        // the missing 1 itself.
        ChargeManager.Instance.recv_gold_less_s2c(new(99));
        var prompt = SettledNodeOf(WndNameDefine.NORMALCHARGE_WND);
        Assert.Equal(("98", "1"), (Read(prompt, "0/goldnumLb"), Read(prompt, "1/goldnumLb")));
        // This edition sells no gold for real money, so the button opens the shop instead of the payment window.
        Hand.Click(prompt.Child("JumpBtn"));
        Assert.NotNull(SettledNodeOf(WndNameDefine.MALL_WND));
    }

    [Fact]
    public void Shop_goods_follow_the_server_without_duplicates()
    {
        var updateCount = 0;
        EventCenterManager.Instance.register(EventCenterType.MALL_UPDATE, _ => updateCount++);
        SetOffers((PlainOffer, 0), (FriendPointOffer, 0));
        // An entry reads as id:bought count. The initial list raises no update event, and the
        // currency decides whether an offer is listed under Mall or Friend.
        Assert.Equal((0, "2:0", "4:0"), (updateCount, List(MallType.Mall), List(MallType.Friend)));
        // Offer 2 is already listed, so adding it again must change its bought count from 0 to 1
        // instead of making a second entry.
        Shop.recv_mall_add_goods_s2c(new([new(LimitedOffer, 0, 0), new(PlainOffer, 1, 0)]));
        Assert.Equal("3:0 2:1", List(MallType.Mall));
        Shop.recv_mall_update_goods_s2c(new(new(LimitedOffer, 2, 0)));
        // 77 is not on sale. Its deletion must be ignored while offer 2 still goes.
        Shop.recv_mall_delete_goods_s2c(new([PlainOffer, 77]));
        // The add, update and delete messages raise one event each, however many goods they carry,
        // which makes 3. A kind without a shop gives an empty list, not an error.
        Assert.Equal((3, "3:2", ""), (updateCount, List(MallType.Mall), List(MallType.HONOR + 100)));

        static string List(MallType kind) => string.Join(' ', Shop.getAllMallData(kind).Select(static goods => $"{goods.p_id}:{goods.p_boughtcount()}"));
    }

    /// <summary>
    /// The "/60" appears only for the item that has a required number; the other one shows just the
    /// owned count.
    /// </summary>
    [Theory]
    [InlineData(240301, "You have 0/60")]
    [InlineData(ItemId, "You have 0")]
    public void Shard_offer_shows_how_many_are_needed(int goods, string owned) => Assert.Equal(owned,
        Open(WndNameDefine.MALLINFO_WND, new MallInfoData(goods, 10, ResourceTypeDefine.GOLD, 3, null, "", "", 150, MallInfoType.Mall, "")).Child("bg/TopsNode/ownedLb").Get<UILabel>()!.Text);

    /// <summary>The dialog sells an item for 12.5 gold, and the player has 100.</summary>
    [Theory]
    [InlineData(0, "rightBtn rightBtn leftBtn", "2 25")]
    [InlineData(0, "maxSp rightBtn", "8 100")]
    [InlineData(3, "maxSp rightBtn", "3 37.5")]
    [InlineData(3, "leftBtn", "1 12.5")]
    [InlineData(3, "2", "2 25")]
    [InlineData(3, "70", "3 37.5")]
    [InlineData(3, "x", "1 12.5")]
    [InlineData(0, "70", "70 875")]
    [InlineData(0, "-4", "1 12.5")]
    public void Player_chooses_the_amount_to_buy(int limit, string touches, string expected)
    {
        var chosen = 0;
        // 100 / 12.5 = 8 is the most that maxSp gives without a limit, and a limit of 3 lowers it
        // to 3. The right button stops at that maximum. Typing is looser: without a limit 70 stays
        // 70 and costs 875, more than the player has, while a limit of 3 cuts it to 3. Text and
        // negative numbers become 1, which is also the start value.
        SetBalance(ATTR_SELF_GOLD, 100);
        var dialog = Open(WndNameDefine.MALLINFO_WND, new MallInfoData(ItemId, 5, ResourceTypeDefine.GOLD, limit, count => chosen = count, "", "", 12.5, MallInfoType.Mall, ""));
        var row = dialog.Child("bg/BuyNumNode");
        foreach (var touch in touches.Split(' '))
        {
            // A word that names a child of the row is a button to click. Other words, such as "70"
            // or "x", are typed into the field.
            if (row.Find(touch) is { } button) Hand.Click(button);
            else
            {
                Hand.Click(row.Child("bg"));
                // The field starts with the single character "1", so one Backspace empties it.
                Hand.Key(EditKey.Backspace);
                Hand.Type(touch);
                // A click elsewhere takes the focus from the field, so the typed text is checked
                // and corrected before it is read.
                Hand.Click(dialog.Child("bg/desNode/desLb"));
            }
        }
        Assert.Equal(expected, $"{row.Child("bg").Get<UIInput>()!.Value} {Read(dialog, "bg/BuyBtn/costnode/costLb")}");
        Hand.Click(dialog.Child("bg/BuyBtn"));
        // The callback must get the amount shown in the field, and buying must close the dialog.
        Assert.Equal((expected.Split(' ')[0], false), ($"{chosen}", Windows.isOpen(WndNameDefine.MALLINFO_WND)));
    }

    [Fact]
    public void New_resources_do_not_change_the_number_being_typed()
    {
        SetBalance(ATTR_SELF_GOLD, 100);
        var input = Open(WndNameDefine.MALLINFO_WND, new MallInfoData(ItemId, 5, ResourceTypeDefine.GOLD, 0, null, "", "", 1, MallInfoType.Mall, "")).Child("bg/BuyNumNode/bg");
        Hand.Click(input);
        Hand.Key(EditKey.Backspace);
        Hand.Type("2");
        // The change arrives in the middle of typing. If the refresh rewrote the field or moved
        // the caret, the next digit would not turn "2" into "25".
        BelongingsManager.Instance.Changed();
        World.Run(2);
        Hand.Type("5");
        Assert.Equal("25", input.Get<UIInput>()!.Value);
    }

    [Fact]
    public void Night_Market_shop_shows_the_current_points()
    {
        // The goods list can stay empty, because only the balance in the window's header is
        // tested.
        Shop.RegisterShop(MallType.Flexible, ResourceTypeDefine.FLEXIBLE_SCORE, 0, static () => []);
        var window = Open(WndNameDefine.COMMON_SHOP_WND, MallType.Flexible);
        // The score arrives after the window has opened, so the label must follow the message and
        // not just the value at opening.
        FlexibleManager.Instance.recv_flexible_ins_update_score_s2c(new(70));
        World.Run(2);
        Assert.Equal("70", Read(window, "node/curresnode/resLb"));
    }

    [Fact]
    public void Found_items_can_be_used_all_at_once()
    {
        var used = 0;
        var dialog = Open(WndNameDefine.MALLINFO_WND, new MallInfoData(ItemId, 1, 0, 7, count => used = count, "", "", 0, MallInfoType.UseItem, ""));
        Assert.Equal((true, false), (dialog.Child("bg/CloseBtn").Active, dialog.Child("bg/BuyBtn/costnode").Active));
        // The chooser for using items starts at all 7, unlike the purchase dialog, which starts at
        // 1. One click to the left therefore gives 6.
        Hand.Click(dialog.Child("bg/BuyNumNode/leftBtn"));
        Hand.Click(dialog.Child("bg/BuyBtn"));
        Assert.Equal(6, used);
    }

    [Fact]
    public void Mode_shop_sells_its_own_goods_for_its_own_tokens()
    {
        BarManager.Instance.recv_bar_init_s2c(new bar_init_s2c(1, 0, 0, 0, 0, 2, 50, []));
        // The goods come from the mode's own table, and the lambda reads it again whenever the
        // shop asks for them.
        Shop.RegisterShop(MallType.Guild, ResourceTypeDefine.GUILD_SCORE, 0, static () => bar_score_mall_proto.Instance._table.Select(static row => new MallVo(row)));
        SetBalance(ATTR_SELF_BAR_SCORE, 5000);
        // The two balances differ so that the label shows which one the window reads: 31, not
        // 5000.
        SetBalance(ResourceTypeDefine.getTabType(ResourceTypeDefine.GUILD_SCORE), 31);
        var window = Open(WndNameDefine.COMMON_SHOP_WND, MallType.Guild);
        Assert.Equal("31", Read(window, "node/curresnode/resLb"));
        Hand.Click(Good(2).Child("bg"));
        var dialog = SettledNodeOf(WndNameDefine.MALLINFO_WND);
        // Before the activity update below, the dialog opens but gives a reason in place of the
        // buy button.
        Assert.Equal((false, "Not open yet"), (dialog.Child("bg/BuyBtn").Active, Read(dialog, "bg/Cannot/cannotLb")));
        Windows.hide(WndNameDefine.MALLINFO_WND, false);

        BarManager.Instance.recv_bar_score_act_update_s2c(new bar_score_act_update_s2c(1, 50));
        GuildManager.Instance.recv_guild_mall_clear_bought_s2c(new());
        Settle();
        // Good searches the window again, so the click does not depend on a cell from before the
        // update.
        Hand.Click(Good(2).Child("bg"));
        dialog = SettledNodeOf(WndNameDefine.MALLINFO_WND);
        Hand.Click(dialog.Child("bg/BuyNumNode/rightBtn"));
        Hand.Click(dialog.Child("bg/BuyBtn"));
        // Goods of this shop are bought with their own request, not with the "mall_buy" of the
        // normal shop.
        Assert.Equal("bar_score_mall_buy 2", outbox.Read());

        Node Good(int id) => window.GetAll<MallCell>().Single(cell => id.Equals(cell.GetDataId())).Node;
    }

    /// <summary>The tab for friends is the last of six, so the tabs must scroll to it.</summary>
    [Fact]
    public void Requested_shop_tab_is_shown_with_its_goods()
    {
        LoadTable(funcopen_proto.Instance, "{}");
        SetOffers((PlainOffer, 0), (FriendPointOffer, 0));
        // The panel is tested alone, without the mall window, so setData must be called by hand
        // with the wanted tab.
        var panel = GameTemplates.Shared.Create("UI/Mall/MallPanel", UIManager.Instance.wndLayer).Add<MallPanel>();
        panel.setData([MallType.Friend]);
        Settle();
        Assert.Equal("4", Shown());
        Hand.Click(panel.Node.Child("Tab/Node/0"));
        Settle();
        Assert.Equal("2", Shown());
        Shop.recv_mall_delete_goods_s2c(new([PlainOffer]));
        // There is no Settle after the deletion: the panel must drop the cell during the message
        // itself.
        Assert.Equal(("", 0), (Shown(), Errors.Count));

        string Shown() => string.Join(' ', panel.Node.GetAll<MallCell>().Select(static cell => cell.GetDataId()));
    }
}
