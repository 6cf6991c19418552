namespace Client;

/// <summary>Starts the game when the player's data has arrived, and ends it when the server closes the session.</summary>
public sealed partial class WorldManager : BaseManager<WorldManager>, IHomeNews
{
    public WorldManager()
    {
        regist<StartScenarioWnd>(WndNameDefine.START_SCENARIO_WND);
    }

    /// <summary>1 if the tutorial was still running when the player entered the game.</summary>
    public int IsInGuide { get; private set; }

    public bool BoolIsInGuide => IsInGuide == 1;

    /// <summary>Requests all data of the player's character from the server.</summary>
    public void sendInitModule() => send_init_module_c2s();

    public void MainUIInitFinish() => LoggerHelper.Debug("---MainUIInitFinish-");

    /// <summary>Stops all scheduled calls. Only scripts use it.</summary>
    public void StopGame() => Global.schedulerMgr.stop();

    public void SendBackHomeMsg() => send_client_back_home_c2s();

    public void recv_init_role_info_s2c(init_role_info_s2c msg)
    {
        MainCharManager.Instance.initBaseData(msg.role_attr);
        FunctionOpenManager.Instance.InitFuncByLevel();
    }

    public void recv_object_update_s2c(object_update_s2c msg) => MainCharManager.Instance.UpdateBaseData(msg.attrs);

    public void recv_init_role_finish_s2c(init_role_finish_s2c msg)
    {
        Global.gameState = GameState.GAMING;
        NotificationManager.Instance.InitRoleCompleteHook();
        ReportEntry(msg.is_new_role == 1);
        IsInGuide = msg.is_in_guide;
        if (msg.is_plot_script == 1)
        {
            StartPrologue();
            return;
        }
        // During the tutorial, the server expects this message earlier than usual, before the town is loaded.
        if (BoolIsInGuide)
        {
            send_map_complete_c2s();
            GuideManager.Instance.TriggerEvent(GuideTriggerType.EnterGame, 0);
        }
        showMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>
    /// Starts the prologue for a new player. First asks for the graphics quality, because this question would interrupt the story later. The login
    /// screen stays visible until the prologue appears.
    /// </summary>
    void StartPrologue()
    {
        // Hides the loading screen, so that the player can answer the question about the graphics quality.
        LoadingManager.Instance.HideLoading(LoadingType.JOIN_GAME);
        ShowPrologueStep(PrologueProgress.Question, WndNameDefine.PERFORMANCESETTING_WND, ShowPrologue);
    }

    void ShowPrologue()
    {
        SoundManager.Instance.stopSceneSound();
        ShowPrologueStep(PrologueProgress.Film, WndNameDefine.START_SCENARIO_WND, () =>
        {
            hideLoginGame();
            joinToPlotBattle();
        });
    }

    /// <summary>
    /// Shows a step of the prologue, unless the player has already seen it. If the step's window cannot open, continues with the next step.
    /// </summary>
    static void ShowPrologueStep(int step, string window, Action then)
    {
        if (PrologueProgress.IsPast(step) || !PopWindowManager.Instance.OpenWithCloseCallBack(window, _ => GoOn())) GoOn();

        void GoOn()
        {
            // Does not count the step as seen if the session has ended. The end of a session also closes the window, perhaps before the player has
            // finished the step.
            if (!Global.isSessionOpen) return;
            PrologueProgress.Pass(step);
            then();
        }
    }

    public void joinToPlotBattle()
    {
        var talk = GameUtils.getCommanValue(CommonValueDefine.COMMON_PLOT_SCENARIO_ID);
        if (BattleManager.Instance.p_data.p_attack.Count == 0)
        {
            LoggerHelper.Error("The servers have sent the opening battle without its fighters");
            showMainCity(true, BackCityFrom.NORMAL);
        }
        else if (talk == 0) BattleManager.Instance.joinToPlotBattle();
        else GuideManager.Instance.OpenTalkParagraph(talk, BattleManager.Instance.joinToPlotBattle);
    }

    public void recv_role_join_map_s2c(role_join_map_s2c msg) { }

    /// <summary>
    /// Handles the server's refusal to let the player enter the game. During the login, the login manager handles it. At other times, only an error
    /// is shown.
    /// </summary>
    public void recv_join_map_failed_s2c(join_map_failed_s2c msg)
    {
        if (Global.gameState == GameState.LOGIN) LoginManager.Instance.onJoinRefused(msg.errno);
        else FlyWordManager.Instance.showSystemError(msg.errno, true);
    }

    public void recv_user_exit_s2c(user_exit_s2c msg)
    {
        LoadingManager.Instance.clearAllLoading();
        showExitOrReLogin(ExitText(msg.errno));
    }

    public void recv_request_proc_error_s2c(request_proc_error_s2c msg) => showExitOrReLogin(ExitText(msg.errno));

    /// <summary>Pauses the game and shows a dialog whose only button leads back to the login.</summary>
    public void showExitOrReLogin(string infoStr)
    {
        NetWorkManager.Instance.StopCommunication();
        Global.schedulerMgr.pauseGame(Instance);
        DialogManager.Instance.ReplaceTopDialog(new DialogArgs
        {
            info = infoStr,
            showBtnType = DialogShowBtnType.ONE,
            btnMidFunc = _ => ReturnToLogin(),
            IsShowcloseBtn = false,
        });
    }

    /// <summary>Reports to the publisher that the player has entered the game. Simulated players in tests have no publisher.</summary>
    static void ReportEntry(bool isNew)
    {
        if (PlatformManager.Instance.CurPlatform is not { } edition) return;
        edition.entrygame(isNew);
        if (isNew) AppEventLogTraceManager.Instance.createrole();
    }

    static void ReturnToLogin()
    {
        Global.schedulerMgr.resumeGame(Instance);
        Global.schedulerMgr.resumeScale();
        GameStart.Instance.restartGame(false);
    }

    static string ExitText(int errno) => Text("USER_EXIT_ERRNO_" + Number(errno));

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
