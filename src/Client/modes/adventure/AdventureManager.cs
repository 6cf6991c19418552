namespace Client;

/// <summary>Adventures and their levels.</summary>
public sealed partial class AdventureManager : BaseManager<AdventureManager>
{
    public AdventureManager()
    {
        BattleManager.Instance.SetMode(BattleManager.BattleType.INSTANCE_EXPLORE, new AdventureBattle(this));
        BattleManager.Instance.SetMode(BattleManager.BattleType.ADVENTURE_ASSIST, new AssistedBattle(this));
    }

    /// <summary>The levels whose first reward waits for the player.</summary>
    public HashSet<int> Claimable { get; } = [];

    public bool GetLevelPassRewardIsCanGetAndNotGet(int levelId) => Claimable.Contains(levelId);

    /// <summary>The floor whose fight is prepared.</summary>
    public int GetLastFloorId() => 0;

    /// <summary>The heroes who fought last in the chapter of that floor.</summary>
    public IReadOnlyList<long> GetLastBattleArray() => [];

    /// <summary>The floor on which somebody helps.</summary>
    public int GetLastAssistFloorId() => 0;

    /// <summary>Who helps on which floor.</summary>
    public Dictionary<int, AdventureAssistVo> Helpers { get; } = [];

    public bool GetHadAssistData() => Helpers.Count > 0;

    public AdventureAssistVo? GetAssistDataById(int floorId) => Helpers.GetValueOrDefault(floorId);

    /// <summary>Back to where adventures begin: the city, as long as there is no such place.</summary>
    public void BackFromAdventure()
    {
        if (!SceneManager.Instance.P_IsInMainCity) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Presents a helper who has joined.</summary>
    public void ShowNewAssistant() { }

    /// <summary>Opens one of the entrances.</summary>
    public void OpenAdventure(int entrance) => FlyWordManager.Instance.showNotOpen();
}
