using BattleType = Client.BattleManager.BattleType;

namespace Client;

// The line-up that the player finds when the window opens: the last one of the mode, else the best who can stand.
public sealed partial class BattlePrepareWnd
{
    void _AddAutoChooseHero()
    {
        var heroes = SortedHeroes();
        var chosen = m_data.Type == BattleType.ADVENTURE_ASSIST ? ChooseHelper() : ChooseAgain(heroes, LastTeam());
        if (chosen > 0 || m_data.Type is BattleType.MIRROR or BattleType.TEST_MIRROR or BattleType.ADVENTURE_ASSIST) return;
        Choose(heroes.Where(static hero => !hero.GetIsDead()), needorder: true);
    }

    /// <summary>The heroes who fought last in this mode, by their places.</summary>
    IEnumerable<long> LastTeam() => m_data.Type switch
    {
        BattleType.EXPLORE => HeroesOf(ExploreManager.Instance.GetRecordBattleHeroData()),
        BattleType.EXPEDITION => HeroesOf(ExpeditionManager.Instance.GetRecordBattleHeroData()),
        BattleType.FLEXIBLE => HeroesOf(FlexibleManager.Instance.GetRecordBattleHeroData()),
        BattleType.INSTANCE_EXPLORE => AdventureManager.Instance.GetLastBattleArray(),
        BattleType.MIRROR or BattleType.TEST_MIRROR => MirrorManager.Instance.GetBattleArray(),
        BattleType.ZOMBIEBOSS => ZombieBossManager.Instance.GetBattleArray(),
        _ => [],
    };

    static IEnumerable<long> HeroesOf(IEnumerable<battle_location> team) => team.Select(static place => place.heroid);

    int ChooseAgain(List<BattleheroStatusVo> heroes, IEnumerable<long> team) =>
        Choose(team.Select(id => GetBattleheroStatusVo(heroes, id)).OfType<BattleheroStatusVo>().Where(CanGoAgain), needorder: false);

    bool CanGoAgain(BattleheroStatusVo hero) => m_data.Type switch
    {
        BattleType.EXPLORE or BattleType.EXPEDITION => !hero.GetIsDead(),
        BattleType.INSTANCE_EXPLORE => HeroListManager.Instance.GetHeroStatu(hero.p_heroid, null) != HeroDefine.HeroStatu.Explore,
        _ => true,
    };

    int ChooseHelper() => AdventureManager.Instance.GetAssistDataById(AdventureManager.Instance.GetLastAssistFloorId()) is { } helper
        ? Choose([new BattleheroStatusVo(helper)], needorder: false) : 0;

    /// <returns>How many have found a place.</returns>
    int Choose(IEnumerable<BattleheroStatusVo> heroes, bool needorder)
    {
        var count = 0;
        foreach (var hero in heroes)
        {
            if (count >= MostHeroes) break;
            if (!GetIsChooseHero(hero) && OnChooseCellData(hero, fromclickUI: false, auto: true, needorder)) count++;
        }
        return count;
    }
}
