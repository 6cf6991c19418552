using System.Numerics;
using Client.Tests.Windows;
using Engine;
using GuideTriggerType = Shared.GuideDefine.GuideTriggerType;

namespace Client.Tests.Tutorial;

public sealed class GuideWndTests : WindowFixture
{
    const int Action = 1, SpeechEvent = 3, FixedPosition = 2, NoPosition = 3, WidgetPosition = 1;

    static GuideManager Guide => GuideManager.Instance;

    static Node Overlay => Windows.getWndByname(WndNameDefine.GUIDE_WND_NAME)!.Node;

    static Node Skip => Overlay.Child("unusualnode");

    static bool IsVisible(string name) => Overlay.FindDescendant(name)!.ActiveInHierarchy;

    static Vector2 PositionOf(string name) => Overlay.FindDescendant(name)!.LocalPosition.AsVector2();

    static guide_show_configItem Step(Action<guide_show_configItem>? set = null)
    {
        var step = new guide_show_configItem
        {
            id = "1", type = 1, trigger_event = Action, pos_type = FixedPosition, areapos = [100, 50], areawh = [100, 40], area_type = 1, arrow_type = 2, arrow_scale = 1000, mask_type = 2,
        };
        set?.Invoke(step);
        return step;
    }

    Node Button(string name, Vector2 position)
    {
        var node = new Node(name, UIManager.Instance.wndLayer) { LocalPosition = new(position, 0) };
        node.Add<UIWidget>().SetSize(80, 60);
        node.OnClick(_ => Guide.execuitNextGuide(true));
        return node;
    }

    sealed class RowCell : NewQorBaseCell;

    /// <summary>The target would otherwise move away from the finger.</summary>
    [Fact]
    public void Wheel_does_not_scroll_the_list_that_contains_the_target()
    {
        var view = new Node("view", UIManager.Instance.wndLayer);
        view.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 600, 450);
        var template = new Node("rowCell", view, active: false);
        template.Add<UIWidget>().SetSize(80, 80);
        var list = new Node("list", view).Add<QorGridList>();
        list.cellW = 100;
        list.cellH = 100;
        list.direction = QorGridList.ScrollDirection.VERTICAL;
        list.cellTemplateObj = template;
        list.IsNeedFirstInMove = false;
        list.OnCreateCell += static cell => cell.Add<RowCell>();
        list.init();
        list.SetData([.. Enumerable.Range(0, 20).Cast<object>()]);
        list.GetCellByIndex(0)!.Node.Name = "first";
        StartLesson(Step(static step => (step.pos_type, step.widgit_path) = (WidgetPosition, "WndLayer/view/list/first")));
        Hand.Click(Vector2.Zero);
        Turn();
        Assert.Equal(0, list.getContainerPos().Y);
        Guide.stopGuide();
        Turn();
        Assert.NotEqual(0, list.getContainerPos().Y);

