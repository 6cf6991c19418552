namespace Client;

/// <summary>
/// Checks for new content while the loading screen is shown. Runs the steps of <see cref="VersionManagerV2"/>, shows their progress, and asks the
/// player if necessary.
/// </summary>
public sealed partial class VersionUpBehaviour : WoxComponent
{
    const float InitialProgress = 0.04f;
    const float RestartWait = 5;
    const double ServerRetryInterval = 60;

    VersionState m_state;
    VersionState m_lastState;
    bool m_stateChanged;
    float oldPercentValue = InitialProgress;
    bool isReadyReUpdate;
    double requestedAt;

    public Action? onUpdateComplete;

    public VersionState state
    {
        get => m_state;
        set
        {
            if (m_state == value) return;
            m_lastState = m_state;
            m_state = value;
            m_stateChanged = true;
        }
    }

    static GameLauncher Launcher => GameLauncher.Instance!;
    static VersionManagerV2 Manager => VersionManagerV2.Instance;

    protected override void onFirstFrame()
    {
        oldPercentValue = Launcher.getLoadPercent();
        Manager.VersionUp();
        Launcher.setDebugText("version up");
    }

    protected override void OnUpdate()
    {
        state = Manager.State;
        var isNew = m_stateChanged;
        m_stateChanged = false;
        if (isNew) EnterState();
        UpdateState();
    }

    /// <summary>Restarts a failed check for new content after a pause.</summary>
    public void ReUpdate()
    {
        if (isReadyReUpdate) return;
        isReadyReUpdate = true;
        m_state = m_lastState = VersionState.INIT;
        m_stateChanged = false;
        oldPercentValue = 0;
        Launcher.setLoadPercent(0);
        VersionManagerV2.ForceDestroy();
        DelayCall(RestartWait, () =>
        {
            isReadyReUpdate = false;
            Manager.VersionUp();
        });
    }

    /// <summary>Runs in the first frame of each state of the update.</summary>
    void EnterState()
    {
        switch (m_state)
        {
            case VersionState.INIT_WAIT: ShowText(AppConfig.VERSION_MSG_VERSION_LOADING_INIT); break;
            case VersionState.RELEASE_INTERNAL_RES_LOOP: ShowText(AppConfig.VERSION_MSG_UNZIP_BUNDLE_TIPS); break;
            case VersionState.GET_REMOTE_VERSION when AppConfig.IS_NEED_UPDATE: RequestVersion(); break;
            case VersionState.BIG_VERSION_UPDATE:
                ShowText(AppConfig.VERSION_MSG_ENTER_GAME_STORE_UPDATE_GAME);
                AskForNewApp();
                break;
            case VersionState.WAIT_SERVER_UPDATE:
                ShowText(AppConfig.VERSION_MSG_GAME_SERVER_UPDATING);
                requestedAt = World.Clock.RealTime;
                break;
            case VersionState.GET_REMOTE_VERSION_DETAIL:
                ShowText(AppConfig.VERSION_MSG_VERSION_XML_START);
                Manager.getRemoteFilesVersionDetail();
                break;
            case VersionState.DOWNLOAD_NECESSARY: Manager.updateNecessaryFiles(); break;
            case VersionState.RESTART_APP: AskForRestart(); break;
            case VersionState.UPDATE_FINISH: Finish(); break;
            case VersionState.ERROR: ShowFailure(); break;
        }
        if (m_state is not (VersionState.INIT or VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP)) Launcher.setDebugText(DebugText());
    }

    string DebugText() => m_state switch
    {
        VersionState.INIT_WAIT => AppConfig.VERSION_MSG_VERSION_LOADING_INIT,
        VersionState.RELEASE_INTERNAL_RES => "releaseInternalRes",
        VersionState.GET_REMOTE_VERSION => AppConfig.IS_NEED_UPDATE ? "getRemoteVersion" : "forceFinish",
        VersionState.WAIT_SERVER_UPDATE => AppConfig.VERSION_MSG_GAME_SERVER_UPDATING,
        VersionState.UNZIP_RESOURSE_PART => AppConfig.VERSION_MSG_UNZIP_BUNDLE_TIPS,
        _ => m_state.ToString(),
    };

