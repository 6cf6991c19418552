namespace Client;

public sealed partial class PopWindowManager
{
    /// <summary>Closes a window.</summary>
    /// <param name="isClickClose">Whether the player has closed the window. If so, an animation or a sound is played.</param>
    /// <param name="list">Passed to the window's close handler and to the close callbacks.</param>
    public void hide(string wndName, bool isClickClose, object?[]? list = null)
    {
        m_steps.RemoveAll(step => step.Name == wndName);
        // Stores that the player has closed this window, so that the previous window opens again. The common dialog is an exception: the previous
        // window would cover the result of the player's answer.
        if (isClickClose && wndName != WndNameDefine.COMMON_DIALOG && isOpen(wndName)) StateOf(wndName).IsLeftByPlayer = true;
        if (PendingRequestOf(wndName) is { } pending)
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
        // Closes a hidden window immediately. Its closing animation would never end, since animations do not run on hidden nodes.
        if (!isClickClose || !window.Node.ActiveInHierarchy) doCloseWnd(wndName, list ?? []);
        else if (!IsClosing(wndName)) PlayCloseEffect(wndName, window, list ?? []);
    }

    /// <summary>Closes all windows except those that belong to the scene and those with a question that the player must answer.</summary>
    public void hideAllWithOutUIWnd()
    {
        foreach (var name in m_showingWnds.Where(shown => !getIsUIWnd(shown.Key) && !MustStayOpen(shown.Value)).Select(shown => shown.Key).Reverse().ToArray())
        {
            DoCleanCloseCallBack(name);
            hide(name, false);
        }
    }

    [ForScripts] public void hideAllAndMainUISecretaryWithOutUIWnd() => hideAllWithOutUIWnd();

    /// <summary>
    /// Closes all windows immediately, without animations, sounds or close callbacks. A question that the player must answer stays open, except at
    /// the end of the session.
    /// </summary>
    public void hideAll()
    {
        var closed = m_showingWnds.Where(shown => !MustStayOpen(shown.Value)).ToArray();
        var cancelled = m_toShowWnds.Where(request => !MustStayOpen(request)).ToArray();
        CoverScreenWhileClosing(closed);
        // Removes all windows from the lists before calling their close handlers, since a handler may open the next window.
        List<WndState?> states = [.. closed.Select(shown => RemoveWindow(shown.Key))];
        foreach (var request in cancelled)
        {
            Cancel(request);
            states.Add(RemoveWindow(request.name));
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
        foreach (var state in states) NotifyClosed(state);
    }

    /// <summary>
    /// Covers the screen with an image of the previous frame while several windows close. Does nothing if a loading screen already covers them.
    /// </summary>
    void CoverScreenWhileClosing(KeyValuePair<string, BaseWnd>[] closed)
    {
        if (IsSessionOver || Global.loadingMgr?.isInSceneLoading() == true) return;
        if (Array.Find(closed, static shown => shown.Value.Node.ActiveInHierarchy && WndNameDefine.WNDS_FULL_SCREEN.Contains(shown.Key)).Key is { } full)
            ShowFrozenFrame(CaptureScreenBefore(full), null);
    }

    /// <summary>
    /// Runs an action when a window has closed. Unlike a close callback, the action also runs when all windows are closed together.
    /// </summary>
    public void RunWhenClosed(string wndName, Action callback) => StateOf(wndName).GoneCallBacks.Add(callback);

    static void NotifyClosed(WndState? state)
    {
        foreach (var callback in state?.GoneCallBacks ?? []) callback();
    }

    /// <summary>Attaches a window to a parent window, so that both close together.</summary>
    public void AddWndToOtherWnd(string wndname, string parentwndname) => StateOf(parentwndname).AttachedWindows.Add(wndname);

    public void RemoveWndNameToOtherWnd(string wndname, string parentwndname) => m_states.GetValueOrDefault(parentwndname)?.AttachedWindows.Remove(wndname);

    /// <summary>Closes all windows that are attached to a window.</summary>
    public void RemoveOtherWnd(string parentwndname)
    {
        if (m_states.GetValueOrDefault(parentwndname) is not { } state) return;
        string[] attached = [.. state.AttachedWindows];
        state.AttachedWindows.Clear();
        foreach (var name in attached) hide(name, false);
    }

    static bool MustStayOpen(BaseWnd window) => window.MustAnswer && !IsSessionOver;

    static bool MustStayOpen(WndStruct request) => request.parames is [DialogVo { MustAnswer: true }] && !IsSessionOver;

    static bool IsSessionOver => Global.gameState is GameState.STOP or GameState.RESTART;

    /// <summary>
    /// Cancels a window that is still loading, and unblocks the player's input. The window's templates are released when they arrive.
    /// </summary>
    void Cancel(WndStruct request)
    {
        request.isDispose = true;
        m_toShowWnds.Remove(request);
        LoadingManager.Instance.HideLoading(LoadingType.OPEN_WND, [request.name]);
    }

    WndState? RemoveWindow(string wndName)
    {
        m_showingWnds.Remove(wndName);
        m_showingWndsorder.Remove(wndName);
        RemoveTurns(wndName);
        m_states.Remove(wndName, out var state);
        return state;
    }

    void doCloseWnd(string wndName, object?[] list)
    {
        // All windows may have been closed during the closing animation. If so, this window no longer exists.
        if (!m_showingWnds.Remove(wndName, out var window)) return;
        EndOpenEffect(window);
        EndClosing(wndName, window, list);
    }

    void EndClosing(string wndName, BaseWnd? window, object?[] list)
    {
        if (window is { Node.ActiveInHierarchy: true }) ShowFrozenFrame(CaptureScreenBefore(wndName), null);
        cleanonClose(wndName);
        // Removes the window's state before calling the callbacks. A callback may add a new callback for the same window, which must be kept until
        // this window closes again.
        m_states.Remove(wndName, out var state);
        CallCloseHandler(wndName, window, list);
        foreach (var callback in state?.CloseCallBacks ?? []) callback(list);
        if (window is not null) releaseWnd(wndName);
        reorderDepth();
        NotifyClosed(state);
        OpenNextInLine(wndName);
        OpenNextTurn(wndName);
        if (state?.IsLeftByPlayer == true) StepBack();
    }

    void CallCloseHandler(string wndName, BaseWnd? window, object?[] list)
    {
        if (window is { Node.ActiveInHierarchy: true, BlocksTouches: true }) DoubleTapGuard.IgnoreSecondTap();
        try
        {
            m_closeFuncDict.GetValueOrDefault(wndName)?.Invoke(list);
        }
        catch (Exception e)
        {
            Log.Exception(e, "closing the window " + wndName);
        }
        // Some close handlers have already destroyed their window.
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
