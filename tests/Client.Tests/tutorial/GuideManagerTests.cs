using GuideTriggerType = Shared.GuideDefine.GuideTriggerType;

namespace Client.Tests.Tutorial;

public sealed class GuideManagerTests : GameFixture
{
    const int WindowStep = 3, WaitEvent = 6;

    static GuideManager Guide => GuideManager.Instance;

    public GuideManagerTests() => LoadGameTables();

    /// <summary>Returns a step that shows nothing, so that only the test can end it.</summary>
    static guide_show_configItem Step(int id, int next = 0, string condition = "", int saved = 0) =>
        new() { id = $"{id}", type = WindowStep, next_show = next, condition = condition, isneed_record = saved };

    void Rows(string key, int[] candidates, params guide_show_configItem[] steps)
    {
        LoadTable(new guide_trigger_config(), Samples.TableText([new guide_trigger_configItem { id = key, show_type = [.. candidates] }]));
        LoadTable(new guide_show_config(), Samples.TableText(steps));
    }

    static void SetFinishedSteps(params int[] ids) => Guide.recv_role_guide_init_s2c(new role_guide_init_s2c(ids));

    [Fact]
    public void First_step_with_a_fulfilled_condition_starts_the_lesson()
    {
        Rows("3_BagWnd", [1, 2], Step(1, condition: "25(9,1)"), Step(2, next: 3, saved: 1), Step(3));
        SetFinishedSteps(8);
        Assert.False(Guide.TriggerEvent(GuideTriggerType.OpenWnd, "ShopWnd"));
        Assert.True(Guide.getIsCanTriggerEvent(GuideTriggerType.OpenWnd, "BagWnd"));
        Assert.False(Guide.getIsGuiding());

        var ends = 0;
        Assert.True(Guide.TriggerEvent(GuideTriggerType.OpenWnd, () => ends += Guide.getIsGuiding() ? 10 : 1, "BagWnd"));
        Assert.False(Guide.TriggerEvent(GuideTriggerType.OpenWnd, "BagWnd"));
        Guide.execuitNextGuide(true);
        Assert.Equal((true, true, false), (Guide.getIsGuiding(), Guide.GetIsHadGuideId(2), Guide.GetIsHadGuideId(3)));
        Guide.execuitNextGuide(true);
        Assert.Equal((false, 1), (Guide.getIsGuiding(), ends));
        SetFinishedSteps();
        Assert.False(Guide.GetIsHadGuideId(2));
    }

    /// <summary>
    /// Ends the last step of lesson 31 in several ways. If the lesson counts as learnt, this is saved, and the lesson is not offered again.
    /// </summary>
    [Theory]
    [InlineData(GuideStepEnd.Done, true)]
    [InlineData(GuideStepEnd.TargetMissing, true)]
    [InlineData(GuideStepEnd.Left, false)]
    [InlineData(GuideStepEnd.Skipped, false)]
    public void Lesson_is_saved_by_its_lesson_number(GuideStepEnd how, bool isSaved)
    {
        var step = Step(3107, saved: 1);
        step.lesson = 31;
        StartLesson(step);
        Guide.End(how);
        Assert.Equal((false, isSaved, false), (Guide.getIsGuiding(), Guide.GetIsHadGuideId(31), Guide.GetIsHadGuideId(3107)));
    }

    [Fact]
    public void Script_can_end_a_step_without_naming_a_window()
    {
        var step = Step(1);
        (step.trigger_wnd_name, step.next_show) = ("BagWnd", 2);
        StartLesson(step);
        Guide.ExecuteNextGuideWithParams(["ShopWnd"]);
        Assert.True(Guide.getIsGuiding());
        Guide.ExecuteNextGuideWithParams(null!);
        Assert.False(Guide.getIsGuiding());
    }

    [Fact]
    public void Hints_use_the_same_conditions_as_lessons()
    {
        LoadTable(new mainui_guide_proto(), Samples.TableText([new mainui_guide_protoItem { id = "1" }, new mainui_guide_protoItem { id = "2", condition = "25(9,1)" }]));
        Assert.Equal((true, false, false), Holds());
        SetFinishedSteps(9);
        Assert.Equal((true, true, false), Holds());

        static (bool, bool, bool) Holds() =>
            GuideFuncOpenManager.Instance is var hints ? (hints.CheckCond(1), hints.CheckCond(2), hints.CheckCond(3)) : default;
    }

    [Theory]
    [InlineData(0, 2, false)]
    [InlineData(1, 2, true)]
    [InlineData(1, 4, false)]
    public void Step_continues_after_a_scene_change_only_if_its_row_allows_it(int goesOn, int next, bool expected)
    {
        var step = Step(1, next);
        step.changescene_goon = goesOn;
        Rows("2_7", [1], step, Step(2), Step(4, condition: "25(9,1)"));
        Assert.True(Guide.TriggerEvent(GuideTriggerType.JoinScene, 7));
        Assert.False(Guide.TriggerEvent(GuideTriggerType.JoinScene, 7));
        Guide.onBeforeChangeScene();
        Assert.Equal(goesOn == 1, Guide.getIsGuiding());
        Assert.Equal(expected || goesOn == 0, Guide.TriggerEvent(GuideTriggerType.JoinScene, goesOn == 0 ? 7 : 8));
        Assert.Equal(expected || goesOn == 0, Guide.getIsGuiding());
    }

