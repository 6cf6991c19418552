namespace Client;

// Pauses the scenario while a dialog is open, such as the question whether to quit, so that the player misses nothing.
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

    /// <summary>The animations run in real time, so pausing the game does not stop them.</summary>
    void Animate(bool isOn)
    {
        foreach (var player in m_unFinAnimator.Where(static player => player.Exists())) player.setAnimatorEnable(isOn);
    }
}
