namespace Client;

/// <summary>Errands. No hero is on one yet.</summary>
public sealed partial class SallyManager : BaseManager<SallyManager>
{
    public bool GetHeroIsInSally(long heroId) => false;

    /// <summary>Calls a hero back from the errand.</summary>
    public void PullOutHeroId(long heroId) { }
}
