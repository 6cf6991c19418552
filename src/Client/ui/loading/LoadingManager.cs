namespace Client;

/// <summary>
/// Blocks the player's input while the game waits for something, and shows a wheel or a loading screen, depending on the latest job.
/// </summary>
public sealed partial class LoadingManager : BaseManager<LoadingManager>
{
    public sealed record LoadJob(LoadingType p_type, object?[]? p_args);

    readonly List<LoadJob> m_loadingTypeList = [];
    LoadingWnd? m_wnd;

    /// <summary>The active jobs, oldest first.</summary>
    public IEnumerable<LoadingType> ActiveTypes => m_loadingTypeList.Select(job => job.p_type);

    public LoadingWnd? getWnd() => m_wnd.Exists() ? m_wnd : null;

    [ForScripts] public IReadOnlyList<LoadJob> getLoading() => m_loadingTypeList;

    /// <summary>Adds a job. Each type can only be active once, except for opening windows, since several can open at the same time.</summary>
    public void ShowLoading(LoadingType type, object?[]? args = null)
    {
        if (m_loadingTypeList.Exists(job => IsSame(job, type, args))) return;
        m_loadingTypeList.Add(new LoadJob(type, args));
        refreshLoading();
    }

    public void HideLoading(LoadingType type, object?[]? args = null)
    {
        m_loadingTypeList.RemoveAll(job => IsSame(job, type, args));
        refreshLoading();
        if (type == LoadingType.CHANGE_SCENE) FlyWordManager.Instance.addOnChangeSceneFin();
    }

    public bool isInSceneLoading() => ActiveTypes.Contains(LoadingType.CHANGE_SCENE);

    public void clearAllLoading()
    {
        m_loadingTypeList.Clear();
        refreshLoading();
    }

    /// <summary>Sets the progress of a scene change, from 0 to 100.</summary>
    public void setPercent(int p) => getWnd()?.setPercent(p);

    public void createLoadingLayer(object? asset)
    {
        if (m_wnd.Exists() || asset is not Template template) return;
        m_wnd = template.Create(UIManager.Instance.msgLayer).Add<LoadingWnd>();
        m_wnd.setShow(false);
        refreshLoading();
    }

    static bool IsSame(LoadJob job, LoadingType type, object?[]? args) =>
        job.p_type == type && (type != LoadingType.OPEN_WND || Equals(job.p_args?[0], args?[0]));

    void refreshLoading()
    {
        if (getWnd() is not { } window) return;
        if (m_loadingTypeList is not [.., var last])
        {
            if (window.isShow()) window.setShow(false);
            return;
        }
        if (!window.isShow()) window.setShow(true);
        window.setType(last.p_type, last.p_args);
    }
}
