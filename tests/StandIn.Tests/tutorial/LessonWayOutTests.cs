using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Tests tutorial lessons in the city at unsuitable moments, such as while a window is open.</summary>
public sealed class LessonWayOutTests : ClientFixture
{
    const int GoToBuildingStep = 8, ChooseBuilding = 5, Building = 5, Yard = 103;

    static GuideManager Guide => GuideManager.Instance;

    /// <summary>Closes the first dialogue, so that a hint shows the way to the first task.</summary>
    public LessonWayOutTests() : base(Interface.Build, SampleLogin.Restart)
    {
        SpinUntil(static () => ExplorationBot.IsInCity && Guide.getIsGuiding(), "the city did not load");
        SpinUntil(() =>
        {
            if (!Guide.IsShowingHint && World.Clock.Frame % 30 == 0) new Hand(World).Click(Vector2.Zero);
            return Guide.IsShowingHint;
        }, "the hint about the first task did not appear");
    }

    static GuideWnd? Overlay => PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME) as GuideWnd;

    [Fact]
    public void Player_can_drag_the_town_while_a_hint_shows_the_way()
    {
        SpinUntil(static () => Overlay?.Wanted is not null, "the hint did not point at a target");
        var camera = CameraManager.Instance.GetWorldCamera()!.Node;
        var start = camera.Position;
        new Hand(World).Drag(new(0, 100), new(200, 150), frames: 10);
        World.Run(10);
        Assert.True(Guide.IsShowingHint);
        Assert.NotEqual(start, camera.Position);
    }

    /// <summary>The camera only moves to the building once the finger has left the map. Until then, the lesson waits.</summary>
    [Fact]
    public void Lesson_waits_only_until_the_finger_leaves_the_map()
    {
        Guide.stopGuide();
        World.Run(10);
        var hand = new Hand(World);
        hand.Press(new Vector2(0, 100));
        StartLesson(new() { id = "1", type = GoToBuildingStep, widgit_path = $"{Yard}", next_show = 2 },
            new() { id = "2", type = 1, trigger_event = ChooseBuilding, isforce = 1, pos_type = Building, widgit_path = $"{Yard}", arrow_type = 2, arrow_scale = 1000, mask_type = 1 });
        hand.MoveTo(new Vector2(60, 140));
        World.Run(30);
        Assert.Equal((1, false), (Guide.CurrentStep, LoadingManager.Instance.ActiveTypes.Any()));
        hand.Release(new Vector2(60, 140));
        SpinUntil(() => Overlay?.Wanted is not null, "the lesson did not point at the building");
        hand.Click(Overlay!.Wanted!.Value.Center);
        SpinUntil(() => !Guide.getIsGuiding(), "the lesson did not end after the click");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Lesson_continues_after_a_click_on_another_building()
    {
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not point at a target");
        var (step, town) = (Guide.CurrentStep, BuildingCityManager.Instance);
        var lamphouse = BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.MAIN_BASE)!;
        new Hand(World).Click(GameUtils.ChangePosFormWorldToUI(town.GetBuildingWorldPos(lamphouse)).AsVector2());
        Assert.True(UICenterManager.Instance.p_mainWnd!.ChoiceButtons!.Active);
        Assert.Equal(step, Guide.CurrentStep);
    }

    /// <summary>The click must open the fair, and not only close the speech bubble.</summary>
    /// <param name="below">How far below the middle of the button to click. The button's name is 50 units below the middle.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void Click_on_the_explained_fair_button_opens_the_fair(float below)
    {
        const int dinner = 6201;
        Guide.stopGuide();
        Guide.execuitGuide(dinner);
        SpinUntil(static () => Overlay is { SpeechBubbleArea: not null, Wanted: not null }, "the fair button was not explained");
        new Hand(World).Click(Overlay!.Wanted!.Value.Center - new Vector2(0, below));
        SpinUntil(static () => PopWindowManager.Instance.isOpen(WndNameDefine.ACTIVITY_ENTRY_WND), "the click did not open the fair");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Lesson_about_the_city_waits_until_all_windows_are_closed()
    {
        Guide.stopGuide();
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.SETTING_WND), "the settings do not open");
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = ChooseBuilding, isforce = 1, pos_type = Building, widgit_path = $"{Yard}",
            arrow_type = 2, arrow_scale = 1000, mask_type = 1 });
        World.Run(200);
        Assert.Equal((1, null), (Guide.CurrentStep, Overlay?.Wanted));
        PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false);
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not point at the building");
    }

    [Fact]
    public void Level_tip_is_read_before_a_lesson_continues_in_the_window_below()
    {
        Guide.stopGuide();
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.SETTING_WND), "the settings do not open");
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.SETTING_WND)!.Node;
        var button = new Node("there", window);
        button.Add<UIWidget>().SetSize(80, 60);
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 1, widgit_path = $"WndLayer/{window.Name}/there", arrow_type = 2, arrow_scale = 1000, mask_type = 2 });
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not point at the button");
        TipsManager.Instance.DirecOpenRoleUplevelTips(4, 6);
        SpinUntil(TipsManager.Instance.GetIsHadTip, "the level-up message did not appear");
        World.Run(10);
        Assert.Equal((1, null), (Guide.CurrentStep, Overlay?.Wanted));
        TipsManager.Instance.HideCurTip();
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not continue");
    }

    [Fact]
    public void Speech_waits_until_the_level_tip_is_closed()
    {
        Guide.stopGuide();
        World.Run(10);
        TipsManager.Instance.DirecOpenRoleUplevelTips(8, 10);
        SpinUntil(TipsManager.Instance.GetIsHadTip, "the level-up message did not appear");
        const int spoken = (int)GuideDefine.GuideTriggerEvent.WITH_SMALLDIALOG;
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = spoken, pos_type = 3, isforce = 1, smalltalk = guide_smalltalk_config.Instance._table[0].id });
        World.Run(10);
        Assert.Equal((true, null), (TipsManager.Instance.GetIsHadTip(), Overlay?.SpeechBubbleArea));
        new Hand(World).Click(new Vector2(0, -300));
        SpinUntil(static () => Overlay?.SpeechBubbleArea is not null, "the speech bubble did not appear");
        Assert.Equal((false, 1), (TipsManager.Instance.GetIsHadTip(), Guide.CurrentStep));
    }

    /// <summary>
    /// While the tutorial only shows a hint, the back key must still close windows and offer to leave the game. This must also work if a window
    /// covers the hint.
    /// </summary>
    [Fact]
    public void Back_key_closes_windows_above_a_hidden_lesson()
    {
        GameStart.isInitComplete = true;
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not point at a target");
        GoBack();
        Assert.NotNull(DialogManager.Instance.TopDialog);
        GoBack();
        Assert.Null(DialogManager.Instance.TopDialog);
        string[] windows = [WndNameDefine.PLAYER_MSG_WND, WndNameDefine.CHANGE_NAME_WND_NAME];
        foreach (var name in windows)
        {
            PopWindowManager.Instance.open(name);
            SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(name), $"{name} does not open");
            World.Run(30);
        }
        foreach (var name in windows.Reverse())
        {
            Assert.True(Guide.getIsGuiding());
            GoBack();
            Assert.False(PopWindowManager.Instance.isOpen(name), $"{name} did not close");
        }
    }

    [Fact]
    public void Back_key_closes_a_window_darkened_by_a_lesson_which_then_returns()
    {
        GameStart.isInitComplete = true;
        PopWindowManager.Instance.open(WndNameDefine.STAGETASK_WND);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.STAGETASK_WND) && Overlay?.Wanted is not null && !Guide.IsShowingHint, "the lesson did not point at a task");
        GoBack();
        Assert.False(PopWindowManager.Instance.isOpen(WndNameDefine.STAGETASK_WND));
        SpinUntil(static () => Overlay?.Wanted is not null, "the lesson did not return");
    }

    /// <summary>
    /// An interrupted lesson starts again when the player is back in the city. If the player has skipped the lesson, it does not start again
    /// immediately.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Interrupted_lesson_returns_in_the_city(bool isSkipped)
    {
        if (isSkipped) Guide.Skip();
        else Guide.stopGuide();
        World.Run(150);
        Assert.Equal(!isSkipped, Guide.getIsGuiding());
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.SETTING_WND), "the settings do not open");
        World.Run(30);
        PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false);
        SpinUntil(static () => Guide.IsShowingHint && Overlay?.Wanted is not null, "the lesson did not return");
    }

    void GoBack()
    {
        World.Ui.Input.ReportBack();
        World.Run(30);
    }
}
