using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingCityManager
{
    public List<Building> GetAllBuildings() => m_buildings;

    /// <summary>Returns the building with the given ID, even if it is a new one that the player is still placing.</summary>
    public Building? GetBuilding(int buildingId) =>
        m_buildings.Find(building => building.GetBuildingData().p_id == buildingId) ?? (m_newcreateBuilding?.GetBuildingData().p_id == buildingId ? m_newcreateBuilding : null);

    public Building? GetBuildingByRealTilePos(Vector2Int tile) => m_buildings.Find(building => building.GetRealTilePos() == tile);

    /// <summary>Returns the first building of a type in the visible town. This is the player's own town or a visited one.</summary>
    public BuildingVo? GetCanUseBuilding(int buildingtype) =>
        m_buildings.Find(building => building.GetBuildingData().p_type == buildingtype)?.GetBuildingData();

    public Building CreateBuildingFactory(BuildingVo data) => (BuildingType)data.p_type switch
    {
        BuildingType.MAIN_BASE => new BuildingMainBase(data),
        BuildingType.TRAINING => new BuildingTraining(data),
        BuildingType.FACTORY => new BuildingFactory(data),
        BuildingType.TREATMENT => new BuildingTreat(data),
        BuildingType.MIRROR => new BuildingMirror(data),
        BuildingType.ROADBLOCK => new BuildingRoadBlock(data),
        BuildingType.BARGE => new BuildingBarge(data),
        BuildingType.WISHPOOL => new BuildingWishPool(data),
        BuildingType.FARM => new BuildingFarm(data),
        _ when data.GetIsFruitTree() => new BuildingFruitTree(data),
        _ when data.GetIsInScene() => new BuildingWithOutModel(data),
        _ when data.GetIsObstacleBuilding() => new BuildingObstacle(data),
        _ => new BuildingWithModel(data),
    };

    public void CreateBuilding(BuildingVo data)
    {
        var made = CreateBuildingFactory(data);
        made.CreateBuilding(null);
        m_buildings.Add(made);
    }

    public void ClearBuildings()
    {
        foreach (var building in m_buildings) building.ToDestroy();
        m_buildings.Clear();
    }

    /// <param name="type">The event that adds the object, a <see cref="BuildingDefine.BuildingActType"/>.</param>
    public void CreateActBuilding(int type)
    {
        var made = type == (int)BuildingDefine.BuildingActType.Christmas ? new BuildingChrismas(type) : new BuildingActBase(type);
        made.CreateBuilding(null);
        m_actbuildings.Add(made);
    }

    /// <summary>Adds the tree of the Lantern Days if it is missing, since the event can begin while the player is in the town.</summary>
    void AddEventTree()
    {
        const int tree = (int)BuildingDefine.BuildingActType.Christmas;
        if (ChristmasActManager.Instance.GetIsInAct() && !m_actbuildings.Exists(static building => building.GetActBuildingType() == tree))
            CreateActBuilding(tree);
    }

    [ForScripts] public void DeleteActBuilding(int type)
    {
        if (m_actbuildings.Find(building => building.GetActBuildingType() == type) is not { } removed) return;
        removed.ToDestroy();
        m_actbuildings.Remove(removed);
    }

    public void ClearActBuildings()
    {
        foreach (var building in m_actbuildings) building.ToDestroy();
        m_actbuildings.Clear();
    }

    public void CreateGridBox(int gridboxId)
    {
        var made = new BilldingGridBox(gridboxId);
        made.CreateBox(GetTilePosToWorldPos(gridboxId), null);
        m_gridboxes.Add(made);
    }

    public void DeleteGridBox(int gridboxId)
    {
        if (m_gridboxes.Find(box => box.GetGridBoxId() == gridboxId) is not { } removed) return;
        removed.ToDestroy();
        m_gridboxes.Remove(removed);
    }

    public void ClearGridBox()
    {
        foreach (var box in m_gridboxes) box.ToDestroy();
        m_gridboxes.Clear();
    }
}
