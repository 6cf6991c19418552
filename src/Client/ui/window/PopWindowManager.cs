namespace Client;

/// <summary>Makes a window from its loaded templates, the window's own first, and the arguments of the opening.</summary>
public delegate BaseWnd OpenWnd(Template[] templates, object?[]? list);

public delegate void CloseWnd(object?[]? list);

/// <summary>Opens and closes windows by their names.</summary>
public sealed partial class PopWindowManager : BaseManager<PopWindowManager>
{
    readonly Dictionary<string, (OpenWnd Open, CloseWnd Close)> handlers = [];
    readonly OrderedDictionary<string, BaseWnd> showing = [];
    /// <summary>Windows whose templates are on their way; false once they were closed meanwhile.</summary>
    readonly Dictionary<string, bool> loading = [];
    /// <summary>Windows that were closed while their own open handler ran.</summary>
    readonly HashSet<string> closedEarly = [];

    /// <summary>The window that an open handler is making now. It knows its name from the start, so that it can close itself while it is filled.</summary>
    static (string Name, BaseWnd? Window) opening;

    internal static string NameFor(BaseWnd window)
    {
        if (opening.Name is null || opening.Window is not null) return "";
        opening.Window = window;
        return opening.Name;
    }

    readonly Dictionary<string, List<string>> m_addtootherwnds = [];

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

    /// <summary>A feature names its windows in the constructor of its manager.</summary>
    public void registFunc(string wndName, OpenWnd openHandler, CloseWnd closeHandler) => handlers.Add(wndName, (openHandler, closeHandler));

    /// <summary>The windows that features have registered.</summary>
    public IReadOnlyCollection<string> Names => handlers.Keys;

    /// <summary>False when nobody knows the window.</summary>
    public bool open(string wndName, object?[]? list = null)
    {
        if (!handlers.ContainsKey(wndName) || TemplatesOf(wndName).Length == 0)
        {
            LoggerHelper.Error("window handlers unregister  wndName=" + wndName);
            return false;
        }
        if (showing.TryGetValue(wndName, out var shown))
        {
            shown.reOpenWnd(list);
            return true;
        }
        var isLoading = loading.ContainsKey(wndName);
        loading[wndName] = true;
        if (isLoading) return true;
        LoadingManager.Instance.ShowLoading(LoadingType.OPEN_WND, [wndName]);
        GameInterface.sceneAssetMgr!.getResourcesInterface(TemplatesOf(wndName), loaded => Show(wndName, loaded, list));
        return true;
    }

    public void hide(string wndName, bool isClickClose, object?[]? list = null)
    {
        if (loading.ContainsKey(wndName)) loading[wndName] = false;
        else if (showing.Remove(wndName)) Close(wndName, list);
        else closedEarly.Add(wndName);
    }

    /// <summary>Closes all windows but those that belong to the scene.</summary>
    public void hideAllWithOutUIWnd()
    {
        foreach (var name in showing.Keys.Where(name => name != WndNameDefine.GUIDE_WND_NAME && !WndNameDefine.WNDS_SCENE_UI_WND.Contains(name)).Reverse().ToArray())
            hide(name, false);
    }

    public void hideAll()
    {
        foreach (var name in showing.Keys.ToArray()) hide(name, false);
        foreach (var name in loading.Keys.ToArray()) loading[name] = false;
    }

    public bool isOpen(string name) => loading.ContainsKey(name) || showing.ContainsKey(name);

    public BaseWnd? getWndByname(string wndName) => showing.GetValueOrDefault(wndName);

    /// <summary>Whether the back key closes the window on top.</summary>
    public bool GetIsCurCanBackCloseWnd() => showing.Count > 0 && showing.GetAt(showing.Count - 1).Value.GetIsCanBackClose();

    public void OnCurWndBackClose() => showing.GetAt(showing.Count - 1).Value.OnClickBackClose();

    void Show(string name, object?[] loaded, object?[]? list)
    {
        LoadingManager.Instance.HideLoading(LoadingType.OPEN_WND, [name]);
        loading.Remove(name, out var isWanted);
        if (!isWanted || loaded.Any(asset => asset is not Template))
        {
            if (isWanted) LoggerHelper.Error($"the window {name} has no template");
            Release(loaded);
            return;
        }
        closedEarly.Remove(name);
        opening = (name, null);
        var window = handlers[name].Open(Array.ConvertAll(loaded, asset => (Template)asset!), list);
        opening = default;
        window.MyWndname = name;
        showing.Add(name, window);
        if (closedEarly.Remove(name)) hide(name, false);
        else window.completedOpen();
    }

    void Close(string name, object?[]? list)
    {
        handlers[name].Close(list);
        foreach (var path in TemplatesOf(name)) GameInterface.sceneAssetMgr!.release(path);
    }

    static string[] TemplatesOf(string name) => PathManager.Instance.getWndTemplatePath(name) ?? [];

    static void Release(object?[] assets)
    {
        foreach (var asset in assets) GameInterface.sceneAssetMgr!.release(asset);
    }
}
