/*
 * Leads the start of the program as a state machine: OnUpdate calls RunState once a frame, and the
 * step for m_curState either sets the next state or starts work whose callback does. EWaitSdk and
 * EVersionUpdate have no step of their own, since they only wait for such a callback. The last
 * step adds GameStart and enters EGameRunning, after which the launcher only serves the loading
 * screen, the delays and the internal version update. The static values describe the current
 * launch and are reset when a launcher is created.
 */
using System.Collections;

namespace Client;

/// <summary>
/// The first component of the first level. It leads from the splash to the game entry and keeps the loading screen,
/// which serves until the login opens, and again after a restart.
/// </summary>
public sealed partial class GameLauncher : Component
{
    const float StepPercent = 0.01f;

    LauncherState m_curState = LauncherState.WaitInit;
    float waitTime;
    bool m_isPlayingMovie;
    /// <summary>
    /// True while the question about leaving is open; it decides what the next back key does.
    /// </summary>
    bool m_isExitShow;
    ThreadPriority oriThreadPriority;

    /// <summary>
    /// Null until OnStart, so code that runs during OnCreate cannot use it yet.
    /// </summary>
    public static GameLauncher? Instance { get; private set; }

    /// <summary>A shop is looking at this version: it shows what it came with.</summary>
    public static bool isIOSReview { get; private set; }

    /// <summary>Where the content server's files lie.</summary>
    public static string cdnUrl { get; private set; } = "";

    /// <summary>The edition that the configuration names.</summary>
    public static string platformName { get; private set; } = "";

    public LauncherState State => m_curState;

    public static string getCDNUrl() => cdnUrl;
    public static void setCDNUrl(string url) => cdnUrl = url;

    protected override void OnCreate()
    {
        (isIOSReview, cdnUrl, platformName) = (false, "", "");
        // Must be read before the next line lowers it, or resumeThreadPriority would have nothing
        // to return to.
        oriThreadPriority = App.LoadingPriority;
        App.LoadingPriority = ThreadPriority.Lowest;
    }

    protected override void OnStart()
    {
        Instance = this;
        Node.KeepAcrossScenes = true;
        JavaBridge.TryCall("HideSplash", out _);
        InitCompotents(true);
        GamePerformance.Instance.InitLevel();
    }

    protected override void OnUpdate()
    {
        // The back key comes first. When GoBack returns false, the state machine pauses for this
        // one frame.
        if (World.Ui.Input.Back && !GoBack()) return;
        RunState();
    }

    /// <summary>Runs an action after some seconds of game time.</summary>
    public void DelayCall(float time, Action action) => StartRoutine(Delay(time, action));

    /// <summary>
    /// GameStart calls this once the tables are loaded, which ends the low priority set in
    /// OnCreate.
    /// </summary>
    public void resumeThreadPriority() => App.LoadingPriority = oriThreadPriority;

    public void startVersionUpInternal() => Switch(LauncherState.EGameRunning, LauncherState.EGameVersionUpdateInternal);
    public void finishVersionUpInternal() => Switch(LauncherState.EGameVersionUpdateInternal, LauncherState.EGameRunning);
    public bool isVersionUpInternal() => m_curState == LauncherState.EGameVersionUpdateInternal;

    /// <summary>
    /// Changes the state only from the expected one, so a call out of turn has no effect:
    /// startVersionUpInternal during ECheckVersion leaves the start undisturbed.
    /// </summary>
    void Switch(LauncherState from, LauncherState to)
    {
        if (m_curState == from) m_curState = to;
    }

    static IEnumerator Delay(float time, Action action)
    {
        yield return new Wait(time);
        action();
    }

