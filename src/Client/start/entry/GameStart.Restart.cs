namespace Client;

public sealed partial class GameStart
{
    /// <summary>Whether a session has ended and the next one has not started yet.</summary>
    bool isBetweenSessions;

    /// <summary>Ends the session. The return to the login begins in the next frame.</summary>
    public void restartGame(bool beKickout)
    {
        if (isBetweenSessions) return;
        session++;
        IsBeginning = true;
        ElvaChatManager.logout();
        gameQuitOrRestart(beKickout);
        Global.popWndMgr.hideAll();
        Global.schedulerMgr.stop();
        // Resets the game time, which the restart needs, since the interrupted battle may have paused or accelerated it.
        Global.schedulerMgr.ForgetPauses();
        Global.schedulerMgr.resumeScale();
        StopAllRoutines();
        Global.gameState = GameState.RESTART;
    }

    void ContinueRestart()
    {
        isBetweenSessions = true;
        CleanScripts();
        Global.gameState = GameState.LOADING;
        Global.sceneMgr.showSceneNoTable(SceneDefine.SCENE_ID_LOGIN, "Scenes/LoginScene", "", _ => CleanSession(), null, true, true);
    }

    void CleanSession()
    {
        LoggerHelper.Debug("-----restartGame SCENE_ID_LOGIN ");
        Launcher?.InitCompotents(false);
        Global.schedulerMgr.Destroy();
        Global.httpClietnMgr.Destroy();
        (Global.schedulerMgr, Global.httpClietnMgr) = (null!, null!);
        World.Find("UIRoot")?.DestroyNow();
        Release(baseAssets);
        baseAssets = [];
        Launcher?.addLoadPercent(StepPercent);
        GameHook.doClean();
        GC.Collect();
        Launcher?.addLoadPercent(StepPercent);
        isInitComplete = false;
        GameUpdateInternal();
    }

    /// <summary>Checks for new content before the next session.</summary>
    public void GameUpdateInternal() => LookForContent(() => StartGame(true));

    void LookForContent(Action done)
    {
        if (!AppConfig.IS_NEED_UPDATE || Launcher is null)
        {
            DelayCall(ShortWait, done);
            return;
        }
        Launcher.startVersionUpInternal();
        Node.Add<VersionUpBehaviour>().onUpdateComplete = () =>
        {
            Launcher.finishVersionUpInternal();
            procFilesXml();
            DelayCall(ShortWait, done);
        };
    }
}
