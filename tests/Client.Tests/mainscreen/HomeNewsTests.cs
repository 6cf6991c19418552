using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.MainScreen;

/// <summary>Tests for announcements that wait until the player is in the city and no window is open.</summary>
public sealed class HomeNewsTests : WindowFixture
{
    const int GuideStepId = 1;

    public HomeNewsTests()
    {
        LoadTable(new guide_trigger_config(), "{}");
        MainCharManager.Instance.initBaseData(new o { attrs = [Level(3)] });
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        World.Run(40);
    }

    static kvobject Level(short level) => new() { key = ATTR_LEVEL, value = level };

    static void SetLevel(short level) => MainCharManager.Instance.UpdateBaseData([Level(level)]);

    static string VisibleNews()
    {
        string[] seen = [TipsManager.Instance.GetIsHadTip() ? "level" : "", Windows.isOpen(WndNameDefine.NEW_FUNC_OPEN_NAME) ? "function" : "",
            IsGuideShown && IsGuideFingerVisible ? "way on" : "", GuideManager.Instance.SpeechBubbleArea is not null ? "words" : ""];
        return string.Join(" and ", seen.Where(static each => each.Length > 0));
    }

    static bool IsGuideFingerVisible => Windows.getWndByname(WndNameDefine.GUIDE_WND_NAME)!.Node.Child("guidenode/fingernode").Active;

    List<string> RecordNews(int seconds)
    {
        List<string> shown = [];
        for (var frame = 0; frame < seconds * Clock.FramesPerSecond; frame++)
        {
            World.Step();
            if (VisibleNews() is { Length: > 0 } now && now != shown.LastOrDefault()) shown.Add(now);
        }
        return shown;
    }

    /// <summary>
    /// If isLedAlready is true, the first hint in the city is already visible when the level rises. The hint must then be hidden until the
    /// announcements are over.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Level_tip_new_functions_and_hints_are_shown_in_order_and_never_over_a_window(bool isLedAlready)
    {
        LoadTable(new guide_trigger_config(),
            Samples.TableText([new guide_trigger_configItem { id = $"{(int)GuideDefine.GuideTriggerType.JoinScene}_{SceneDefine.SCENE_ID_MAINCITY}", show_type = [GuideStepId] }]));
        LoadTable(new guide_show_config(), Samples.TableText([new guide_show_configItem { id = $"{GuideStepId}", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0],
            areawh = [90, 90], arrow_type = 2, arrow_scale = 1000 }]));
        Windows.open(WndNameDefine.EXPLAIN_WND, [5]);
        Settle();
        if (isLedAlready) GuideManager.Instance.execute(GuideStepId);
        SetLevel(4);
        Assert.DoesNotContain(RecordNews(2), static seen => seen != "way on");
        Windows.hide(WndNameDefine.EXPLAIN_WND, false);
        Assert.Equal(["level", "function", "way on"], RecordNews(16).SkipWhile(static seen => seen == "way on"));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// A lesson about a new level and the tip about this level can be due at the same time, for example when the reward in a task window raises the
    /// level.
    /// </summary>
    [Fact]
    public void Lesson_about_a_level_waits_for_the_level_tip()
    {
        LoadTable(new guide_trigger_config(), Samples.TableText([new guide_trigger_configItem { id = $"{(int)GuideDefine.GuideTriggerType.RoleLevelUp}_4", show_type = [1] }]));
        LoadTable(new guide_smalltalk_config(), Samples.TableText([new guide_smalltalk_configItem { id = "7", talk = "Well done" }]));
        LoadTable(new guide_show_config(), Samples.TableText([new guide_show_configItem { id = "1", type = 1, trigger_event = (int)GuideDefine.GuideTriggerEvent.WITH_SMALLDIALOG,
            pos_type = (int)GuideDefine.GuideAreaType.UNAREA, isforce = 1, smalltalk = "7" }]));
        Windows.open(WndNameDefine.EXPLAIN_WND, [5]);
        Settle();
        SetLevel(4);
        Assert.Empty(RecordNews(2));
        Windows.hide(WndNameDefine.EXPLAIN_WND, false);
        Assert.Equal(["level", "words"], RecordNews(6));
    }

    [Fact]
    public void Level_tip_interrupts_a_lesson_but_new_functions_wait_until_it_ends()
    {
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], arrow_type = 2, arrow_scale = 1000, mask_type = 1 });
        World.Run(10);
        Assert.Equal("way on", VisibleNews());
        SetLevel(4);
        Assert.Equal(["level", "way on"], RecordNews(8));
        GuideManager.Instance.stopGuide();
        Assert.Equal(["function"], RecordNews(6));
    }

    /// <summary>The tip about a new level waits until all windows are closed. The player may quit the game before that.</summary>
    [Fact]
    public void Level_tip_that_was_not_seen_is_shown_at_the_next_login()
    {
        SetLevel(5);
        RestartSession();
        MainCharManager.Instance.initBaseData(new o { attrs = [Level(5)] });
        Assert.True(((IHomeNews)MainCharManager.Instance).CanShow);
    }

    /// <summary>The player can miss an announcement, for example if the game ends before or during it.</summary>
    [Fact]
    public void Missed_announcement_of_a_new_function_is_shown_next_time_and_only_once()
    {
        SetLevel(4);
        Assert.True(IsAnnouncementPending());
        FunctionOpenManager.Instance.RemoveWindowShowFunc(FunctionOpenDefine.FUNC_TASK);
        Assert.False(IsAnnouncementPending());
    }

    bool IsAnnouncementPending()
    {
        RestartSession();
        LoadGameTables();
        MainCharManager.Instance.initBaseData(new o { attrs = [Level(4)] });
        FunctionOpenManager.Instance.InitFuncByLevel();
        Assert.True(FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK));
        return !FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK, true);
    }
}