    /// <summary>
    /// If the player declines a lesson about a new building, the lesson must not be offered again after each battle. Lessons that are not about
    /// anything new (0) are offered again.
    /// </summary>
    [Theory]
    [InlineData(LessonRows.BuildingNews, false)]
    [InlineData(0, true)]
    public void Lesson_about_a_new_building_is_offered_once_per_session(int news, bool isOfferedAgain)
    {
        var step = Step(1);
        step.news = news;
        Rows("2_7", [1], step);
        foreach (var isOffered in (bool[])[true, isOfferedAgain])
        {
            Assert.Equal(isOffered, Guide.TriggerEvent(GuideTriggerType.JoinScene, 7));
            Guide.stopGuide();
        }
    }

    [Theory]
    [InlineData("BC_7", "", "BC_7", 2)]
    [InlineData("", "", "BC_7", 2)]
    [InlineData("BC_3", "", "BC_7", 1)]
    // If the awaited event happens while the next step's condition is not met, the lesson ends, since the event will not come again.
    [InlineData("BC_7", "25(9,1)", "BC_7", 0)]
    [InlineData("BC_3", "25(9,1)", "BC_7", 1)]
    public void Waiting_step_ends_with_its_event(string awaited, string condition, string received, int step)
    {
        var wait = Step(1, 2);
        wait.trigger_event = WaitEvent;
        wait.trigger_wnd_name = awaited;
        wait.fix_show_type = 1;
        var next = Step(2, condition: condition);
        next.fix_show_type = 2;
        StartLesson(wait, next);
        Guide.ExecuteNextWaitActionGuide(received);
        Assert.Equal(step, Guide.getGuideFixShowType());
        if (step == 2) Guide.ExecuteNextWaitActionGuide(received);
        Assert.Equal(step, Guide.getGuideFixShowType());
    }

    [Fact]
    public void Paused_lesson_step_resumes_once()
    {
        StartLesson(Step(1));
        Guide.pauseGuide();
        Assert.False(Guide.getIsGuiding());
        Guide.resumeGuide();
        Assert.True(Guide.getIsGuiding());
        Guide.stopGuide();
        Guide.resumeGuide();
        Assert.False(Guide.getIsGuiding());
    }

    [Fact]
    public void Lesson_about_a_new_item_waits_for_the_city()
    {
        Rows("6_3001", [1], Step(1));
        Assert.True(Guide.TriggerEvent(GuideTriggerType.GetNewItem, 3001));
        Assert.Equal((false, true), (Guide.getIsGuiding(), WorldManager.Instance.getIsHaveSceneChangedFunc()));
    }

    [Theory]
    [InlineData(GuideTriggerType.OpenWnd, "3_A", "A")]
    [InlineData(GuideTriggerType.OpenWnd, "3_A_2", "A", 2, 3)]
    [InlineData(GuideTriggerType.CloseWnd, "10_A_2", "A", 2)]
    [InlineData(GuideTriggerType.CloseWnd, "10_A", "A", 2, 3)]
    [InlineData(GuideTriggerType.BattleNewRoundStart, "5_253000001_1_1", 253000001, 1, 1)]
    [InlineData(GuideTriggerType.BattleNewWaveStart, "14_7_1", 7, 1, 1)]
    [InlineData(GuideTriggerType.RoleLevelUp, "15_12", 12, 13)]
    public void Every_lesson_trigger_has_a_key(GuideTriggerType type, string key, params object[] arguments)
    {
        Rows(key, [1], Step(1));
        Assert.True(Guide.getIsCanTriggerEvent(type, arguments));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("1(5,10)", true)]
    [InlineData("1(8,10)", false)]
    [InlineData("1(7,7)&25(3,1)", false)]
    [InlineData("1(8,9)|25(3,0)", true)]
    [InlineData("7(0)", true)]
    [InlineData("7(2)", false)]
    [InlineData("6(103,0,3)", true)]
    [InlineData("6(103,1,3)", false)]
    [InlineData("26(0)", false)]
    [InlineData("33(1,5)", false)]
    [InlineData("11(1)", false)]
    [InlineData("5(600101,1)", true)]
    [InlineData("5(600101,2)", false)]
    [InlineData("32(1,1)", true)]
    [InlineData("36(1,0)", true)]
    [InlineData("36(1,1)", false)]
    public void Lesson_conditions_use_the_current_state_of_the_game(string condition, bool holds)
    {
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 7)]));
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(2, [new q(600101, 1, 1, 0)], []));
        Assert.Equal(holds, Guide.getDecide(condition));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void All_stages_count_as_complete_after_the_last_one()
    {
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(0, [], []));
        Assert.False(Guide.getDecide("32(0,1)"));
    }

    [Theory]
    [InlineData("1")]
    [InlineData("1(5)")]
    [InlineData("1(5,x)")]
    [InlineData("1(1,9)&1(1,9)|1(1,9)")]
    public void Unreadable_condition_is_false(string condition) => Assert.False(Guide.getDecide(condition));
}
