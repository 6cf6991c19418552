namespace Client;

/// <summary>
/// Manages the player's heroes in the streets and at the buildings of the town. Some of them have a speech bubble. If the player taps it, the hero
/// talks.
/// </summary>
public sealed class BuildingCityInterationManager
{
    public enum HeroInteraType { BUILDING = 1, CITY = 2 }

    readonly List<BuildingInterationCreature> m_intercityheroCreatures = [];
    readonly Subscriptions eventSubscriptions = new();
    bool m_isdestroy = true;

    public IReadOnlyList<BuildingInterationCreature> Heroes => m_intercityheroCreatures;

    /// <summary>Places heroes when the town has loaded. Fills the positions in the streets before those at buildings.</summary>
    public void InitCityInterationHeros()
    {
        m_isdestroy = false;
        FillHeroPositions();
        eventSubscriptions.End();
        eventSubscriptions.Add(Event.HERO_DELETE, OnDeleteHeros);
        eventSubscriptions.Add(Event.CAMP_INTERACTIVE_DO_SUC, OnCampInterSuc);
        eventSubscriptions.Add(Event.CAMP_REFRESH, OnInteractiveRefresh);
        eventSubscriptions.Add(() =>
        {
            RemoveAbsentHeroes();
            FillHeroPositions();
        }, [Event.SALLY_UPDATE_STATU, Event.SALLY_UPDATE_LIST, Event.EXPLORE_QUIT_SUC]);
    }

    void FillHeroPositions()
    {
        PlaceStreetHeroes();
        foreach (var building in BuildingCityManager.Instance.GetAllBuildings().ToArray()) building.CreateInterHeroModel();
    }

    public void ClearCityInterationHeros()
    {
        m_isdestroy = true;
        foreach (var creature in m_intercityheroCreatures) creature.ToDestroy();
        m_intercityheroCreatures.Clear();
        eventSubscriptions.End();
    }

    /// <summary>
    /// Chooses a hero to appear at a building, and adds the hero to the town. Returns null if no hero is available. The caller must load and place
    /// the hero's model.
    /// </summary>
    public BuildingInterationCreature? CreateBuildingHero(BuildingVo building)
    {
        var (hero, interactionId) = GetCanInterAndAddHero(building);
        return hero is null ? null : Add(hero, interactionId, HeroInteraType.BUILDING, building.p_id);
    }

    public void RemoveInterHero(BuildingInterationCreature creature)
    {
        if (m_intercityheroCreatures.Remove(creature)) creature.ToDestroy();
    }

    /// <summary>Removes heroes who are away on an errand.</summary>
    void RemoveAbsentHeroes()
    {
        foreach (var creature in m_intercityheroCreatures.FindAll(static creature => SallyManager.Instance.GetHeroIsInSally(creature.HeroId)))
            RemoveFromTown(creature);
    }

    /// <summary>A hero at a building is removed by the building, since it also has a reference to the hero.</summary>
    void RemoveFromTown(BuildingInterationCreature creature)
    {
        if (creature.GetInteraType() == HeroInteraType.CITY) RemoveInterHero(creature);
        else BuildingCityManager.Instance.GetBuilding(creature.GetInteraPos())?.RemoveInterHero();
    }

    void Place(buildingcity_interaction_protoItem row, Node root)
    {
        var spot = row.Number;
        if (root.Find($"animPos_{spot}") is not { } point || IsBuiltOver(point) || GetCanInterAndAddHeroInCity(spot) is not ({ } hero, var interactionId))
            return;
        var creature = Add(hero, interactionId, HeroInteraType.CITY, spot);
        creature.CreateCreature(() =>
        {
            if (!m_isdestroy) creature.StandAt(point, row.action_name);
        });
    }

    static Node? PositionRoot => SceneManager.Instance.m_templateRoot?.Find("animPos");

    /// <summary>Places heroes at the free positions in the streets.</summary>
    void PlaceStreetHeroes()
    {
        if (PositionRoot is not { } root) return;
        buildingcity_interaction_proto.Instance.ListItem(row =>
        {
            if (!m_intercityheroCreatures.Exists(creature => creature.GetInteraType() == HeroInteraType.CITY && creature.GetInteraPos() == row.Number))
                Place(row, root);
        });
    }

