namespace Client;

public sealed partial class GameStart
{
    const float ForegroundWait = 1;

    /// <summary>The player ends the game himself, and the server is told.</summary>
    bool m_isExitProactive = true;

    /// <summary>What the back key does, the nearest thing first.</summary>
    public void ShowBackAction()
    {
        if (!isInitComplete || !PlatformManager.Instance.CurPlatform.exitgame_hook()) return;
        if (IsHeldByLesson || Global.loadingMgr.isInSceneLoading())
        {
            if (!Global.guideMgr.GetGuideIsOnlyDialog()) return;
            if (!Global.popWndMgr.isOpen(WndNameDefine.TOP_DIALOG)) showExitGameTips();
            // Somebody waits for the answer: without it nothing would be sent any more.
            else if (Global.popWndMgr.getWndByname(WndNameDefine.TOP_DIALOG) is { MustAnswer: false }) Global.popWndMgr.hide(WndNameDefine.TOP_DIALOG, false);
        }
        else if (Global.tipsMgr.GetIsHadTip()) Global.tipsMgr.HideCurTip();
        else if (Global.popWndMgr.GetIsCurCanBackCloseWnd()) Global.popWndMgr.OnCurWndBackClose();
        else if (Global.buildingCityMgr.GetIsInBuildingEditor()) Global.buildingCityMgr.CheckAndDoQuitEditor();
        else if (Global.battleMgr.IsInbattleScene) Global.uiCenterMgr.ShowBattleExitTip();
        else if (!Global.uiCenterMgr.StepBack()) showExitGameTips();
    }

    /// <summary>One that only shows the way on holds nobody, and none keeps anybody in a window that a touch would close.</summary>
    static bool IsHeldByLesson => Global.guideMgr.IsTeaching
        && !(Global.guideMgr.LeavesTouches && (Global.tipsMgr.GetIsHadTip() || Global.popWndMgr.GetIsCurCanBackCloseWnd()));

    public void showExitGameTips() => Ask(() => exit(true));

    /// <summary>For scripts.</summary>
    [ForScripts] public void showRestartGameTips() => Ask(() => restartGame(false));

    static void Ask(Action action) => Global.dialogMgr.ShowTopDialog(new DialogArgs
    {
        info = DialogTexts.Text("Common_exit_game", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE),
        btnLeftstr = DialogTexts.Text("Common_exit_game_yes", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
        btnRightstr = DialogTexts.Text("Common_exit_game_no", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL),
        // The habitual button stays.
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

    /// <summary>For scripts to fill.</summary>
    public void PauseClean() { }

    void OnQuit()
    {
        ModelCacheManager.Instance.onQuit();
        if (Global.gameState == GameState.GAMING) ElvaChatManager.logout();
        gameQuitOrRestart(false);
    }

    void gameQuitOrRestart(bool beKickout)
    {
        // Between two sessions there is no network to leave.
        if (Global.schedulerMgr is not null && Global.netWorkMgr is { } network)
        {
            if (!beKickout && m_isExitProactive && network.IsInit) network.SendMsg(new user_exit_c2s(), false, true);
            network.clear();
        }
        NotificationManager.Instance.ApplicationExitHook();
        Global.gameState = GameState.STOP;
    }
}
