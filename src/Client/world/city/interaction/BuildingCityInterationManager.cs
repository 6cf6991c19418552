namespace Client;

/// <summary>
/// The player's heroes who stand in the town, at buildings and at positions of the scene. Some of them have a bubble that the player can touch to
/// hear them.
/// </summary>
public sealed class BuildingCityInterationManager
{
    public enum HeroInteraType { BUILDING = 1, CITY = 2 }

    readonly List<BuildingInterationCreature> m_intercityheroCreatures = [];
    readonly Subscriptions news = new();
    bool m_isdestroy = true;

    public IReadOnlyList<BuildingInterationCreature> Heroes => m_intercityheroCreatures;

    /// <summary>Places the heroes once the town has loaded, those in the open first.</summary>
    public void InitCityInterationHeros()
    {
        m_isdestroy = false;
        FillPlaces();
        news.End();
        news.Add(Event.HERO_DELETE, OnDeleteHeros);
        news.Add(Event.CAMP_INTERACTIVE_DO_SUC, OnCampInterSuc);
        news.Add(Event.CAMP_REFRESH, OnInteractiveRefresh);
        news.Add(() =>
        {
            RemoveAbsentHeroes();
            FillPlaces();
        }, [Event.SALLY_UPDATE_STATU, Event.SALLY_UPDATE_LIST]);
    }

    void FillPlaces()
    {
        TakePlaces();
        foreach (var building in BuildingCityManager.Instance.GetAllBuildings().ToArray()) building.CreateInterHeroModel();
    }

    public void ClearCityInterationHeros()
    {
        m_isdestroy = true;
        foreach (var creature in m_intercityheroCreatures) creature.ToDestroy();
        m_intercityheroCreatures.Clear();
        news.End();
    }

    /// <summary>Adds a hero for a building, or returns null if none is available. The caller loads the model and places it.</summary>
    public BuildingInterationCreature? CreateBuildingHero(BuildingVo building)
    {
        var (hero, interactionId) = GetCanInterAndAddHero(building);
        return hero is null ? null : Add(hero, interactionId, HeroInteraType.BUILDING, building.p_id);
    }

    public void RemoveInterHero(BuildingInterationCreature creature)
    {
        if (m_intercityheroCreatures.Remove(creature)) creature.ToDestroy();
    }

    /// <summary>Removes heroes who have left on an errand.</summary>
    void RemoveAbsentHeroes()
    {
        foreach (var creature in m_intercityheroCreatures.FindAll(static creature => SallyManager.Instance.GetHeroIsInSally(creature.HeroId))) SendAway(creature);
    }

    /// <summary>Removes a hero. A hero at a building is removed through the building, which also has a reference.</summary>
    void SendAway(BuildingInterationCreature creature)
    {
        if (creature.GetInteraType() == HeroInteraType.CITY) RemoveInterHero(creature);
        else BuildingCityManager.Instance.GetBuilding(creature.GetInteraPos())?.RemoveInterHero();
    }

    void Place(buildingcity_interaction_protoItem row, Node places)
    {
        var spot = row.Number;
        if (places.Find($"animPos_{spot}") is not { } place || IsBuiltOver(place) || GetCanInterAndAddHeroInCity(spot) is not ({ } hero, var interactionId)) return;
        var creature = Add(hero, interactionId, HeroInteraType.CITY, spot);
        creature.CreateCreature(() =>
        {
            if (!m_isdestroy) creature.StandAt(place, row.action_name);
        });
    }

    static Node? Places => SceneManager.Instance.m_templateRoot?.Find("animPos");

    /// <summary>Puts heroes at the free positions of the scene.</summary>
    void TakePlaces()
    {
        if (Places is not { } places) return;
        buildingcity_interaction_proto.Instance.ListItem(row =>
        {
            if (!m_intercityheroCreatures.Exists(creature => creature.GetInteraType() == HeroInteraType.CITY && creature.GetInteraPos() == row.Number)) Place(row, places);
        });
    }

