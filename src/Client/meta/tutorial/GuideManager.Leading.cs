namespace Client;

// Shows the way to the next task when the player is in the city and nothing else is happening.
public sealed partial class GuideManager
{
    /// <summary>The lesson that led to something the player could not afford. Null if there is none.</summary>
    int? unaffordableLesson;

    /// <summary>
    /// Stops a lesson that has led to something the player cannot afford. Until the next scene change, the finger leads to other things, or it would
    /// return here again and again. The way to a reward that is already earned is still shown.
    /// </summary>
    internal void OnUnaffordable()
    {
        var lesson = m_currentGuideId / LessonRows.StepsOfLesson;
        if (!guide_show_config.Instance._table.Exists(step => step.Number / LessonRows.StepsOfLesson == lesson && PopWindowManager.Instance.isOpen(GuideTarget.WindowOf(step)))) return;
        unaffordableLesson = lesson;
        stopGuide();
    }

    bool IsAffordable(int step) => step / LessonRows.StepsOfLesson != unaffordableLesson || step % LessonRows.StepsOfLesson > LessonRows.Reward;

    /// <summary>Starts a step that shows the way to the next task. Returns false if there is none.</summary>
    internal bool StartHint()
    {
        var way = Candidates(GuideTriggerType.JoinScene, [SceneDefine.SCENE_ID_MAINCITY]).FirstOrDefault(static step => IsHintStep(guide_show_config.Instance.FindById(step)));
        if (way != NoStep) execuitGuide(way);
        return way != NoStep;
    }

    /// <summary>Skips the lesson. The next hint waits until the player has done something else.</summary>
    internal void Skip()
    {
        End(GuideStepEnd.Skipped);
        HomeNewsManager.Instance.PauseHints();
    }
}
