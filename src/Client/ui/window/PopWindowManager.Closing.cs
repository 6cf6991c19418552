namespace Client;

// Closing one window, those that hang on it, and all at once.
public sealed partial class PopWindowManager
{
    /// <summary>For each window, those that hang on it.</summary>
    readonly Dictionary<string, List<string>> m_addtootherwnds = [];

    /// <summary>Who must hear of a window's end, however it comes.</summary>
    readonly Dictionary<string, List<Action>> goneCallBacks = [];

    /// <summary>Windows whose closing effect runs, with the arguments of the close.</summary>
    readonly Dictionary<string, object?[]> m_closingWnds = [];

    /// <param name="isClickClose">The player did it: an effect or a sound goes with it.</param>
    /// <param name="list">For the close handler and those who wait for the close.</param>
    public void hide(string wndName, bool isClickClose, object?[]? list = null)
    {
        m_steps.RemoveAll(step => step.Name == wndName);
        // Whoever answers a question has not turned back: what it was about may show in the town now.
        if (isClickClose && wndName != WndNameDefine.COMMON_DIALOG && isOpen(wndName)) m_leftWnds.Add(wndName);
        if (Pending(wndName) is { } pending)
        {
            Cancel(pending);
            EndClosing(wndName, null, list ?? []);
            return;
        }
        if (!m_showingWnds.TryGetValue(wndName, out var window))
        {
            for (var opening = current; opening is not null; opening = opening.Outer) opening.IsClosed |= opening.Name == wndName;
            return;
        }
        if (!m_closeFuncDict.ContainsKey(wndName))
        {
            LoggerHelper.Error("Window operate handlers unregister!!!  windowName= " + wndName, true);
            return;
        }
        RemoveOtherWnd(wndName);
        EndOpenEffect(window);
        // On a hidden node no effect would ever end.
        if (!isClickClose || !window.Node.ActiveInHierarchy) doCloseWnd(wndName, list ?? []);
        else if (!m_closingWnds.ContainsKey(wndName)) PlayCloseEffect(wndName, window, list ?? []);
    }

    /// <summary>Closes all windows but those that belong to the scene.</summary>
    public void hideAllWithOutUIWnd()
    {
        foreach (var name in m_showingWnds.Where(shown => !getIsUIWnd(shown.Key) && !MustStay(shown.Value)).Select(shown => shown.Key).Reverse().ToArray())
        {
            DoCleanCloseCallBack(name);
            hide(name, false);
        }
    }

    [ForScripts] public void hideAllAndMainUISecretaryWithOutUIWnd() => hideAllWithOutUIWnd();

    /// <summary>
    /// Clears the screen at once: no effects, no sounds, nobody who waits for a close hears of it. A question that has to
    /// be answered stays, except at the end of the session.
    /// </summary>
    public void hideAll()
    {
        var closed = m_showingWnds.Where(shown => !MustStay(shown.Value)).ToArray();
        var cancelled = m_toShowWnds.Where(request => !MustStay(request)).ToArray();
        LeadOverFrom(closed);
        // The close handlers may open the next windows: by then nothing of the old ones may be left in the tables.
        foreach (var (name, _) in closed) Forget(name);
        foreach (var request in cancelled)
        {
            Cancel(request);
            Forget(request.name);
        }
        m_openFullWnds.Clear();
        m_sortOpenList.Clear();
        foreach (var (name, window) in closed)
        {
            EndOpenEffect(window);
            CallCloseHandler(name, window, []);
            releaseWnd(name);
        }
        foreach (var request in cancelled) CallCloseHandler(request.name, null, []);
        reorderDepth();
        onDoHideOrShow();
        foreach (var name in closed.Select(static shown => shown.Key).Concat(cancelled.Select(static request => request.name))) NotifyClosed(name);
    }

    /// <summary>One picture leads over from all that go at once. A loading screen needs none.</summary>
    void LeadOverFrom(KeyValuePair<string, BaseWnd>[] closed)
    {
        if (IsSessionOver || Global.loadingMgr?.isInSceneLoading() == true) return;
        if (Array.Find(closed, static shown => shown.Value.Node.ActiveInHierarchy && WndNameDefine.WNDS_FULL_SCREEN.Contains(shown.Key)).Key is { } full) LeadOver(FrozenFrameBefore(full), null);
    }

    /// <summary>For a window that is shown or on its way. Unlike a close callback this also comes when everything is cleared away.</summary>
    public void OnceClosed(string wndName, Action told)
    {
        if (!goneCallBacks.TryGetValue(wndName, out var list)) goneCallBacks[wndName] = list = [];
        list.Add(told);
    }

    void NotifyClosed(string wndName)
    {
        goneCallBacks.Remove(wndName, out var list);
        foreach (var told in list ?? []) told();
    }

