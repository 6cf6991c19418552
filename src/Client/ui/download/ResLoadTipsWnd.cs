/*
 * Lets the player start the remaining download and follows it through the events of
 * DownloadResManager. The first setData call wires the buttons and events, and every call returns
 * the window to its offer state. A click on the download button starts the manager and switches to
 * the loading layout, where OnUpdate also crossfades two background textures. Success leads to a
 * dialog that restarts the game, and an error leads to one that brings the offer back.
 */
namespace Client;

public enum ResLoadTipsWndDownState
{
    UN_DOWN = 1,
    DOWNING = 2,
}

/// <summary>Offers to download the rest of the game's files, and shows the progress.</summary>
public sealed partial class ResLoadTipsWnd : BaseWnd
{
    /// <summary>
    /// Seconds that an image stays before the next one is requested. The fade has its own time, and
    /// the wait does not count on while an image loads or fades.
    /// </summary>
    const float CHANGE_TEXTURE_TIME = 4;
    const float CHANGEING_TEXTURE_TIME = 1;
    const int SizeStep = 100;

    static readonly Vector3 labelPositionWhileLoading = new(0, -13, 0);

    [Node("bgtexture")] SelfLoadTexTure m_bgtexture;
    [Node("nexttexture")] SelfLoadTexTure m_nexttexture;
    [Node("actionnode/titlenode/titleLb")] UILabel m_titleLb;
    [Node("actionnode/tipLb")] UILabel m_tipLb;
    [Node("actionnode/leftLb")] UILabel m_leftLb;
    [Node("actionnode/downBtn")] UIButton m_downBtn;
    [Node("actionnode/downBtn/btnLb")] UILabel m_downBtnLb;
    [Node("actionnode/closeBtn")] UIButton closeBtn;
    [Node("actionnode/bottom/par")] Node m_progressform;
    [Node("actionnode/bottom/par/parSp")] UIProgressBar m_progressBar;
    [Node("actionnode/bottom/par/parTf")] UILabel m_progressLb;

    SelfLoadTexTure[] m_textures = [];
    ResLoadTipsWndDownState m_state = ResLoadTipsWndDownState.UN_DOWN;
    Vector3 labelPosition;
    float m_goingtime, m_goingchangetime;
    /// <summary>
    /// m_isgoingchange covers the whole change, from the load request to the end of the fade.
    /// m_isloadingtex covers only the load, so the fade cannot begin before the image has arrived.
    /// </summary>
    bool m_isgoingchange, m_isloadingtex;
    /// <summary>
    /// Only counts up. Its remainder selects both the image name and the texture, so with two
    /// textures 1 uses m_nexttexture, 2 uses m_bgtexture, and so on.
    /// </summary>
    int m_currentindex;

    /// <summary>
    /// The download manager of the session in which the window was opened. Stored here because Instance may already return the next session's manager
    /// when the window is destroyed.
    /// </summary>
    DownloadResManager Manager { get; } = DownloadResManager.Instance;

    public override void setData(object?[]? list)
    {
        // An empty array means that _init has not run yet. A second run would subscribe the
        // handlers twice.
        if (m_textures.Length == 0) _init();
        SettingManager.Instance.SetNewGuideScenarioOver();
        m_currentindex = 0;
        m_isloadingtex = m_isgoingchange = false;
        m_goingtime = m_goingchangetime = 0;
        m_state = ResLoadTipsWndDownState.UN_DOWN;
        initState();
    }

    protected override void onDestroyed()
    {
        // The manager's events hold references to this window, so without this they would keep
        // calling it after its end.
        Manager.ProgressListener -= onProgressChange;
        Manager.StateListener -= onStateChange;
    }

    protected override void OnUpdate()
    {
        if (m_state != ResLoadTipsWndDownState.DOWNING) return;
        if (!m_isgoingchange) WaitForNextImage();
        else if (!m_isloadingtex) FadeImages();
    }

    void _init()
    {
        m_textures = [m_bgtexture, m_nexttexture];
        // Must be read before initState, which moves the label while loading and needs this value
        // to put it back.
        labelPosition = m_leftLb.Node.LocalPosition;
        m_downBtnLb.Text = Text("RES_DOWN_BTN_STR");
        m_downBtn.Click += _ => onClickDown();
        closeBtn.Click += _ => CloseWnd(true);
        Manager.ProgressListener += onProgressChange;
        Manager.StateListener += onStateChange;
    }

    void initState()
    {
        Manager.checkDownloadSize(out var downloadSize, out var saveSize);
        updateProgress(0, downloadSize);
        // Replaces the exact size that updateProgress has just written with a rounded one. The
        // first progress event then shows the exact remainder.
        m_leftLb.Text = Text("RES_DOWN_TITLE_LEFT_TIP_STR", Intpart(downloadSize / NumberTexts.BytesInMegabyte) + "MB");
        var isLoading = m_state == ResLoadTipsWndDownState.DOWNING;
        m_tipLb.Text = Text("RES_DOWN_TITLE_WARN_TIP_STR", Intpart(saveSize / NumberTexts.BytesInMegabyte) + "MB");
        m_titleLb.Text = Text(isLoading ? "RES_DOWN_TITLE_STATE_2_STR" : "RES_DOWN_TITLE_STATE_1_STR");
        m_leftLb.Node.LocalPosition = isLoading ? labelPositionWhileLoading : labelPosition;
        m_tipLb.Node.Active = m_downBtn.Node.Active = !isLoading;
        m_progressform.Active = isLoading;
    }

