/*
 * Drives one download at a time through a state machine held in static fields. Init stores the
 * file's details, and each call of DownLoadLoop then handles the current state once. Start offers
 * the file to the device's download manager and falls back to SocketDownload; startDownloadUseWeb
 * is a third way, begun from outside the loop. While the download runs, Check polls whichever is
 * in use and updates the screen. Success ends in ESuccess, which isComplete reports; a failure
 * leads to an alert, from which the player can return to EStart or quit.
 */
namespace Client;

/// <summary>
/// EIdle and ESuccess have no case in DownLoadLoop, so the loop does nothing while an alert waits
/// for an answer or after the end.
/// </summary>
public enum BundleDownLoadState
{
    EInit = 0,
    ECheckWifi = 1,
    EStart = 2,
    ERuning = 3,
    EComplete = 4,
    EFaild = 5,
    EIdle = 6,
    EDMErr = 7,
    ESuccess = 8,
}

/// <summary>
/// Downloads one large file and shows the progress on the launcher's screen. Uses the device's download manager if there is one. The caller must call
/// <see cref="DownLoadLoop"/> once per frame.
/// </summary>
public static class BundleDownloader
{
    const float DownloadEndProgress = 0.8f;
    const float TimeLimit = 10;
    /// <summary>
    /// In kilobytes, which makes 110 MB; replaces a size below 1024 bytes.
    /// </summary>
    const long UnknownSize = 112640;
    const int BytesInKilobyte = 1024;
    const float KilobytesInMegabyte = 1024;

    static BundleDownLoadState curState;
    static SocketDownload? socketDownload;
    static string url = "", target = "", savepath = "", filename = "";
    static double lastCheckTimeStamp;
    static float lastProcess;
    static long downloadSize;
    static bool m_useWeb;

    static IUpdateScreen Screen => GameInterface.updateScreen!;

    /// <param name="_downloadSize">The size of the file, in bytes.</param>
    /// <param name="skipinit">If true, the progress bar starts at 0. If false, it continues from the progress that the launcher already shows.</param>
    [NotForScripts]
    public static void Init(string _url, string _savepath, string _filename, long _downloadSize, bool skipinit)
    {
        url = _url;
        savepath = _savepath;
        filename = _filename;
        // Joined without a separator, so _savepath must end with one.
        target = _savepath + _filename;
        // From here on sizes are in kilobytes: 5242880 bytes become 5120, and 500 bytes count as
        // unknown.
        downloadSize = _downloadSize < BytesInKilobyte ? UnknownSize : _downloadSize / BytesInKilobyte;
        curState = skipinit ? BundleDownLoadState.EStart : BundleDownLoadState.EInit;
        lastProcess = skipinit ? 0 : Screen.getLoadPercent();
        (m_useWeb, socketDownload) = (false, null);
    }

    public static bool isComplete() => curState == BundleDownLoadState.ESuccess;

    public static void DownLoadLoop()
    {
        switch (curState)
        {
            case BundleDownLoadState.EInit: curState = BundleDownLoadState.EStart; break;
            case BundleDownLoadState.EStart: Start(); break;
            case BundleDownLoadState.ERuning: Check(); break;
            case BundleDownLoadState.EComplete: Succeed(); break;
            case BundleDownLoadState.EFaild: AskToRetry(); break;
            case BundleDownLoadState.EDMErr: ShowManagerError(); break;
        }
    }

    /// <summary>Downloads the file with a single web request, which cannot be continued after a failure.</summary>
    [ForScripts] public static void startDownloadUseWeb()
    {
        m_useWeb = true;
        ShowMessage(AppConfig.VERSION_MSG_DOWNLOADING);
        // Set before the request starts, so that it cannot overwrite the state set by a callback.
        curState = BundleDownLoadState.ERuning;
        WebLoader.Instance.load(url, request =>
        {
            if (FileUtils.saveFile(target, request.Bytes)) Succeed();
            else curState = BundleDownLoadState.EFaild;
        }, _ => curState = BundleDownLoadState.EFaild, TimeLimit);
    }

    [ForScripts] public static void showExitGame()
    {
        if (Screen.isAlertShow()) return;
        Screen.showAlert(Message(AppConfig.VERSION_MSG_EXIT_TIPS), Message(AppConfig.VERSION_MSG_QUIT_BUTTON),
            Message(AppConfig.VERSION_MSG_CANCEL_BUTTON), App.Quit, null);
    }

    static void Start()
    {
        // Only an answer of 1 means that the manager took the file. Resetting the time stamp
        // spares the first check the one-second wait.
        if (JavaBridge.TryCall("StartDownLoad", out var accepted, url, savepath, filename) && accepted is 1)
        {
            (curState, lastCheckTimeStamp) = (BundleDownLoadState.ERuning, 0);
            ShowMessage(AppConfig.VERSION_MSG_START_DOWNLOAD);
            return;
        }
        socketDownload = new SocketDownload(url, target);
        var isStarted = socketDownload.start();
        curState = isStarted ? BundleDownLoadState.ERuning : BundleDownLoadState.EFaild;
        if (isStarted) ShowMessage(AppConfig.VERSION_MSG_DOWNLOADING);
    }

