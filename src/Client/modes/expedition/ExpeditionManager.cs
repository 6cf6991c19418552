namespace Client;

/// <summary>The expedition from site to site.</summary>
public sealed partial class ExpeditionManager : BaseManager<ExpeditionManager>
{
    const int UsualMood = 2;

    public ExpeditionManager() => BattleManager.Instance.SetMode(BattleManager.BattleType.EXPEDITION, new ExpeditionBattle(this));

    /// <summary>The mood of a hero at this site. Nobody is lucky yet.</summary>
    public int GetMoodFunc(BattleheroStatusVo hero) => UsualMood;

    /// <summary>Opens the way there.</summary>
    public void OnGoEnterExpedition(bool isBack, int id) => FlyWordManager.Instance.showNotOpen();

    /// <summary>The hardest one that the player has reached, from 1.</summary>
    public int GetMaxDifficulty() => 1;

    battle_location[] lastTeam = [];

    /// <summary>The heroes on the way.</summary>
    public List<ExpeditionHeroVo> GetAllHeroStatusData() => [];

    public BaseData? GetHeroData(long heroId) => GetAllHeroStatusData().Find(hero => hero.p_herodata.getValueInt64(AttrKeyDefine.ATTR_ID) == heroId)?.p_herodata;

    /// <summary>The line-up of the latest fight on the way.</summary>
    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => lastTeam;

    public void RecordBattleHeroData(IEnumerable<battle_location> team) => lastTeam = [.. team];

    /// <summary>Back to where expeditions set out: the city, as long as there is no such place.</summary>
    public void BackToGoEnterExpedition()
    {
        if (!SceneManager.Instance.P_IsInMainCity) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }
}