    /// <summary>The back key asks whether to leave, and a second time takes the question back.</summary>
    /// <returns>Whether the frame goes on.</returns>
    bool GoBack()
    {
        if (m_isExitShow)
        {
            HideAlert();
            m_isExitShow = false;
            return false;
        }
        // Compares by the declared order of LauncherState, so a new member placed before ESdkInit
        // also ignores the back key. While the game runs, the launcher asks nothing.
        if (m_curState is < LauncherState.ESdkInit or LauncherState.EGameRunning) return false;
        showAlert(Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE), Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
            Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL), Exit, () => m_isExitShow = false);
        m_isExitShow = true;
        return true;
    }

    void Exit()
    {
        m_isExitShow = false;
        // The start goes on behind the question, so the game may already be running when the
        // answer comes. Then the program is not quit.
        if (m_curState != LauncherState.EGameRunning) App.Quit();
    }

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
            // Only moves the bar and the state, so StartGame runs in the next frame.
            case LauncherState.ELoadAssembly: Step(LauncherState.EGameStart); break;
            case LauncherState.EGameStart: StartGame(); break;
        }
    }

    void Step(LauncherState next)
    {
        addLoadPercent(StepPercent);
        m_curState = next;
    }

    void WaitForTime()
    {
        // Leaves at the first frame with a positive time step: a delta of 0 stays here, 0.02 moves
        // on.
        waitTime += World.Clock.Delta;
        if (waitTime <= 0) return;
        m_curState = LauncherState.PlayMovie;
        m_defaultLoad?.Find("Texture")?.DestroyNow();
    }

    void PlayMovie()
    {
        // This step runs every frame until the movie reports its end; without the flag, each frame
        // would add another MovieTest.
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
        // The sound is optional: if the node or its source is missing, the start goes on in
        // silence.
        if (World.Find("AudioLoad/Audio/SceneSoundSource")?.Get<SoundSource>() is { } source)
        {
            source.Clip = SoundBook.Get("InitRes/sound/download");
            source.Loop = true;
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
        // Removing a handler that is not there does nothing, while adding it twice would report
        // each exception twice. Together the two lines leave one registration, even after a second
        // launcher.
        Log.Received -= LoggerHelper.ProcessExceptionReport;
        Log.Received += LoggerHelper.ProcessExceptionReport;
        new Node(AndroidBridge.NodeName) { KeepAcrossScenes = true }.Add<AndroidBridge>();
    }

    void InitSdk()
    {
        setDebugText("Init CustomerService");
        // Set before the call, since SdkInitComplete accepts only this state and the callback
        // might come at once.
        m_curState = LauncherState.EWaitSdk;
        LuviaSDK.tryPreInit(_ =>
        {
            setDebugText("SdkInitComplete");
            SdkInitComplete();
        });
    }

    void SdkInitComplete()
    {
        // A repeated or late callback is logged and dropped. Otherwise it would set the state back
        // to ECheckVersion and start a second version check.
        if (m_curState != LauncherState.EWaitSdk)
        {
            LoggerHelper.Error($"WTF Sdk init complete but the state is {m_curState}");
            return;
        }
        LuviaSDKLog.LogOnce("SdkInitComplete");
        setLoadText(Message(AppConfig.VERSIONUP_MSG_DOWN_VERSION_FILE));
        Step(LauncherState.ECheckVersion);
    }

    void CheckVersion()
    {
        setDebugText("CheckVersion");
        // Only the exact value "1" turns updates on, and a version under review never updates.
        AppConfig.IS_NEED_UPDATE = Setting(AppConfig.NEED_UPDATE) == "1" && !isIOSReview;
        // The callback has to come after this method has returned, because the next line would
        // overwrite the state it sets.
        Node.Add<VersionUpBehaviour>().onUpdateComplete = CheckVersionComplete;
        m_curState = LauncherState.EVersionUpdate;
    }

    /// <summary>
    /// Ends the wait in EVersionUpdate, whether or not anything was updated.
    /// </summary>
    void CheckVersionComplete()
    {
        setDebugText("CheckVersionComplete");
        setLoadText(Message(AppConfig.VERSIONUP_MSG_VERSIONUP_FINISH));
        Step(LauncherState.ELoadAssembly);
    }

    /// <summary>
    /// Runs once, as it leaves its own state. From here on GameStart moves the bar, until the login
    /// opens.
    /// </summary>
    void StartGame()
    {
        addLoadPercent(StepPercent);
        Node.Add<GameStart>().Begin();
        m_curState = LauncherState.EGameRunning;
    }

    static string Setting(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, key);
    static string Message(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);
}
