namespace Client;

// Whoever stands in the city, and whom nobody tells anything, is shown the way on.
public sealed partial class GuideManager
{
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
