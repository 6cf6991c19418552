namespace Client;

/// <summary>The limited adventure. None has been fought yet.</summary>
public sealed partial class LimitAdventureManager : BaseManager<LimitAdventureManager>
{
    public int GetScore() => 0;

    /// <summary>The level whose fight is prepared.</summary>
    public int GetLastLevelId() => 0;
}
