/*
 * Checks the hero who stands on the main screen as mascot: her touch areas, her unlock level, the
 * task that leads to her and the messages that change her. Most tests first set the owned heroes,
 * then name the mascot with the init message and open the city screen last, so that the screen
 * finds her when it appears.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;

namespace Client.Tests.MainScreen;

public sealed class MascotTests : WindowFixture
{
    [Opens(WndNameDefine.BOARD_GIRL_WND)]
    static object?[] MascotChoiceArguments()
    {
        var heroes = Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101), Heroes.Heroes.Of(2, 50101), Heroes.Heroes.Of(3, 20201));
        // The last argument is taken from the list in the first one, so the window receives a hero
        // that it also lists.
        return [heroes, OpenHeroOnlyList.BoardGirl, heroes[0]];
    }

    [Fact]
    public void Mascots_heart_opens_her_trust_page()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101), Heroes.Heroes.Of(2, 50101));
        BoardGirlManager.Instance.recv_board_girl_init_s2c(new board_girl_init_s2c(2));
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        Hand.Click(UICenterManager.Instance.p_mainWnd!.Node.FindDescendant("favBtn")!);
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.FAVOR_WND));
    }

    /// <summary>
    /// A press of 0.2 seconds sends the touch request on release. After 1.5 seconds the selection
    /// is open instead, and the release must not send a request as well.
    /// </summary>
    [Theory]
    [InlineData(0.2, "board_girl_touch", false)]
    [InlineData(1.5, "", true)]
    public void Long_press_on_the_mascot_only_opens_the_selection(double seconds, string request, bool isSelectionOpen)
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101), Heroes.Heroes.Of(2, 50101));
        BoardGirlManager.Instance.recv_board_girl_init_s2c(new board_girl_init_s2c(2));
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        using var outbox = new Exploration.Outbox();
        var face = Engine.Hand.Middle(UICenterManager.Instance.p_mainWnd!.Node.FindDescendant("faceBtn")!);
        Hand.Press(face);
        RunSeconds(seconds);
        Hand.Release(face);
        Assert.Equal((request, isSelectionOpen), (outbox.Read(), Windows.isOpen(WndNameDefine.BOARD_GIRL_WND)));
    }

    [Fact]
    public void Mascot_area_appears_at_its_unlock_level()
    {
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 3)]));
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        // Inactive nodes are included because the mascot is still hidden at level 3. She appears
        // when the level becomes 4.
        var mascot = UICenterManager.Instance.p_mainWnd!.Node.GetAll<MainUIMascot>(includeInactive: true).Single().Node;
        Assert.False(mascot.Active);
        MainCharManager.Instance.UpdateBaseData([kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 4)]);
        Assert.True(mascot.Active);
    }

    [Fact]
    public void Greeting_task_leads_to_the_mascot_or_its_selection()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101));
        var destination = quest_proto.Instance.FindById(200005)!.jump_id;
        // Without a mascot, the task opens the selection. Once hero 1 is the mascot, the same
        // destination leaves no window open, so that the player sees her on the main screen.
        TaskManager.Instance.openOtherWnd(destination, []);
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.BOARD_GIRL_WND));
        BoardGirlManager.Instance.recv_board_girl_init_s2c(new board_girl_init_s2c(1));
        TaskManager.Instance.openOtherWnd(destination, []);
        Settle();
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Mascot_uses_the_heros_record_and_publishes_changes()
    {
        var heroes = Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101), Heroes.Heroes.Of(2, 50101));
        var updates = new List<object?>();
        EventCenterManager.Instance.register(EventCenterType.BOARD_GIRL_UPDATE, _ => updates.Add("new"));
        EventCenterManager.Instance.register(EventCenterType.BOARD_GIRL_FAVOR, list => updates.Add(list[0]));
        var mascots = BoardGirlManager.Instance;
        mascots.recv_board_girl_init_s2c(new board_girl_init_s2c(2));
        Assert.Same(HeroListManager.Instance.getHeroDataById(2), mascots.getBoardGirlData());
        mascots.recv_board_girl_set_success_s2c(new board_girl_set_success_s2c(1));
        mascots.recv_board_girl_touch_success_s2c(new board_girl_touch_success_s2c(2));
        // The success message for hero 1 has not changed the mascot. She is replaced by the update
        // message below.
        Assert.True(mascots.IsBoardGirl(heroes.Find(hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID) == 2)!));
        mascots.recv_board_girl_update_s2c(new board_girl_update_s2c(99));
        // Hero 99 is not owned, so there is no record to return.
        Assert.Null(mascots.getBoardGirlData());
        // The 2 comes from the touch and "new" from the update to 99. The init and set messages
        // have published nothing.
        Assert.Equal([2, "new"], updates);
    }
}
