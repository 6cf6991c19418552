namespace Client;

public sealed partial class GameStart
{
    const float ForegroundWait = 1;

    /// <summary>Whether to inform the server when the game closes. False if the player quits because the server does not answer.</summary>
    bool m_isExitProactive = true;

    /// <summary>Handles the back key. Closes the topmost tip or window, leaves the current mode, or else asks whether to quit.</summary>
    public void ShowBackAction()
    {
        if (!isInitComplete || !PlatformManager.Instance.CurPlatform.exitgame_hook()) return;
        if (IsBlockedByTutorial || Global.loadingMgr.isInSceneLoading())
        {
            if (!Global.guideMgr.GetGuideIsOnlyDialog()) return;
            if (!Global.popWndMgr.isOpen(WndNameDefine.TOP_DIALOG)) showExitGameTips();
            // Ignores the key if the open dialog must be answered, because the game cannot continue without the answer.
            else if (Global.popWndMgr.getWndByname(WndNameDefine.TOP_DIALOG) is { MustAnswer: false }) Global.popWndMgr.hide(WndNameDefine.TOP_DIALOG, false);
        }
        else if (Global.tipsMgr.GetIsHadTip()) Global.tipsMgr.HideCurTip();
        else if (Global.popWndMgr.GetIsCurCanBackCloseWnd()) Global.popWndMgr.OnCurWndBackClose();
        else if (Global.buildingCityMgr.GetIsInBuildingEditor()) Global.buildingCityMgr.CheckAndDoQuitEditor();
        else if (Global.battleMgr.IsInbattleScene) Global.uiCenterMgr.ShowBattleExitTip();
        else if (!Global.uiCenterMgr.StepBack()) showExitGameTips();
    }

    /// <summary>
    /// Whether a tutorial blocks the back key. If the tutorial allows taps outside its target, the key can still close a tip or a window.
    /// </summary>
    static bool IsBlockedByTutorial => Global.guideMgr.IsTeaching
        && !(Global.guideMgr.AllowsClicks && (Global.tipsMgr.GetIsHadTip() || Global.popWndMgr.GetIsCurCanBackCloseWnd()));

    public void showExitGameTips() => AskToExit(() => exit(true));

    [ForScripts] public void showRestartGameTips() => AskToExit(() => restartGame(false));

    static void AskToExit(Action action) => Global.dialogMgr.ShowTopDialog(new DialogArgs
    {
        info = DialogTexts.Text("Common_exit_game", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE),
        btnLeftstr = DialogTexts.Text("Common_exit_game_yes", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
        btnRightstr = DialogTexts.Text("Common_exit_game_no", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL),
        // Highlights the button that keeps the player in the game, since players tap highlighted buttons out of habit.
        btnLeftIconstr = "bead_petrol",
        btnRightIconstr = "bead_ember",
        btnLeftFunc = _ => action(),
    });

    public void exit(bool isProactive)
    {
        m_isExitProactive = isProactive;
        App.Quit();
    }

    public void RestartApp() => App.Restart();

    void OnPause(bool isPaused)
    {
        if (Global.gameState != GameState.GAMING) return;
        PauseClean();
        NotificationManager.Instance.ApplicationPauseHook(isPaused);
        if (isPaused) return;
        DelayCall(ForegroundWait, () =>
        {
            if (Global.gameState == GameState.GAMING) Global.netWorkMgr.SendMsg(new client_goto_foreground_c2s(), false, true);
        });
    }

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    public void PauseClean() { }

    void OnQuit()
    {
        ModelCacheManager.Instance.onQuit();
        if (Global.gameState == GameState.GAMING) ElvaChatManager.logout();
        gameQuitOrRestart(false);
    }

    void gameQuitOrRestart(bool beKickout)
    {
        // Skipped between two sessions, when there are no managers and no connection to close.
        if (Global.schedulerMgr is not null && Global.netWorkMgr is { } network)
        {
            if (!beKickout && m_isExitProactive && network.IsInit) network.SendMsg(new user_exit_c2s(), false, true);
            network.clear();
        }
        NotificationManager.Instance.ApplicationExitHook();
        Global.gameState = GameState.STOP;
    }

    bool isBetweenSessions;

    /// <summary>Ends the session, for example so that another user can log in. The login screen opens in the next frame at the earliest.</summary>
    public void restartGame(bool beKickout)
    {
        if (isBetweenSessions) return;
        session++;
        IsStartingSession = true;
        ElvaChatManager.logout();
        gameQuitOrRestart(beKickout);
        Global.popWndMgr.hideAll();
        Global.schedulerMgr.stop();
        // Resets the game's speed. An interrupted battle may have paused or accelerated the game, but the restart needs a running clock.
        Global.schedulerMgr.ClearPauses();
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

    public void GameUpdateInternal() => CheckForUpdates(() => StartGame(true));

    void CheckForUpdates(Action done)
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
