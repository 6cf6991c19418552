namespace Client;

// Handles wounded heroes in the line-up, the shortcut to the infirmary, and changes in the heroes' state.
public partial class BattlePrepareWnd
{
    const int Infirmary = (int)BuildingDefine.BuildingType.TREATMENT;

    [Node("rightbottom/treatmentBtn")] Node m_treatmentBtn;

    bool CanBeTreated => m_data.GetIsCantreateBattle() && m_data.GetIsPveBattle() && m_data.GetIsNeedConsiderState();

    public bool GetChoosedIsHaveNeedCureHero() => m_hadchoosedheros.Exists(static hero => hero.GetNeedBeTreat());
    public List<BaseData> GetChoosedNeedCureHeros() => [.. m_hadchoosedheros.Where(static hero => hero.GetNeedBeTreat()).Select(static hero => hero.p_herodata!)];
    public bool GetChoosedIsHaveDeadHero() => m_hadchoosedheros.Exists(static hero => hero.GetIsDead());
    public bool GetChoosedIsHaveTreatingHero() => m_hadchoosedheros.Exists(static hero => TreatManager.Instance.GetIsTreatingHeroId(hero.p_heroid));

    bool hasShownHealingTip;

    /// <summary>
    /// If there is no button for healing, tells a player who adds a wounded hero where heroes are healed. This message only appears once.
    /// </summary>
    void ShowHealingTip(BattleheroStatusVo hero)
    {
        if (hasShownHealingTip || m_data.Mode.HealingTip is not { } tip || !hero.GetNeedBeTreat()) return;
        hasShownHealingTip = true;
        Notify(tip);
    }

    void _updateTreatmentVisible() =>
        m_treatmentBtn.Active = CanBeTreated && BuildingManager.Instance.GetCanUseBuilding(Infirmary)?.GetIsHaveFunc() == true && GetChoosedIsHaveNeedCureHero();

    void OnClickQuickTreat()
    {
        if (BuildingManager.Instance.GetCanUseBuilding(Infirmary) is not { } infirmary) return;
        Action cure = () => TreatManager.Instance.send_cure_hero_list_c2s(infirmary.p_id, [.. GetChoosedNeedCureHeros().Select(static hero => hero.getValueInt64(ATTR_ID))]);
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.QUICKCURE_WND, GetChoosedNeedCureHeros(), cure);
    }

    void SubscribeToHeroes()
    {
        Subscribe(Event.EXPLORE_HERO_HP_UPDATE, UpdateMoods);
        Subscribe(Event.CURE_HERO_FINISH, OnHeroCureFin);
        Subscribe(Event.HERO_STATECHANEG, OnHeroStateChanged);
        Subscribe(Event.CURE_HERO_START, hero => CellWithHero(hero)?.SetCureFin());
        Subscribe(Event.TREAT_UPDATE, () => FilledSlots().ForEach(static cell => cell.UpdateCureState()));
        Subscribe(UpdateStates, Event.SALLY_UPDATE_STATU, Event.SALLY_UPDATE_LIST, Event.EXPLORE_QUIT_SUC);
        Subscribe(Event.EXPLORE_QUIT_SUC, OnHeroesReturned);
    }

    void OnHeroCureFin(List<long> heroes)
    {
        heroes.ForEach(hero => CellWithHero(hero)?.SetCureFin());
        UpdateMoods(heroes);
        _updateTreatmentVisible();
    }

    void OnHeroStateChanged(long hero)
    {
        CellWithHero(hero)?.UpdateCureState();
        UpdateMoods([hero]);
        _updateTreatmentVisible();
    }

    void UpdateMoods(List<long> heroes)
    {
        foreach (var hero in heroes) ListCellOf(hero)?.UpdateHeroMood();
    }

    void UpdateStates()
    {
        FilledSlots().ForEach(static cell => cell.UpdateSallyStatu());
        foreach (var cell in m_pregrid.GetAllCells().OfType<BaseHeroWithStateChooseCell>()) cell.UpdateHeroStatu();
    }

    BattlePrepareCell? CellWithHero(long heroId) => slots.FirstOrDefault(slot => slot.p_herodata?.p_heroid == heroId) is { } slot ? CellOf(slot) : null;

    List<BattlePrepareCell> FilledSlots() => [.. slots.Where(static slot => slot.GetIsHadHeroData()).Select(CellOf).OfType<BattlePrepareCell>()];
}
