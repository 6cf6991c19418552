namespace Client;

// Pauses the scenario while a dialog is open, such as the question whether to quit, so that the player misses nothing.
public sealed partial class GalgameScenarioActor
{
    bool isPausedForDialog;

    void PauseForDialog()
    {
        isPausedForDialog = true;
        Global.schedulerMgr.pauseGame(this);
        SoundManager.Instance.pauseSceneSound();
        Animate(false);
        PopWindowManager.Instance.OnceClosed(WndNameDefine.TOP_DIALOG, Resume);
    }

    void Resume()
    {
        isPausedForDialog = false;
        Global.schedulerMgr.resumeGame(this);
        if (Global.isSessionOpen) SoundManager.Instance.resumeSceneSound();
        Animate(true);
    }

    /// <summary>Stops or continues the animations. Pausing the game does not stop them, since they run in real time.</summary>
    void Animate(bool isOn)
    {
        foreach (var player in m_unFinAnimator.Where(static player => player.Exists())) player.setAnimatorEnable(isOn);
    }
}
