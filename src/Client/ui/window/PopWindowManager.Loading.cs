namespace Client;

// Opens requested windows: loads their templates, creates them, and places them above the other windows.
public sealed partial class PopWindowManager
{
    /// <summary>
    /// A window that is being created. If it is closed during this time, IsClosed is set, and the window closes as soon as it has been created.
    /// </summary>
    sealed class Opening(string name)
    {
        public readonly string Name = name;
        public readonly Opening? Outer = current;
        public BaseWnd? Window;
        public bool IsClosed;
    }

    static Opening? current;

    readonly List<WndStruct> m_toShowWnds = [];
    int m_handler;

    /// <summary>
    /// Called by a new window to get its name. Also stores the given object as the window that is being created. Returns an empty string if no window
    /// is being created.
    /// </summary>
    internal static string RegisterWindow(BaseWnd window)
    {
        if (current is not { Window: null } opening) return "";
        opening.Window = window;
        return opening.Name;
    }

    WndStruct? PendingRequestOf(string wndName) => m_toShowWnds.Find(request => request.name == wndName);

    void Enqueue(WndStruct request)
    {
        resortShowDepth(request.name);
        if (!getIsUIWnd(request.name)) World.Current.Ui.Touch.CancelClicks();
        LoadingManager.Instance.ShowLoading(LoadingType.OPEN_WND, [request.name]);
        m_toShowWnds.Add(request);
        setBlurTexture(request.name);
        setTearingTexture(request.name);
        if (m_handler == 0) m_handler = Global.schedulerMgr.register((_, _) => doWork(), 0, true);
        // Does not let the top dialog wait for other windows, because it may report the problem that keeps them from loading.
        if (request.name == WndNameDefine.TOP_DIALOG) loadWndTemplate(request);
        else doWork();
    }

    void doWork()
    {
        var first = m_toShowWnds.Find(request => request.name != WndNameDefine.TOP_DIALOG);
        if (first is { isLoading: false }) loadWndTemplate(first);
    }

    void loadWndTemplate(WndStruct request)
    {
        request.isLoading = true;
        var paths = TemplatesOf(request.name);
        GameInterface.sceneAssetMgr!.getResourcesInterface(paths, objects => loadWndTemplateCompleted(request, paths, objects));
    }

    void loadWndTemplateCompleted(WndStruct request, string[] paths, object?[] objects)
    {
        var templates = objects.OfType<Template>().ToArray();
        var isComplete = templates.Length == paths.Length;
        if (request.isDispose || !isComplete)
            foreach (var loaded in objects) GameInterface.sceneAssetMgr!.release(loaded);
        if (request.isDispose) return;
        m_toShowWnds.Remove(request);
        LoadingManager.Instance.HideLoading(LoadingType.OPEN_WND, [request.name]);
        if (isComplete) Show(request, templates);
        else Fail(request.name, string.Join(", ", paths.Except(templates.Select(template => template.Path))));
    }

    void Show(WndStruct request, Template[] templates)
    {
        var name = request.name;
        var opening = current = new Opening(name);
        try
        {
            var before = getIsNeedTearing(name) ? null : CaptureScreenBefore(name);
            // Checks for null, because an open handler that is a script may return nothing.
            var window = m_openFuncDict[name](templates, request.parames) ?? throw new InvalidOperationException("its open handler returned nothing");
            m_showingWnds.Add(name, window);
            window.Arguments = request.parames;
            current = opening.Outer;
            if (opening.IsClosed)
            {
                hide(name, false);
                return;
            }
            PlayOpenUISound(name);
            ShowFrozenFrame(before, window);
            onOpenWnd(name, false);
            window.MyWndname = name;
            window.completedOpen();
            if (!WndNameDefine.WNDS_FULL_SCREEN.Contains(name)) window.HideUntilFilled();
            PlayOpenEffect(name);
        }
        catch (Exception e)
        {
            Log.Exception(e, "window " + name);
            if (opening.Window is { } made) m_showingWnds.TryAdd(name, made);
            else releaseWnd(name);
            Fail(name, e.Message);
        }
        finally
        {
            current = opening.Outer;
        }
    }

    /// <summary>Closes a window that has failed to open, logs the reason, and notifies the player.</summary>
    internal void Fail(string wndName, string reason)
    {
        LoggerHelper.Error($"The window {wndName} does not open: {reason}");
        if (m_showingWnds.ContainsKey(wndName)) doCloseWnd(wndName, []);
        else EndClosing(wndName, null, []);
        ShowFailure(wndName);
    }

    static void ShowFailure(string wndName)
    {
        if (wndName == WndNameDefine.TOP_DIALOG) return;
        DialogManager.Instance.ShowTopDialog(new DialogArgs
        {
            info = DialogTexts.Text("WND_OPEN_FAILED_STR", AppConfig.VERSION_MSG_VERSION_FILE_FAIL),
            showBtnType = DialogShowBtnType.ONE,
        });
    }

    bool HasTemplates(string wndName)
    {
        var paths = TemplatesOf(wndName);
        var missing = paths.Where(path => !GameInterface.sceneAssetMgr!.hasResource(path)).ToArray();
        if (paths.Length > 0 && missing.Length == 0) return true;
        var reason = paths.Length == 0 ? "no template" : string.Join(", ", missing);
        LoggerHelper.Error($"The window {wndName} does not open: {reason}");
        ShowFailure(wndName);
        return false;
    }

    static string[] TemplatesOf(string wndName) => PathManager.Instance.getWndTemplatePath(wndName) ?? [];
}
