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

    public void hideAll()
    {
        foreach (var name in showing.Keys.ToArray()) hide(name, false);
        foreach (var name in loading.Keys.ToArray()) loading[name] = false;
    }

    public bool isOpen(string name) => loading.ContainsKey(name) || showing.ContainsKey(name);

    public BaseWnd? getWndByname(string wndName) => showing.GetValueOrDefault(wndName);

    /// <summary>Whether the back key closes the window on top.</summary>
    public bool GetIsCurCanBackCloseWnd() => showing.Count > 0 && showing.GetAt(showing.Count - 1).Value.CanBackClose;

    public void OnCurWndBackClose() => showing.GetAt(showing.Count - 1).Value.CloseWnd(true);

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
        var window = handlers[name].Open(Array.ConvertAll(loaded, asset => (Template)asset!), list);
        window.MyWndname = name;
        showing.Add(name, window);
        if (closedEarly.Remove(name)) hide(name, false);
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
