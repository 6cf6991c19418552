namespace Client;

/// <summary>The town that the player has visited last, as sent by the server.</summary>
public sealed class BuildingVisitData
{
    readonly List<BuildingVo> m_buildings = [];
    readonly List<FarmLandVo> m_farmLands = [];
    readonly List<FruitTreeVo> m_fruittrees = [];
    readonly Dictionary<int, byte> m_floors = [];
    readonly List<snake_bought> m_snakeboughts = [];
    long m_roleId;
    string m_building_name = "";
    int m_be_liked_times;

    public long GetVisitRoleId() => m_roleId;
    public string GetVisitBuildingName() => m_building_name;
    public int GetVisitBuildingBeLikedTimes() => m_be_liked_times;
    public List<BuildingVo> GetAllBuildings() => m_buildings;
    public BuildingVo? GetBuildingVo(int buildingId) => m_buildings.Find(building => building.p_id == buildingId);
    public Dictionary<int, byte> GetFloorDatas() => m_floors;
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => m_farmLands.Find(land => land.p_building_id == buildingId)?.p_grids ?? [];
    public bool GetFruitTreeIsRipe(int buildingId) => GetFruitTree(buildingId)?.GetIsRipe() == true;
    public FruitTreeVo? GetFruitTree(int buildingId) => m_fruittrees.Find(tree => tree.p_building_id == buildingId);
    public List<snake_bought> GetSnakeBoughts() => m_snakeboughts;

    public void InitData(inspect_role_buildings_s2c msg)
    {
        ClearData();
        m_roleId = msg.roleid;
        m_building_name = msg.building_name;
        m_be_liked_times = msg.be_liked_times;
        foreach (var building in msg.buildings) AddBuilding(building);
        foreach (var land in msg.farmland_list) AddFarmLand(land);
        foreach (var tree in msg.fruit_trees) AddFruitTree(tree);
        foreach (var floor in msg.floors) m_floors[floor.coordinate] = floor.type;
        m_snakeboughts.AddRange(msg.snake_bought_list);
    }

    public void ClearData()
    {
        m_roleId = 0;
        m_building_name = "";
        m_be_liked_times = 0;
        m_buildings.Clear();
        m_farmLands.Clear();
        m_fruittrees.Clear();
        m_floors.Clear();
        m_snakeboughts.Clear();
    }

    public BuildingVo AddBuilding(building msg) => Add(m_buildings, new BuildingVo(msg));
    public FarmLandVo AddFarmLand(farmland msg) => Add(m_farmLands, new FarmLandVo(msg));
    public FruitTreeVo AddFruitTree(fruit_tree msg) => Add(m_fruittrees, new FruitTreeVo(msg));

    // Updates of the visited town. Messages about a different town are ignored.

    public void UpdatefarmLand(inspect_update_farmland_s2c msg)
    {
        if (msg.roleid == m_roleId) m_farmLands.Find(land => land.p_building_id == msg.farmland_list.building_id)?.UpdateGrids(msg.farmland_list);
    }

    public void UpdateFruitTree(inspect_update_fruit_tree_s2c msg)
    {
        if (msg.roleid != m_roleId) return;
        foreach (var tree in msg.fruit_trees) GetFruitTree(tree.building_id)?.UpdateData(tree);
    }

    public void UpdateSnakeBought(inspect_update_snake_bought_list_s2c msg)
    {
        if (msg.roleid != m_roleId) return;
        m_snakeboughts.Clear();
        m_snakeboughts.AddRange(msg.snake_bought_list);
    }

    static T Add<T>(List<T> list, T made)
    {
        list.Add(made);
        return made;
    }
}
