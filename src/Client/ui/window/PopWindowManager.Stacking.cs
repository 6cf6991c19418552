namespace Client;

// Determines the order of the windows, and what they cover.
public sealed partial class PopWindowManager
{
    const int DepthStep = 20;
    const float DimValue = 0.6f;
    const int CoveredFrameInterval = 3;

    /// <summary>The open and loading windows from back to front, each with its number in this order. The window at the back has number 1.</summary>
    readonly OrderedDictionary<string, int> m_showingWndsorder = [];
    /// <summary>The open windows that fill the screen. Only the last one is visible.</summary>
    readonly List<string> m_openFullWnds = [];
    string m_topbackwndname = "";
    string m_curbgsoundwnd = "";

    public void resortShowDepth(string wndname)
    {
        m_showingWndsorder.Remove(wndname);
        for (var i = 0; i < m_showingWndsorder.Count; i++) m_showingWndsorder.SetAt(i, i + 1);
        m_showingWndsorder.Add(wndname, m_showingWndsorder.Count + 1);
    }

    public void onOpenWnd(string wndname, bool isreopen)
    {
        if (WndNameDefine.WNDS_FULL_SCREEN.Contains(wndname))
        {
            var covered = m_openFullWnds.LastOrDefault(wndname);
            m_openFullWnds.Remove(wndname);
            m_openFullWnds.Add(wndname);
            // Hides the previous window only now that the list contains the new one. Hiding a window ends its closing animation, which makes the last
            // window in the list visible. This must be the new window.
            if (covered != wndname) onSetWndVisible(covered, false);
            onSetWndVisible(wndname, true);
        }
        resortShowDepth(wndname);
        reorderDepth();
        onDoHideOrShow();
    }

    public void onHideWnd(string wndname)
    {
        m_openFullWnds.Remove(wndname);
        if (m_openFullWnds is [.., var last] && getWndByname(last) is { } window && window.Node.Exists() && !window.Node.ActiveInHierarchy)
        {
            onSetWndVisible(last, true);
            window.reShowVisible();
        }
        onDoHideOrShow();
    }

    public void cleanonClose(string wndName)
    {
        m_showingWndsorder.Remove(wndName);
        onHideWnd(wndName);
    }

    public void onSetWndVisible(string name, bool visible)
    {
        if (getWndByname(name) is not { } window) return;
        if (!visible) EndEffects(name, window);
        window.onSetWndVisible(visible);
        onDoHideOrShow();
    }

    public void CheakAndDoHideOrShow() => onDoHideOrShow();

    public bool ishaveFullWnd() => m_showingWnds.Keys.Any(WndNameDefine.WNDS_FULL_SCREEN.Contains);
    [ForScripts] public bool getIshaveWndNeedHideMainUI() => IsAnyInView(WndNameDefine.WNDS_HIDEMAINUI_SCREEN);
    [ForScripts] public bool ishaveCloseWorldCamera() => IsAnyInView(WndNameDefine.WNDS_FULL_SCREEN);
    [ForScripts] public bool ishaveCloseMainUILayer() => IsAnyInView(WndNameDefine.WNDS_FULL_SCREEN);

    /// <summary>Returns how dark the game is behind a window, from 0 to 1.</summary>
    public float getBlackValue(string wndname) => DimValue;
    public float getMaxBlackValue() => m_showingWnds.Keys.Select(getBlackValue).DefaultIfEmpty().Max();

    public static bool isWndNameIn(string wndName, string[] wndNames) => wndNames.Contains(wndName);

    /// <summary>Returns the name of the topmost window that has its own music. Empty if there is none.</summary>
    public string GetWndBgSoundName() => m_showingWndsorder.Keys.LastOrDefault(WndNameDefine.WndBgSound.ContainsKey) ?? "";

    /// <summary>Whether a window covers the scene. Windows of tutorials do not count.</summary>
    public bool IsSceneCovered => OpenWindowNames.Any(static name => !getIsUIWnd(name));

    public bool IsSceneFree => !IsSceneCovered && m_toShowWnds.Count == 0;

