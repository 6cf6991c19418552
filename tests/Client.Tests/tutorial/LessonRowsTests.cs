using System.Text.Json;
using static Shared.GuideDefine;

namespace Client.Tests.Tutorial;

public sealed class LessonRowsTests : GameFixture
{
    public LessonRowsTests() => LoadGameTables();

    [Fact]
    public void Every_lesson_step_can_end()
    {
        var steps = guide_show_config.Instance._table;
        Assert.NotEmpty(steps);
        Assert.All(steps, static step =>
        {
            var ends = (GuideTriggerEvent)step.trigger_event;
            Assert.True(Enum.IsDefined((GuideShowType)step.type), $"{step.id} has an unknown type");
            Assert.True(ends != GuideTriggerEvent.WITH_DIALOG || step.dialogId != 0, $"{step.id} waits for a conversation but has none");
            // Lessons must not wait for this window, since no code opens it.
            Assert.NotEqual("PlayerNameWnd", step.wnd_name);
            // Only steps with a speech bubble may block all other clicks. Any click ends such a step, so the player cannot get stuck.
            Assert.Equal(ends == GuideTriggerEvent.WITH_SMALLDIALOG, step.isforce != 0);
        });
    }

    /// <summary>
    /// A click on a building only shows its buttons. If the next step were in a window, the lesson would wait for this window forever.
    /// </summary>
    [Fact]
    public void Lesson_step_about_a_building_is_followed_by_one_of_its_buttons()
    {
        var after = guide_show_config.Instance._table.Where(static step => step.pos_type == (int)GuideAreaType.BUILDING_POS && step.next_show != 0)
            .Select(static step => guide_show_config.Instance.FindById(step.next_show)!).ToArray();
        Assert.NotEmpty(after);
        Assert.All(after, static step => Assert.Contains("/buildingnode/actionnode/", step.widgit_path));
    }

    [Fact]
    public void Every_lesson_has_a_trigger_and_is_saved_only_at_its_end()
    {
        var begun = guide_trigger_config.Instance._table.SelectMany(static trigger => trigger.show_type).ToHashSet();
        var followed = guide_show_config.Instance._table.Select(static step => step.next_show).ToHashSet();
        Assert.All(guide_show_config.Instance._table, step =>
        {
            Assert.True(begun.Contains(step.Number) || followed.Contains(step.Number), $"no trigger or other step starts {step.id}");
            Assert.True(step.isneed_record == 0 || step.next_show == 0, $"{step.id} saves the lesson before its last step");
            Assert.Equal(step.isneed_record == 1 ? step.Number / 100 : 0, step.lesson);
        });
    }

    /// <summary>A step ends when the next step's window opens, so a window that never opens would block the lesson.</summary>
    [Fact]
    public void Every_window_used_by_lessons_can_be_opened() =>
        Assert.All(guide_show_config.Instance._table.Select(GuideTarget.WindowOf).Where(static window => window.Length > 0), static window => Assert.Contains(window, PopWindowManager.Instance.Names));

