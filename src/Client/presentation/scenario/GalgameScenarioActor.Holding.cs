namespace Client;

// Whoever is asked whether to leave misses nothing of the story.
public sealed partial class GalgameScenarioActor
{
    bool isHeld;

    void HoldWhileAsked()
    {
        isHeld = true;
        Global.schedulerMgr.pauseGame(this);
        SoundManager.Instance.pauseSceneSound();
        Animate(false);
        PopWindowManager.Instance.OnceClosed(WndNameDefine.TOP_DIALOG, GoOn);
    }

    void GoOn()
    {
        isHeld = false;
        Global.schedulerMgr.resumeGame(this);
        if (Global.isSessionOpen) SoundManager.Instance.resumeSceneSound();
        Animate(true);
    }

    /// <summary>Pictures move in real time, also while the game stands.</summary>
    void Animate(bool isOn)
    {
        foreach (var player in m_unFinAnimator.Where(static player => player.Exists())) player.setAnimatorEnable(isOn);
    }
}