    public bool IsSceneCoveredByOther(string wndName) => OpenWindowNames.Any(name => name != wndName && !getIsUIWnd(name));

    internal static bool getIsUIWnd(string name) => name == WndNameDefine.GUIDE_WND_NAME || isWndNameIn(name, WndNameDefine.WNDS_SCENE_UI_WND);

    bool IsAnyInView(string[] names) => m_showingWnds.Any(shown => names.Contains(shown.Key) && shown.Value.Node.ActiveInHierarchy);

    /// <summary>Hides the world and the main screen while a window fills the screen.</summary>
    void onDoHideOrShow()
    {
        var isFull = ishaveFullWnd();
        CameraManager.Instance.setWorldCameraShow(!isFull);
        UICenterManager.Instance.setMainUILayerActive(!isFull);
        UICenterManager.Instance.onHideOrShowWndToChangeMainUI();
        onHideOrShowToChangeBgScene();
    }

    void onHideOrShowToChangeBgScene()
    {
        var name = GetWndBgSoundName();
        if (name == m_curbgsoundwnd) return;
        m_curbgsoundwnd = name;
        SoundManager.Instance.PlayUISceneSound(WndNameDefine.WndBgSound.GetValueOrDefault(name, ""));
    }

    /// <summary>
    /// Sets the depth of every window. Places the dark layer and the blurred layer directly behind the topmost windows that need them.
    /// </summary>
    public void reorderDepth()
    {
        m_topbackwndname = "";
        var top = 0;
        var dimmed = 0;
        var selfDimmed = 0;
        var blurred = 0;
        foreach (var (name, order) in m_showingWndsorder.ToArray())
        {
            if (getWndByname(name) is not { } window || LayerOf(window) is not { } layer) continue;
            if (!window.GetNeedReSetOrder())
            {
                window.setDepth(layer.Depth);
                continue;
            }
            var depth = layer.Depth + order * DepthStep + 1;
            window.setDepth(depth);
            if (!window.Node.ActiveInHierarchy) continue;
            // The back key closes the topmost window, but never a window of the tutorial or of a story dialogue.
            if (depth > top && name is not (WndNameDefine.SCENARIOTALK_WND_NAME or WndNameDefine.GUIDE_WND_NAME)) (top, m_topbackwndname) = (depth, name);
            if (depth > blurred && isWndNameIn(name, WndNameDefine.WNDS_BLUR_SCRREN)) blurred = depth;
            // Ignores windows that are closing, so that the dark layer fades out together with them.
            if (IsClosing(name)) continue;
            if (depth > dimmed && !window.HasBrightBackground) dimmed = depth;
            if (depth > dimmed && isWndNameIn(name, WndNameDefine.WNDS_SELF_BLACK_SCRREN)) selfDimmed = depth;
        }
        var isDim = dimmed > 0 && selfDimmed <= dimmed;
        if (m_blackwnd.Exists()) m_blackwnd.Place(isDim ? dimmed - 1 : 0);
        // Sets the darkness only if a window needs it. A value of 0 would remove the dark layer without a fade.
        if (isDim) m_blackwnd?.setBlackValue(getMaxBlackValue());
        // Draws the town less often while it is darkened, since players do not notice the difference then.
        World.Current.Service<RenderScene>().FrameInterval = dimmed > 0 && Global.battleMgr?.IsInbattleScene != true ? CoveredFrameInterval : 1;
        SetLayerDepth(m_blurwnd, blurred > 0 ? blurred - 2 : 0);
    }

    static UIPanel? LayerOf(BaseWnd window) => window.Node.Parent?.Get<UIPanel>() ?? window.Node.Parent?.Parent?.Get<UIPanel>();

    /// <param name="depth">The depth of the layer. 0 disables it.</param>
    static void SetLayerDepth(WoxComponent? layer, int depth)
    {
        if (!layer.Exists()) return;
        if (depth > 0) layer.Node.Get<UIPanel>()?.Depth = depth;
        layer.Node.Active = depth > 0;
    }
}