    /// <summary>
    /// The lesson starts in the city once the player has reached level 10, even if this happened during an exploration. Players who have completed
    /// the story's third stage do not need the lesson. Stage 0 means that the whole story is completed.
    /// </summary>
    [Theory]
    [InlineData(10, 3, 1301)]
    [InlineData(9, 3, 0)]
    [InlineData(60, 4, 0)]
    [InlineData(60, 0, 0)]
    public void Last_lesson_waits_in_the_city_only_for_beginners(int level, int stage, int step)
    {
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, level)]));
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(stage, [], []));
        SetCompletedLessons(static lesson => lesson != 13);
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.Equal(step, GuideManager.Instance.CurrentStep);
    }

    /// <summary>
    /// The player has completed the first exploration level, but has not repaired the yard yet. If the level's reward is unclaimed, the lesson must
    /// point at it first.
    /// </summary>
    [Theory]
    [InlineData(TASK_STATE.UNRECEIVED, 392)]
    [InlineData(TASK_STATE.HISTORY, 202)]
    public void Lesson_shows_claimable_tasks_before_open_ones(TASK_STATE level, int step)
    {
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(1, [new q(600101, 0, (int)TASK_STATE.UNFINISH, 0), new q(600102, 1, (int)level, 0)], []));
        GuideManager.Instance.TriggerEvent(GuideTriggerType.OpenWnd, WndNameDefine.STAGETASK_WND);
        Assert.Equal(step, GuideManager.Instance.CurrentStep);
    }

    [Fact]
    public void Interrupted_lesson_about_a_new_function_is_repeated()
    {
        const int firstStep = 3001, function = FunctionOpenDefine.FUNC_SALLY;
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 8)]));
        SetCompletedLessons(static lesson => lesson != 30);
        FunctionOpenManager.Instance.ProcessFuncID([function]);
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.False(GuideManager.Instance.getIsGuiding(), "the lesson started before the new function was announced");
        FunctionOpenManager.Instance.RemoveWindowShowFunc(function);
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.Equal(firstStep, GuideManager.Instance.CurrentStep);
        GuideManager.Instance.stopGuide();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.False(GuideManager.Instance.getIsGuiding(), "the lesson started again after it was stopped");
    }

    /// <summary>The player has started the first errand before the lesson could point at it. The lesson must then count as learnt.</summary>
    [Fact]
    public void Lesson_counts_as_learnt_if_the_player_found_its_end_alone()
    {
        const int lastStep = 3003;
        GuideManager.Instance.execute(lastStep);
        GuideManager.Instance.End(GuideStepEnd.TargetMissing);
        Assert.Equal((false, true), (GuideManager.Instance.getIsGuiding(), GuideManager.Instance.GetIsHadGuideId(30)));
        Assert.Equal(1, guide_show_config.Instance.FindById(lastStep)!.isoptional);
    }

    [Fact]
    public void No_two_functions_are_announced_at_one_level()
    {
        const int byLevel = 1;
        var levels = funcopen_proto.Instance._table.Where(static row => row.open_type == byLevel && row.isneedwnd != 0).Select(static row => row.open_condition[0]).ToArray();
        Assert.Equal(levels.Distinct(), levels);
    }

    /// <summary>
    /// The player has seen the lesson in the window of the ruined infirmary, but has closed this window again. The lesson must first lead back to it.
    /// </summary>
    [Fact]
    public void Lesson_leads_to_the_ruined_infirmary_before_its_beds()
    {
        const int mend = 600202, treat = 600203, toRuin = 801;
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(2, [.. ((int[])[mend, treat]).Select(static task => new q(task, 0, (int)TASK_STATE.UNFINISH, 0))], []));
        SetCompletedLessons(static lesson => lesson is not (9 or 13));
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.Equal(toRuin, GuideManager.Instance.CurrentStep);
    }

    [Fact]
    public void Features_can_add_their_own_lessons_with_shared_triggers()
    {
        using var first = JsonDocument.Parse("""{ "places": { "board": "A/B", "gate": "C/D" }, "1": { "begins": ["2_1"], "again": true, "steps": [{ "at": "gate" }] }, "2": { "final": true, "begins": ["2_2"], "steps": [{ "says": "Bye" }] } }""");
        using var second = JsonDocument.Parse("""{ "20": { "begins": ["2_1"], "steps": [{ "at": "gate" }, { "at": "rival" }, { "at": "area 0 -200 300 80" }] } }""");
        var (rule, rows) = (new LessonRows(), new GeneratedRows());
        rule.Make(second.RootElement, rows);
        rule.Make(first.RootElement, rows);
        rule.Finish(rows);
        Assert.Equal("[101,2001]", rows.Tables["guide_trigger_config"]["2_1"].GetProperty("show_type").GetRawText());
        var steps = rows.Tables["guide_show_config"];
        Assert.Equal(["25(2,0)", "25(2,0)", "25(20,0)"], new[] { "101", "201", "2001" }.Select(step => steps[step].GetProperty("condition").GetString()));
        Assert.Equal((int)GuideAreaType.MIRROR_INDEX, steps["2002"].GetProperty("pos_type").GetInt32());
        Assert.Equal("[0,-200][300,80]", steps["2003"].GetProperty("areapos").GetRawText() + steps["2003"].GetProperty("areawh").GetRawText());
    }

    [Fact]
    public void No_dialogue_choice_leads_back_to_itself() =>
        Assert.All(option_show_config.Instance._table, static choice => Assert.DoesNotContain(0, choice.next_talk_ids));
}
