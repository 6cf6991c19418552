namespace Client;

// Whoever stands in the city, and whom nobody tells anything, is shown the way on.
public sealed partial class GuideManager
{
    /// <summary>The lesson for which the player lacks the means.</summary>
    int? tooDear;

    /// <summary>
    /// He cannot pay for what he has been led to. Until he comes home from somewhere he is led to other things, or the finger would bring him here again
    /// and again. What is paid already still leads on to its reward.
    /// </summary>
    internal void OnTooDear()
    {
        var lesson = m_currentGuideId / LessonRows.StepsOfLesson;
        if (!guide_show_config.Instance._table.Exists(step => step.Number / LessonRows.StepsOfLesson == lesson && PopWindowManager.Instance.isOpen(GuideTarget.WindowOf(step)))) return;
        tooDear = lesson;
        stopGuide();
    }

    bool IsAffordable(int step) => step / LessonRows.StepsOfLesson != tooDear || step % LessonRows.StepsOfLesson > LessonRows.Reward;

    /// <summary>What teaches more comes again when the player comes home. False when there is no way to show.</summary>
    internal bool LeadOn()
    {
        var way = Candidates(GuideTriggerType.JoinScene, [SceneDefine.SCENE_ID_MAINCITY]).FirstOrDefault(static step => LeadsOn(guide_show_config.Instance.FindById(step)));
        if (way != NoStep) execuitGuide(way);
        return way != NoStep;
    }

    /// <summary>The player wants to hear no more of it for now: not before he has done something else.</summary>
    internal void Skip()
    {
        End(GuideStepEnd.Skipped);
        HomeNewsManager.Instance.LeaveAlone();
    }
}
