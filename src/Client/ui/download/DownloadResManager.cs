namespace Client;

/// <summary>Downloads the files that are not needed at the start of the game. The player can play during the download.</summary>
public sealed class DownloadResManager : BaseManager<DownloadResManager>
{
    public const int DOWNLOAD_START = 1;
    public const int DOWNLOAD_ERROR = 2;
    public const int DOWNLOAD_SUCCESS = 3;
    public const int DOWNLOAD_STOP = 4;

    ResLoadTipsWnd? m_resLoadTipWnd;
    bool isDownloading;

    /// <summary>Whether some of the game's files may be missing. False once a check has found that none are.</summary>
    bool isNeedDownload = true;

    public DownloadResManager()
    {
        PopWindowManager.Instance.registFunc(WndNameDefine.RES_LOAD_TIP_WND, openResLoadWnd, closeResLoadWnd);
        Global.schedulerMgr.register(update, 0, false);
    }

    /// <summary>Raised during a download, with the number of downloaded bytes and the total.</summary>
    public event Action<ulong, ulong>? ProgressListener;

    /// <summary>Raised when the download starts, succeeds, fails or is stopped. The argument is one of this class's constants.</summary>
    public event Action<int>? StateListener;

    public bool IsDownload => isDownloading;

    static VersionManagerV2 Updater => VersionManagerV2.Instance;

    public ResLoadTipsWnd openResLoadWnd(Template[] go, object?[]? list)
    {
        m_resLoadTipWnd = go[0].Create(UIManager.Instance.wndLayer).Add<ResLoadTipsWnd>();
        m_resLoadTipWnd.setData(list);
        return m_resLoadTipWnd;
    }

    public void closeResLoadWnd(object?[]? list)
    {
        m_resLoadTipWnd?.toDestory();
        m_resLoadTipWnd = null;
    }

    /// <summary>Whether files are missing and no download is running yet.</summary>
    public bool canDownLoadRes()
    {
        if (isDownloading || !isNeedDownload) return false;
        isNeedDownload = checkDownloadSize(out _, out _);
        return isNeedDownload;
    }

    public bool checkDownloadSize(out ulong downloadSize, out ulong saveSize)
    {
        (downloadSize, saveSize) = (0, 0);
        return AppConfig.IS_NEED_UPDATE && Updater.checkRemainFilesSize(out downloadSize, out saveSize);
    }

    public bool startDownload()
    {
        if (isDownloading) return false;
        // Sets isDownloading before the call. If no files are missing, the updater already calls End() during the call, which resets isDownloading.
        isDownloading = true;
        if (!Updater.updateRemainFiles((done, total) => ProgressListener?.Invoke(done, total), End))
        {
            isDownloading = false;
            return false;
        }
        if (isDownloading) StateListener?.Invoke(DOWNLOAD_START);
        return true;
    }

    public void stopDownload()
    {
        if (!isDownloading) return;
        isDownloading = false;
        Updater.downloadFinish();
        StateListener?.Invoke(DOWNLOAD_STOP);
    }

    public void update(int duration, int curTimeReal) => downloadLoop();

    public void downloadLoop()
    {
        if (isDownloading) Updater.downloadLoop();
    }

    public VersionError getLastError() => Updater.Error;

    /// <summary>Opens the download window, so that developers can test it.</summary>
    public void test()
    {
        if (canDownLoadRes()) PopWindowManager.Instance.open(WndNameDefine.RES_LOAD_TIP_WND);
        else DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "no need download", showBtnType = DialogShowBtnType.ONE });
    }

    /// <summary>Only called by scripts. Does nothing by default, but scripts can replace this method.</summary>
    [ForScripts] public void testUI(ulong downloadSize) { }

    void End(bool isComplete)
    {
        isDownloading = false;
        StateListener?.Invoke(isComplete ? DOWNLOAD_SUCCESS : DOWNLOAD_ERROR);
    }
}
