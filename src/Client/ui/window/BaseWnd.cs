namespace Client;

/// <summary>
/// The base class for windows. Defines in which order a window is filled, shown and closed. docs/interface.md explains when each virtual method is
/// called.
/// </summary>
public abstract partial class BaseWnd : BaseComponent
{
    /// <summary>The depth of a window that the window manager has not placed among the other windows yet.</summary>
    public const int UNSOER_DEPTH = -9999;

    /// <summary>Whether a tap outside the window may close it.</summary>
    protected bool canClose = true;
    /// <summary>Whether the back key calls <see cref="onClickBackFunc"/>.</summary>
    protected bool m_hadbackfunc;
    /// <summary>The button that closes the window. By default, this is the node "closeBtn".</summary>
    protected Node? m_closeBtn;
    protected Node? m_closeToMainUIBtn;
    protected BaseWndTitle? m_baseWndTitle;
    protected BaseWndBg? m_baseWndBg;
    /// <summary>The nodes for the opening and closing animations. See <see cref="setHeightActionForm"/>.</summary>
    protected Node? p_tweenActionGo, p_actionEndShowNode;
    /// <summary>
    /// The paths of assets that must be loaded before <see cref="initWnd"/>. Only for paths that are determined at run time. Assets with fixed paths
    /// use <see cref="AssetAttribute"/>.
    /// </summary>
    protected readonly List<string> m_nsyncnameList = [];

    int m_depth = UNSOER_DEPTH;

    protected BaseWnd() => m_wndname = PopWindowManager.RegisterWindow(this);

    string m_wndname;

    /// <summary>The name by which the window manager opened the window.</summary>
    public string MyWndname { get => m_wndname; set => m_wndname = value; }

    /// <summary>
    /// The window's latest arguments. When the player returns to the window, it is opened with them again. A window with tabs therefore stores the
    /// selected tab here.
    /// </summary>
    internal object?[] Arguments { get; set; } = [];

    internal long VisibleSinceFrame { get; private set; } = -1;

    /// <summary>Whether the player must answer a question before the window can be closed.</summary>
    public virtual bool MustAnswer => false;

    /// <summary>Whether the game behind the window keeps its normal brightness.</summary>
    internal virtual bool HasBrightBackground => WndNameDefine.WNDS_UNBLACK_SCRREN.Contains(MyWndname);

    /// <summary>Called when a window that fills the screen becomes visible again, because the window above it has closed.</summary>
    public virtual void reShowVisible() { }

    public virtual void onSetWndVisible(bool visible)
    {
        if (visible && !Node.Active) VisibleSinceFrame = World.Clock.Frame;
        Node.Suspend(!visible);
    }

    /// <param name="bggo">Grows when the window opens, and shrinks when it closes.</param>
    /// <param name="showform">Hidden during these animations.</param>
    protected void setHeightActionForm(Node bggo, Node showform) => (p_tweenActionGo, p_actionEndShowNode) = (bggo, showform);

    public virtual Node? getHeightEffectGo() => p_tweenActionGo;

    /// <summary>Whether the opening animation is playing. Until it ends, the window's content and the tutorial's pointer are hidden.</summary>
    internal bool IsOpenEffectPlaying { get; set; }

    public virtual void onOpenEffectStart()
    {
        p_actionEndShowNode?.Active = false;
        GuideManager.Instance.HideCurGuideShow();
    }

    public virtual void onOpenEffectEnd()
    {
        p_actionEndShowNode?.Active = true;
        GuideManager.Instance.ShowCurGuideShow(false);
    }

    public virtual void onCloseEffectStart() => p_actionEndShowNode?.Active = false;

    /// <summary>The object that the window shows, such as a building. Some tutorials only start for objects of a certain level or type.</summary>
    protected virtual object? Subject => null;

    /// <summary>Called when the window is open and all its assets are loaded. A tutorial may then start or continue.</summary>
    public virtual void completeLoadAndOpen() => NotifyGuide();

    /// <summary>
    /// Whether the window manager gives the window a depth. False for windows that are attached to a parent window and have its depth.
    /// </summary>
    public virtual bool GetNeedReSetOrder() => !m_isaddtootherwnd;

    public virtual void onClickOutOfSelf()
    {
        if (canClose && CanCloseByTap) PopWindowManager.Instance.hide(MyWndname, true);
    }

    public virtual void toDestory()
    {
        StopAllRoutines();
        IsDestory = true;
        Node.Destroy();
        if (m_isaddtootherwnd) PopWindowManager.Instance.RemoveWndNameToOtherWnd(MyWndname, m_parentname);
    }

    /// <summary>Sets the depths of the window's panels. The first panel gets the given depth, and each further panel is one step higher.</summary>
    public virtual void setDepth(int depth)
    {
        m_depth = depth;
        ReOrderDepth();
    }

    /// <summary>Returns the first depth that is above all panels of the window.</summary>
    public virtual int getDepth() => m_depth;