    static void Check()
    {
        // The web flag is tested first, because a SocketDownload from an earlier Start may still
        // be set. With neither, the device's manager has the file.
        if (m_useWeb) Show(AppConfig.VERSION_MSG_DOWNLOADING, (WebLoader.Instance.getRequest(url)?.Progress ?? 0) * downloadSize, downloadSize);
        else if (socketDownload is not null) CheckStream(socketDownload);
        else CheckManager();
    }

    static void CheckStream(SocketDownload download)
    {
        var share = download.loop();
        if (share < 0)
        {
            Fail();
            return;
        }
        Show(AppConfig.VERSION_MSG_DOWNLOADING, share * downloadSize, downloadSize);
        // isFinish also moves the temporary file to its final name. Complete then leaves ERuning,
        // so this happens once.
        if (download.isFinish()) Complete();
    }

    static void CheckManager()
    {
        var now = World.Current.Clock.RealTime;
        // The loop runs once per frame, but the bridge is asked at most once per second.
        if (now - lastCheckTimeStamp < 1) return;
        lastCheckTimeStamp = now;
        // The answer has the form code@current@total, in kilobytes: "3@51200@102400" shows 50 of
        // 100 megabytes. Unlisted codes, or a "3" without sizes, change nothing.
        var status = JavaBridge.Call<string>("GetDownLoadStatus").Split('@');
        switch (status[0])
        {
            case "0": Fail(); break;
            case "1" when status.Length < 3: ShowMessage(AppConfig.VERSION_MSG_DOWNLOAD_PAUSE); break;
            case "1": Show(AppConfig.VERSION_MSG_DOWNLOAD_PAUSE, Number(status[1]), Number(status[2])); break;
            case "2": ShowMessage(AppConfig.VERSION_MSG_DOWNLOAD_WAITING); break;
            case "3" when status.Length >= 3: Show(AppConfig.VERSION_MSG_DOWNLOADING, Number(status[1]), Number(status[2])); break;
            case "4": Complete(); break;
        }
    }

    static void Complete()
    {
        curState = BundleDownLoadState.EComplete;
        ShowMessage(AppConfig.VERSION_MSG_DOWNLOAD_SUCCESS);
        Screen.setLoadPercent(DownloadEndProgress);
    }

    static void Fail()
    {
        curState = BundleDownLoadState.EFaild;
        // Cleared so that Check polls the manager if that accepts the retry.
        socketDownload = null;
        ShowMessage(AppConfig.VERSION_MSG_DOWNLOAD_FAILD);
    }

    static void Succeed()
    {
        JavaBridge.TryCall("ClearDownLoad", out _);
        curState = BundleDownLoadState.ESuccess;
    }

    static void AskToRetry()
    {
        // Set before the alert, so that later frames do not open another. OK goes back to Start,
        // which tries the manager first, even after a web request.
        curState = BundleDownLoadState.EIdle;
        JavaBridge.TryCall("ClearDownLoad", out _);
        Screen.showAlert(Message(AppConfig.VERSION_MSG_FAILD_TIPS), Message(AppConfig.VERSION_MSG_OK_BUTTON),
            Message(AppConfig.VERSION_MSG_QUIT_BUTTON), () => (curState, m_useWeb) = (BundleDownLoadState.EStart, false), App.Quit);
    }

    static void ShowManagerError()
    {
        curState = BundleDownLoadState.EIdle;
        Screen.showAlertOneBtn(Message(AppConfig.VERSION_MSG_DOWNLOAD_MANAGER_ERROR), Message(AppConfig.VERSION_MSG_OK_BUTTON), "", App.Quit, App.Quit);
    }

    static void Show(string key, float curSize, float totalSize)
    {
        if (totalSize <= 0) return;
        var sizes = string.Format(Locale.Numbers, "{0:f2}M/{1:f2}M", curSize / KilobytesInMegabyte, totalSize / KilobytesInMegabyte);
        Screen.setLoadText($"{Message(key)}:{sizes}");
        // Maps the download onto the rest of the bar up to 0.8, from where it stood at Init: with
        // a start of 0.3, half the file gives 0.3 + 0.5 * 0.5 = 0.55.
        Screen.setLoadPercent(lastProcess + curSize / totalSize * (DownloadEndProgress - lastProcess));
    }

    static void ShowMessage(string key) => Screen.setLoadText(Message(key));

    /// <summary>
    /// Text that is no whole number, or exceeds the range of int, gives 0; as a total, this makes
    /// Show leave text and bar unchanged.
    /// </summary>
    static float Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
