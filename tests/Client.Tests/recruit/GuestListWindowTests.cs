/*
 * Feeds server messages to the managers of the guest list and the token shop, and checks the
 * windows that show their data. SetRecruits sends the whole guest list, and later messages change
 * one button, deliver a result or replace a tab. The windows react to these messages, so most
 * tests let the game settle before they look. Ages of guest groups are counted from the server
 * time that the constructor sets.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Recruit;

public sealed class GuestListWindowTests : WindowFixture
{
    const int Linnet = 30101, Juniper = 40101, Odalys = 50601;
    const string CardsWindow = WndNameDefine.RECRUITREWARD_WND;

    /// <summary>
    /// Arguments for opening the cards window with button 1 of tab 1. The last value says whether
    /// the group has just been called; false shows the cards face up at once.
    /// </summary>
    [Opens(CardsWindow)]
    static object?[] Group() => [1, (byte)1, false, new List<int> { Linnet, Juniper, Odalys }, (Func<string>)(static () => "05:00"), false];

    /// <summary>
    /// Must run before a test creates buttons, since their age is the difference between this time
    /// and their own.
    /// </summary>
    public GuestListWindowTests() => ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = Now });

    const int Now = 1768219200, Hour = 3600;

    static RecruitManager Recruits => RecruitManager.Instance;

    /// <summary>
    /// Dates the button the given number of hours before Now. For example, 23 hours is still within
    /// the day for which a group waits, and 24 is not.
    /// </summary>
    static pre_recruit_button Button(byte index, RecruitState state, int hoursAgo = 0, params int[] heroes) =>
        new(index, (byte)state, Now - hoursAgo * Hour, heroes);

    /// <summary>
    /// Tab 1 gets the buttons, tab 2 is locked, and tab 3 is unlocked but empty. Tabs are numbered
    /// from 1, while their nodes in the window start at 0, so "LeftNode/1" is the locked tab 2.
    /// </summary>
    static void SetRecruits(byte isOpen, params pre_recruit_button[] buttons) => Recruits.recv_pre_recruit_init_s2c(new pre_recruit_init_s2c(isOpen, 90_000,
    [
        new pre_recruit_tab(1, 1, new display_role { rolename = "" }, buttons),
        new pre_recruit_tab(2, 0, new display_role { rolename = "" }, []),
        new pre_recruit_tab(3, 1, new display_role { rolename = "Ida" }, []),
    ]));

    [Fact]
    public void Cards_of_an_expired_group_are_removed()
    {
        Windows.open(CardsWindow, Group());
        Settle();
        // Button 2 does not belong to the cards on screen, so its end must not close them. The
        // same message for button 1 must.
        Recruits.recv_pre_recruit_update_button_s2c(new pre_recruit_update_button_s2c(Button(2, RecruitState.Overdue, 24, Linnet), 1));
        Settle();
        Assert.True(Windows.isOpen(CardsWindow));
        Recruits.recv_pre_recruit_update_button_s2c(new pre_recruit_update_button_s2c(Button(1, RecruitState.Overdue, 24, Linnet), 1));
        Settle();
        Assert.False(Windows.isOpen(CardsWindow));
    }

    /// <summary>
    /// The three results are: the list is open, a group can be called, and a chance was missed. An
    /// uncalled group counts as open with tag 1 and as missed with tag 0. A called group keeps the
    /// list open even with tag 0, but only for less than 24 hours. A hero who has already joined
    /// does neither.
    /// </summary>
    [Theory]
    [InlineData(1, RecruitState.Random, 0, true, true, false)]
    [InlineData(0, RecruitState.Random, 0, false, false, true)]
    [InlineData(0, RecruitState.Buy, 23, true, false, false)]
    [InlineData(0, RecruitState.Buy, 24, false, false, false)]
    [InlineData(2, RecruitState.Owner, 0, false, false, false)]
    public void Guest_list_is_open_while_a_hero_is_waiting(byte tag, RecruitState state, int hoursAgo, bool isOpen, bool calls, bool isMissed)
    {
        SetRecruits(tag, Button(1, state, hoursAgo));
        Assert.Equal((isOpen, calls, isMissed), (Recruits.getActiveIsOpen(), Recruits.HavenotClick(), Recruits.IsButtomActive()));
    }

    [Fact]
    public void Called_group_shows_its_heroes_and_price()
    {
        // The buttons are sent in reverse order, but the captions must follow their index: button
        // 1 in cell 0, button 2 in cell 1. The third cell has no button and is hidden.
        SetRecruits(1, Button(2, RecruitState.Random), Button(1, RecruitState.Owner));
        Windows.open(WndNameDefine.RECRUIT_WND);
        RunSeconds(1);
        var window = Windows.getWndByname(WndNameDefine.RECRUIT_WND)!;
        string Caption(int cell) => window.Node.Child($"RightNode/BtnNode/Cell{cell}/Btn/Label").Get<UILabel>()!.Text;
        Assert.Equal((LanguageManager.Instance.getLanStr("RECRUIT_OWNER_STR"), LanguageManager.Instance.getLanStr("RECRUIT_BTN_STR")), (Caption(0), Caption(1)));
        Assert.False(window.Node.Child("RightNode/BtnNode/Cell2").Active);

        // The same hero comes twice, and each copy must get its own card.
        Recruits.recv_pre_recruit_update_button_s2c(new pre_recruit_update_button_s2c(Button(2, RecruitState.Buy, 0, Linnet, Linnet), 1));
        // A result for a tab that is not selected must not open the cards.
        Recruits.recv_pre_recruit_rand_result_s2c(new pre_recruit_rand_result_s2c(3, 2));
        Assert.False(Windows.isOpen(CardsWindow));
        Recruits.recv_pre_recruit_rand_result_s2c(new pre_recruit_rand_result_s2c(1, 2));
        // Leaves enough time for the cards to turn, as the price is checked after that.
        RunSeconds(4);
        Assert.Equal([], Errors);
        var cards = Windows.getWndByname(CardsWindow)!;
        Assert.Equal(2, cards.Node.GetAll<BarFiveDrawHeroCell>().Count(static cell => cell.HasTurned));
        var price = cards.Node.Child("shownode/action/BuyNode/BuyBtn/PayGoldNode/valueLb").Get<UILabel>()!;
        Assert.True(price.Node.ActiveInHierarchy);
        // The colour marks a condition that is not met, here the price of 600.
        Assert.Equal(("600", ColorDefine.UnFinishConditionColor), (price.Text, price.Color));
        Recruits.recv_pre_recruit_buy_success_s2c(new pre_recruit_buy_success_s2c(1, 2));
        Settle();
        Assert.False(Windows.isOpen(CardsWindow));

        // Selects a locked tab, which must show why it is locked.
        Hand.Click(window.Node.Child("LeftNode/1"));
        Settle();
        Assert.True(window.Node.Child("RightNode/LockState").Active);
        // Tab 1 was selected before, but its result must not open the cards now that the player
        // looks at another tab.
        Recruits.recv_pre_recruit_rand_result_s2c(new pre_recruit_rand_result_s2c(1, 2));
        Assert.False(Windows.isOpen(CardsWindow));
        Hand.Click(window.Node.Child("LeftNode/0"));
        // Button 1 was an owned hero until now. The new data must change its caption at once,
        // without waiting for the game to settle.
        Recruits.recv_pre_recruit_reinit_s2c(new pre_recruit_reinit_s2c(1, 5, [new pre_recruit_tab(1, 1, new display_role { rolename = "" }, [Button(1, RecruitState.Random)])]));
        Assert.Equal(LanguageManager.Instance.getLanStr("RECRUIT_BTN_STR"), Caption(0));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// When the player opens the window again, all cards are face up from the start. The back key must therefore close the window immediately.
    /// </summary>
    [Fact]
    public void Known_guests_are_always_face_up()
    {
        // The value is not used. Reading it makes sure that the manager has been requested before
        // the window opens.
        _ = Recruits;
        Windows.open(CardsWindow, Group());
        RunSeconds(0.5f);
        var window = Windows.getWndByname(CardsWindow)!;
        // Looks at each frame for a while, because a check at the end would miss a card that
        // briefly shows its back.
        for (var frame = 0; frame < 60; frame++)
        {
            World.Step();
            Assert.All(window.Node.GetAll<BarFiveDrawHeroCell>(), static card => Assert.Equal(0, card.Node.Child("backnode").LocalScale.X));
        }
        // Assert.All would also pass without any cards, so this count proves that all three exist.
        Assert.Equal(3, window.Node.GetAll<BarFiveDrawHeroCell>().Count(static card => card.HasTurned));
        window.OnClickBackClose();
        Settle();
        Assert.False(Windows.isOpen(CardsWindow));
    }

    [Fact]
    public void Token_shop_sells_only_while_it_is_open()
    {
        // Goods 1 has been bought once, which uses up its stock. The shop is still closed, so even
        // goods with stock left are locked.
        BarManager.Instance.recv_bar_init_s2c(new bar_init_s2c(1, 0, 0, 0, 0, 2, 50, [new bar_score_mall_bought(1, 1)]));
        Assert.All(BarManager.Instance.getAllActiveMall(), static goods => Assert.True(goods.p_isLock));
        BarManager.Instance.recv_bar_score_act_update_s2c(new bar_score_act_update_s2c(1, 50));
        var goods = BarManager.Instance.getAllActiveMall();
        Assert.Equal((10, true, false), (goods.Count, goods[0].IsSoldOut, goods[1].IsSoldOut));
        Windows.open(WndNameDefine.ACTIVEMALL_WND);
        RunSeconds(1);
        MallCell Cell(int id) => Windows.getWndByname(WndNameDefine.ACTIVEMALL_WND)!.Node.GetAll<MallCell>().Single(cell => id.Equals(cell.GetDataId()));
        Assert.True(Cell(1).Node.Child("bg/CanotBuyNode").Active);
        Hand.Click(Cell(1).Node.Child("bg"));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.MALLINFO_WND));
        // Goods 3 is not sold out, so the same click that did nothing on goods 1 must open the
        // purchase window.
        Hand.Click(Cell(3).Node.Child("bg"));
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.MALLINFO_WND));
        Assert.Equal([], Errors);
    }
}
