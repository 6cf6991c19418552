namespace Client;

/// <summary>Adventures and their levels.</summary>
public sealed partial class AdventureManager : BaseManager<AdventureManager>
{
    /// <summary>The levels whose first reward waits for the player.</summary>
    public HashSet<int> Claimable { get; } = [];

    public bool GetLevelPassRewardIsCanGetAndNotGet(int levelId) => Claimable.Contains(levelId);

    /// <summary>Presents a helper who has joined.</summary>
    public void ShowNewAssistant() { }

    /// <summary>Opens one of the entrances.</summary>
    public void OpenAdventure(int entrance) => FlyWordManager.Instance.showNotOpen();
}
