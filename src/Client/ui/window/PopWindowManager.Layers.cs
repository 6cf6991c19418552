namespace Client;

// The layers behind windows, and the parts that windows share.
public sealed partial class PopWindowManager
{
    BlurWnd? m_blurwnd;
    TearingWnd? m_tearingwnd;
    BlackWnd? m_blackwnd;
    TouchEffectWnd? p_touchEffect;
    StateSet? p_commonActionGo;
    bool isgosready;

    /// <summary>The title bar and the background that full-screen windows share.</summary>
    public Template? p_wndtitleGo { get; private set; }
    public Template? p_wndbgGo { get; private set; }

    public void createBlurLayer(object? asset) => CreateLayer(ref m_blurwnd, asset);

    public void createBlackLayer(object? asset) => CreateLayer(ref m_blackwnd, asset);

    public void createTearingLayer(object? asset) => CreateLayer(ref m_tearingwnd, asset);

    public void CreateTouchEffect(object? asset)
    {
        if (!p_touchEffect.Exists() && asset is Template template) p_touchEffect = template.Create(UIManager.Instance.uiEffectLayer).Add<TouchEffectWnd>();
    }

    /// <summary>Disables the marks that touches leave on the screen, except for touches that are in progress.</summary>
    [ForScripts] public void StopTouchEffect() => p_touchEffect?.StopTouch();

    [ForScripts] public void StartTouchEffect() => p_touchEffect?.StartTouch();

    /// <summary>Sets the title bar, the background and the animations that windows share. Windows can only open after this.</summary>
    public void createBaseWndGos(object? titleGo, object? bggo, object? actionGo)
    {
        p_wndtitleGo = titleGo as Template;
        p_wndbgGo = bggo as Template;
        p_commonActionGo = actionGo as StateSet;
        isgosready = true;
    }

    /// <summary>Creates a layer behind the windows, which stays inactive until a window needs it.</summary>
    static void CreateLayer<T>(ref T? layer, object? asset) where T : WoxComponent, new()
    {
        if (layer.Exists() || asset is not Template template) return;
        layer = template.Create(UIManager.Instance.wndLayer).Add<T>();
        layer.Node.Active = false;
    }

    public bool getIsNeedBlur(string name) => isWndNameIn(name, WndNameDefine.WNDS_BLUR_SCRREN);

    public bool getIsMustMainBlur(string name) => isWndNameIn(name, WndNameDefine.WNDS_MUST_MAIN_BLUR_SCRREN);

    /// <summary>The screen only tears apart between two full-screen windows.</summary>
    public bool getIsNeedTearing(string name) => isWndNameIn(name, WndNameDefine.WNDS_TEARNING_SCRREN) && ishaveFullWnd();

    /// <summary>Captures the blurred image for a window that is about to open.</summary>
    public void setBlurTexture(string wndname)
    {
        if (!getIsNeedBlur(wndname)) m_blurwnd?.closeBlur();
        else if (CaptureBehind(getIsMustMainBlur(wndname)) is { } still) m_blurwnd?.setBlurTexture(still);
    }

    /// <summary>Starts the tearing effect for a window that is about to open.</summary>
    public void setTearingTexture(string wndname)
    {
        if (!getIsNeedTearing(wndname)) m_tearingwnd?.closeTearing();
        else if (CameraManager.Instance.GetUIRootCamera() is { } camera) m_tearingwnd?.setTearingTexture(CaptureBG.Instance.CaptureTextureByCamera(camera));
    }

    public void showTearingEffect() => m_tearingwnd?.setTearingTexture(CaptureBG.Instance.CaptureAllTexture());

    /// <summary>Captures the world, or the interface if the world is hidden.</summary>
    static RenderTarget? CaptureBehind(bool isWorldNeeded)
    {
        var world = CameraManager.Instance.GetWorldCamera();
        if (world is null || (!world.Enabled && !isWorldNeeded))
            return CameraManager.Instance.GetUIRootCamera() is { } ui ? CaptureBG.Instance.Capture(ui, 4, 3, 2) : null;
        return CaptureBG.Instance.Capture(world, 2, 0, 1);
    }
}
