namespace Client;

/// <summary>The event dungeon. None has been entered yet.</summary>
public sealed partial class FlexibleManager : BaseManager<FlexibleManager>
{
    public int GetPoint() => 0;

    public int GetScore() => 0;

    battle_location[] lastTeam = [];

    /// <summary>The level whose fight is prepared.</summary>
    public int GetLastLevelId() => 0;

    /// <summary>The line-up of the latest fight there.</summary>
    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => lastTeam;

    public void RecordBattleHeroData(IEnumerable<battle_location> team) => lastTeam = [.. team];
}
