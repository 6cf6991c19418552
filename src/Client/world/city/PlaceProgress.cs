namespace Client;

/// <summary>Looks in every frame how much of a place stands already, until all of it does.</summary>
public sealed class PlaceProgress
{
    const int Whole = 100;

    Action? finished;
    Action<int>? progress;
    int job;

    /// <param name="progress">Takes the percentage that is done.</param>
    public void Expect(Action? finished, Action<int>? progress) => (this.finished, this.progress) = (finished, progress);

    public void ExpectAlso(Action? finished) => this.finished += finished;

    public void ReportTo(Action<int> progress) => this.progress = progress;

    /// <param name="isThere">Of each thing that belongs there, whether it has come.</param>
    /// <param name="stands">Called once, before those who wait.</param>
    public void Follow(Func<IEnumerable<bool>> isThere, Action stands)
    {
        if (job == 0) job = Global.schedulerMgr.register((_, _) => Look(isThere(), stands), 0, notpause: true);
    }

    /// <summary>Nobody waits any more.</summary>
    public void Stop()
    {
        End();
        (finished, progress) = (null, null);
    }

    void Look(IEnumerable<bool> isThere, Action stands)
    {
        var (there, all) = (0, 0);
        foreach (var one in isThere) (there, all) = (there + (one ? 1 : 0), all + 1);
        progress?.Invoke(all == 0 ? Whole : there * Whole / all);
        if (there < all) return;
        End();
        stands();
        var waiting = finished;
        finished = null;
        waiting?.Invoke();
        LoadingManager.Instance.HideLoadingTransfer();
    }

    void End()
    {
        if (job != 0) Global.schedulerMgr.unregister(job);
        job = 0;
    }
}
