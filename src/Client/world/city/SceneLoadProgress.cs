namespace Client;

/// <summary>Checks in every frame how many objects of a scene have loaded, and calls back when all have.</summary>
public sealed class SceneLoadProgress
{
    const int Whole = 100;

    Action? m_loadFinishFun;
    Action<int>? m_processFun;
    int job;

    /// <param name="progress">Receives the progress in percent.</param>
    public void Expect(Action? finished, Action<int>? progress) => (m_loadFinishFun, m_processFun) = (finished, progress);

    public void ExpectAlso(Action? finished) => m_loadFinishFun += finished;

    public void ReportTo(Action<int> progress) => m_processFun = progress;

    /// <param name="isThere">Returns whether each object has loaded.</param>
    /// <param name="stands">Called once when all objects have loaded, before the other callbacks.</param>
    public void Follow(Func<IEnumerable<bool>> isThere, Action stands)
    {
        if (job == 0) job = Global.schedulerMgr.register((_, _) => onLoadBuildingUpdate(isThere(), stands), 0, notpause: true);
    }

    /// <summary>Stops checking, without calling back.</summary>
    public void Stop()
    {
        End();
        (m_loadFinishFun, m_processFun) = (null, null);
    }

    void onLoadBuildingUpdate(IEnumerable<bool> isThere, Action stands)
    {
        var (there, all) = (0, 0);
        foreach (var one in isThere) (there, all) = (there + (one ? 1 : 0), all + 1);
        m_processFun?.Invoke(all == 0 ? Whole : there * Whole / all);
        if (there < all) return;
        End();
        stands();
        CallOnce(ref m_loadFinishFun);
        LoadingManager.Instance.HideLoadingTransfer();
    }

    void End()
    {
        if (job != 0) Global.schedulerMgr.unregister(job);
        job = 0;
    }
}