        void Turn()
        {
            World.Run(3);
            World.Ui.Input.ReportWheel(-1);
            World.Run(5);
        }
    }

    [Fact]
    public void Highlight_ring_and_finger_fit_their_target()
    {
        StartLesson(Step(step => (step.posoffset, step.arrow_off, step.arrow_dir) = ([10, 0], [-60, 80], 180)));
        Assert.Equal((new Vector2(120, 50), new Vector2(120, 50)), (PositionOf("circlesp"), PositionOf("fangsp")));
        var hole = Overlay.FindDescendant("fangsp")!.Get<UISprite>()!;
        Assert.Equal((152, 92, false), (hole.Width, hole.Height, IsVisible("yuansp")));
        // The finger moves away from its first position and back again, within 25 frames.
        var finger = Overlay.Child("guidenode/fingernode/fingersp");
        var start = finger.LocalPosition.AsVector2();
        Assert.Equal(new Vector2(60, 130), start);
        World.Run(12);
        Assert.InRange(Vector2.Distance(start, finger.LocalPosition.AsVector2()), 25, 30);
        World.Run(13);
        Assert.InRange(Vector2.Distance(start, finger.LocalPosition.AsVector2()), 0, 1);
        Assert.Equal([], Errors);
    }

    /// <summary>A lesson can also point at something that it only explains, such as a bar that does not react to clicks.</summary>
    [Theory]
    [InlineData(NoPosition, false)]
    [InlineData(FixedPosition, true)]
    public void Explanations_continue_with_each_click_and_block_other_clicks(int positionType, bool isPointedAt)
    {
        LoadTable(new guide_smalltalk_config(), Samples.TableText([new guide_smalltalk_configItem { id = "1", talk = "a", next_talkid = 2 },
            new guide_smalltalk_configItem { id = "2", talk = "GUIDE_UNUSUAL_JUMP_STR" }]));
        var clicks = 0;
        Button("below", default).OnClick(_ => clicks++);
        StartLesson(Step(step => (step.trigger_event, step.pos_type, step.isforce, step.smalltalk) = (SpeechEvent, positionType, 1, "1")));
        Settle();
        Assert.Equal((true, true, isPointedAt), (IsVisible("talkLb"), IsVisible("nextSp"), IsVisible("fingernode")));
        Hand.Click(Vector2.Zero);
        // The second click of a double click must not skip the next text.
        Hand.Click(Vector2.Zero);
        Assert.Equal((true, "Skip lesson"), (Guide.getIsGuiding(), Overlay.FindDescendant("talkLb")!.Get<UILabel>()!.Text));
        World.Run(10);
        Hand.Click(Vector2.Zero);
        Assert.Equal((false, 0), (Guide.getIsGuiding(), clicks));
        World.Run(10);
        Hand.Click(Vector2.Zero);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Lesson_overlay_waits_for_its_target_and_follows_it()
    {
        StartLesson(Step(step => (step.pos_type, step.widgit_path) = (WidgetPosition, "WndLayer/late")));
        Settle();
        Assert.Equal((true, false, true), (Guide.getIsGuiding(), IsVisible("fingernode"), Guide.IsCanExecuteNextStep()));
        var button = Button("late", new(-200, 0));
        World.Run(20);
        Assert.Equal((true, new Vector2(-200, 0), false), (IsVisible("fingernode"), PositionOf("circlesp"), Guide.IsCanExecuteNextStep()));
        button.LocalPosition = new(50, 70, 0);
        World.Run(2);
        Assert.Equal(new Vector2(50, 70), PositionOf("circlesp"));
        button.Active = false;
        RunSeconds(2);
        Assert.True(Guide.getIsGuiding());
        RunSeconds(1.2);
        Assert.False(Guide.getIsGuiding());
    }

    /// <summary>
    /// If the next step appeared at the previous step's target, a double click there would also end the next step, before the player has seen it.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Next_step_is_never_shown_at_the_previous_target(int frames)
    {
        Button("yard", new(200, 0));
        Button("door", new(-200, 0));
        StartLesson(Step(static step => (step.pos_type, step.widgit_path, step.next_show) = (WidgetPosition, "WndLayer/yard", 2)),
            Step(static step => (step.id, step.pos_type, step.widgit_path, step.mask_type) = ("2", WidgetPosition, "WndLayer/door", 0)));
        Settle();
        // Ends the step after different numbers of frames, since the overlay does not look for its target in every frame.
        World.Run(frames);
        Guide.End(GuideStepEnd.Done);
        for (var frame = 0; frame < 5 * Clock.FramesPerSecond && !IsVisible("fingernode"); frame++) World.Step();
        Assert.Equal((2, new Vector2(-200, 0)), (Guide.CurrentStep, PositionOf("circlesp")));
    }

    [Fact]
    public void Waiting_speech_is_hidden_while_a_window_is_open()
    {
        StartLesson(Step(step => (step.trigger_event, step.trigger_wnd_name, step.pos_type, step.smalltalk) = ((int)GuideDefine.GuideTriggerEvent.WITH_ACTION_DONOTHING, "kettle", NoPosition, "1")));
        Settle();
        Assert.NotNull(Guide.SpeechBubbleArea);
        Assert.False(IsVisible("nextSp"));
        Windows.open(WndNameDefine.EXPLAIN_WND, [5]);
        Settle();
        Assert.Null(Guide.SpeechBubbleArea);
        Windows.hide(WndNameDefine.EXPLAIN_WND, false);
        Settle();
        Assert.NotNull(Guide.SpeechBubbleArea);
    }

    /// <summary>
    /// If a list behind the reward window reloads, the current step of the lesson is shown again. The step's pointing finger must still stay hidden
    /// until the reward window has closed.
    /// </summary>
    [Fact]
    public void Finger_is_hidden_while_rewards_are_shown()
    {
        Windows.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, null)]);
        Settle();
        Button("below", new(100, 50));
        StartLesson(Step(step => (step.pos_type, step.widgit_path) = (WidgetPosition, "WndLayer/below")));
        Settle();
        Guide.ShowCurGuideShow(false);
        Assert.False(IsVisible("fingernode"));
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Settle();
        Assert.True(IsVisible("fingernode"));
    }

    /// <summary>
    /// A lesson that is offered only once may interrupt a hint, since hints can be shown again later. If the hint's last step was visible, the hint
    /// counts as learnt.
    /// </summary>
    [Theory]
    [InlineData(0, "there", GuideTriggerType.BuingingLevelUp, 2, true)]
    [InlineData(2, "there", GuideTriggerType.BuingingLevelUp, 1, false)]
    [InlineData(2, "there", GuideTriggerType.OpenWnd, 1, false)]
    // The current step's target is in a window that is not open. If a different window opens now, its lesson may replace the current one.
    [InlineData(2, "nowhere", GuideTriggerType.OpenWnd, 2, false)]
    [InlineData(2, "nowhere", GuideTriggerType.BuingingLevelUp, 1, false)]
    public void Hints_are_replaced_by_new_lessons(int mask, string target, GuideTriggerType happens, int step, bool isSaved)
    {
        Button("there", default);
        LoadTable(new guide_trigger_config(), Samples.TableText([new guide_trigger_configItem { id = $"{(int)happens}_1_1", show_type = [2] }]));
        StartLesson(Step(first => (first.mask_type, first.pos_type, first.widgit_path, first.isneed_record) = (mask, WidgetPosition, $"WndLayer/{target}", 1)), Step(static second => second.id = "2"));
        Assert.Equal(step == 2, Guide.TriggerEvent(happens, 1, 1));
        Assert.Equal((step, isSaved), (Guide.CurrentStep, Guide.GetIsHadGuideId(1)));
        Assert.False(Guide.TriggerEvent(happens, 1, 1));
    }

    [Fact]
    public void Lesson_can_be_skipped_seven_seconds_after_a_useless_click()
    {
        var button = Button("there", new(100, 50));
        StartLesson(Step(step => step.next_show = 1));
        RunSeconds(9);
        Assert.False(Skip.Active);
        Hand.Click(new Vector2(-300, -200));
        RunSeconds(4);
        // A click on the step's target restarts the countdown after which the skip button appears. Moving or hiding the overlay does not.
        Hand.Click(button);
        RunSeconds(6);
        Assert.False(Skip.Active);
        Hand.Click(new Vector2(-300, -200));
        Guide.AdjustOnlyCurGuideShow();
        Guide.HideCurGuideShow();
        RunSeconds(7.1);
        Assert.True(Skip.ActiveInHierarchy);
        Hand.Click(Skip.Child("jumpBtn"));
        Assert.False(Guide.getIsGuiding());
    }

    [Theory]
    [InlineData("nowhere", false)]
    [InlineData("there", true)]
    public void Lesson_counts_as_learnt_only_if_its_last_step_was_visible(string target, bool isLearnt)
    {
        var button = Button("there", new(100, 50));
        StartLesson(Step(step => (step.pos_type, step.widgit_path, step.isneed_record, step.mask_type) = (WidgetPosition, $"WndLayer/{target}", 1, 2)));
        World.Run(10);
        button.Active = false;
        RunSeconds(4);
        Assert.Equal((false, isLearnt), (Guide.getIsGuiding(), Guide.GetIsHadGuideId(1)));
    }

    /// <summary>
    /// If the next step is in a different window, the current step ends when this window opens. Neither a click alone nor any other window ends it.
    /// </summary>
    [Fact]
    public void Lesson_step_ends_when_the_next_steps_window_opens()
    {
        var button = new Node("there", UIManager.Instance.wndLayer) { LocalPosition = new(100, 50, 0) };
        button.Add<UIWidget>().SetSize(80, 60);
        button.OnClick(static () => { });
        StartLesson(Step(static step => (step.pos_type, step.widgit_path, step.next_show) = (WidgetPosition, "WndLayer/there", 2)),
            Step(static step => (step.id, step.pos_type, step.widgit_path, step.next_show) = ("2", WidgetPosition, $"WndLayer/{WndNameDefine.EXPLAIN_WND}/any", 3)), Step(static step => step.id = "3"));
        World.Run(10);
        Windows.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, null)]);
        Settle();
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        Settle();
        Assert.Equal(1, Guide.CurrentStep);
        Hand.Click(button);
        World.Run(10);
        Assert.Equal(1, Guide.CurrentStep);
        Windows.open(WndNameDefine.EXPLAIN_WND, [5]);
        Settle();
        Assert.Equal(2, Guide.CurrentStep);
    }

    /// <summary>If a window opens while the player is pressing the target, the press does not count as a click.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_real_click_on_the_target_ends_the_step(bool isInterrupted)
    {
        var button = new Node("there", UIManager.Instance.wndLayer) { LocalPosition = new(100, 50, 0) };
        button.Add<UIWidget>().SetSize(80, 60);
        button.OnClick(static () => { });
        StartLesson(Step(static step => (step.pos_type, step.widgit_path) = (WidgetPosition, "WndLayer/there")));
        World.Run(10);
        Hand.Press(Hand.Middle(button));
        if (isInterrupted) Windows.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, null)]);
        Hand.Release(Hand.Middle(button));
        World.Run(10);
        Assert.Equal(isInterrupted, Guide.getIsGuiding());
    }

    [Fact]
    public void Lesson_without_a_target_cannot_be_skipped()
    {
        Assert.True(Windows.open(WndNameDefine.EXPLAIN_WND, [5]));
        Settle();
        StartLesson(Step(static step => step.widgit_path = "MainUILayer/MainUI/button"));
        Hand.Click(new Vector2(-300, -200));
        RunSeconds(9);
        Assert.Equal((true, false, false), (Guide.getIsGuiding(), IsVisible("fingernode"), Skip.Active));
    }

    [Fact]
    public void Back_key_closes_the_question_instead_of_the_window_below()
    {
        Assert.True(Windows.open(WndNameDefine.EXPLAIN_WND, [5]));
        Settle();
        StartLesson(Step());
        DialogManager.Instance.showDialog("a", null, null);
        Settle();
        Assert.True(Guide.getIsGuiding());
        Windows.OnCurWndBackClose();
        Settle();
        Assert.Equal((false, true), (Windows.isOpen(WndNameDefine.COMMON_DIALOG), Windows.isOpen(WndNameDefine.EXPLAIN_WND)));
    }

    /// <summary>The skip button must also move away from buttons that appear later.</summary>
    [Fact]
    public void Skip_button_covers_no_other_button()
    {
        Node[] others = [Button("counter", new(0, 330)), Button("sign", new(60, 260))];
        StartLesson(Step());
        Hand.Click(new Vector2(-300, -200));
        RunSeconds(7.2);
        AssertUnblocked(others);
        var late = Button("late", Skip.Position.AsVector2());
        // Reorders the windows, as happens whenever one opens or closes.
        Windows.reorderDepth();
        RunSeconds(1);
        AssertUnblocked([.. others, late]);
    }

    static void AssertUnblocked(Node[] others)
    {
        Assert.True(Skip.ActiveInHierarchy);
        Assert.DoesNotContain(others, static other => UiRectangle.Around(other).Overlaps(UiRectangle.Around(Skip)));
    }

    [Fact]
    public void Hidden_lesson_overlay_blocks_clicks_except_on_dialogs()
    {
        Button("below", default);
        StartLesson(Step(step => (step.trigger_event, step.isforce, step.next_show) = (0, 1, 0)));
        Guide.HideCurGuideShow();
        Hand.Click(Vector2.Zero);
        Assert.True(Guide.getIsGuiding());

        var answers = 0;
        DialogManager.Instance.showDialog("Sure?", _ => answers++, null);
        Settle();
        Guide.ShowCurGuideShow(false);
        Assert.False(IsVisible("guidenode"));
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        Settle();
        Assert.Equal((1, true, true), (answers, Guide.getIsGuiding(), IsVisible("guidenode")));
    }

    /// <summary>
    /// The overlay is hidden while a window opens, and an event at the end of the opening shows it again. If a second window interrupts the opening,
    /// this event is never sent. The overlay must then reappear without the event.
    /// </summary>
    [Fact]
    public void Hidden_lesson_overlay_reappears_by_itself()
    {
        StartLesson(Step());
        Guide.HideCurGuideShow();
        RunSeconds(2.5);
        Assert.False(IsVisible("guidenode"));
        RunSeconds(1);
        Assert.True(IsVisible("guidenode"));
    }

    [Fact]
    public void Lesson_that_starts_below_a_dialog_waits_for_the_answer()
    {
        var answers = 0;
        DialogManager.Instance.showDialog("Sure?", _ => answers++, null);
        Settle();
        StartLesson(Step(step => (step.trigger_event, step.pos_type, step.isforce, step.smalltalk) = (SpeechEvent, NoPosition, 1, "1")));
        Settle();
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        Settle();
        Assert.Equal((1, true, true), (answers, Guide.getIsGuiding(), IsVisible("guidenode")));
    }

    /// <summary>The second target is so tall that the speech bubble fits neither above nor below it.</summary>
    [Theory]
    [InlineData(100, 40)]
    [InlineData(300, 640)]
    public void Speech_bubble_stays_on_the_screen_and_never_covers_its_target(int x, int height)
    {
        StartLesson(Step(step => (step.smalltalk, step.smalltalkpos, step.arrow_off, step.areapos, step.areawh) = ("1", [0, 0], [0, 100], [x, 50], [100, height])));
        var (bubble, target) = (UiRectangle.Around(Overlay.FindDescendant("talknode")!, Overlay), UiRectangle.Around(new Vector2(x, 50), new Vector2(100, height)));
        Assert.True(bubble.Intersect(target).IsEmpty);
        Assert.True(bubble is { Top: <= 375, Bottom: >= -375, Left: >= -667, Right: <= 667 });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Notice_does_not_cover_the_lessons_text(bool isNoticeFirst)
    {
        if (isNoticeFirst) FlyWordManager.Instance.showSystemTips("You lead your team");
        StartLesson(Step(step => (step.trigger_event, step.pos_type, step.smalltalk, step.smalltalkpos) = (SpeechEvent, NoPosition, "1", [0, 230])));
        Settle();
        if (!isNoticeFirst) FlyWordManager.Instance.showSystemTips("Try the lit ones");
        World.Run(20);
        var notice = UiRectangle.Around(UIManager.Instance.msgLayer!.GetAll<FlyWordLabel>().Single().Node);
        Assert.False(notice.Overlaps(UiRectangle.Around(Overlay.FindDescendant("talknode")!)));
    }

    [Fact]
    public void Closing_all_windows_does_not_end_the_lesson()
    {
        StartLesson(Step());
        Windows.hideAll();
        Assert.True(IsGuideShown);
        Guide.stopGuide();
        Assert.Equal([], Windows.OpenWindowNames);
    }
}
