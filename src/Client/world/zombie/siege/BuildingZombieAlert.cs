namespace Client;

/// <summary>An invisible warning at a position where zombies will appear.</summary>
public sealed class BuildingZombieAlert(int alertpos)
{
    readonly List<int> m_resOccupyPos = Around(alertpos, ZombieDefine.COMMON_RES_BUILDING_WAEN_AREA), m_defendOccupyPos = Around(alertpos, ZombieDefine.COMMON_DEFEND_BUILDING_WAEN_AREA);

    public int GetAlertPos() => alertpos;
    /// <summary>Returns the tiles in danger, which are different for resource buildings.</summary>
    public List<int> GetCurOccupyPos(bool isresbuilding) => isresbuilding ? m_resOccupyPos : m_defendOccupyPos;

    // Does nothing unless a script overrides it.
    public void SetShowInCamera(bool isshow) { }
    public void SetIsInEditorBuildingMove(bool ismove) { }
    public void ToDestroy() { }

    static List<int> Around(int pos, string row)
    {
        var reach = ZombieManager.GetCommonValue(row);
        var side = 2 * reach + 1;
        return BuildingCityManager.GetTiles(BuildingCityManager.GetTitleCoordinateToVectorPos(pos) - new Vector2Int(reach, reach), new Vector2Int(side, side));
    }
}
