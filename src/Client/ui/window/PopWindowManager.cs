namespace Client;

/// <summary>Creates a window.</summary>
/// <param name="templates">The loaded templates. The first one is the window's own.</param>
/// <param name="list">The window's arguments.</param>
public delegate BaseWnd OpenWnd(Template[] templates, object?[]? list);

public delegate void CloseWnd(object?[]? list);

public delegate void CloseCallBack(object?[] list);

/// <summary>
/// Opens and closes windows by name. Loads one window at a time and blocks all touches while it does. The window that was requested last is on top.
/// </summary>
public sealed partial class PopWindowManager : BaseManager<PopWindowManager>
{
    /// <summary>The state of an open window. Created again whenever the window opens.</summary>
    sealed class WndState
    {
        /// <summary>Callbacks that run when the window closes, but not when all windows are closed together.</summary>
        public readonly List<CloseCallBack> CloseCallBacks = [];
        /// <summary>Callbacks that run when the window has closed for any reason.</summary>
        public readonly List<Action> GoneCallBacks = [];
        /// <summary>The names of attached windows, which close together with this one.</summary>
        public readonly List<string> AttachedWindows = [];
        /// <summary>The arguments for closing the window. Only set while its closing animation is playing.</summary>
        public object?[]? ClosingArguments;
        public bool IsLeftByPlayer;
    }

    readonly Dictionary<string, OpenWnd> m_openFuncDict = [];
    readonly Dictionary<string, CloseWnd> m_closeFuncDict = [];
    readonly OrderedDictionary<string, BaseWnd> m_showingWnds = [];
    readonly Dictionary<string, WndState> m_states = [];
    /// <summary>
    /// Requests for windows that must open one after the other. The first request's window is open, and the others wait until it closes.
    /// </summary>
    readonly List<WndStruct> m_sortOpenList = [];

    /// <summary>
    /// Registers a window with its handlers. Managers do this in their constructors, mostly with <see cref="WndRegistration.regist"/>.
    /// </summary>
    public void registFunc(string wndName, OpenWnd openHandler, CloseWnd closeHandler)
    {
        if (string.IsNullOrEmpty(wndName)) return;
        if (openHandler is null || closeHandler is null) throw new ArgumentNullException(null, "openHandler or closeHandler cannot be null");
        m_openFuncDict.Add(wndName, openHandler);
        m_closeFuncDict.Add(wndName, closeHandler);
    }

    public void UnregistFunc(string wndName)
    {
        m_openFuncDict.Remove(wndName);
        m_closeFuncDict.Remove(wndName);
    }

    public IReadOnlyCollection<string> Names => m_openFuncDict.Keys;

    /// <summary>The windows are in the order in which they opened.</summary>
    public IReadOnlyCollection<string> OpenWindowNames => m_showingWnds.Keys;

    /// <summary>Opens a window. Returns false if the window cannot open, or if it must wait until another window has closed.</summary>
    public bool open(string wndName, object?[]? list = null)
    {
        if (!CanOpen(wndName)) return false;
        if (wndName != WndNameDefine.GUIDE_WND_NAME) FlyWordManager.Instance.StopFlyObjectEffect();
        var request = new WndStruct(wndName, list ?? []);
        if (IsDeferred(request)) return false;
        RemoveFromHistory(wndName);
        // Removes the window if it is still closing, so that it can open again.
        getWndByname(wndName)?.CloseNow();
        EndClosingEffect(wndName);
        if (!isOpen(wndName)) Enqueue(request);
        else if (!WaitsForTurn(request)) Reopen(request);
        return true;
    }

    /// <summary>Opens a window for the player. If no feature has registered the window, shows a notice that it does not exist yet.</summary>
    public bool OpenOrNotify(string wndName, params object?[] list)
    {
        if (m_openFuncDict.ContainsKey(wndName)) return open(wndName, list);
        FlyWordManager.Instance.showNotOpen();
        return false;
    }

    public bool OpenIfRegistered(string wndName, params object?[] list) => m_openFuncDict.ContainsKey(wndName) && open(wndName, list);

    /// <param name="closeCallBack">Called once, when the window has closed.</param>
    /// <returns>False if the window cannot open. The callback is not called in this case.</returns>
    public bool OpenWithCloseCallBack(string wndName, CloseCallBack closeCallBack, object?[]? list = null)
    {
        if (!open(wndName, list)) return false;
        // Calls the callback immediately if the window has already closed itself, because it had nothing to show.
        if (isOpen(wndName)) CloseCallBacksOf(wndName).Add(closeCallBack);
        else closeCallBack([]);
        return true;
    }

