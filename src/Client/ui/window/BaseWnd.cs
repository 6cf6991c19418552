namespace Client;

/// <summary>
/// The base class of windows: the order in which a window is filled and shown, and the ways to close it. docs/interface.md explains when each virtual
/// method runs.
/// </summary>
public abstract partial class BaseWnd : BaseComponent
{
    /// <summary>The depth of a window that the window manager has not placed yet.</summary>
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
    /// <summary>The node that the opening and closing effects scale, and the node that they hide while they run.</summary>
    protected Node? p_tweenActionGo;
    protected Node? p_actionEndShowNode;
    /// <summary>
    /// For scripts: the paths of assets that the window needs before <see cref="initWnd"/>. Other windows use <see cref="AssetAttribute"/>.
    /// </summary>
    protected readonly List<string> m_nsyncnameList = [];

    int m_depth = UNSOER_DEPTH;

    protected BaseWnd() => m_wndname = PopWindowManager.NameFor(this);

    string m_wndname;

    /// <summary>The name by which the window manager opened the window.</summary>
    public string MyWndname { get => m_wndname; set => m_wndname = value; }

    /// <summary>
    /// The latest arguments. A window with tabs stores the selected tab here, because going back opens the window with these arguments again.
    /// </summary>
    internal object?[] Arguments { get; set; } = [];

    /// <summary>The frame in which the window last became visible.</summary>
    internal long SeenSince { get; private set; } = -1;

    /// <summary>Whether the window can only be closed by an answer.</summary>
    public virtual bool MustAnswer => false;

    /// <summary>Whether the window does not darken what is below it.</summary>
    internal virtual bool IsBright => WndNameDefine.WNDS_UNBLACK_SCRREN.Contains(MyWndname);

    /// <summary>Called when a full-screen window becomes visible again, because the window above it has closed.</summary>
    public virtual void reShowVisible() { }

    public virtual void onSetWndVisible(bool visible)
    {
        if (visible && !Node.Active) SeenSince = World.Clock.Frame;
        Node.Suspend(!visible);
    }

    public virtual Node? getHeightEffectGo() => p_tweenActionGo;

    /// <summary>Whether the opening effect is playing. Until it ends, the window hides its content and the tutorial's pointer.</summary>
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

    /// <summary>The current subject of the window, for tutorials that only start for a certain level or type of building.</summary>
    protected virtual object? Subject => null;

    /// <summary>Called when the window is open and has all its assets. Lets a tutorial start or continue.</summary>
    public virtual void completeLoadAndOpen() => NotifyGuide();

    /// <summary>Whether the window gets a depth of its own. False for a window that is attached to a parent window and takes its depth.</summary>
    public virtual bool GetNeedReSetOrder() => !m_isaddtootherwnd;

    /// <summary>Called when the player taps outside the window.</summary>
    public virtual void onClickOutOfSelf()
    {
        if (canClose && MayTapAway) PopWindowManager.Instance.hide(MyWndname, true);
    }

    public virtual void toDestory()
    {
        StopAllRoutines();
        IsDestory = true;
        Node.Destroy();
        if (m_isaddtootherwnd) PopWindowManager.Instance.RemoveWndNameToOtherWnd(MyWndname, m_parentname);
    }

    /// <summary>Numbers the window's panels, starting with this depth.</summary>
    public virtual void setDepth(int depth)
    {
        m_depth = depth;
        ReOrderDepth();
    }

    /// <summary>Returns the first depth above the window's panels.</summary>
    public virtual int getDepth() => m_depth;

    /// <summary>Sets whether the area behind the window receives touches.</summary>
    public virtual void SetHitCheck(bool hitcheck) => m_bgwCollider?.HitTest = _ => hitcheck;

    /// <summary>Runs once, when the window is first filled. Sets up the nodes, including the title bar and the close button.</summary>
    protected virtual void init() { }

    /// <summary>Sets the nodes that slide in.</summary>
    protected virtual void initTweenTrans() { }

    /// <summary>Runs once, when the window is first filled.</summary>
    protected virtual void initTitle() { }

    /// <summary>Runs whenever the window is filled, before its own assets are loaded.</summary>
    protected virtual void initWithOutLoad() { }

    /// <summary>Fills the window when its own assets are loaded.</summary>
    protected virtual void initWnd() { }

    public virtual bool getIsInit() => m_isinit;

    /// <summary>Receives the arguments and fills the window.</summary>
    public virtual void setData(object?[]? list) => Fill(list ?? []);

    protected virtual void loadDependAsset()
    {
        var fields = OwnAssets();
        List<string> paths = [.. m_nsyncnameList, .. fields.Paths];
        if (paths.Count > 0) LoadResource(paths, LoadFinsh, [fields]);
        else FinishLoading();
    }

    /// <summary>Stores the arguments. Generated for fields with <see cref="ArgumentAttribute"/>.</summary>
    protected virtual void InitData(object?[] list) { }

    /// <summary>Runs after <see cref="InitData"/>, for everything that depends on the arguments.</summary>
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

    /// <summary>Plays the window's own opening animation. An override must call <see cref="onPlayAnimationEnd"/> at the end.</summary>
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
        SeenSince = World.Clock.Frame;
        onPlayAnimation();
        AddbgCollider();
        onTriggerComplete();
        if (m_isaddtootherwnd) PopWindowManager.Instance.AddWndToOtherWnd(MyWndname, m_parentname);
    }

    protected virtual void onTriggerComplete()
    {
        if (GetIsBaseWndTriggerComplete()) completeLoadAndOpen();
    }

    /// <summary>Called once the window's own assets are loaded. Creates the parts that need them.</summary>
    protected virtual void onInitLoadCompleted() { }

    /// <summary>Called when a window that is already open is requested again.</summary>
    public virtual void reOpenWnd(object?[]? list)
    {
        InitData(list ?? []);
        OnArguments();
        if (m_isresLoadfin) initWnd();
        if (getIsNeedDoNextGuide()) GuideManager.Instance.OnWindow(MyWndname);
    }

    /// <summary>Connects the window's own buttons and subscribes to events. Runs after <see cref="onInitLoadCompleted"/>.</summary>
    protected virtual void registEvent() { }

    /// <summary>Returns to the main screen. In a level, the player is asked first whether to pause it or give it up.</summary>
    public virtual void CloseAllWnd()
    {
        if (ExploreManager.Instance.GetIsExploreScene()) ExploreManager.Instance.QuitExplore();
        else BackToMain();
    }

    public virtual void CloseWnd(bool formclickcloseBtn) => Close(formclickcloseBtn);

    /// <summary>Called when the window is closed. If the player closed it, the tutorial may continue.</summary>
    protected virtual void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        if (formclickcloseBtn && getIsCloseNeedDoNextGuide(wndname)) GuideManager.Instance.OnClosed(wndname);
    }

    /// <summary>Called whenever the window has closed itself.</summary>
    protected virtual void realCloseWndSelfAll() { }

    public virtual void Refresh() { }

    protected virtual void playOpenTween(float delay) => SlideIn(delay);

    /// <summary>Sets the texts that never change.</summary>
    protected virtual void initFixLb() { }

    /// <summary>Called by the back key if <see cref="m_hadbackfunc"/> is set.</summary>
    protected virtual void onClickBackFunc() { }
}
