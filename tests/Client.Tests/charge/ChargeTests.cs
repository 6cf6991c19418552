using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Shop;

/// <summary>Tests gold packs, the month card and the first purchase.</summary>
public sealed class ChargeTests : WindowFixture
{
    public ChargeTests()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new(1000, 0, 2027, 1));
        LoadTable(funcopen_proto.Instance, "{}");
    }

    static ChargeManager Charges => ChargeManager.Instance;

    Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(window)!.Node;
    }

    [Theory]
    [InlineData(299, 2)]
    // The game recommends the smallest pack with more gold than is missing. If two packs have the same amount, it recommends the one with the smaller
    // bonus. If all packs are too small, it recommends the first one in the table.
    [InlineData(300, 3)]
    [InlineData(680, 5)]
    [InlineData(9999, 1)]
    public void Recommended_gold_pack_covers_the_missing_amount(int missing, int pack)
    {
        LoadTable(recharge_proto.Instance, Samples.TableText([Pack(1, 60, 0), Pack(2, 300, 0), Pack(3, 680, 30), Pack(4, 980, 60), Pack(5, 980, 30)]));
        Charges.recv_charge_recharge_wnd_s2c(new([4, 5, 3, 2, 77]));
        Assert.Equal(pack, Charges.getreCommendCharge(missing)!.p_chargeid);
        Assert.Equal([4, 5, 3, 2], Charges.getNormalCharge().Select(static entry => entry.p_chargeid));

        static recharge_protoItem Pack(int id, int gold, int bonus) =>
            new() { id = $"4_{id}", chargeid = id, getgoldnum = gold, givegoldnum = bonus, givedes = "", icon = "", store_id = "", itemdes = "", detaildes = "" };
    }

    [Theory]
    // The third value is the position of the coin icon, which depends on the length of the text.
    [InlineData(1, "60", -16, false, false)]
    [InlineData(2, "300 + 300", -68, true, true)]
    [InlineData(102, "300", -24, false, false)]
    public void Gold_pack_shows_its_amount_and_bonus(int pack, string text, int coin, bool isDouble, bool hasBanner)
    {
        var cell = GameTemplates.Shared.Create("UI/Mall/ChargeCell", UIManager.Instance.wndLayer).Add<ChargeCell>();
        cell.SetData(new ChargeCellKey(ChargeDefine.ChargePlatFromType.NORMAL, pack));
        var name = cell.Node.Child("bg/NameNode/NameLb").Get<UILabel>()!.Text;
        Assert.Equal((text, coin), (System.Text.RegularExpressions.Regex.Replace(name, @"\[.*?]", ""), (int)cell.Node.Child("bg/NameNode/icon").LocalPosition.X));
        Assert.Equal((isDouble, hasBanner), (cell.Node.Child("bg/DoubleNode").Active, cell.Node.Child("bg/Title").Active));
        // This edition sells nothing for money, so a click on a pack only shows a message.
        Hand.Click(cell.Node.Child("bg"));
        Assert.Equal(LanguageManager.Instance.getLanStr("FUNCTION_IS_NOT_OPEN"), FlyWordManager.Instance.SystemTips[^1]);
    }

    [Fact]
    public void Month_card_shows_its_price_and_later_its_remaining_days()
    {
        var panel = Open(WndNameDefine.MALL_WND, OPENMALLTYPE.MONTHCARD).GetAll<MonthCardPanel>().Single().Node;
        Assert.Equal(("300", "on off off"), (panel.Child("BtnNode/BuyBtn/Goldbtn/Label").Get<UILabel>()!.Text, Parts()));
        Charges.recv_card_update_s2c(new(1, 30));
        Assert.Equal(("30", "off on on", "anniu_3"), (panel.Child("LevelData/desLb").Get<UILabel>()!.Text, Parts(), Button()));
        Charges.recv_card_update_s2c(new(2, 30));
        Assert.Equal("anniu_1", Button());
        // The next day begins while a different window covers the shop. When the shop is visible again, the month card's button must be up to date.
        Windows.onSetWndVisible(WndNameDefine.MALL_WND, false);
        Charges.recv_card_update_s2c(new(1, 29));
        Windows.onSetWndVisible(WndNameDefine.MALL_WND, true);
        Assert.Equal("anniu_3", Button());

        string Button() => panel.Child("BtnNode/RewardBtn").Get<UISprite>()!.SpriteName;
        string Parts() =>
            string.Join(' ', new[] { "BtnNode/BuyBtn", "BtnNode/RewardBtn", "LevelData" }.Select(name => panel.Child(name).Active ? "on" : "off"));
    }

    [Fact]
    public void First_purchase_offer_opens_once_and_closes_with_its_reward()
    {
        Charges.TestFirstCharge();
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME));
        Assert.Equal(1, Preferences.GetInt($"{SettingManager.Instance.getUserId()}firstchargedialog"));
        var window = Windows.getWndByname(WndNameDefine.FIRST_CHARGE_WND_NAME)!.Node;
        Assert.Equal(("left_912", 3), (window.Child("HeroList/heroSp").Get<UISprite>()!.SpriteName, window.GetAll<BaseItemCell>().Count()));
        Charges.recv_charge_first_state_update_s2c(new(1));
        Assert.Equal(("anniu_3", true), (window.Child("RewardList/BtnNode").Get<UISprite>()!.SpriteName, Charges.getTipVisible()));
        Charges.recv_charge_first_state_update_s2c(new(2));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME));

        Charges.recv_charge_first_state_s2c(new(0));
        Charges.TestFirstCharge();
        Assert.False(Windows.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void First_purchase_countdown_reaches_zero()
    {
        Charges.recv_charge_free_first_rewards_init_s2c(new(2));
        var label = Open(WndNameDefine.FIRST_CHARGE_WND_NAME).Child("RewardList/BtnNode/Label").Get<UILabel>()!;
        Assert.StartsWith("00:00:0", label.Text);
        RunSeconds(4);
        Assert.Equal("00:00:00", label.Text);
    }
}