    /// <summary>Rounds a size in MB up to the next 100 MB.</summary>
    static int Intpart(float num) => (int)Math.Ceiling(num / SizeStep) * SizeStep;

    void updateProgress(ulong downloadSize, ulong totalSize)
    {
        // The percentage below is an integer division, which would throw for a total of 0.
        if (totalSize == 0) return;
        // Rounds down, while the bar keeps the fraction: 50 of 80 bytes gives 62 here and 0.625 on
        // the bar.
        m_progressLb.Text = Text("RES_DOWN_PROGRESS_STR", downloadSize * 100 / totalSize);
        m_progressBar.Value = (float)downloadSize / totalSize;
        m_leftLb.Text = Text("RES_DOWN_TITLE_LEFT_TIP_STR", NumberTexts.Megabytes(totalSize - downloadSize) + "MB");
    }

    void onClickDown()
    {
        if (!Manager.startDownload())
        {
            // The dialog's button runs this method again, so the player can retry. Closing the
            // dialog leaves the offer as it is.
            showErrorDlg(onClickDown, null);
            return;
        }
        // If no files are missing, the manager reports success during startDownload, so the
        // success dialog is already requested when this line runs.
        m_state = ResLoadTipsWndDownState.DOWNING;
        initState();
    }

    void showErrorDlg(Action action, Action? onClose) => ShowMessage(Manager.getLastError() switch
    {
        VersionError.SDCARD_FULL => "RES_DOWN_ERROR_SDCARD_FULL_STR",
        VersionError.NETWORK_ERROR => "RES_DOWN_ERROR_NETWORK_STR",
        _ => "RES_DOWN_ERROR_INTERNAL_STR",
    }, action, onClose);

    /// <summary>
    /// Serves both the button and the closing of the error dialog, so either way the download
    /// button returns and the image change pauses.
    /// </summary>
    void OfferDownloadAgain()
    {
        m_state = ResLoadTipsWndDownState.UN_DOWN;
        initState();
    }

    static void ShowMessage(string key, Action action, Action? onClose) => DialogManager.Instance.ShowTopDialog(new DialogArgs
    {
        info = Text(key),
        showBtnType = DialogShowBtnType.ONE,
        btnMidFunc = _ => action(),
        closeFunc = _ => onClose?.Invoke(),
    });

    void onProgressChange(ulong downloadSize, ulong totalSize) => updateProgress(downloadSize, totalSize);

    /// <summary>
    /// DOWNLOAD_START needs no case, because onClickDown switches the layout itself.
    /// </summary>
    void onStateChange(int state)
    {
        switch (state)
        {
            case DownloadResManager.DOWNLOAD_SUCCESS:
                ShowMessage("RES_DOWN_SUCCESS_TIP_STR", () =>
                {
                    GameStart.Instance.RestartApp();
                    CloseWnd(false);
                }, null);
                break;
            case DownloadResManager.DOWNLOAD_ERROR:
                showErrorDlg(OfferDownloadAgain, OfferDownloadAgain);
                break;
        }
    }

    void WaitForNextImage()
    {
        m_goingtime += World.Clock.Delta;
        if (m_goingtime <= CHANGE_TEXTURE_TIME) return;
        m_goingtime = 0;
        // Both flags are set before the load call. If the callback ran during that call, a later
        // assignment would overwrite its result and the fade would never start.
        m_isgoingchange = m_isloadingtex = true;
        m_currentindex++;
        var name = StringDefine.LOADING_TEX[m_currentindex % StringDefine.LOADING_TEX.Length];
        var next = m_textures[m_currentindex % m_textures.Length];
        next.LoadTeatureMat(PathManager.Instance.getCodeLoadMat("loading/" + name), _ => onResLoadEnd());
        // Keeps the new image invisible until FadeImages raises its alpha.
        next.alpha = 0;
        next.Node.Active = true;
    }

    void onResLoadEnd() => m_isloadingtex = false;

    void FadeImages()
    {
        var next = m_textures[m_currentindex % m_textures.Length];
        // With two textures, adding 1 selects the other one: at index 3, next is texture 1 and
        // last is texture 0.
        var last = m_textures[(m_currentindex + 1) % m_textures.Length];
        m_goingchangetime += World.Clock.Delta;
        var share = EaseFuntion.Linear(m_goingchangetime, 0, 1, CHANGEING_TEXTURE_TIME);
        (next.alpha, last.alpha) = (share, 1 - share);
        if (share < 1) return;
        (m_isgoingchange, m_goingchangetime) = (false, 0);
        last.Node.Active = false;
    }
}
