/*
 * Holds the player's fields as a list that is searched by building id; updates and deletions for
 * an unknown id do nothing.
 */
namespace Client;

public sealed class FarmLandData
{
    readonly List<FarmLandVo> m_datas = [];

    public void InitData(farmland_init_s2c msg)
    {
        m_datas.Clear();
        foreach (var land in msg.list) AddData(land);
    }

    public void ReInitData(farmland_reinit_s2c msg) => InitData(msg);
    /// <summary>
    /// Expects a building that is not in the list yet, since Find returns only the first match.
    /// </summary>
    public void AddData(farmland msg) => m_datas.Add(new FarmLandVo(msg));
    public void UpdateGrids(farmland msg) => Find(msg.building_id)?.UpdateGrids(msg);

    public void DeleteFarmLand(int buildingId)
    {
        if (Find(buildingId) is { } removed) m_datas.Remove(removed);
    }

    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => Find(buildingId)?.p_grids ?? [];

    FarmLandVo? Find(int buildingId) => m_datas.Find(land => land.p_building_id == buildingId);
}