    /// <summary>Removes heroes from positions where the player has built something, and fills positions that have become free.</summary>
    internal void UpdateHeroPositions()
    {
        foreach (var creature in m_intercityheroCreatures.FindAll(static creature => creature.GetInteraType() == HeroInteraType.CITY))
        {
            if (PositionRoot?.Find($"animPos_{creature.GetInteraPos()}") is { } point && IsBuiltOver(point)) RemoveInterHero(creature);
        }
        PlaceStreetHeroes();
    }

    /// <summary>
    /// Whether the player has built something at a position. Checks the buildings' data instead of the scene, which may not contain a new building
    /// yet.
    /// </summary>
    static bool IsBuiltOver(Node point)
    {
        var tile = BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(point.Position));
        return BuildingManager.Instance.GetAllBuildings().Exists(building => building.GetOccupyPos().Contains(tile));
    }

    BuildingInterationCreature Add(BaseData hero, int interactionId, HeroInteraType type, int pos)
    {
        var creature = new BuildingInterationCreature(hero, interactionId, type, pos);
        m_intercityheroCreatures.Add(creature);
        return creature;
    }

    public (BaseData? Hero, int InteractionId) GetCanInterAndAddHero(BuildingVo building) =>
        building_interaction_proto.Instance.FindById(building.p_type) is { } row ? ChooseHero(row.hero_protoIds, row.interactionIds) : (null, 0);

    public (BaseData? Hero, int InteractionId) GetCanInterAndAddHeroInCity(int spot) =>
        buildingcity_interaction_proto.Instance.FindById(spot) is { } row ? ChooseHero(row.hero_protoIds, row.interactionIds) : (null, 0);

    /// <summary>Whether a hero is available and not in the town yet.</summary>
    public bool GetHeroIsCanInter(long heroId) =>
        !ExploreManager.Instance.GetHeroIsInExplore(heroId) && !SallyManager.Instance.GetHeroIsInSally(heroId) && !GetHeroInInteraction(heroId);

    public bool GetHeroInInteraction(long heroId) => Find(heroId) is not null;

    (BaseData? Hero, int InteractionId) ChooseHero(List<int> protos, List<int> interactionIds)
    {
        if (!BuildingCityManager.Instance.P_IsInSelfBuildingScene) return (null, 0);
        (BaseData?, int)[] free =
        [
            // The player may own several copies of a hero. If one of them is already in the town, leaves out the others.
            .. protos.Zip(interactionIds).Where(each => !m_intercityheroCreatures.Exists(creature => creature.GetHeroData().getValueInt32(ATTR_PROTOID) == each.First))
                .SelectMany(each => HeroListManager.Instance.getHeroDataByProto(each.First)
                .Where(hero => GetHeroIsCanInter(hero.getValueInt64(ATTR_ID))).Select(hero => ((BaseData?)hero, each.Second))),
        ];
        return free.Length == 0 ? (null, 0) : free[GameUtils.getRandom(free.Length - 1)];
    }

    BuildingInterationCreature? Find(long heroId) => m_intercityheroCreatures.Find(creature => creature.HeroId == heroId);

    // Heroes with speech bubbles

    public bool GetIsCanShowInteractive(long heroId) =>
        m_intercityheroCreatures.Count(creature => creature.GetHadInteractive()) < CampInteractiveManager.Instance.RemainingTalks
        && CampInteractiveManager.Instance.GetIsCanShowInteractive(heroId);

    /// <summary>Selects at random which heroes have a speech bubble. Replaces the previous selection.</summary>
    public void OnInteractiveRefresh()
    {
        foreach (var creature in m_intercityheroCreatures) creature.RemoveInteractive();
        foreach (var index in GameUtils.getRandomList(m_intercityheroCreatures.Count)) m_intercityheroCreatures[index].TriggerAndCreateHead();
    }

    public void OnFaverShowEnd(long heroId) => Find(heroId)?.OnFaverShowEnd();

    void OnCampInterSuc(long hero, int action) => Find(hero)?.OnCampInterSuc(action);

    void OnDeleteHeros(long[] heroes)
    {
        foreach (var creature in heroes.Select(Find).OfType<BuildingInterationCreature>()) RemoveFromTown(creature);
    }
}
