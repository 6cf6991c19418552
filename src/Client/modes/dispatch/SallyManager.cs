namespace Client;

/// <summary>Errands. No hero is on one yet.</summary>
public sealed partial class SallyManager : BaseManager<SallyManager>
{
    public bool GetHeroIsInSally(long heroId) => false;

    /// <summary>Errands that are over and whose results wait.</summary>
    public HashSet<int> Finished { get; } = [];

    public bool GetIsHaveFinishSallyLevel() => Finished.Count > 0;

    /// <summary>Calls a hero back from the errand.</summary>
    public void PullOutHeroId(long heroId) { }
}