    /// <summary>Sets whether the area behind the window receives touches.</summary>
    public virtual void SetHitCheck(bool hitcheck) => m_bgwCollider?.HitTest = _ => hitcheck;

    /// <summary>Called once, when the window is filled for the first time. Sets up its nodes, including the title bar and the close button.</summary>
    protected virtual void init() { }

    /// <summary>Sets the nodes that slide into the screen.</summary>
    protected virtual void initTweenTrans() { }

    /// <summary>Sets the title. Called once, when the window is filled for the first time.</summary>
    protected virtual void initTitle() { }

    /// <summary>Called whenever the window receives its arguments, without waiting for the window's own assets.</summary>
    protected virtual void initWithOutLoad() { }

    /// <summary>Shows the window's contents. Called whenever the window is filled, as soon as its own assets are loaded.</summary>
    protected virtual void initWnd() { }

    public virtual bool getIsInit() => m_isinit;

    public virtual void setData(object?[]? list) => Fill(list ?? []);

    protected virtual void loadDependAsset()
    {
        var fields = CreateAssetFields();
        List<string> paths = [.. m_nsyncnameList, .. fields.Paths];
        if (paths.Count > 0) LoadResource(paths, LoadFinsh, [fields]);
        else FinishLoading();
    }

    /// <summary>Stores the window's arguments. Generated for fields with <see cref="ArgumentAttribute"/>.</summary>
    protected virtual void InitData(object?[] list) { }

    /// <summary>Called after <see cref="InitData"/>, for everything that depends on the arguments.</summary>
    protected virtual void OnArguments() { }

    protected virtual void onPlayAnimation()
    {
        m_isplayanimation = true;
        PlayAnimation();
    }

    protected virtual void onPlayAnimationEnd()
    {
        m_isplayanimation = false;
        onBasePlayInActionEnd();
    }

    /// <summary>Plays the window's own opening animation. Overriding methods must call <see cref="onPlayAnimationEnd"/> at the end.</summary>
    protected virtual void PlayAnimation()
    {
        m_hadplayanimaction = false;
        onPlayAnimationEnd();
    }

    protected virtual void onBasePlayInActionEnd()
    {
        if (m_isplayanimation || m_isplaytween) return;
        if (m_hadplayanimaction || m_hadplaytweenaction) GuideManager.Instance.ShowCurGuideShow(true);
        m_isPlayActionEnd = true;
    }

    /// <summary>Called when the window manager shows the window.</summary>
    public virtual void completedOpen()
    {
        m_isinsertpopwnd = true;
        VisibleSinceFrame = World.Clock.Frame;
        onPlayAnimation();
        AddbgCollider();
        onTriggerComplete();
        if (m_isaddtootherwnd) PopWindowManager.Instance.AddWndToOtherWnd(MyWndname, m_parentname);
    }

    protected virtual void onTriggerComplete()
    {
        if (GetIsBaseWndTriggerComplete()) completeLoadAndOpen();
    }

    /// <summary>Called once, when the window's own assets are loaded. Creates the parts that need these assets.</summary>
    protected virtual void onInitLoadCompleted() { }

    /// <summary>Called when the game requests this window although it is already open. Receives the new arguments.</summary>
    public virtual void reOpenWnd(object?[]? list)
    {
        InitData(list ?? []);
        OnArguments();
        if (m_isresLoadfin) initWnd();
        if (getIsNeedDoNextGuide()) GuideManager.Instance.OnWindowOpened(MyWndname);
    }

    /// <summary>Connects the window's buttons and subscribes to events. Called once, after <see cref="onInitLoadCompleted"/>.</summary>
    protected virtual void registEvent() { }

    /// <summary>
    /// Closes all windows and returns to the main screen. In an exploration level, first asks whether to pause the level or to give it up.
    /// </summary>
    public virtual void CloseAllWnd()
    {
        if (ExploreManager.Instance.GetIsExploreScene()) ExploreManager.Instance.QuitExplore();
        else ReturnToMainScreen();
    }

    public virtual void CloseWnd(bool formclickcloseBtn) => Close(formclickcloseBtn);

    /// <summary>Called when the window has closed. If the player has closed it, a tutorial that was waiting for this continues.</summary>
    protected virtual void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        if (formclickcloseBtn && getIsCloseNeedDoNextGuide(wndname)) GuideManager.Instance.OnWindowClosed(wndname);
    }

    /// <summary>Called when the player has closed the window, or has returned from it to the main screen.</summary>
    protected virtual void realCloseWndSelfAll() { }

    public virtual void Refresh() { }

    protected virtual void playOpenTween(float delay) => SlideIn(delay);

    /// <summary>Sets texts that never change. Called once.</summary>
    protected virtual void initFixLb() { }

    /// <summary>Called when the player presses the back key, but only if <see cref="m_hadbackfunc"/> is set.</summary>
    protected virtual void onClickBackFunc() { }
}
