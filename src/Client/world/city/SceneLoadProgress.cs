namespace Client;

/// <summary>
/// Checks in every frame how many of a scene's objects have loaded. Reports the progress, and runs the callbacks when all objects have loaded.
/// </summary>
public sealed class SceneLoadProgress
{
    const int Complete = 100;

    Action? m_loadFinishFun;
    Action<int>? m_processFun;
    int job;

    /// <param name="progress">Receives the progress in percent.</param>
    public void SetCallbacks(Action? finished, Action<int>? progress) => (m_loadFinishFun, m_processFun) = (finished, progress);

    public void AddCallback(Action? finished) => m_loadFinishFun += finished;

    public void ReportTo(Action<int> progress) => m_processFun = progress;

    /// <param name="getLoaded">Returns for each object whether it has loaded.</param>
    /// <param name="allLoaded">Called once when all objects have loaded, before the callback that was passed to SetCallbacks.</param>
    public void Follow(Func<IEnumerable<bool>> getLoaded, Action allLoaded)
    {
        if (job == 0) job = Global.schedulerMgr.register((_, _) => onLoadBuildingUpdate([.. getLoaded()], allLoaded), 0, notpause: true);
    }

    /// <summary>Stops checking the objects. The callbacks are not called.</summary>
    public void Stop()
    {
        End();
        (m_loadFinishFun, m_processFun) = (null, null);
    }

    void onLoadBuildingUpdate(bool[] objects, Action allLoaded)
    {
        var loaded = objects.Count(static isLoaded => isLoaded);
        m_processFun?.Invoke(objects.Length == 0 ? Complete : loaded * Complete / objects.Length);
        if (loaded < objects.Length) return;
        End();
        allLoaded();
        CallOnce(ref m_loadFinishFun);
        LoadingManager.Instance.HideLoadingTransfer();
    }

    void End()
    {
        if (job != 0) Global.schedulerMgr.unregister(job);
        job = 0;
    }
}
