/*
 * Checks the city's main screen from the outside: managers receive attribute changes or server
 * messages, and the tests read the resulting nodes by path or click them with a simulated hand.
 * The constructor runs before each test and prepares the player's record first and the screen
 * second. Game time moves on through calls such as World.Step, World.Run, RunSeconds and Settle,
 * so an assertion with none of them after the change checks an immediate effect. The managers are
 * shared singletons, and the level, experience, gold and stamina set in the constructor are the
 * starting values behind the numbers in the tests.
 */
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;
using ShowType = Client.MainUIDefine.MainUIShowType;

namespace Client.Tests.MainScreen;

public sealed class MainScreenTests : WindowFixture
{
    /// <summary>
    /// The screen that the constructor has opened. Tests that call changeMainUI again read
    /// p_mainWnd from the hub instead, because this field is not updated.
    /// </summary>
    readonly IMainUI screen;

    public MainScreenTests()
    {
        // Turns the tutorials off.
        LoadTable(new guide_trigger_config(), "{}");
        // The record is filled before the screen is created, so that the head area and the
        // resource cells find their first values: level 9, 30 of 120 experience points, 100 gold
        // and 40 stamina.
        MainCharManager.Instance.initBaseData(new o
        {
            attrs = [Attr(ATTR_LEVEL, (short)9), Attr(ATTR_NAME, "Ida"), Attr(ATTR_SELF_EXP, 30), Attr(ATTR_SELF_UPEXP, 120), Attr(ATTR_SELF_GOLD, 100), Attr(ATTR_SELF_PHYSICAL, 40)],
        });
        UICenterManager.Instance.changeMainUI(1, null);
        screen = UICenterManager.Instance.p_mainWnd!;
        // Creating the screen does not show it. It stays inactive until onCityPrepare reports that
        // the city is ready, and the 40 frames after that give its buttons time to slide in.
        Assert.False(screen.Node.Active);
        UICenterManager.Instance.onCityPrepare(true);
        World.Run(40);
    }

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };

    /// <summary>
    /// Updates a single attribute and leaves the rest of the record alone. For example, raising the
    /// experience to 60 keeps the limit of 120, so the bar shows 0.5.
    /// </summary>
    static void Set(int key, object value) => MainCharManager.Instance.UpdateBaseData([Attr(key, value)]);

    Node SelfNode => screen.Node.Child("shownode/selfnode");
    Node MenuPages => SelfNode.Child("BottomRight/pos");
    Node Notices => SelfNode.Child("BottomLeft/bottomleftpos/notice");

    string TextOf(string path) => SelfNode.Child(path).Get<UILabel>()!.Text;

    [Fact]
    public void Head_area_follows_the_players_record()
    {
        const string head = "TopLeft/topleftpos/iconnode/iconbgsp/";
        // 30 of 120 points fill a quarter of the bar.
        Assert.Equal(("9", "Ida", 0.25f), (TextOf(head + "lvLb"), TextOf(head + "nameLb"), SelfNode.Child(head + "expbarsp").Get<UIProgressBar>()!.Value));
        Set(ATTR_SELF_EXP, 60);
        Set(ATTR_NAME, "Wren");
        Assert.Equal(("Wren", 0.5f), (TextOf(head + "nameLb"), SelfNode.Child(head + "expbarsp").Get<UIProgressBar>()!.Value));
        var siege = SelfNode.Child("TopLeft/topleftpos/zombieBtn");
        // The siege button follows the level as soon as the record changes: it is hidden at level
        // 1 and visible at level 20, with no frame in between.
        Set(ATTR_LEVEL, (short)1);
        Assert.False(siege.Active);
        Set(ATTR_LEVEL, (short)20);
        Assert.True(siege.Active);
    }

    [Fact]
    public void Task_board_shows_waiting_rewards_or_the_progress_of_the_story()
    {
        const string board = "TopLeft/topleftpos/guidenode/guideBtn";
        const int Yard = 600101, Walk = 600102;
        Assert.Equal("Tasks", Text());
        // The third value of the first quest is 1 here and makes the board announce a reward. The
        // update below changes it to 3, and the board then shows the quest's name and progress.
        TaskManager.Instance.recv_step_quest_add_step_s2c(new step_quest_add_step_s2c(1, [new q(Yard, 1, 1, 0), new q(Walk, 0, 2, 0)]));
        Assert.Equal("A reward is waiting", Text());
        World.Run(2);
        // Counted while the reward is announced. The same count is expected after the updates
        // below, so refreshing the board must not leave extra nodes behind.
        var parts = SelfNode.Child(board).Children.Count;
        // A hero's new request adds a badge to the task button. However, the button's text must not say that a reward is waiting.
        FunctionOpenManager.Instance.InitFuncByLevel();
        TaskManager.Instance.recv_hero_time_quest_init_s2c(new hero_time_quest_init_s2c([new hero_time_q(1, 1, 0, 0, 0, 0)], 1));
        // Proves that the hero's request has really switched the badge on. Without this check, the
        // text below could be right just because the request had no effect.
        Assert.True(TaskManager.Instance.GetTaskTipShow());
        // The same update is sent twice, because a repeated refresh is what would pile up nodes
        // under the button.
        for (var times = 0; times < 2; times++) TaskManager.Instance.recv_step_quest_update_s2c(new step_quest_update_s2c([new q(Yard, 1, 3, 0)]));
        World.Run(2);
        Assert.Equal(("Sweep the yard 1/2", parts), (Text(), SelfNode.Child(board).Children.Count));
        // An empty list of quests brings back the neutral text from the start of the test.
        TaskManager.Instance.recv_step_quest_add_step_s2c(new step_quest_add_step_s2c(0, []));
        Assert.Equal("Tasks", Text());

        string Text() => TextOf(board + "/guideLb");
    }

    /// <summary>Many players click the text instead of the icon above it.</summary>
    [Fact]
    public void Click_on_the_label_below_a_button_presses_it()
    {
        // The click goes to the label's position, not to a node, so the hit test must find the
        // button from a point outside its icon.
        var caption = MenuPages.Child("HPanel/pos/first/warehouse/btnLb");
        Hand.Click(caption.Position.AsVector2());
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.ITEM_WND));
    }

    [Fact]
    public void Step_back_returns_to_the_first_page_of_buttons()
    {
        Hand.Click(MenuPages.Child("changeBtn"));
        Settle();
        // The values are read from left to right, so IsSecondPageOpen is the state before StepBack
        // runs. StepBack returns true if it had a page to leave. The second call finds the first
        // page open and returns false.
        Assert.Equal((true, true), (screen.IsSecondPageOpen, screen.StepBack()));
        Assert.Equal((false, false), (screen.IsSecondPageOpen, screen.StepBack()));
    }

    [Fact]
    public void Players_own_panels_are_hidden_in_a_visited_city()
    {
        var called = 0;
        screen.changeType(2, () => called++);
        Assert.False(SelfNode.Active);
        // Repeating the current type must still run the callback, or a caller that waits for it
        // would hang. The count of 3 is reached without a frame, so the callbacks run within
        // changeType.
        screen.changeType(2, () => called++);
        screen.changeType(1, () => called++);
        Assert.Equal((true, 3), (SelfNode.Active, called));
    }

    [Fact]
    public void Only_the_latest_city_screen_listens_to_events()
    {
        var hub = UICenterManager.Instance;
        // The number of listeners with one city screen open. The same number at the end shows that
        // the discarded screens have removed theirs.
        var listeners = EventCenterManager.Instance.Count;
        // Templates now arrive when Deliver is called, which lets the test choose whether they
        // load before or after the next change of screen.
        Assets.IsHoldingBack = true;
        for (var turn = 0; turn < 10; turn++)
        {
            hub.changeMainUI(3, null);
            // In every third round, the battle screen's templates load before the game returns to the city screen. In the other rounds, they load
            // later.
            if (turn % 3 == 0) Assets.Deliver();
            hub.changeMainUI(1, null);
            // Even rounds deliver after the return to the city. Rounds 1, 5 and 7 deliver at
            // neither point, so their requests are still open when the next round starts.
            if (turn % 2 == 0) Assets.Deliver();
            World.Run(2);
        }
        // Round 9 ends without a delivery after its last change, so whatever it still waits for
        // must arrive here before the screen can be checked.
        Assets.Deliver();
        hub.onCityPrepare(true);
        World.Run(40);
        // Late templates of abandoned screens must not add a second city screen or a battle screen
        // to the layer.
        Assert.Equal(["MainUI"], UIManager.Instance.mainUILayer!.Children.Where(static node => node.Exists() && node.Name is "MainUI" or "BattleUI").Select(static node => node.Name));
        Assert.Equal(listeners, EventCenterManager.Instance.Count);
        Assert.True(hub.p_mainWnd!.Node.Active);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Closing_a_window_does_not_show_the_main_screen_before_the_city_is_ready()
    {
        var hub = UICenterManager.Instance;
        // Going to the battle and back creates a city screen that has not yet heard from
        // onCityPrepare. Opening and closing a window in this state must not make it visible.
        hub.changeMainUI(3, null);
        hub.changeMainUI(1, null);
        Windows.open(WndNameDefine.ITEM_WND);
        Settle();
        Windows.hide(WndNameDefine.ITEM_WND, false);
        Assert.False(hub.p_mainWnd!.Node.Active);
        hub.onCityPrepare(true);
        // ActiveInHierarchy also covers the parents, so this fails if the closed window has left
        // the layer above the screen hidden.
        Assert.True(hub.p_mainWnd.Node.ActiveInHierarchy);
    }

    [Fact]
    public void Latest_request_decides_whether_the_buttons_are_shown()
    {
        var shown = screen.Node.Child("shownode");
        screen.AddMainUIShowType(ShowType.WITHOUT_TOUCHAREA);
        // A repeated request counts once: after adding the type twice, a single removal shows the
        // buttons again.
        screen.AddMainUIShowType(ShowType.WITHOUT_TOUCHAREA);
        Assert.False(shown.Active);
        screen.RemoveMainUIShowType(ShowType.WITHOUT_TOUCHAREA);
        Assert.True(shown.Active);
        screen.AddMainUIShowType(ShowType.NORMAL);
        screen.AddMainUIShowType(ShowType.WITHOUT_TOUCHAREA);
        // Removing the older request leaves WITHOUT_TOUCHAREA as the latest one, so the buttons
        // stay hidden. If each removal simply showed the buttons, this would fail.
        screen.RemoveMainUIShowType(ShowType.NORMAL);
        Assert.False(shown.Active);
        // The building editor hides the buttons. They must stay hidden when a window above the editor closes.
        screen.SetIsInBuildingEditor(true);
        screen.RemoveMainUIShowType(ShowType.WITHOUT_TOUCHAREA);
        Assert.False(shown.Active);
        // The window's request is already gone at this point, so leaving the editor is enough to
        // bring the buttons back.
        screen.SetIsInBuildingEditor(false);
        Assert.True(shown.Active);
    }

    /// <summary>
    /// A lesson waits until the screen's buttons have slid in. Here, a window covers the screen before that, so the lesson must not wait any longer.
    /// </summary>
    [Fact]
    public void Lesson_does_not_wait_for_buttons_below_a_window()
    {
        StartLesson();
        screen.Node.Suspend(true);
        // Resuming the screen makes the buttons slide in again, and the lesson waits for them. No
        // frame runs before the next suspension, so the slide cannot have ended by itself.
        screen.Node.Suspend(false);
        Assert.False(IsGuideShown);
        screen.Node.Suspend(true);
        Assert.True(IsGuideShown);
    }

    /// <summary>
    /// The building editor hides the screen's buttons. It can open while they slide in, or below a full-screen window. In both cases, a lesson must
    /// not wait for the buttons.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Lesson_does_not_wait_for_buttons_hidden_by_the_editor(bool isEditorFirst)
    {
        StartLesson();
        // The constructor has already let the buttons slide in, so the lesson starts without
        // waiting.
        Assert.True(IsGuideShown);
        if (isEditorFirst) screen.SetIsInBuildingEditor(true);
        screen.Node.Active = false;
        screen.Node.Active = true;
        // Hiding and showing the screen starts the slide again. With the editor open there are no
        // buttons to wait for, so the lesson stays visible. Otherwise it disappears until the
        // editor opens below.
        Assert.Equal(isEditorFirst, IsGuideShown);
        screen.SetIsInBuildingEditor(true);
        World.Run(40);
        Assert.True(IsGuideShown);
    }

    [Fact]
    public void Page_button_switches_buttons_and_resources_fly_to_a_visible_one()
    {
        var (store, change) = (MenuPages.Child("HPanel/pos/first/warehouse"), MenuPages.Child("changeBtn"));
        // Resources of type 2 fly to the warehouse button while the first page is open. On the
        // second page that button is hidden, so the page button becomes the target.
        Assert.Equal(store.Position, screen.getResTopRes(2));
        Hand.Click(change);
        World.Run(30);
        Assert.Equal((false, true, change.Position), (store.ActiveInHierarchy, MenuPages.Child("VPanel/pos/second/email").ActiveInHierarchy, screen.getResTopRes(2)));
        screen.ChangeToNormalState();
        World.Run(30);
        // The second call finds the first page already open and must leave it open. If it acted as
        // a toggle, the warehouse button would disappear again.
        screen.ChangeToNormalState();
        Assert.Equal((true, store.Position), (store.ActiveInHierarchy, screen.getResTopRes(2)));
    }

    [Fact]
    public void Shards_for_a_new_hero_mark_the_hero_button_and_the_page_button()
    {
        var (hero, change) = (MenuPages.Child("HPanel/pos/first/hero/tips"), MenuPages.Child("changeBtn/tipshownode/tips"));
        Assert.Equal((false, false), (hero.Active, change.Active));
        var shard = item_proto.Instance._table.First(row => row.type == (int)ItemDefine.ItemType.HERO_CHIP);
        // The bag change alone must light both badges: the one on the hero button and the one on
        // the page button.
        Items.Bag.Add(shard.Number, 999);
        Assert.Equal((true, true), (hero.Active, change.Active));
        // The badge on the button to the second page fades in and out.
        var seen = new List<float>();
        // The samples are taken 0.9, 1.4, 2.9, 4.1, 5.2 and 6.3 seconds after the start. They meet
        // the badge invisible, visible twice, halfway through a fade, invisible and visible again.
        // The fourth gets a range because its exact value depends on the frame.
        foreach (var seconds in (float[])[0.9f, 0.5f, 1.5f, 1.2f, 1.1f, 1.1f])
        {
            RunSeconds(seconds);
            seen.Add(change.Get<UISprite>()!.Alpha);
        }
        Assert.Equal([0, 1, 1], seen[..3]);
        Assert.InRange(seen[3], 0.3f, 0.7f);
        Assert.Equal([0, 1], seen[4..]);
        // A window may cover the screen while the badge is fading. Afterwards, the badge must continue to fade in and out.
        RunSeconds(2);
        screen.Node.Active = false;
        screen.Node.Active = true;
        RunSeconds(2);
        Assert.Equal(1, change.Get<UISprite>()!.Alpha);
        screen.UpdateTips(MainUIDefine.FIRSTCHARGE, true);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Visitors_coins_mark_their_button_until_they_are_collected()
    {
        var dot = screen.Node.Child("shownode/selfnode/TopLeft/topleftpos/visitBtn/tips");
        // The final 0 checks that the mark is removed again, not just left unset.
        foreach (var coins in (int[])[0, 4, 0])
        {
            BuildingInfoManager.Instance.recv_building_update_to_be_collected_coin_s2c(new(coins));
            Assert.Equal(coins > 0, dot.Active);
        }
    }

    [Fact]
    public void Notices_are_stacked_in_order_of_arrival()
    {
        MailManager.Instance.recv_mail_arrived_s2c(new(Mail.SampleMails.Of(1)));
        ChargeManager.Instance.recv_card_init_s2c(new((byte)MonthCardType.CANREWARD, 9));
        Assert.False(Notices.Child("guildhelptip").Active);
        Guild.GuildWindowTests.JoinGuild();
        GuildManager.Instance.recv_guild_update_info_s2c(new([Attr(GuildDefine.NEEDHELP_COUNT, 1)]));
        // Each notice in a column is 54 above the previous one, so three arrivals stand at 0, 54
        // and 108. Their order follows the messages, not the order of the nodes.
        Assert.Equal([("emailtip", 0), ("cardtip", 54), ("guildhelptip", 108)], NoticePositions());
        // When a notice disappears, the remaining ones keep their positions until a window covers them. Otherwise, a notice could move away while the
        // player clicks it.
        Hand.Click(Notices.Child("emailtip"));
        Assert.Equal([("cardtip", 54), ("guildhelptip", 108)], NoticePositions());
        // The click has opened a window. Notices may move while a window covers them.
        Settle();
        Windows.hideAll();
        Settle();
        Assert.Equal([("cardtip", 0), ("guildhelptip", 54)], NoticePositions());
        MailManager.Instance.recv_mail_arrived_s2c(new(Mail.SampleMails.Of(2)));
        Assert.Equal([("cardtip", 0), ("guildhelptip", 54), ("emailtip", 108)], NoticePositions());
        // If the fourth notice were placed above the others, it would cover the guest book. It starts a new column instead.
        GroupChallengeManager.Instance.recv_group_challenge_update_stage_s2c(new(1, 60));
        // The card notice is also at height 0, in the first column. Contains is used because the
        // heights alone do not tell the columns apart.
        Assert.Contains(("grouptip", 0), NoticePositions());
        // The stage message gives 60 seconds. After 45 frames the label must have counted down to
        // 59.
        World.Run(45);
        Assert.Contains("59", Notices.Child("grouptip/timeLb").Get<UILabel>()!.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void Returning_notice_takes_the_free_place()
    {
        GroupChallengeManager.Instance.recv_group_challenge_update_stage_s2c(new(1, 60));
        foreach (var mail in (int[])[1, 2])
        {
            MailManager.Instance.recv_mail_arrived_s2c(new(Mail.SampleMails.Of(mail)));
            Assert.Equal([("grouptip", 0), ("emailtip", 54)], NoticePositions());
            // Removes the mail notice while the group notice stays at 0. The second mail must
            // reuse the free place at 54 instead of moving on to 108.
            MailManager.Instance.SetNoticeHadNew(false);
        }
    }

    (string, float)[] NoticePositions() =>
        [.. Notices.Children.Where(node => node.Active).Select(node => (node.Name, node.LocalPosition.Y)).OrderBy(tip => tip.Y)];

    [Fact]
    public void Stamina_shows_its_limit_and_when_it_is_full()
    {
        var cell = SelfNode.Child("TopRight/toprightpos/resnode/resnode1");
        var limit = (int)ItemUtil.GetResMaxLimit(ResourceTypeDefine.PHYSICAL);
        Assert.Equal($"40/{limit}", cell.Child("numLb").Get<UILabel>()!.Text);
        var (bar, full) = (cell.Child("resbgsp/barbgsp").Get<UIProgressBar>()!, cell.Child("resbgsp/barbgsp/barsp/effectnode"));
        Assert.Equal((40f / limit, false), (bar.Value, full.Active));
        // While the screen is hidden, the new amount appears without an animation.
        screen.Node.Active = false;
        // No frame runs before the check, so the bar, the text and the effect for a full bar must
        // all be final at once.
        Set(ATTR_SELF_PHYSICAL, limit);
        Assert.Equal((1, true, $"{limit}/{limit}"), (bar.Value, full.Active, cell.Child("numLb").Get<UILabel>()!.Text));
    }

    [Fact]
    public void Gain_is_counted_up_after_its_arrival_and_spending_ends_the_animation()
    {
        var label = SelfNode.Child("TopRight/toprightpos/resnode/resnode2/numLb").Get<UILabel>()!;
        Set(ATTR_SELF_GOLD, 350);
        RunSeconds(1);
        // After one second the gain of 250 has not arrived, and the label still shows 100. It then
        // rises in ten steps of 25.
        Assert.Equal(["100", "125", "150", "175", "200", "225", "250", "275", "300", "325", "350"], Seen(30));

        Set(ATTR_SELF_GOLD, 950);
        RunSeconds(1.2);
        // 1.2 seconds after the second gain, the label must be between 350 and 950. This makes
        // sure that the spending below interrupts a running animation.
        Assert.InRange(int.Parse(label.Text), 351, 949);
        Set(ATTR_SELF_GOLD, 20);
        // Seen reads the label before its first frame, so a single entry means that 20 appeared at
        // once and the stopped animation did not overwrite it for 30 frames.
        Assert.Equal(["20"], Seen(30));

        List<string> Seen(int frames)
        {
            List<string> seen = [label.Text];
            for (; frames > 0; frames--)
            {
                World.Step();
                if (seen[^1] != label.Text) seen.Add(label.Text);
            }
            return seen;
        }
    }

    [Fact]
    public void Gain_behind_a_window_is_not_animated_afterwards()
    {
        var cell = SelfNode.Child("TopRight/toprightpos/resnode/resnode2");
        Set(ATTR_SELF_GOLD, 350);
        // The layer is hidden while the gain is still on its way. The amount must be correct when
        // the layer returns, and the cell must not pulse for an arrival that nobody saw.
        UICenterManager.Instance.setMainUILayerActive(false);
        RunSeconds(3);
        UICenterManager.Instance.setMainUILayerActive(true);
        Assert.Equal("350", cell.Child("numLb").Get<UILabel>()!.Text);
        for (var frame = 0; frame < 60; frame++)
        {
            World.Step();
            Assert.Equal(Vector3.One, cell.LocalScale);
        }
    }

    [Fact]
    public void Two_level_ups_before_the_tip_are_shown_together()
    {
        // The first level arrives behind a loading screen and the second right after it, with no
        // frame in between. The tip must cover both, starting from level 9.
        LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        Set(ATTR_LEVEL, (short)11);
        LoadingManager.Instance.HideLoading(LoadingType.MSG);
        Set(ATTR_LEVEL, (short)12);
        List<string> shown = [];
        for (var frame = 0; frame < 400; frame++)
        {
            World.Step();
            // While no panel is open, the chain of null checks gives null and nothing is recorded.
            // A separate tip for level 11 would add a second entry.
            if (UIManager.Instance.popWndLayer!.FindDescendant("leveldesLb")?.Parent?.Child("levelLb").Get<UILabel>()!.Text is { } text && shown.LastOrDefault() != text)
                shown.Add(text);
        }
        Assert.Equal(["9 » 12"], shown);
    }

    /// <summary>
    /// The saved level from which the next announcement has to start, or 0 if nothing is waiting.
    /// After a rise from 11 to 13 it is 11 until the panel closes.
    /// </summary>
    static int UnshownLevel => new PerPlayerPreference("untoldlevel").Number;

    [Fact]
    public void Several_level_ups_are_shown_in_one_panel_that_closes()
    {
        Set(ATTR_LEVEL, (short)10);
        Set(ATTR_LEVEL, (short)12);
        World.Run(10);
        // A lower level must not change the open panel, which keeps its highest level, 12. It does
        // become the starting point of the next rise.
        Set(ATTR_LEVEL, (short)11);
        var panel = Assert.Single(UIManager.Instance.popWndLayer!.Children, node => node.Exists() && node.Name == "RoleUpLevelTips");
        // The reward adds up the levels reached, 10, 11 and 12. Level 9 is left out because the
        // player already had it.
        var stamina = Enumerable.Range(10, 3).Sum(static level => level_proto.Instance.FindById(level)!.addplysical);
        Assert.Equal(("9 » 12", $"+{stamina}"), (panel.Child("bg/levelLb").Get<UILabel>()!.Text, panel.Child("bg/AddNode/addvalueLb").Get<UILabel>()!.Text));
        RunSeconds(4);
        Assert.False(panel.Exists());

        // The panel about the new level closes when the player clicks, but ignores clicks right after it has opened. Until it is closed, the level is
        // saved as not yet announced, so that the panel appears again after a restart.
        PopWindowManager.Instance.hideAllWithOutUIWnd();
        Set(ATTR_LEVEL, (short)13);
        World.Run(10);
        Hand.Click(Vector2.Zero);
        World.Run(20);
        Assert.Equal((true, 11), (TipsManager.Instance.IsLevelTipOpen, UnshownLevel));
        Hand.Click(Vector2.Zero);
        RunSeconds(1);
        Assert.Equal(0, UnshownLevel);
        Assert.False(TipsManager.Instance.IsLevelTipOpen);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Each_new_level_is_shown_for_its_full_time_in_the_panel()
    {
        Set(ATTR_LEVEL, (short)10);
        RunSeconds(2.5);
        Set(ATTR_LEVEL, (short)11);
        RunSeconds(2.5);
        // In the test above, a single panel is gone 10 frames and four seconds after the level
        // rises. Here five seconds have passed, so the panel is still open just because level 11
        // has restarted its time.
        Assert.True(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Level_panel_lists_functions_of_skipped_levels()
    {
        List<string> shown = [];
        TipsManager.Instance.DirecOpenRoleUplevelTips(4, 6);
        // The limit of 2000 frames keeps the test from hanging if the panel stays open, and the
        // last assertion then reports it. The name is read before each step, so the first function
        // must be there at once.
        for (var frame = 0; frame < 2000 && TipsManager.Instance.GetIsHadTip(); frame++)
        {
            var name = UIManager.Instance.popWndLayer!.FindDescendant("openNode")!.Child("nameLb").Get<UILabel>()!.Text;
            if (shown.LastOrDefault() != name) shown.Add(name);
            World.Step();
        }
        Assert.Equal(["Automatic battle", "Rally"], shown);
        Assert.False(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void New_speech_replaces_the_previous_one_and_each_calls_back_once()
    {
        var talk = SelfNode.Child("TopMiddle/talkpos").Get<MainUITalkUI>()!;
        var ends = new List<string>();
        talk.showTalk("one", () => ends.Add("one"));
        World.Run(10);
        talk.showTalk("two", () => ends.Add("two"));
        // Replacing a speech ends it, so its callback runs inside the second showTalk call.
        Assert.Equal(["one"], ends);
        World.Run(80);
        // The first speech would have run out during these 80 frames. An unchanged list shows that
        // its old timer no longer calls back. The second speech ends within the next two frames.
        Assert.Equal(["one"], ends);
        World.Run(2);
        Assert.Equal(["one", "two"], ends);
        Assert.False(talk.Node.Child("talkpanel").Active);
    }

    [Fact]
    public void Gauge_fills_up_before_the_next_stage_begins()
    {
        var tide = ZombieTideManager.Instance;
        LoadTable(new zombie_tide_degree_proto(), """{ "1": { "yellow_limit": 100, "red_limit": 150 } }""");
        tide.recv_zombie_tide_degree_update_s2c(new(1, new zombie_tide_danger(1, 80)));
        screen.changeType(2, null);
        screen.changeType(1, null);
        var gauge = SelfNode.Child("TopLeft/topleftpos/zombietide");
        var (text, red) = (gauge.Child("bar/barLb").Get<UILabel>()!, gauge.Child("bgsp/warntip"));
        Assert.Equal((true, "80/100", false), (gauge.Active, text.Text, red.Active));

        // The next stage starts at 10 of 150, although the gauge still shows 80 of 100. It must
        // first climb to 100, passing 95, and then switch to the new limit.
        tide.recv_zombie_tide_danger_update_s2c(new(new zombie_tide_danger(2, 10)));
        var seen = new List<string>();
        for (var frame = 0; frame < 90; frame++)
        {
            World.Step();
            if (seen.LastOrDefault() != text.Text) seen.Add(text.Text);
        }
        Assert.Contains("95/100", seen);
        Assert.Equal(("10/150", true), (seen[^1], red.Active));
        // Skips the first run of texts with the old limit. If one appears later, the gauge has
        // jumped back to the finished stage.
        Assert.DoesNotContain(seen.SkipWhile(each => each.EndsWith("/100")), each => each.EndsWith("/100"));
    }

    [Fact]
    public void Shortcut_opens_after_its_marker_has_arrived()
    {
        var column = SelfNode.Child("MiddleRight/middlerightpos");
        column.Active = true;
        var marker = column.Child("choosenode");
        var rest = marker.LocalPosition;
        World.Run(3);
        Hand.Click(column.Child("robot"));
        World.Step();
        Assert.NotEqual(rest, marker.LocalPosition);
        // The marker left its place one frame after the click and is back four frames later. This
        // shortcut opens no window.
        World.Run(4);
        Assert.Equal((rest, false), (marker.LocalPosition, Windows.isHaveOpenWnd()));

        Hand.Click(column.Child("renzaoren"));
        // The window must not open at the click itself, but after the marker's movement, which is
        // over within four frames.
        Assert.False(Windows.isOpen(WndNameDefine.HEROLIST_WND));
        World.Run(4);
        Assert.True(Windows.isOpen(WndNameDefine.HEROLIST_WND));
    }
}
