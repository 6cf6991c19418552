namespace Client;

/// <summary>The event dungeon. None has been entered yet.</summary>
public sealed partial class FlexibleManager : BaseManager<FlexibleManager>
{
    public FlexibleManager() => BattleManager.Instance.SetMode(BattleManager.BattleType.FLEXIBLE, new FlexibleBattle(this));

    public int GetPoint() => 0;

    public int GetScore() => 0;

    /// <summary>When it closes.</summary>
    public SecondsLeft Closing { get; set; }

    public bool GetIsInAct() => GetActLeftTime() > 0;

    public int GetActLeftTime() => Closing.Value;

    /// <summary>The row of activity_proto that names and paints it.</summary>
    public int GetActId() => 0;

    battle_location[] lastTeam = [];

    /// <summary>The level whose fight is prepared.</summary>
    public int GetLastLevelId() => 0;

    /// <summary>The line-up of the latest fight there.</summary>
    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => lastTeam;

    public void RecordBattleHeroData(IEnumerable<battle_location> team) => lastTeam = [.. team];
}
