namespace Client;

// Whoever stands in the city, and whom nobody tells anything, is shown the way on.
public sealed partial class GuideManager
{
    const int LookInterval = 500, LooksUntilLed = 2;

    int quietLooks;

    void LeadOnAtHome()
    {
        if (m_isGuideIng || !FunctionOpenManager.IsPlayerFree || ++quietLooks == LooksUntilLed && LeadOn()) quietLooks = 0;
    }

    /// <summary>What teaches more comes again when the player comes home.</summary>
    bool LeadOn()
    {
        var way = Candidates(GuideTriggerType.JoinScene, [SceneDefine.SCENE_ID_MAINCITY]).FirstOrDefault(static step => LeadsOn(guide_show_config.Instance.FindById(step)));
        if (way != NoStep) execuitGuide(way);
        return way != NoStep;
    }

    /// <summary>The player wants to hear no more of it for now: not before he has done something else.</summary>
    internal void Skip()
    {
        stopGuide();
        quietLooks = LooksUntilLed;
    }
}
