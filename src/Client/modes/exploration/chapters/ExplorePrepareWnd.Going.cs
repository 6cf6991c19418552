namespace Client;

// Checks the team before it sets out: warns about wounded heroes, weak teams and missing stamina.
public sealed partial class ExplorePrepareWnd
{
    const int InfirmaryType = (int)BuildingDefine.BuildingType.TREATMENT;
    /// <summary>The player is warned if the team is at least this many levels below its enemies.</summary>
    const int WarningLevelGap = 2;

    bool isWarned;

    [Node("rightbottom/challengeBtn")] Node m_challengeBtn;
    [Node("rightbottom/challengeBtn/effectnode")] Node m_effectform;
    [Node("rightbottom/challengeBtn/cost/costsp")] Node m_costSp;
    [Node("rightbottom/challengeBtn/cost/costLb")] PriceLabel m_costLb;
    [Node("rightbottom/treatmentBtn")] Node m_treatmentBtn;

    List<BaseData> WoundedHeroes => [.. m_hadchoosedheros.Where(static hero => hero.GetNeedBeTreat()).Select(static hero => hero.p_herodata!)];

    static bool HasInfirmary => BuildingManager.Instance.GetCanUseAndHadFuncBuilding(InfirmaryType) is not null;

    protected override void registEvent()
    {
        m_challengeBtn.OnClick(OnClickChallenge);
        m_treatmentBtn.OnClick(OnClickTreatment);
        m_starBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.EXPLORE_LUCKSTARINFO_WND, [m_data.p_lucky_protoids]));
        Subscribe(Event.CURE_HERO_FINISH, ids => OnCured([.. ids]));
        Subscribe(Event.HERO_STATECHANEG, OnHeroStateChanged);
        Subscribe(Event.CURE_HERO_START, id => team.CellOf(id)?.SetCureStart());
        Subscribe(Event.TREAT_UPDATE, () => ForEachTeamCell(static cell => cell.UpdateCureState()));
        Subscribe(UpdateStates, Event.SALLY_UPDATE_STATU, Event.SALLY_UPDATE_LIST);
        Subscribe(Event.HERO_DELETE, ids => OnHeroesDeleted([.. ids]));
    }

    void ForEachTeamCell(Action<BaseHeroSelectShowCell> action)
    {
        foreach (var cell in team.Cells) action(cell);
    }

    void OnCured(long[] heroes)
    {
        foreach (var hero in heroes)
        {
            OnHeroStateChanged(hero);
            team.CellOf(hero)?.SetCureFin();
        }
    }

    void OnHeroStateChanged(long hero)
    {
        team.CellOf(hero)?.UpdateCureState();
        pool.CellOf(hero)?.UpdateHeroMood();
        UpdateTreatment();
    }

    void UpdateStates()
    {
        ForEachTeamCell(static cell => cell.UpdateSallyStatu());
        foreach (var cell in pool.Cells) cell.UpdateHeroStatu();
    }

    void OnHeroesDeleted(long[] heroes)
    {
        foreach (var hero in heroes.Select(m_data.GetHeroData).OfType<BattleheroStatusVo>())
        {
            if (GetIsChooseHero(hero)) OnChooseHeroData(hero, auto: false);
            pool.Remove(hero);
        }
    }

    void UpdateTreatment() => m_treatmentBtn.Active = HasInfirmary && WoundedHeroes.Count > 0;

    void OnClickTreatment()
    {
        if (BuildingManager.Instance.GetCanUseBuilding(InfirmaryType) is not { } infirmary) return;
        Action cure = () => TreatManager.Instance.send_cure_hero_list_c2s(infirmary.p_id, [.. WoundedHeroes.Select(static hero => hero.getValueInt64(ATTR_ID))]);
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.QUICKCURE_WND, WoundedHeroes, cure);
    }

    void OnClickChallenge()
    {
        if (m_hadchoosedheros.Count == 0) Notify("EXPLORE_PREPARE_NO_CHOOSE_TIP");
        else if (m_hadchoosedheros.Any(static hero => hero.GetIsDead()))
            TreatManager.Instance.OfferInfirmary("EXPLORE_PREPARE_DEAD_TIP", "EXPLORE_PREPARE_DEAD_NO_BUILDING_TIP");
        else if (m_hadchoosedheros.Any(static hero => TreatManager.Instance.GetIsTreatingHeroId(hero.p_heroid))) Notify("EXPLORE_PREPARE_TREATING_TIP");
        else if (WoundedHeroes.Count > 0 && HasInfirmary) AskToGoWounded();
        else DoSendEnter();
    }

    int TeamLevel => (int)m_hadchoosedheros.Average(static hero => hero.p_herodata!.getValueInt32(ATTR_LEVEL));

    /// <summary>
    /// Returns the enemies' level if the team is too weak for them, or else null. Always null in the first chapter. Also always null at higher
    /// difficulties, where a team's strength depends on more than its level.
    /// </summary>
    int? StrongerEnemyLevel(int team)
    {
        var level = SiteEnemies.StrengthOf(m_data.p_section);
        return m_protodata is { difficulty: 1, own_chapter: > 1 } && level - team >= WarningLevelGap ? level : null;
    }

    /// <summary>Warns the player once if the complete team is too weak. The team can set out anyway.</summary>
    void WarnIfTooWeak()
    {
        if (isWarned || m_hadchoosedheros.Count < m_protodata.maxjoin_num || StrongerEnemyLevel(TeamLevel) is not { } foes) return;
        isWarned = true;
        Notify("EXPLORE_UNTRAINED_TIP", foes, TeamLevel);
    }

    void AskToGoWounded() => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("EXPLORE_UNFULLHP_TIP"),
        btnLeftFunc = _ => DoSendEnter(),
        btnRightstr = Text("EXPLORE_TREATMENT_BTN_STR"),
        btnRightIconstr = "anniu_3",
        btnRightFunc = _ => OnClickTreatment(),
    });

    void DoSendEnter() => ExploreManager.Instance.send_explore_enter_section_c2s(m_data.p_section, [.. m_hadchoosedheros.Select(static hero => hero.p_heroid)]);
}
