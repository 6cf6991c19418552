namespace Client;

// Visits to another player's town.
public sealed partial class BuildingInfoManager
{
    readonly BuildingVisitData m_visitdata = new();

    public BuildingVisitData GetVisitData() => m_visitdata;
    /// <summary>Returns the owner of the town that was visited last, or 0.</summary>
    public long GetVisitRoleId() => m_visitdata.GetVisitRoleId();
    public List<BuildingVo> GetAllBuildings() => m_visitdata.GetAllBuildings();
    public Dictionary<int, byte> GetFloorDatas() => m_visitdata.GetFloorDatas();
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => m_visitdata.GetFarmLandGrids(buildingId);
    public bool GetFruitTreeIsRipe(int buildingId) => m_visitdata.GetFruitTreeIsRipe(buildingId);
    public FruitTreeVo? GetFruitTree(int buildingId) => m_visitdata.GetFruitTree(buildingId);
    public List<snake_bought> GetSnakeBoughts() => m_visitdata.GetSnakeBoughts();

    public void recv_inspect_role_buildings_s2c(inspect_role_buildings_s2c msg)
    {
        m_visitdata.InitData(msg);
        BuildingCityManager.Instance.DoVisitOtherBuildings();
    }

    public void recv_inspect_update_farmland_s2c(inspect_update_farmland_s2c msg)
    {
        m_visitdata.UpdatefarmLand(msg);
        Event.FARMLAND_OTHER_UPDATE_GRIDS.Publish(msg);
    }

    public void recv_inspect_update_fruit_tree_s2c(inspect_update_fruit_tree_s2c msg)
    {
        m_visitdata.UpdateFruitTree(msg);
        Event.FRUITTREE_OTHER_UPDATE.Publish(msg);
    }

    public void recv_inspect_update_snake_bought_list_s2c(inspect_update_snake_bought_list_s2c msg)
    {
        m_visitdata.UpdateSnakeBought(msg);
        Event.SNACK_OTHER_UPDATE.Publish(msg);
    }
}
