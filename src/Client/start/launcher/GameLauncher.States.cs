namespace Client;

public sealed partial class GameLauncher
{
    const float StepPercent = 0.01f;

    void RunState()
    {
        switch (m_curState)
        {
            case LauncherState.WaitInit: WaitForTime(); break;
            case LauncherState.PlayMovie: PlayMovie(); break;
            case LauncherState.EIdle: Prepare(); break;
            case LauncherState.ECfgFileParser: LoadConfiguration(); break;
            case LauncherState.ESdkInit: InitSdk(); break;
            case LauncherState.ECheckVersion: CheckVersion(); break;
            case LauncherState.ELoadAssembly: AdvanceTo(LauncherState.EGameStart); break;
            case LauncherState.EGameStart: StartGame(); break;
        }
    }

    void AdvanceTo(LauncherState next)
    {
        addLoadPercent(StepPercent);
        m_curState = next;
    }

    void WaitForTime()
    {
        waitTime += World.Clock.Delta;
        if (waitTime <= 0) return;
        m_curState = LauncherState.PlayMovie;
        RemoveSplash();
    }

    void PlayMovie()
    {
        if (m_isPlayingMovie) return;
        m_isPlayingMovie = true;
        var movie = Node.Add<MovieTest>();
        movie.OnSuc = () =>
        {
            movie.Enabled = false;
            m_curState = LauncherState.EIdle;
        };
    }

    void Prepare()
    {
        m_defaultLoad?.Find("BlackSp")?.Active = false;
        if (World.Find("AudioLoad/Audio/SceneSoundSource")?.Get<SoundSource>() is { } source)
        {
            source.Clip = SoundBook.Get("InitRes/sound/download");
            source.Loop = true;
            source.Volume = SoundDefine.InitialMusicVolume;
            source.Play();
        }
        initDelay();
        m_curState = LauncherState.ECfgFileParser;
    }

    void initDelay()
    {
        addLoadPercent(StepPercent);
        AppsFlyerUtils.log_first_launch();
        LoggerHelper.Init();
        foreach (var level in new[] { LogLevel.INFO, LogLevel.DEBUG, LogLevel.WARNING }) LoggerHelper.Mask(level);
        Log.Received -= LoggerHelper.ProcessExceptionReport;
        Log.Received += LoggerHelper.ProcessExceptionReport;
        new Node(AndroidBridge.NodeName) { KeepAcrossScenes = true }.Add<AndroidBridge>();
    }

    void InitSdk()
    {
        setDebugText("Init CustomerService");
        m_curState = LauncherState.EWaitSdk;
        KitAnswers.Install();
        LuviaSDK.tryPreInit(_ =>
        {
            setDebugText("SdkInitComplete");
            SdkInitComplete();
        });
    }

    void SdkInitComplete()
    {
        if (m_curState != LauncherState.EWaitSdk)
        {
            LoggerHelper.Error($"WTF Sdk init complete but the state is {m_curState}");
            return;
        }
        LuviaSDKLog.LogOnce("SdkInitComplete");
        setLoadText(Message(AppConfig.VERSIONUP_MSG_DOWN_VERSION_FILE));
        AdvanceTo(LauncherState.ECheckVersion);
    }

    void CheckVersion()
    {
        setDebugText("CheckVersion");
        AppConfig.IS_NEED_UPDATE = Setting(AppConfig.NEED_UPDATE) == "1" && !isIOSReview;
        Node.Add<VersionUpBehaviour>().onUpdateComplete = CheckVersionComplete;
        m_curState = LauncherState.EVersionUpdate;
    }

    void CheckVersionComplete()
    {
        setDebugText("CheckVersionComplete");
        setLoadText(Message(AppConfig.VERSIONUP_MSG_VERSIONUP_FINISH));
        AdvanceTo(LauncherState.ELoadAssembly);
    }

    void StartGame()
    {
        addLoadPercent(StepPercent);
        Node.Add<GameStart>().Begin();
        m_curState = LauncherState.EGameRunning;
    }
}

public enum LauncherState
{
    WaitInit = -2,
    PlayMovie = -1,
    EIdle = 0,
    ECfgFileParser = 1,
    EWaitCfgParser = 2,
    EWaitReviewCheck = 3,
    EWaitBundleDownloadCheck = 4,
    ESdkInit = 5,
    EWaitSdk = 6,
    ECheckVersion = 7,
    EVersionUpdate = 8,
    ELoadAssembly = 9,
    EWaitLoadAssembly = 10,
    EGameStart = 11,
    EGameRestart = 12,
    ELauncherErr = 13,
    EGameRunning = 14,
    /// <summary>Checks for new content again, for example because the game has restarted.</summary>
    EGameVersionUpdateInternal = 15,
}
