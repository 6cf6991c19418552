namespace Client;

/// <summary>What the player waits for.</summary>
public enum LoadingType
{
    MSG = 1,
    CHANGE_SCENE = 2,
    CONNECT_SERVER = 3,
    JOIN_GAME = 4,
    OPEN_WND = 5,
    SERVER_INFO = 6,
    LOAD_FIELD = 7,
    TCP_CONNECT = 8,
    BUILDING_LOAD = 9,
    GUILDBATTLE_RESLOAD = 10,
    WIAIACTION = 11,
    CHARGE = 12,
}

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

    /// <summary>Each window that opens is a job of its own; of the others there is one of each type.</summary>
    static (LoadingType, object?) Job(LoadingType type, object?[]? args) => (type, type == LoadingType.OPEN_WND ? args?[0] : null);

    void Refresh()
    {
        if (window.Exists()) window.Show(jobs.Count > 0, jobs.Any(job => IsLong(job.Type)));
    }

    /// <summary>Short waits only block touches: a wheel would flicker.</summary>
    static bool IsLong(LoadingType type) => type is not (LoadingType.OPEN_WND or LoadingType.BUILDING_LOAD or LoadingType.WIAIACTION);
}