    /// <summary>Removes heroes from positions that have been built over, and fills positions that are free again.</summary>
    internal void MakeRoom()
    {
        foreach (var creature in m_intercityheroCreatures.FindAll(static creature => creature.GetInteraType() == HeroInteraType.CITY))
        {
            if (Places?.Find($"animPos_{creature.GetInteraPos()}") is { } place && IsBuiltOver(place)) RemoveInterHero(creature);
        }
        TakePlaces();
    }

    /// <summary>Checks the data, since the scene may not show a new building yet.</summary>
    static bool IsBuiltOver(Node place)
    {
        var tile = BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(place.Position));
        return BuildingManager.Instance.GetAllBuildings().Exists(building => building.GetOccupyPos().Contains(tile));
    }

    BuildingInterationCreature Add(BaseData hero, int interactionId, HeroInteraType type, int pos)
    {
        var creature = new BuildingInterationCreature(hero, interactionId, type, pos);
        m_intercityheroCreatures.Add(creature);
        return creature;
    }

    // Choice of heroes

    public (BaseData? Hero, int InteractionId) GetCanInterAndAddHero(BuildingVo building) =>
        building_interaction_proto.Instance.FindById(building.p_type) is { } row ? Choose(row.hero_protoIds, row.interactionIds) : (null, 0);

    public (BaseData? Hero, int InteractionId) GetCanInterAndAddHeroInCity(int spot) =>
        buildingcity_interaction_proto.Instance.FindById(spot) is { } row ? Choose(row.hero_protoIds, row.interactionIds) : (null, 0);

    /// <summary>Whether a hero is in the town and has no position there yet.</summary>
    public bool GetHeroIsCanInter(long heroId) => !ExploreManager.Instance.GetHeroIsInExplore(heroId) && !SallyManager.Instance.GetHeroIsInSally(heroId) && !GetHeroInInteraction(heroId);

    public bool GetHeroInInteraction(long heroId) => Find(heroId) is not null;

    (BaseData? Hero, int InteractionId) Choose(List<int> protos, List<int> interactionIds)
    {
        if (!BuildingCityManager.Instance.P_IsInSelfBuildingScene) return (null, 0);
        (BaseData?, int)[] free =
        [
            // Skips characters who already have a position, even if the player owns several copies of them.
            .. protos.Zip(interactionIds).Where(each => !m_intercityheroCreatures.Exists(creature => creature.GetHeroData().getValueInt32(ATTR_PROTOID) == each.First))
                .SelectMany(each => HeroListManager.Instance.getHeroDataByProto(each.First)
                .Where(hero => GetHeroIsCanInter(hero.getValueInt64(ATTR_ID))).Select(hero => ((BaseData?)hero, each.Second))),
        ];
        return free.Length == 0 ? (null, 0) : free[GameUtils.getRandom(free.Length - 1)];
    }

    BuildingInterationCreature? Find(long heroId) => m_intercityheroCreatures.Find(creature => creature.HeroId == heroId);

    // Heroes who want to talk

    public bool GetIsCanShowInteractive(long heroId) =>
        m_intercityheroCreatures.Count(creature => creature.GetHadInteractive()) < CampInteractiveManager.Instance.LeftToSpeak
        && CampInteractiveManager.Instance.GetIsCanShowInteractive(heroId);

    /// <summary>Chooses at random again which heroes want to talk.</summary>
    public void OnInteractiveRefresh()
    {
        foreach (var creature in m_intercityheroCreatures) creature.RemoveInteractive();
        foreach (var place in GameUtils.getRandomList(m_intercityheroCreatures.Count)) m_intercityheroCreatures[place].TriggerAndCreateHead();
    }

    public void OnFaverShowEnd(long heroId) => Find(heroId)?.OnFaverShowEnd();

    void OnCampInterSuc(long hero, int action) => Find(hero)?.OnCampInterSuc(action);

    void OnDeleteHeros(long[] heroes)
    {
        foreach (var creature in heroes.Select(Find).OfType<BuildingInterationCreature>()) SendAway(creature);
    }
}
