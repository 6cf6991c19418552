namespace Client;

// Manages the layers that darken or blur the game's image behind a window, and the animation that tears an image of the screen apart to reveal a new
// window. Also remembers the windows to which the player can return.
public sealed partial class PopWindowManager
{
    sealed record Step(string Name, object?[] Arguments);

    /// <summary>The windows to which the player can return. The last window in the list opens first.</summary>
    readonly List<Step> m_steps = [];
    BlurWnd? m_blurwnd;
    TearingWnd? m_tearingwnd;
    BlackWnd? m_blackwnd;
    TouchEffectWnd? p_touchEffect;
    StateSet? p_commonActionGo;
    bool isgosready;

    /// <summary>The common title bar and background of windows that fill the screen.</summary>
    public Template? p_wndtitleGo { get; private set; }
    public Template? p_wndbgGo { get; private set; }

    public void createBlurLayer(object? asset) => CreateLayer(ref m_blurwnd, asset);

    public void createBlackLayer(object? asset) => CreateLayer(ref m_blackwnd, asset);

    public void createTearingLayer(object? asset) => CreateLayer(ref m_tearingwnd, asset);

    public void CreateTouchEffect(object? asset)
    {
        if (!p_touchEffect.Exists() && asset is Template template) p_touchEffect = template.Create(UIManager.Instance.uiEffectLayer).Add<TouchEffectWnd>();
    }

    /// <summary>Stops showing marks where the player touches the screen. Touches that have already begun keep their marks.</summary>
    [ForScripts] public void StopTouchEffect() => p_touchEffect?.StopTouch();

    [ForScripts] public void StartTouchEffect() => p_touchEffect?.StartTouch();

    /// <summary>Sets the common title bar, background and animations of windows. Must be called before the first window opens.</summary>
    public void createBaseWndGos(object? titleGo, object? bggo, object? actionGo)
    {
        p_wndtitleGo = titleGo as Template;
        p_wndbgGo = bggo as Template;
        p_commonActionGo = actionGo as StateSet;
        isgosready = true;
    }

    /// <summary>Creates a layer behind the windows. It stays inactive until a window needs it.</summary>
    static void CreateLayer<T>(ref T? layer, object? asset) where T : WoxComponent, new()
    {
        if (layer.Exists() || asset is not Template template) return;
        layer = template.Create(UIManager.Instance.wndLayer).Add<T>();
        layer.Node.Active = false;
    }

    public bool getIsNeedBlur(string name) => isWndNameIn(name, WndNameDefine.WNDS_BLUR_SCRREN);

    public bool getIsMustMainBlur(string name) => isWndNameIn(name, WndNameDefine.WNDS_MUST_MAIN_BLUR_SCRREN);

    /// <summary>
    /// Whether the image of the screen tears apart when the given window opens. Requires that the window has this effect, and that another window
    /// already fills the screen.
    /// </summary>
    public bool getIsNeedTearing(string name) => isWndNameIn(name, WndNameDefine.WNDS_TEARNING_SCRREN) && ishaveFullWnd();

    /// <summary>Shows a blurred image of the screen behind a window that is about to open, if the window needs one.</summary>
    public void setBlurTexture(string wndname)
    {
        if (!getIsNeedBlur(wndname)) m_blurwnd?.closeBlur();
        else if (CaptureBackground(getIsMustMainBlur(wndname)) is { } image) m_blurwnd?.setBlurTexture(image);
    }

    /// <summary>Starts the effect of a tearing screen, if the window that is about to open has this effect.</summary>
    public void setTearingTexture(string wndname)
    {
        if (!getIsNeedTearing(wndname)) m_tearingwnd?.closeTearing();
        else if (CameraManager.Instance.GetUIRootCamera() is { } camera) m_tearingwnd?.setTearingTexture(CaptureBG.Instance.CaptureTextureByCamera(camera));
    }

    public void showTearingEffect() => m_tearingwnd?.setTearingTexture(CaptureBG.Instance.CaptureAllTexture());

    /// <summary>Captures the world. If the world is hidden, captures the interface instead, unless <paramref name="isWorldNeeded"/> is set.</summary>
    static RenderTarget? CaptureBackground(bool isWorldNeeded)
    {
        var world = CameraManager.Instance.GetWorldCamera();
        if (world is null || (!world.Enabled && !isWorldNeeded))
            return CameraManager.Instance.GetUIRootCamera() is { } ui ? CaptureBG.Instance.Capture(ui, 4, 3, 2) : null;
        return CaptureBG.Instance.Capture(world, 2, 0, 1);
    }

    /// <summary>Closes windows, because the player has opened something else from them. The player can return to them later.</summary>
    public void SuspendWindows(params string[] wndNames)
    {
        var steps = StepsAmong(wndNames);
        foreach (var name in wndNames.Where(isOpen)) hide(name, false);
        m_steps.AddRange(steps);
    }

    /// <summary>Closes all windows before a change of scene, such as into a battle. Back in the town, the player can return to them.</summary>
    public void SuspendAllWindows()
    {
        m_steps.AddRange(StepsAmong(m_showingWnds.Keys));
        hideAll();
    }

    /// <summary>Forgets the windows to which the player could return, because the player has started something new from the town.</summary>
    public void ClearWindowHistory() => m_steps.Clear();

    /// <summary>Reopens the window that the player left most recently, unless another window covers the town.</summary>
    public void StepBack()
    {
        if (!SceneManager.Instance.P_IsInMainCity || !IsSceneFree || UICenterManager.Instance.p_mainWnd is { IsAtHome: false }) return;
        // During a tutorial, forgets the earlier windows, because the tutorial leads the player elsewhere. Tutorials that only give hints are ignored
        // here.
        if (GuideManager.Instance.IsTeaching) ClearWindowHistory();
        while (m_steps is [.., var (name, arguments)])
        {
            m_steps.RemoveAt(m_steps.Count - 1);
            if (open(name, arguments)) return;
        }
    }

    Step[] StepsAmong(ICollection<string> wndNames) =>
        [.. m_showingWndsorder.Keys.Where(name => wndNames.Contains(name) && WndNameDefine.WNDS_WAY_BACK.Contains(name)).Select(name => new Step(name, getWndByname(name)?.Arguments ?? []))];

    /// <summary>
    /// Removes a window from the list of windows to return to, because the player has returned to it. Also removes all windows that come after it in
    /// the list.
    /// </summary>
    void RemoveFromHistory(string wndName)
    {
        if (m_steps.FindIndex(step => step.Name == wndName) is >= 0 and var index) m_steps.RemoveRange(index, m_steps.Count - index);
    }
}
