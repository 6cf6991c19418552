using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class MainScreenTests : ClientFixture
{
    const string HeadArea = "TopLeft/topleftpos/", Bar = "TopRight/toprightpos/resnode/", PageOne = "BottomRight/pos/HPanel/pos/first/", PageTwo = "BottomRight/pos/HPanel/pos/second/";
    const string MascotButton = "TopMiddle/talkpos/face/faceBtn", SpeechPanel = "TopMiddle/talkpos/talkpanel", PageButton = "BottomRight/pos/changeBtn";

    static Node Screen => UICenterManager.Instance.p_mainWnd!.Node.Child("shownode/selfnode");
    static PopWindowManager Windows => PopWindowManager.Instance;

    public MainScreenTests() : base(Interface.Build)
    {
        SpinUntil(() => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        World.Run(40);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void Every_main_screen_button_opens_its_window_or_explains_why_not(int level)
    {
        Change(role => role[RoleKey.Level] = level);
        SpinUntil(() => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == level, "the level does not change");
        AssertOpens(HeadArea + "iconnode", WndNameDefine.PLAYER_MSG_WND);
        AssertOpens(HeadArea + "visitBtn", WndNameDefine.BUILDING_VISITRECORD_NAME);
        AssertOpens(PageOne + "warehouse", WndNameDefine.ITEM_WND);
        AssertOpens(PageOne + "hero", WndNameDefine.HEROLIST_WND);
        AssertOpens(PageOne + "explore", WndNameDefine.EXPLORE_CAHPTER_WND);
        AssertOpens(PageOne + "fight", WndNameDefine.CHALLENGE_ENTRANCE_WND);
        AssertOpens(PageOne + "recruit", WndNameDefine.BAR_UI_WND);
        AssertOpens(MascotButton, WndNameDefine.BOARD_GIRL_WND);
        foreach (var number in Enumerable.Range(1, 4)) AssertHasEffect($"{Bar}resnode{number}");
        if (Screen.Child(HeadArea + "zombieBtn").Active) AssertHasEffect(HeadArea + "zombieBtn");
        else Assert.Equal(1, level);

        Tap(PageButton);
        World.Run(30);
        AssertOpens(PageTwo + "tujian", WndNameDefine.GUIDE_LIST_WND);
        AssertOpens(PageTwo + "Achieve", WndNameDefine.ACHIEVE_WND);
        foreach (var name in (string[])["friend", "rank", "guild"]) AssertHasEffect(PageTwo + name);
        AssertOpens("BottomRight/pos/VPanel/pos/second/email", WndNameDefine.MAIL_WND_NAME);
        Tap(PageButton);
        World.Run(30);

        Tap("BottomRight/pos/VPanel/pos/first/build");
        SpinUntil(() => BuildingCityManager.Instance.GetIsInBuildingEditor()
            && UIManager.Instance.mainUILayer!.Children.Any(static node => node.Name == "BuildingEditorUI"), "the editor does not open");
    }

    /// <summary>The Night Watch leads to a place in the town, so no window may cover the town.</summary>
    [Fact]
    public void Link_to_the_night_watch_closes_other_windows()
    {
        Windows.open(WndNameDefine.ITEM_WND);
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.ITEM_WND), "the bag did not open");
        TaskManager.Instance.openOtherWnd((int)TASK_JUMPTYPE.NIGHT_WATCH, []);
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.ZOMBIE_TIDE_WND), "the Night Watch did not open");
        Assert.False(Windows.isOpen(WndNameDefine.ITEM_WND));
    }

    [Fact]
    public void Player_can_change_the_signature_and_title()
    {
        const int GateKeeper = 15003;
        Change(role => role.Give(GateKeeper, 1));
        Tap(HeadArea + "iconnode");
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.PLAYER_MSG_WND), "the captain's page does not open");
        World.Run(30);
        var (page, hand) = (Windows.getWndByname(WndNameDefine.PLAYER_MSG_WND)!.Node.Child("infonode"), new Hand(World));

        hand.Click(page.Child("signnode/signLb"));
        hand.Type("[u]Lamps[/u] first");
        hand.Click(Hand.Middle(page.Child("titlenode/bgSp")));
        SpinUntil(() => MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_SIGNATURE) as string == "Lamps first", "the signature was not saved");

        var (button, plate) = (page.Child("titlenode/changBtn"), page.Child("titlenode/Sprite").Get<UISprite>()!);
        var (before, width) = (button.LocalPosition.X, plate.Width);
        SettingManager.Instance.send_title_change_c2s(GateKeeper);
        SpinUntil(() => page.Child("titlenode/nameLb").Get<UILabel>()!.Text == "Gate Keeper", "the title did not appear");
        Assert.Equal(button.LocalPosition.X - before, plate.Width - width);
        Assert.NotEqual(width, plate.Width);
    }

    [Fact]
    public void Last_level_asks_for_no_more_experience()
    {
        Change(static role =>
        {
            role[RoleKey.Level] = role.Game.Table<level_proto>().Last()!.Number - 1;
            role.Give(ResourceTypeDefine.EXPRES, 1_000_000);
        });
        SpinUntil(static () => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_UPEXP) == 0, "the last level was not reached");
        // Not by a click, since the message about the new level may cover the portrait.
        Windows.open(WndNameDefine.PLAYER_MSG_WND);
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.PLAYER_MSG_WND), "the captain's page does not open");
        Assert.Equal("Max. level", Windows.getWndByname(WndNameDefine.PLAYER_MSG_WND)!.Node.Child("infonode/rolenode/expbar/expLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Settings_open_with_two_clicks()
    {
        Tap(HeadArea + "iconnode");
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.PLAYER_MSG_WND), "the captain's page does not open");
        World.Run(30);
        new Hand(World).Click(Windows.getWndByname(WndNameDefine.PLAYER_MSG_WND)!.Node.Child("infonode/bottom/btnspos/settingBtn"));
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.SETTING_WND), "the settings do not open");
    }

    [Fact]
    public void Mascot_can_be_chosen_and_responds_to_a_click()
    {
        AssertOpens(MascotButton, WndNameDefine.BOARD_GIRL_WND, list =>
        {
            var card = list.GetAll<HeroListCell>().First();
            var chosen = card.Hero;
            new Hand(World).Click(card.Node.Child("bg"));
            SpinUntil(() => BoardGirlManager.Instance.getBoardGirlData() == chosen, "the mascot was not changed");
        });
        Tap(MascotButton);
        SpinUntil(() => IsTextVisible("Trust +2"), "the mascot did not respond");
    }

    [Fact]
    public void Mascots_greeting_waits_until_the_city_is_visible()
    {
        SpinUntil(static () => HomeNewsManager.IsPlayerFree, "a window or a lesson is still open");
        var hero = HeroListManager.Instance.getAllHeroData()[0].getValueInt64(AttrKeyDefine.ATTR_ID);
        Windows.open(WndNameDefine.ITEM_WND);
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.ITEM_WND), "the bag does not open");
        World.Run(100);
        BoardGirlManager.Instance.recv_board_girl_update_s2c(new board_girl_update_s2c(hero));
        World.Run(30);
        Assert.False(Screen.Child(SpeechPanel).Active);
        Windows.hide(WndNameDefine.ITEM_WND, false);
        SpinUntil(static () => Screen.Child(SpeechPanel).Active, "the mascot's greeting did not appear");
    }

    [Fact]
    public void Function_unlocked_by_a_level_is_announced_once_the_player_is_free()
    {
        const int Before = 3;
        Change(role => role[RoleKey.Level] = Before);
        SpinUntil(() => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == Before, "the level does not change");
        Tap(HeadArea + "iconnode");
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.PLAYER_MSG_WND), "the captain's page does not open");
        Change(role => role[RoleKey.Level] = Before + 1);
        World.Run(200);
        Assert.Equal([WndNameDefine.PLAYER_MSG_WND], Windows.OpenWindowNames);
        Windows.hide(WndNameDefine.PLAYER_MSG_WND, false);
        SpinUntil(() => Windows.IsFullyOpen(WndNameDefine.NEW_FUNC_OPEN_NAME), "the new function was not announced");
        SpinUntil(() => !Windows.isHaveOpenWnd(), "the announcement did not close");
        World.Run(60);
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Level_up_during_a_battle_is_shown_in_the_city()
    {
        const int Before = 3;
        Change(role => role[RoleKey.Level] = Before);
        SpinUntil(() => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == Before, "the level does not change");
        TipsManager.Instance.DirectCloseRoleUplevelTips();
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        foreach (var level in (int[])[Before + 1, Before + 2])
        {
            Change(role => role[RoleKey.Level] = level);
            SpinUntil(() => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == level, "the level does not change");
        }
        World.Run(60);
        Assert.False(TipsManager.Instance.GetIsHadTip());
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.NULL;
        SpinUntil(TipsManager.Instance.GetIsHadTip, "the new level was not announced");
    }

    void AssertOpens(string button, string window, Action<Node>? then = null)
    {
        var position = Hand.Middle(Screen.Child(button));
        Tap(button);
        new Hand(World).Click(position);
        SpinUntil(() => Windows.IsFullyOpen(window) && !LoadingManager.Instance.ActiveTypes.Any(), $"{window} does not open");
        World.Run(30);
        then?.Invoke(Windows.getWndByname(window)!.Node);
        Windows.hide(window, false);
        SpinUntil(() => !Windows.isHaveOpenWnd() && Screen.ActiveInHierarchy, $"{window} did not close: {string.Join(", ", Windows.OpenWindowNames)}");
        World.Run(40);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), $"{window} locks the screen: {string.Join(", ", LoadingManager.Instance.ActiveTypes)}");
    }

    /// <summary>Checks that a button shows a message or opens a window. Which one depends on the player's progress.</summary>
    void AssertHasEffect(string button)
    {
        var before = MessageLabels.Length;
        Tap(button);
        SpinUntil(() => MessageLabels.Length > before || Windows.isHaveOpenWnd(), $"{button} has no effect");
        World.Run(30);
        SpinUntil(static () => !LoadingManager.Instance.ActiveTypes.Any(), $"{button} locks the screen");
        foreach (var window in Windows.OpenWindowNames.ToArray()) Windows.hide(window, false);
        SpinUntil(() => !Windows.OpenWindowNames.Any() && Screen.ActiveInHierarchy, $"{button} left windows open: {string.Join(", ", Windows.OpenWindowNames)}");
        World.Run(30);
        SpinUntil(() => MessageLabels.Length == 0, "the messages did not disappear");
    }

    void Tap(string path)
    {
        var button = Screen.Child(path);
        Assert.True(button.ActiveInHierarchy, $"{path} is hidden");
        Assert.Equal(button, World.Ui.Touch.Pick(Hand.Middle(button)));
        new Hand(World).Click(button);
    }

    static UILabel[] MessageLabels =>
        [.. UIManager.Instance.msgLayer!.GetAll<UILabel>().Where(static label => label.Node.ActiveInHierarchy && label.Text.Length > 0)];

    static bool IsTextVisible(string words) => Screen.GetAll<UILabel>().Any(label => label.Text.Contains(words));
}
