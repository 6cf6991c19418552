namespace Client;

/// <summary>Creates a window from its loaded templates and the arguments. The first template is the window's own.</summary>
public delegate BaseWnd OpenWnd(Template[] templates, object?[]? list);

public delegate void CloseWnd(object?[]? list);

public delegate void CloseCallBack(object?[] list);

/// <summary>
/// Opens and closes windows by name. Only one template is loaded at a time, while a mask blocks all touches. The windows are stacked in the order in
/// which they were last requested.
/// </summary>
public sealed partial class PopWindowManager : BaseManager<PopWindowManager>
{
    /// <summary>The state of an open window. Each opening starts with a new state.</summary>
    sealed class WndState
    {
        /// <summary>Called when the window closes, except when all windows are closed together.</summary>
        public readonly List<CloseCallBack> CloseCallBacks = [];
        /// <summary>Called when the window is gone, however it was closed.</summary>
        public readonly List<Action> GoneCallBacks = [];
        /// <summary>The windows that close with this one.</summary>
        public readonly List<string> Attached = [];
        /// <summary>The arguments with which the window is closed, while its closing effect is playing. Null at all other times.</summary>
        public object?[]? ClosingArguments;
        public bool IsLeftByPlayer;
    }

    readonly Dictionary<string, OpenWnd> m_openFuncDict = [];
    readonly Dictionary<string, CloseWnd> m_closeFuncDict = [];
    readonly OrderedDictionary<string, BaseWnd> m_showingWnds = [];
    readonly Dictionary<string, WndState> m_states = [];
    /// <summary>Requests for windows that may not be open at the same time. The first one is open, and the others wait.</summary>
    readonly List<WndStruct> m_sortOpenList = [];

    /// <summary>
    /// Registers a window. Features do this in the constructors of their managers, mostly with <see cref="WndRegistration.regist"/>.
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

    /// <summary>The names of all registered windows.</summary>
    public IReadOnlyCollection<string> Names => m_openFuncDict.Keys;

    /// <summary>The names of the visible windows, oldest first.</summary>
    public IReadOnlyCollection<string> Showing => m_showingWnds.Keys;

    /// <summary>Opens a window. Returns false if it cannot open or has to wait for a different one.</summary>
    public bool open(string wndName, object?[]? list = null)
    {
        if (!CanOpen(wndName)) return false;
        if (wndName != WndNameDefine.GUIDE_WND_NAME) FlyWordManager.Instance.StopFlyObjectEffect();
        var request = new WndStruct(wndName, list ?? []);
        if (IsDeferred(request)) return false;
        EndWayBackAt(wndName);
        // Removes a window that is closing, so that a new one opens.
        getWndByname(wndName)?.LeaveNow();
        EndClosingEffect(wndName);
        if (!isOpen(wndName)) Queue(request);
        else if (!WaitsForTurn(request)) Reopen(request);
        return true;
    }

    /// <summary>Opens a window for the player, who is notified if it does not exist yet.</summary>
    public bool OpenOrNotify(string wndName, params object?[] list)
    {
        if (m_openFuncDict.ContainsKey(wndName)) return open(wndName, list);
        FlyWordManager.Instance.showNotOpen();
        return false;
    }

    /// <summary>Opens a window if a feature has registered it. For callers that can continue without the window.</summary>
    public bool OpenIfKnown(string wndName, params object?[] list) => m_openFuncDict.ContainsKey(wndName) && open(wndName, list);

    /// <param name="closeCallBack">Called once, when the window has closed.</param>
    /// <returns>False if the window cannot open. The callback is then never called.</returns>
    public bool OpenWithCloseCallBack(string wndName, CloseCallBack closeCallBack, object?[]? list = null)
    {
        if (!open(wndName, list)) return false;
        // Calls the callback immediately if the window has already closed itself because it has nothing to show.
        if (isOpen(wndName)) CallBacksOfLatest(wndName).Add(closeCallBack);
        else closeCallBack([]);
        return true;
    }

    /// <summary>Removes the close callbacks of a window, and the requests that wait for it to close.</summary>
    public void DoCleanCloseCallBack(string wndName)
    {
        m_states.GetValueOrDefault(wndName)?.CloseCallBacks.Clear();
        DropTurns(wndName);
    }

    /// <summary>Whether a window is open. True from the request until the window is closed.</summary>
    public bool isOpen(string wndName) => Pending(wndName) is not null || m_showingWnds.ContainsKey(wndName);

    /// <summary>Whether the window is shown and not closing.</summary>
    public bool IsFullyOpen(string wndName) => getWndByname(wndName) is { IsLeaving: false } && !IsClosing(wndName);

    bool IsClosing(string wndName) => m_states.GetValueOrDefault(wndName)?.ClosingArguments is not null;

    WndState StateOf(string wndName)
    {
        if (!m_states.TryGetValue(wndName, out var state)) m_states[wndName] = state = new WndState();
        return state;
    }

    public bool isHaveOpenWnd() => m_toShowWnds.Count > 0 || m_showingWnds.Count > 0;

    public BaseWnd? getWndByname(string wndName) => m_showingWnds.GetValueOrDefault(wndName);

    /// <summary>Returns the name of the window that was shown last, or an empty string.</summary>
    public string getCurrentWnd() => m_showingWnds.Count > 0 ? m_showingWnds.GetAt(m_showingWnds.Count - 1).Key : "";

    /// <summary>Whether the back key closes the window on top.</summary>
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
        if (Pending(request.name) is { } pending) pending.parames = request.parames;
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

    void DropTurns(string wndName) => m_turns.RemoveAll(turn => turn.Request.name == wndName);

    void OpenNextTurn(string wndName)
    {
        if (m_turns.Find(turn => turn.Request.name == wndName) is not { } next || isOpen(wndName)) return;
        m_turns.Remove(next);
        if (open(wndName, next.Request.parames)) StateOf(wndName).CloseCallBacks.AddRange(next.Closed);
    }

    /// <summary>Returns the close callbacks of the latest request.</summary>
    List<CloseCallBack> CallBacksOfLatest(string wndName) => m_turns.FindLast(turn => turn.Request.name == wndName)?.Closed ?? StateOf(wndName).CloseCallBacks;
}
