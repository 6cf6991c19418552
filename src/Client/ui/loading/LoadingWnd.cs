namespace Client;

/// <summary>
/// Blocks all input while the player has to wait, and shows a turning wheel after a moment. During a change of scene, shows an image, a hint and a
/// progress bar.
/// </summary>
public sealed partial class LoadingWnd : WoxComponent
{
    /// <summary>The wheel appears after this time, in seconds. Most responses arrive earlier, so players rarely see the wheel.</summary>
    const float SHOW_MSG_TIME = 0.5f;
    const float OpeningSpinnerDelay = 1;
    const int DownloadingState = 1;

    [Node("groundSp")] Node m_ground;
    [Node("msgsp")] Node m_msgsp;
    [Node("msgsp/msgSp")] Node m_wheel;
    [Node("collider")] Node m_collider;
    [Node("bottom/parparBg")] Node m_parBg;
    [Node("bottom/parparBg/LoadingTextLable")] UILabel m_textLb;
    [Node("bottom/parparBg/BarNode/parSp")] UIProgressBar m_parSp;
    [Node("bottom/parparBg/BarNode/DebugLabel")] UILabel m_percentLb;

    bool m_isShow = true;
    bool m_isUsingBg;
    bool m_isMsgSpShow;
    float m_showMsgSpLeftTime = -1;
    float openingTime, downloadTime;
    int m_textStatu;
    string m_textshow = "";

    LoadingBackgrounds Backgrounds => field ??= new(Node.Child("BgSp"), Node.Child("nextBgSp"));

    public bool IsSpinnerVisible => m_msgsp.Active;
    public bool CoversScreen => m_isUsingBg;
    public string Hint => m_textLb.Text;

    protected override void onCreated()
    {
        m_wheel.Add<ClockRoation>().SetAngle(-15);
        m_collider.OnClick(() => { });
        showPar(false);
        Backgrounds.Hide();
        FullScreenImage.Apply(Node);
    }

    public bool isShow() => m_isShow;

    public void setShow(bool show)
    {
        if (!show && m_isUsingBg) hideBg();
        m_collider.Active = m_isShow = show;
        setMsgSpShow(false, false);
    }

    public void setType(LoadingType type, object?[]? args)
    {
        switch (type)
        {
            case LoadingType.CHANGE_SCENE:
                if (!m_isUsingBg) ShowLoadingScreen(HintFor(args), isNight: args is [SceneDefine.SCENE_ID_FIRST_NIGHT, ..]);
                break;
            case LoadingType.OPEN_WND or LoadingType.BUILDING_LOAD or LoadingType.WIAIACTION:
                // These loading types do not show the turning wheel. Cancels a wheel that is about to appear, but keeps one that is already visible.
                if (m_showMsgSpLeftTime > 0) setMsgSpShow(false, false);
                break;
            default:
                if (!m_isUsingBg || type == LoadingType.TCP_CONNECT) setMsgSpShow(true, type == LoadingType.MSG);
                break;
        }
    }

    public void setPercent(int p)
    {
        m_parSp.Value = p / 100f;
        m_percentLb.Text = p.ToString(CultureInfo.InvariantCulture) + " %";
        ShowStatus(Statu);
    }

    public void showPar(bool show)
    {
        m_parBg.Active = show;
        if (show) m_percentLb.Text = "0 %";
    }

    protected override void OnUpdate()
    {
        if (Global.gameState != GameState.GAMING) return;
        openingTime = LoadingManager.Instance.ActiveTypes.Contains(LoadingType.OPEN_WND) ? openingTime + World.Clock.UnscaledDelta : 0;
        downloadTime = Statu == DownloadingState ? downloadTime + World.Clock.UnscaledDelta : 0;
        // Also shows the spinner during long downloads and when a window opens slowly, even if setType has not requested the spinner.
        if ((downloadTime > SHOW_MSG_TIME || openingTime > OpeningSpinnerDelay) && !m_isUsingBg) m_msgsp.Active = true;
        else if (m_msgsp.Active != m_isMsgSpShow)
        {
            if (m_isMsgSpShow && m_showMsgSpLeftTime > 0) m_showMsgSpLeftTime -= World.Clock.UnscaledDelta;
            else m_msgsp.Active = m_isMsgSpShow;
        }
    }

    void setMsgSpShow(bool isshow, bool isDelay)
    {
        m_isMsgSpShow = isshow;
        var waits = isshow && isDelay && Global.gameState == GameState.GAMING;
        m_showMsgSpLeftTime = waits ? SHOW_MSG_TIME : -1;
        if (!waits) m_msgsp.Active = isshow;
    }

    /// <param name="isNight">Whether it is night in the next scene. If so, no image is shown, because all images show daylight.</param>
    void ShowLoadingScreen(string hint, bool isNight)
    {
        m_textLb.Text = m_textshow = hint;
        m_textStatu = 0;
        CameraManager.Instance.setUICameraClearType(true);
        // Covers the whole screen, because the next scene's camera already draws its sky.
        m_ground.Active = m_isUsingBg = true;
        showPar(true);
        if (isNight) Backgrounds.Prepare();
        else Backgrounds.Show();
        setMsgSpShow(false, false);
        setPercent(0);
    }

    void hideBg()
    {
        CameraManager.Instance.setUICameraClearType(false);
        m_ground.Active = m_isUsingBg = false;
        showPar(false);
        Backgrounds.Hide();
        SoundManager.Instance.playSceneSound();
    }

    /// <summary>Returns a random hint that fits the map. If no map is given, returns a general text.</summary>
    static string HintFor(object?[]? args)
    {
        if (args is not [{ } map, ..]) return DialogTexts.Text("Loading_type_" + (int)LoadingType.CHANGE_SCENE, AppConfig.CONFIG_OF_LOADING_GAME_MSG);
        if (map_proto.Instance.Find(Convert.ToString(map, CultureInfo.InvariantCulture)!)?.loadwords is not [var first, var last, ..]) return "";
        var id = first + GameUtils.getRandom(Math.Max(0, last - first));
        return noteword.Instance.Find(id.ToString(CultureInfo.InvariantCulture))?.word ?? "";
    }

    static AssetManager? Assets => AssetManager.Instance is { IsDestroyed: false } assets ? assets : null;

    /// <summary>The state of downloads: 0 if there is no download, 1 while one is running, or the error code of a failed one.</summary>
    static int Statu => Assets?.getLoadStatu() ?? 0;

    void ShowStatus(int statu)
    {
        if (statu == m_textStatu && statu != DownloadingState) return;
        m_textStatu = statu;
        m_textLb.Text = statu switch
        {
            0 => m_textshow,
            DownloadingState => DownloadText() ?? m_textLb.Text,
            ResourceManager.ERRNO_WRITE_ERROR => Message(AppConfig.VERSION_MSG_VERSION_FILE_NO_SAVE),
            ResourceManager.ERRNO_WEB_ERROR => Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY),
            _ => m_textLb.Text,
        };
    }

    static string? DownloadText()
    {
        var (loaded, total) = (0u, 0u);
        Assets?.getWebLoadDetail(out loaded, out total);
        return total == 0 ? null : DownloadMessage(loaded, total);
    }
}
