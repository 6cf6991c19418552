namespace Client;

// Whoever stands in the city, and whom nobody tells anything, is shown the way on.
public sealed partial class GuideManager
{
    const int LookInterval = 500, LooksUntilLed = 2;

    int quietLooks;

    void LeadOnAtHome()
    {
        if (m_isGuideIng || !FunctionOpenManager.IsPlayerFree || ++quietLooks == LooksUntilLed && TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY)) quietLooks = 0;
    }

    /// <summary>The player wants to hear no more of it for now: not before he has done something else.</summary>
    internal void Skip()
    {
        stopGuide();
        quietLooks = LooksUntilLed;
    }
}