    /// <summary>Continues the work of the current state. Called in every frame, including the first frame of the state.</summary>
    void UpdateState()
    {
        switch (m_state)
        {
            case VersionState.RELEASE_INTERNAL_RES: Manager.releaseInternalRes(); break;
            case VersionState.RELEASE_INTERNAL_RES_LOOP:
                Manager.getReleaseProgress(out var released, out var total);
                setProcessBarValue((float)released / total);
                break;
            case VersionState.GET_REMOTE_VERSION when !AppConfig.IS_NEED_UPDATE: Manager.forceFinish(); break;
            case VersionState.WAIT_SERVER_UPDATE: RetryVersionRequest(); break;
            case VersionState.DOWNLOAD_RESOURSE_PART: ShowPackageProgress(); break;
            case VersionState.UNZIP_RESOURSE_PART: UnpackPackage(); break;
            case VersionState.DOWNLOAD_NECESSARY_LOOP: ContinueDownload(); break;
        }
    }

    void RequestVersion()
    {
        if (m_lastState == VersionState.RELEASE_INTERNAL_RES_LOOP)
        {
            oldPercentValue = 0;
            setProcessBarValue(0);
        }
        ShowText(AppConfig.VERSIONUP_MSG_DOWN_VERSION_FILE);
        Manager.getRemoteVersion();
    }

    void RetryVersionRequest()
    {
        if (World.Clock.RealTime - requestedAt <= ServerRetryInterval) return;
        requestedAt = World.Clock.RealTime;
        Manager.retryGetRemoteVersion();
    }

    void ContinueDownload()
    {
        Manager.downloadLoop();
        var (done, total) = (Manager.getDownLoadSize(), Manager.getTotalDownLoadSize());
        setProcessBarValue(total == 0 ? 1 : Math.Min((float)done / total, 1));
        if (total > 0) Launcher.setLoadText(DownloadMessage(done, total));
    }

    void ShowPackageProgress()
    {
        var package = ZipVersionManager.Instance;
        setLabelText(AppConfig.VERSION_MSG_DOWNLOAD_RES, NumberTexts.Megabytes(package.getSpeedKBS() * 1024));
        setProcessBarValue(package.getDownloadProcess());
    }

    void UnpackPackage()
    {
        var package = ZipVersionManager.Instance;
        if (package.update())
        {
            Manager.unzipPartFin();
            return;
        }
        ShowText(AppConfig.VERSION_MSG_UNZIP_BUNDLE_TIPS);
        setProcessBarValue(package.getUnzipProcess());
    }

    void Finish()
    {
        ShowText(AppConfig.VERSIONUP_MSG_VERSIONUP_FINISH);
        onUpdateComplete?.Invoke();
        Destroy();
    }

    void ShowText(string key) => setLabelText(key);

    void setLabelText(string key, params object[] args)
    {
        var text = Message(key);
        Launcher.setLoadText(args.Length == 0 ? text : string.Format(CultureInfo.InvariantCulture, text, args));
    }

    /// <summary>
    /// Sets the progress of the check for new content, from 0 to 1. The launcher has already filled a part of the progress bar, and the check fills
    /// the rest.
    /// </summary>
    void setProcessBarValue(float value) => Launcher.setLoadPercent(oldPercentValue + (1 - oldPercentValue) * value);

    const float StoreWait = 0.1f;

    [ForScripts] public void showAlertDialog(string title, string message, string strOk, string strCancel, Action? okFunc, Action? cancelFunc) =>
        Launcher.showAlert(message, strOk, strCancel, okFunc, cancelFunc);

    public void showAlertDialogSingleBtn(string title, string message, string strOk, string strCancel, Action? okFunc, Action? cancelFunc) =>
        Launcher.showAlertOneBtn(message, strOk, strCancel, okFunc, cancelFunc);

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    [ForScripts] public void showNotWifiDownloadDialog() { }

    void AskForNewApp() => ShowMessage(AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE, AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK, () =>
    {
        DelayCall(StoreWait, Manager.downloadNewPacket);
        // Repeats the version check after a pause. If the program is still too old by then, the question appears again.
        DelayCall(RestartWait, Manager.retryGetRemoteVersion);
    });

    void AskForRestart() => ShowMessage(AppConfig.CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE, AppConfig.VERSION_MSG_RESTART_GAME, App.Restart);

    void ShowFailure() => ShowMessage(Manager.Error switch
    {
        VersionError.NETWORK_ERROR => AppConfig.VERSION_MSG_VERSION_LOADING_RETRY,
        VersionError.SDCARD_FULL => AppConfig.VERSION_MSG_VERSION_FILE_NO_SAVE,
        _ => AppConfig.VERSION_MSG_VERSION_FILE_FAIL,
    }, AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK, ReUpdate);

    void ShowMessage(string message, string button, Action action) =>
        showAlertDialogSingleBtn("", Message(message), Message(button), "", action, action);
}
