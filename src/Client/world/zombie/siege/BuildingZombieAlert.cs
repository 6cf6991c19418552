namespace Client;

/// <summary>A position where zombies will appear, with the tiles in danger around it.</summary>
public sealed class BuildingZombieAlert(int alertpos)
{
    readonly List<int> m_resOccupyPos = TilesAround(alertpos, ZombieDefine.COMMON_RES_BUILDING_WAEN_AREA), m_defendOccupyPos = TilesAround(alertpos, ZombieDefine.COMMON_DEFEND_BUILDING_WAEN_AREA);

    public int GetAlertPos() => alertpos;
    /// <summary>Returns the tiles in danger. The dangerous area has a different size for resource buildings.</summary>
    public List<int> GetCurOccupyPos(bool isresbuilding) => isresbuilding ? m_resOccupyPos : m_defendOccupyPos;

    // These methods do nothing by themselves. Scripts can replace them.
    public void SetShowInCamera(bool isshow) { }
    public void SetIsInEditorBuildingMove(bool ismove) { }
    public void ToDestroy() { }

    static List<int> TilesAround(int pos, string row)
    {
        var reach = ZombieManager.GetCommonValue(row);
        var side = 2 * reach + 1;
        return BuildingCityManager.GetTiles(BuildingCityManager.GetTitleCoordinateToVectorPos(pos) - new Vector2Int(reach, reach), new Vector2Int(side, side));
    }
}
