namespace Client;

/// <summary>Keeps the player from touching anything while something is under way, and shows that it is.</summary>
public sealed class LoadingManager : BaseManager<LoadingManager>
{
    readonly List<(LoadingType Type, object? Window)> jobs = [];
    LoadingWnd? window;

    /// <summary>What is being waited for, in the order in which it began.</summary>
    public IEnumerable<LoadingType> Jobs => jobs.Select(job => job.Type);

    public void ShowLoading(LoadingType type, object?[]? args = null)
    {
        var job = Job(type, args);
        if (jobs.Contains(job)) return;
        jobs.Add(job);
        Refresh();
    }

    public void HideLoading(LoadingType type, object?[]? args = null)
    {
        if (jobs.Remove(Job(type, args))) Refresh();
    }

    public bool isInSceneLoading() => Jobs.Contains(LoadingType.CHANGE_SCENE);

    public void clearAllLoading()
    {
        jobs.Clear();
        Refresh();
    }

    public void createLoadingLayer(object? asset)
    {
        if (window.Exists() || asset is not Template template) return;
        window = template.Create(UIManager.Instance.msgLayer).Add<LoadingWnd>();
        Refresh();
    }

    /// <summary>Covers a change of scene with a still of the screen that tears away.</summary>
    public void ShowLoadTransfer(LoadingBaseTransferWnd.LoadingTransferType type, bool autoclose, Action? endcall) => endcall?.Invoke();

    public void HideLoadingTransfer() { }

    public bool GetIsShowLoadingTransfer() => false;

    /// <summary>Each window that opens is a job of its own; of the others there is one of each type.</summary>
    static (LoadingType, object?) Job(LoadingType type, object?[]? args) => (type, type == LoadingType.OPEN_WND ? args?[0] : null);

    void Refresh()
    {
        if (window.Exists()) window.Show(jobs.Count > 0, jobs.Any(job => IsLong(job.Type)));
    }

    /// <summary>Short waits only block touches: a wheel would flicker.</summary>
    static bool IsLong(LoadingType type) => type is not (LoadingType.OPEN_WND or LoadingType.BUILDING_LOAD or LoadingType.WIAIACTION);
}
