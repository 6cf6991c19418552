using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingCityManager
{
    public static int GetTileAreaType(Vector2Int tile) => RowOf(tile)?.own_area ?? 1;
    public static bool GetGridCellIsInEffective(Vector2Int tile) => RowOf(tile) is { valid: (int)MapGridValidType.VALID };

    /// <summary>
    /// Returns the tile's coordinate. This is only a placeholder: scripts can replace this method with one that returns how dangerous the tile is.
    /// </summary>
    public int GetTilePosDangerRate(int pos) => pos;

    /// <summary>Whether a tile is free for a building. The tiles under the building itself and under the selected building count as free.</summary>
    [ForScripts] public bool GetGridCellIsCanUseToBuilding(bool isres, Vector2Int tile, BuildingVo? building) => IsFree(tile, building, null);

    [ForScripts] public bool GetGridCellIsCanUseToBuildingExceptBuildings(bool isres, Vector2Int tile, List<BuildingVo> except) => IsFree(tile, null, except);

    bool IsFree(Vector2Int tile, BuildingVo? own, List<BuildingVo>? except)
    {
        if (!GetGridCellIsInEffective(tile) || m_gridboxes.Exists(box => box.GetGridBoxId() == GetTitleVectorToCoordinatePos(tile))) return false;
        foreach (var other in m_buildings)
        {
            var data = other.GetBuildingData();
            if (other == m_chooseBuilding || data == own || except?.Contains(data) == true) continue;
            if (other.Covers(tile)) return false;
        }
        return true;
    }

    public bool GetIsCanPlaceAt(int buildingId, Vector2Int tile) => GetBuilding(buildingId) is { } building && GetIsCanPlaceAt(building, tile);
    public bool GetIsCanPlaceAt(Building building, Vector2Int tile) => building.GetIsCanPlaceAt(tile);

    public bool IsWalkable(Vector3 position) =>
        GetWorldPosToTitlePos(position) is var tile && GetGridCellIsInEffective(tile) && !m_buildings.Exists(building => building.Covers(tile));

    /// <summary>Whether there is only grass at a world position, and neither a building nor a floor.</summary>
    public bool IsMeadow(Vector3 position) => GetWorldPosToTitlePos(position) is var tile && !m_buildings.Exists(building => building.Covers(tile)) &&
        GetFloorDatas().GetValueOrDefault(GetTitleVectorToCoordinatePos(tile)) == 0;

    /// <summary>
    /// Whether a building can be placed at a position. All of its tiles must be free and belong to the same area, which must be one of the given
    /// areas.
    /// </summary>
    public bool GetIsCanPlaceAt(Vector2Int tile, Vector2Int size, List<int> areas, BuildingVo? building)
    {
        var area = None;
        for (var x = 0; x < size.x; x++)
        {
            for (var y = 0; y < size.y; y++)
            {
                var each = tile + new Vector2Int(x, y);
                var type = GetTileAreaType(each);
                if (!IsFree(each, building, null) || !areas.Contains(type) || (area != None && area != type)) return false;
                area = type;
            }
        }
        return true;
    }

    /// <summary>Returns the bonus to the building's effects from the free tiles around the building, in thousandths.</summary>
    public int GetBuildingCurEfficiency(Building building)
    {
        var value = BuildingVo.CommonValue(BUILDING_GRID_RIM_KEY);
        var own = building.GetBuildingData();
        var sum = 0f;
        var others = m_buildings.FindAll(other => other.GetBuildingData() != own);
        foreach (var coordinate in building.GetCurRimPos())
        {
            var tile = GetTitleCoordinateToVectorPos(coordinate);
            if (!GetGridCellIsInEffective(tile) || others.Exists(other => !other.GetBuildingData().GetIsIgnoreEfficiency() && other.Covers(tile))) continue;
            sum += value / (float)(1 + others.Count(other => other.GetBuildingData().GetHaveEfficiency() && other.GetBuildingData().GetRimTilePos().Contains(coordinate)));
        }
        return (int)MathF.Floor(sum);
    }

    public bool GetBuildingIsInZombieWarnArea(BuildingVo building) =>
        m_zombiealerts.Exists(alert => building.GetOccupyPos().Exists(alert.GetCurOccupyPos(building.GetIsResBuilding()).Contains));

    static topographic_grid_protoItem? RowOf(Vector2Int tile) =>
        topographic_grid_proto.Instance.Find(GetTitleVectorToCoordinatePos(tile).ToString(CultureInfo.InvariantCulture));
}
