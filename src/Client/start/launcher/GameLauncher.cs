using System.Collections;

namespace Client;

/// <summary>
/// The first component of the first scene. Leads from the splash screen to <see cref="GameStart"/>. Also owns the loading screen, which is visible
/// until the login opens and again after a restart.
/// </summary>
public sealed partial class GameLauncher : Component, IUpdateScreen
{
    LauncherState m_curState = LauncherState.WaitInit;
    float waitTime;
    bool m_isPlayingMovie;
    bool m_isExitShow;
    ThreadPriority oriThreadPriority;

    public static GameLauncher? Instance { get; private set; }

    /// <summary>Whether an app store is reviewing this version. If so, the game installs no updates and may use special tables.</summary>
    public static bool isIOSReview
    {
        get => AppConfig.IsReview;
        private set => AppConfig.IsReview = value;
    }

    public static string cdnUrl => AppConfig.CdnUrl;

    /// <summary>The name of this edition of the game, as used in the configuration.</summary>
    public static string platformName { get; internal set; } = "";

    public LauncherState State => m_curState;

    public static string getCDNUrl() => cdnUrl;
    [NotForScripts]
    public static void setCDNUrl(string url) => AppConfig.CdnUrl = url;

    protected override void OnCreate()
    {
        isIOSReview = false;
        AppConfig.CdnUrl = platformName = "";
        oriThreadPriority = App.LoadingPriority;
        App.LoadingPriority = ThreadPriority.Lowest;
    }

    protected override void OnStart()
    {
        Instance = this;
        GameInterface.updateScreen = this;
        Node.KeepAcrossScenes = true;
        Engine.Screen.StaysOn = true;
        JavaBridge.TryCall("HideSplash", out _);
        InitCompotents(true);
        GamePerformance.Instance.InitLevel();
    }

    protected override void OnUpdate()
    {
        if (World.Ui.Input.Back && !GoBack()) return;
        RunState();
    }

    public void DelayCall(float time, Action action) => StartCoroutine(Delay(time, action));

    public void resumeThreadPriority() => App.LoadingPriority = oriThreadPriority;

    public void startVersionUpInternal() => Switch(LauncherState.EGameRunning, LauncherState.EGameVersionUpdateInternal);
    public void finishVersionUpInternal() => Switch(LauncherState.EGameVersionUpdateInternal, LauncherState.EGameRunning);
    public bool isVersionUpInternal() => m_curState == LauncherState.EGameVersionUpdateInternal;

    void Switch(LauncherState from, LauncherState to)
    {
        if (m_curState == from) m_curState = to;
    }

    static IEnumerator Delay(float time, Action action)
    {
        yield return new Wait(time);
        action();
    }

    /// <summary>Handles the back key. Asks whether to quit, or closes this question if it is open.</summary>
    /// <returns>Whether the launcher continues its work in this frame.</returns>
    bool GoBack()
    {
        if (m_isExitShow)
        {
            HideAlert();
            m_isExitShow = false;
            ShowPostponedAlert();
            return false;
        }
        if (m_curState is < LauncherState.ESdkInit or LauncherState.EGameRunning) return false;
        showAlert(Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE), Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
            Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL), Exit, () => m_isExitShow = false);
        m_isExitShow = true;
        return true;
    }

    void Exit()
    {
        m_isExitShow = false;
        if (m_curState != LauncherState.EGameRunning) App.Quit();
    }

    const string StartToken = "resbeg", EndToken = "resend";

    bool IUpdateScreen.ShouldConfirmDownload => platformName == BrindleSDK.EditionName;

    void IUpdateScreen.Report(UpdateStep step)
    {
        switch (step)
        {
            case UpdateStep.ReleaseInternalRes: LuviaSDKLog.LogOnce("releaseInternalRes"); break;
            case UpdateStep.DownloadStart: BrindleSDK.adjust_track_event(StartToken); break;
            case UpdateStep.DownloadEnd:
                BrindleSDK.adjust_track_event(EndToken);
                BrindleSDK.tapjoy_track_event("resources");
                break;
        }
    }
}
