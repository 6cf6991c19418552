using static Shared.BuildingDefine;

namespace Client;

// Lets the player place a new building. It only becomes part of the town when the server has confirmed it.
public sealed partial class BuildingCityManager
{
    /// <summary>
    /// Creates a new building at a free position and moves the camera there. The building is selected, so that the player can move it.
    /// </summary>
    /// <param name="is_immediatelycreate">1 if the player also pays for skipping the construction time.</param>
    public void CreateNewBuilding(int buildingtype, byte is_immediatelycreate)
    {
        RemoveNewCreateBuilding();
        // Deselects the previous building first. Otherwise, its tiles would count as free, and the new building could be placed on them.
        FinisLastBuildingMove();
        SetOnNoChooseBuilding();
        var tile = GetNewBuildingPos(buildingtype, out var direction);
        var data = new BuildingVo(buildingtype, GetTitleVectorToCoordinatePos(tile), direction);
        if (data.GetUpGradeTotalTime() == 0) data.p_level = 1;
        m_newcreateBuilding = CreateBuildingFactory(data);
        m_newcreateBuilding.CreateBuilding(null);
        m_newcreateBuilding.SetIsBuildingInEditor(true);
        m_is_immediatelycreate = is_immediatelycreate;
        onChooseBuilding(m_newcreateBuilding);
        GuideManager.Instance.HideCurGuideShow();
        SetViewPortToPosition(GetBuildingWorldPos(data), false, () => GuideManager.Instance.ShowCurGuideShow(false));
    }

    /// <summary>
    /// Returns the nearest free position for a new building. The search normally starts at the default position for its type. If the player builds
    /// several buildings of the same type one after the other, it starts next to the previous one.
    /// </summary>
    public Vector2Int GetNewBuildingPos(int buildingtype, out byte direction)
    {
        direction = (byte)BuildingDirection.RIGHT;
        var row = new BuildingVo(buildingtype, 0, direction).p_protodata;
        var continuesSeries = row.can_batch_build == 1 && m_lastcreatecanbatchPos != None;
        if (continuesSeries && row.can_ratation == (int)BuildingCanRotation.CAN_ROTATION) direction = m_lastcreatebatchDir;
        var origin = GetTitleCoordinateToVectorPos(continuesSeries ? m_lastcreatecanbatchPos : row.bornpos);
        var size = new BuildingVo(buildingtype, 0, direction).P_size;
        foreach (var tile in TilesAround(origin, m_lastcreatecanbatchSearchDir))
        {
            if (IsOnMap(tile) && GetIsCanPlaceAt(tile, size, row.ownarea, null)) return tile;
        }
        return origin;
    }

    /// <summary>
    /// Returns the tiles around a position, ring by ring from the inside to the outside, until the whole map is covered. If a direction is given, the
    /// search starts in this direction.
    /// </summary>
    static IEnumerable<Vector2Int> TilesAround(Vector2Int origin, int direction)
    {
        var max = new[] { origin.x - 1, origin.y - 1, MAP_WIDTH - origin.x, MAP_HEIGHT - origin.y }.Max(Math.Abs) + 1;
        var (tile, ring) = (origin, direction == None ? 0 : 1);
        if (direction == None) direction = 1;
        while (ring <= max)
        {
            yield return tile;
            (tile, direction, ring) = direction switch
            {
                1 when tile.x == origin.x + ring => (tile + new Vector2Int(1, 0), 2, ring + 1),
                1 => (tile + new Vector2Int(1, 0), 1, ring),
                2 when tile.y == origin.y + ring => (tile + new Vector2Int(-1, 0), 3, ring),
                2 => (tile + new Vector2Int(0, 1), 2, ring),
                3 when tile.x == origin.x - ring => (tile + new Vector2Int(0, -1), 4, ring),
                3 => (tile + new Vector2Int(-1, 0), 3, ring),
                _ when tile.y == origin.y - ring => (tile + new Vector2Int(1, 0), 1, ring),
                _ => (tile + new Vector2Int(0, -1), 4, ring),
            };
        }
    }

    /// <summary>
    /// Lets the player place another building of the same type and in the same direction. Does nothing for types of which players usually build only
    /// one.
    /// </summary>
    void ContinueBuilding(BuildingVo placed)
    {
        if (!placed.GetIsCanBatchBuild()) return;
        if (!BuildingManager.Instance.GetCanGoOnConstructBuilding(placed.p_type) || BuildingManager.Instance.GetBuildingArriveMaxByShowType(placed.GetBuildingShowType()))
        {
            m_lastcreatecanbatchPos = None;
            Notify("BUILDING_ARRIVED_MAX_TIP");
            return;
        }
        if (m_lastcreatecanbatchPos != None)
            m_lastcreatecanbatchSearchDir = DirectionOf(GetTitleCoordinateToVectorPos(m_lastcreatecanbatchPos), GetTitleCoordinateToVectorPos(placed.p_start_coordinate));
        (m_lastcreatecanbatchPos, m_lastcreatebatchDir) = (placed.p_start_coordinate, placed.p_direction);
        CreateNewBuilding(placed.p_type, m_is_immediatelycreate);
    }

    static int DirectionOf(Vector2Int last, Vector2Int now)
    {
        if (last.x != now.x) return last.x < now.x ? (int)BuildingDirection.RIGHT : (int)BuildingDirection.LEFT;
        if (last.y != now.y) return last.y < now.y ? (int)BuildingDirection.UP : (int)BuildingDirection.DOWND;
        return None;
    }

    void RemoveNewCreateBuilding()
    {
        if (m_newcreateBuilding is not { } removed) return;
        if (removed == m_chooseBuilding) SetOnNoChooseBuilding();
        m_newcreateBuilding = null;
        removed.ToDestroy();
    }
}
