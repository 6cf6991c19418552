namespace Client;

/// <summary>
/// The base of windows: the order in which one is filled and shown, and the ways to close it. Its hooks stand here in
/// the order in which scripts and subclasses know them; docs/interface.md tells when each runs.
/// </summary>
public abstract partial class BaseWnd : BaseComponent
{
    /// <summary>The depth of a window that the manager has not placed yet.</summary>
    public const int UNSOER_DEPTH = -9999;

    /// <summary>A tap beside the window may close it.</summary>
    protected bool canClose = true;
    /// <summary>The back key calls <see cref="onClickBackFunc"/>.</summary>
    protected bool m_hadbackfunc;
    protected Node? m_closeBtn;
    protected Node? m_closeToMainUIBtn;
    protected BaseWndTitle? m_baseWndTitle;
    protected BaseWndBg? m_baseWndBg;
    /// <summary>What the height effects squash, and what they hide meanwhile.</summary>
    protected Node? p_tweenActionGo;
    protected Node? p_actionEndShowNode;
    /// <summary>For scripts: paths of assets that the window needs before <see cref="initWnd"/>. Windows name theirs with <see cref="AssetAttribute"/>.</summary>
    protected readonly List<string> m_nsyncnameList = [];

    int m_depth = UNSOER_DEPTH;

    protected BaseWnd() => m_wndname = PopWindowManager.NameFor(this);

    string m_wndname;

    /// <summary>The name under which the window manager opened it.</summary>
    public string MyWndname { get => m_wndname; set => m_wndname = value; }

    /// <summary>What it was last asked to show. A window with tabs writes the chosen one into it, since "back" opens it with the same again.</summary>
    internal object?[] Arguments { get; set; } = [];

    /// <summary>The frame in which it has come, or come back from below another one.</summary>
    internal long SeenSince { get; private set; } = -1;

    /// <summary>Nothing but an answer may close it.</summary>
    public virtual bool MustAnswer => false;

    /// <summary>It darkens nothing below.</summary>
    internal virtual bool IsBright => WndNameDefine.WNDS_UNBLACK_SCRREN.Contains(MyWndname);

    /// <summary>A full-screen window is back, since the one above it has closed.</summary>
    public virtual void reShowVisible() { }

    public virtual void onSetWndVisible(bool visible)
    {
        if (visible && !Node.Active) SeenSince = World.Clock.Frame;
        Node.Suspend(!visible);
    }

    public virtual Node? getHeightEffectGo() => p_tweenActionGo;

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

    /// <summary>What the window is about just now, for lessons that begin with one level, or with one kind of building.</summary>
    protected virtual object? Subject => null;

    /// <summary>The window is open and has all its assets. A lesson may begin or go on with it.</summary>
    public virtual void completeLoadAndOpen() => NotifyGuide();

    /// <summary>False for a window that hangs on another one and takes its depth.</summary>
    public virtual bool GetNeedReSetOrder() => !m_isaddtootherwnd;

    /// <summary>A tap beside the window.</summary>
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

    /// <summary>Numbers the window's panels from here on.</summary>
    public virtual void setDepth(int depth)
    {
        m_depth = depth;
        ReOrderDepth();
    }

    /// <summary>The first depth above the window's panels.</summary>
    public virtual int getDepth() => m_depth;

    /// <summary>Whether the collider behind the window takes touches.</summary>
    public virtual void SetHitCheck(bool hitcheck) => m_bgwCollider?.HitTest = _ => hitcheck;

    /// <summary>Once, on the first filling. Subclasses take their nodes before they call the base.</summary>
    protected virtual void init()
    {
        if (m_baseWndTitle is not null) (m_closeBtn, m_closeToMainUIBtn) = (m_baseWndTitle.p_closeBtn, m_baseWndTitle.p_closeToMainUIBtn);
        BindButtons();
        CoverScreen.Apply(Node);
        initTweenTrans();
        playOpenTween(0);
        initFixLb();
    }

    /// <summary>Chooses the nodes that slide in.</summary>
    protected virtual void initTweenTrans() { }

    /// <summary>Once, on the first filling.</summary>
    protected virtual void initTitle() { }

    /// <summary>On every filling, before the window's own assets are asked for.</summary>
    protected virtual void initWithOutLoad() { }

    /// <summary>Fills the window once its own assets are there.</summary>
    protected virtual void initWnd() { }

    public virtual bool getIsInit() => m_isinit;

    /// <summary>Takes the arguments of the opening and fills the window.</summary>
    public virtual void setData(object?[]? list) => Fill(list ?? []);

    protected virtual void loadDependAsset()
    {
        var fields = OwnAssets();
        List<string> paths = [.. m_nsyncnameList, .. fields.Paths];
        if (paths.Count > 0) LoadResource(paths, LoadFinsh, [fields]);
        else FinishLoading();
    }

    /// <summary>Takes the arguments of an opening. Generated for fields with <see cref="ArgumentAttribute"/>.</summary>
    protected virtual void InitData(object?[] list) { }

    /// <summary>After <see cref="InitData"/>: for what follows from the arguments.</summary>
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

    /// <summary>A window with an opening of its own plays it here and calls <see cref="onPlayAnimationEnd"/> at its end.</summary>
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

    /// <summary>The window manager shows the window.</summary>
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

    /// <summary>The window's own assets are there.</summary>
    protected virtual void onInitLoadCompleted()
    {
        m_isresLoadfin = true;
        registEvent();
        onTriggerComplete();
    }

    /// <summary>Another request to open a window that is already there.</summary>
    public virtual void reOpenWnd(object?[]? list)
    {
        InitData(list ?? []);
        OnArguments();
        if (m_isresLoadfin) initWnd();
        if (getIsNeedDoNextGuide()) GuideManager.Instance.OnWindow(MyWndname);
    }

    /// <summary>Binds the buttons; subclasses add theirs.</summary>
    protected virtual void registEvent() => BindButtons();

    /// <summary>Back to the main screen. A level under way is not left without a word.</summary>
    public virtual void CloseAllWnd()
    {
        if (ExploreManager.Instance.GetIsExploreScene()) ExploreManager.Instance.QuitExplore();
        else BackToMain();
    }

    public virtual void CloseWnd(bool formclickcloseBtn) => Close(formclickcloseBtn);

    /// <summary>The window is closed; the tutorial may go on if the player did it.</summary>
    protected virtual void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        if (formclickcloseBtn && getIsCloseNeedDoNextGuide(wndname)) GuideManager.Instance.OnClosed(wndname);
    }

    /// <summary>After every close by the window itself.</summary>
    protected virtual void realCloseWndSelfAll() { }

    public virtual void Refresh() { }

    protected virtual void playOpenTween(float delay) => SlideIn(delay);

    /// <summary>Sets the texts that never change.</summary>
    protected virtual void initFixLb() { }

    /// <summary>The back key, for windows with <see cref="m_hadbackfunc"/>.</summary>
    protected virtual void onClickBackFunc() { }
}