    /// <summary>A window that hangs on another one closes with it.</summary>
    public void AddWndToOtherWnd(string wndname, string parentwndname)
    {
        if (!m_addtootherwnds.TryGetValue(parentwndname, out var attached)) m_addtootherwnds[parentwndname] = attached = [];
        attached.Add(wndname);
    }

    public void RemoveWndNameToOtherWnd(string wndname, string parentwndname)
    {
        if (m_addtootherwnds.TryGetValue(parentwndname, out var attached) && attached.Remove(wndname) && attached.Count == 0)
            m_addtootherwnds.Remove(parentwndname);
    }

    /// <summary>Closes what hangs on a window.</summary>
    public void RemoveOtherWnd(string parentwndname)
    {
        if (!m_addtootherwnds.Remove(parentwndname, out var attached)) return;
        foreach (var name in attached) hide(name, false);
    }

    /// <summary>The frame in which a window has gone last that had kept touches from what lies below it.</summary>
    internal long UncoveredSince { get; private set; } = -1;

    /// <summary>For what is no window, but goes or changes like one at a tap: a second tap in the same place is still meant for it.</summary>
    internal void OnUncovered() => UncoveredSince = World.Current.Clock.Frame;

    double vanishedUntil;
    /// <summary>The frame after the first one that shows it gone.</summary>
    long vanishedShown;

    /// <summary>Something that covered all has gone by itself, and a tap on it may still be under way. Fingers are no slower where frames take long.</summary>
    internal bool HasJustVanished => World.Current.Clock is var clock && (clock.RealTime < vanishedUntil || clock.Frame <= vanishedShown);

    /// <param name="seconds">A finger that has drummed takes longer to rest.</param>
    internal void OnVanished(float seconds = 0.5f)
    {
        var clock = World.Current.Clock;
        (vanishedUntil, vanishedShown) = (Math.Max(vanishedUntil, clock.RealTime + seconds), clock.Frame + 2);
    }

    static bool MustStay(BaseWnd window) => window.MustAnswer && !IsSessionOver;

    static bool MustStay(WndStruct request) => request.parames is [DialogVo { MustAnswer: true }] && !IsSessionOver;

    static bool IsSessionOver => Global.gameState is GameState.STOP or GameState.RESTART;

    /// <summary>The window's place and the mask go at once; its templates go back when they arrive.</summary>
    void Cancel(WndStruct request)
    {
        request.isDispose = true;
        m_toShowWnds.Remove(request);
        LoadingManager.Instance.HideLoading(LoadingType.OPEN_WND, [request.name]);
    }

    void Forget(string wndName)
    {
        m_showingWnds.Remove(wndName);
        m_showingWndsorder.Remove(wndName);
        m_closingWnds.Remove(wndName);
        m_leftWnds.Remove(wndName);
        DoCleanCloseCallBack(wndName);
    }

    void doCloseWnd(string wndName, object?[] list)
    {
        m_closingWnds.Remove(wndName);
        // An effect may end after everything was closed.
        if (!m_showingWnds.Remove(wndName, out var window)) return;
        EndOpenEffect(window);
        EndClosing(wndName, window, list);
    }

    void EndClosing(string wndName, BaseWnd? window, object?[] list)
    {
        if (window is { Node.ActiveInHierarchy: true }) LeadOver(FrozenFrameBefore(wndName), null);
        cleanonClose(wndName);
        // Those that the handler or a callback add wait for the next close.
        m_closeCallBack.Remove(wndName, out var callbacks);
        CallCloseHandler(wndName, window, list);
        foreach (var callback in callbacks ?? []) callback(list);
        if (window is not null) releaseWnd(wndName);
        reorderDepth();
        NotifyClosed(wndName);
        OpenNextInLine(wndName);
        OpenNextTurn(wndName);
        if (m_leftWnds.Remove(wndName)) StepBack();
    }

    void CallCloseHandler(string wndName, BaseWnd? window, object?[] list)
    {
        if (window is { Node.ActiveInHierarchy: true, CoversTouches: true }) OnUncovered();
        try
        {
            m_closeFuncDict.GetValueOrDefault(wndName)?.Invoke(list);
        }
        catch (Exception e)
        {
            Log.Exception(e, "closing the window " + wndName);
        }
        // A window that failed while it was made is not known to its feature.
        if (window is { IsDestory: false }) window.toDestory();
    }

    void releaseWnd(string wndName)
    {
        foreach (var path in TemplatesOf(wndName)) GameInterface.sceneAssetMgr!.release(path);
        AsynPanelManager.Instance.DestroyPanelByWnd(wndName);
    }

    void OpenNextInLine(string wndName)
    {
        if (m_sortOpenList.RemoveAll(request => request.name == wndName) > 0 && m_sortOpenList is [var next, ..]) open(next.name, next.parames);
    }
}