    /// <summary>Removes the close callbacks of a window, and the requests for windows that wait until it closes.</summary>
    public void DoCleanCloseCallBack(string wndName)
    {
        m_states.GetValueOrDefault(wndName)?.CloseCallBacks.Clear();
        RemoveTurns(wndName);
    }

    /// <summary>Whether a window is open or about to open.</summary>
    public bool isOpen(string wndName) => PendingRequestOf(wndName) is not null || m_showingWnds.ContainsKey(wndName);

    /// <summary>Whether a window is open and not about to close. False while it is still loading.</summary>
    public bool IsFullyOpen(string wndName) => getWndByname(wndName) is { IsClosing: false } && !IsClosing(wndName);

    /// <summary>Whether a window is open or still loading, and not about to close.</summary>
    public bool IsOpenOrLoading(string wndName) => isOpen(wndName) && !IsClosing(wndName) && getWndByname(wndName) is not { IsClosing: true };

    bool IsClosing(string wndName) => m_states.GetValueOrDefault(wndName)?.ClosingArguments is not null;

    WndState StateOf(string wndName)
    {
        if (!m_states.TryGetValue(wndName, out var state)) m_states[wndName] = state = new WndState();
        return state;
    }

    public bool isHaveOpenWnd() => m_toShowWnds.Count > 0 || m_showingWnds.Count > 0;

    public BaseWnd? getWndByname(string wndName) => m_showingWnds.GetValueOrDefault(wndName);

    /// <summary>Returns the name of the window that opened last. Empty if there is none.</summary>
    public string getCurrentWnd() => m_showingWnds.Count > 0 ? m_showingWnds.GetAt(m_showingWnds.Count - 1).Key : "";

    public bool GetIsCurCanBackCloseWnd() => getWndByname(m_topbackwndname)?.GetIsCanBackClose() == true;

    public void OnCurWndBackClose() => getWndByname(m_topbackwndname)?.OnClickBackClose();

    bool CanOpen(string wndName)
    {
        if (!isgosready)
        {
            LoggerHelper.Error("Goes Is not Ready ", true);
            return false;
        }
        if (!m_openFuncDict.ContainsKey(wndName))
        {
            LoggerHelper.Error("window handlers unregister  wndName=" + wndName, true);
            return false;
        }
        return FunctionOpenManager.Instance.checkWndCanopenandFly(wndName) && HasTemplates(wndName);
    }

    bool IsDeferred(WndStruct request)
    {
        if (!WndNameDefine.WNDS_SORT_OPEN.Contains(request.name) || m_sortOpenList.Exists(other => other.name == request.name)) return false;
        m_sortOpenList.Add(request);
        return m_sortOpenList.Count > 1;
    }

    void Reopen(WndStruct request)
    {
        onOpenWnd(request.name, true);
        if (PendingRequestOf(request.name) is { } pending) pending.parames = request.parames;
        if (getWndByname(request.name) is not { } window) return;
        window.Arguments = request.parames;
        window.reOpenWnd(request.parames);
    }

    sealed record Turn(WndStruct Request)
    {
        public readonly List<CloseCallBack> Closed = [];
    }

    readonly List<Turn> m_turns = [];

    bool WaitsForTurn(WndStruct request)
    {
        if (!WndNameDefine.WNDS_IN_TURN.Contains(request.name)) return false;
        m_turns.Add(new Turn(request));
        return true;
    }

    void RemoveTurns(string wndName) => m_turns.RemoveAll(turn => turn.Request.name == wndName);

    void OpenNextTurn(string wndName)
    {
        if (m_turns.Find(turn => turn.Request.name == wndName) is not { } next || isOpen(wndName)) return;
        m_turns.Remove(next);
        if (open(wndName, next.Request.parames)) StateOf(wndName).CloseCallBacks.AddRange(next.Closed);
    }

    /// <summary>Returns the callbacks for the latest request to open a window.</summary>
    List<CloseCallBack> CloseCallBacksOf(string wndName) => m_turns.FindLast(turn => turn.Request.name == wndName)?.Closed ?? StateOf(wndName).CloseCallBacks;
}
