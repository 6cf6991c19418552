namespace Client;

/// <summary>
/// Loads parts of windows, one at a time, after the windows themselves have been loaded. Releases the parts together with their window.
/// </summary>
public sealed class AsynPanelManager : BaseManager<AsynPanelManager>
{
    /// <summary>Receives the loaded templates of a window's part.</summary>
    /// <param name="go">The templates, in the order of the requested paths. The entry of a missing asset is null.</param>
    public delegate void OpenPanel(Template?[] go, object?[] list);

    readonly HashSet<string> m_loadingPanels = [];
    /// <summary>
    /// For each window, the names of the parts that were loaded. A part that was loaded twice is listed twice, because it must be released twice.
    /// </summary>
    readonly Dictionary<string, List<string>> m_addedpanelResPath = [];
    readonly List<PanelStruct> m_toShowPanels = [];
    bool isLoadingPanel;
    int m_handler;

    public void AddPanel(string panelname, string ownername, OpenPanel? finaction, object?[]? list = null)
    {
        if (m_loadingPanels.Contains(panelname)) return;
        if (m_handler == 0) m_handler = Global.schedulerMgr.register(update, 0, true);
        m_toShowPanels.Add(new PanelStruct(panelname, ownername, finaction, list ?? []));
    }

    public void update(int duration, int curTime)
    {
        if (m_toShowPanels.Count > 0 && !isLoadingPanel) loadWndTemplate(m_toShowPanels[0]);
    }

    /// <summary>Releases all parts of a window, and cancels those that are still loading.</summary>
    public void DestroyPanelByWnd(string ownername)
    {
        foreach (var request in m_toShowPanels.Where(request => request.ownername == ownername).ToArray()) Cancel(request);
        if (!m_addedpanelResPath.Remove(ownername, out var panels)) return;
        foreach (var panel in panels) releasePanel(panel);
    }

    [ForScripts] public void destroyPanel(string panelname)
    {
        if (m_toShowPanels.Find(request => request.name == panelname) is { } request) Cancel(request);
    }

    public void releasePanel(string panelName)
    {
        foreach (var path in PathManager.Instance.getWndPanelTemplatePath(panelName) ?? []) GameInterface.sceneAssetMgr!.release(path);
    }

    void Cancel(PanelStruct request)
    {
        if (isLoadingPanel && m_toShowPanels[0] == request) request.isDispose = true;
        else m_toShowPanels.Remove(request);
    }

    void loadWndTemplate(PanelStruct panelstruct)
    {
        isLoadingPanel = true;
        if (PathManager.Instance.getWndPanelTemplatePath(panelstruct.name) is not { Length: > 0 } paths)
        {
            LoggerHelper.Error($"{panelstruct.ownername} requests the panel {panelstruct.name}, which is not registered");
            loadWndTemplateCompleted([]);
            return;
        }
        m_loadingPanels.Add(panelstruct.name);
        GameInterface.sceneAssetMgr!.getResourcesInterface(paths, loadWndTemplateCompleted);
    }

    void loadWndTemplateCompleted(object?[] objects)
    {
        var request = m_toShowPanels[0];
        m_toShowPanels.RemoveAt(0);
        isLoadingPanel = false;
        m_loadingPanels.Remove(request.name);
        if (request.isDispose)
        {
            foreach (var loaded in objects) GameInterface.sceneAssetMgr!.release(loaded);
            return;
        }
        if (!m_addedpanelResPath.TryGetValue(request.ownername, out var panels)) m_addedpanelResPath[request.ownername] = panels = [];
        panels.Add(request.name);
        request.fincall?.Invoke(Array.ConvertAll(objects, loaded => loaded as Template), request.parames);
    }
}
