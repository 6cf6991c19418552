namespace Client;

// Lets the player move the selected building. If it is placed exactly on another building of the same size, the two buildings swap positions.
public sealed partial class BuildingCityManager
{
    const string NoPlaceTip = "BUILDING_CANNOT_PLACE_TIP", TintColor = "_TintColor";

    public void onTouchBuildingMove(Vector2 touchScreenPos)
    {
        if (!m_isinselfBuildingScene || !m_isInBuildingEditor || m_chooseBuilding is not { } building || !building.GetIsCanTouchMoveConsiderZombieAlert())
            return;
        building.MoveTo(GetBuildingWorldToTitlePos(GroundUnder(touchScreenPos), building.GetEditorCurDirSize()));
        PreviewSwap(building);
    }

    void TurnBuilding(int buildingId)
    {
        if (GetBuilding(buildingId) is not { } building) return;
        building.DoTempChangeDir();
        if (building == m_chooseBuilding) PreviewSwap(building);
    }

    /// <summary>
    /// Previews a swap of two buildings, by moving the other building to the selected building's old position. Does nothing if the selected building
    /// is new, because it has no old position.
    /// </summary>
    void PreviewSwap(Building building)
    {
        if (GetIsInCreateNewBuilding()) return;
        var before = m_replaceBuilding;
        m_replaceBuilding = GetCanReplaceBuilding();
        if (before != m_replaceBuilding) before?.ResumePosAndDir();
        m_replaceBuilding?.MoveTo(building.GetRealTilePos());
        building.UpdateCurCanPlace();
    }

    /// <summary>Returns the building that would swap positions with the selected one. Null if there is none.</summary>
    public Building? GetCanReplaceBuilding()
    {
        if (m_chooseBuilding is not { } building) return null;
        var (covered, size) = (building.GetEditorCurOccupyPos(), building.GetEditorCurDirSize());
        return m_buildings.Find(other => other != building
            && other.GetBuildingData().P_size == size
            && other.GetBuildingData().GetOccupyPos().TrueForAll(covered.Contains)
            && other.GetIsCanMoveConsiderZombieAlert()
            && !other.GetIsObstacleBuilding()
            && other.GetIsCanPlaceAt(building.GetRealTilePos()));
    }

    public bool GetIsCanFinishMove() => m_chooseBuilding is { } building && building.GetIsCanPlaceAt(building.GetEditorCurTilePos());

    /// <summary>Confirms the position of the selected building. A new building stays selected until the server has responded.</summary>
    public void OnFinIshMoving()
    {
        if (m_newcreateBuilding is not { } placed)
        {
            FinisLastBuildingMove();
            SetOnNoChooseBuilding();
            return;
        }
        if (placed.GetIsCanPlaceAt(placed.GetEditorCurTilePos()))
            BuildingManager.Instance.send_building_construct_c2s(GetTitleVectorToCoordinatePos(placed.GetEditorCurTilePos()), placed.GetBuildingData().p_type,
                placed.GetEditorDirection(), m_is_immediatelycreate);
        else
            Notify(NoPlaceTip);
    }

    /// <summary>Sends the selected building's new position to the server. If the building cannot be placed there, moves it back.</summary>
    public void FinisLastBuildingMove()
    {
        if (m_chooseBuilding is not { } building || building == m_newcreateBuilding) return;
        building.SetIsChoosed(false);
        if (m_isInBuildingEditor && building.GetIsCanMoveConsiderZombieAlert()) RequestMove(building);
        m_replaceBuilding = null;
    }

    void RequestMove(Building building)
    {
        var id = building.GetBuildingData().p_id;
        var coordinate = GetTitleVectorToCoordinatePos(building.GetEditorCurTilePos());
        var direction = building.GetEditorDirection();
        if (m_replaceBuilding is { } other)
        {
            BuildingManager.Instance.send_building_replace_c2s(id, coordinate, direction, other.GetBuildingData().p_id);
            return;
        }
        if (building.GetIsCanPlaceAt(building.GetEditorCurTilePos()))
        {
            BuildingManager.Instance.send_building_move_c2s(id, coordinate, direction);
            return;
        }
        building.ResumePosAndDir();
        Notify(NoPlaceTip);
    }

    /// <summary>Cancels the current change: removes a new building, or moves the selected building back.</summary>
    public void OnQuitChoosedBuildingAction()
    {
        RemoveNewCreateBuilding();
        var building = m_chooseBuilding;
        SetOnNoChooseBuilding();
        building?.ResumePosAndDir();
        m_replaceBuilding?.ResumePosAndDir();
        m_replaceBuilding = null;
    }

    public void DoWhenHadChoosedBuildings()
    {
        if (!m_isInBuildingEditor) return;
        var moving = GetIsInBuildingActionMove();
        m_editorUI?.ShowHadCanEditorChoosedBuildings(moving);
        foreach (var zombie in m_zombies) zombie.SetIsInEditorBuildingMove(moving);
        foreach (var alert in m_zombiealerts) alert.SetIsInEditorBuildingMove(moving);
        foreach (var building in m_buildings) building.SetIsInEditorBuildingMove(moving);
    }

    /// <summary>Highlights the tiles on which the selected building can be placed.</summary>
    public void OnChooseBuildingChangeInEditor()
    {
        if (!m_isInBuildingEditor) return;
        m_editorUI?.OnSelectionChange(m_chooseBuilding is not null);
        var areas = m_chooseBuilding is { } building && building.GetCanMove() ? building.GetBuildingData().p_protodata.ownarea : null;
        if (areas is null) m_buildingland?.Hide();
        else m_buildingland?.Show(tile => GetTitleCoordinateToVectorPos(tile) is var coordinates && areas.Contains(GetTileAreaType(coordinates)) && IsFree(coordinates, null, null));
        TintGround(area => areas?.Contains(area) == false ? ColorDefine.BUILDING_IN_EDITOR_UNNORMAL : ColorDefine.BUILDING_IN_EDITOR_NORMAL);
    }

    void TintGround(Func<int, Color> colorOf)
    {
        foreach (var (area, ground) in m_grounds)
        {
            var color = colorOf(area);
            ground.Material?.Set(TintColor, color);
            ground.Enabled = color.A > 0;
        }
    }

    // Handlers for the server's responses. These may arrive after the player has closed the editor.

    void OnBuildingMoveSuc(int buildingId) => ApplySavedPosition(buildingId);

    void OnBuildingReplaceSuc(int buildingId, int otherId)
    {
        ApplySavedPosition(otherId);
        ApplySavedPosition(buildingId);
    }

    void ApplySavedPosition(int buildingId)
    {
        if (GetBuilding(buildingId) is { } building)
            building.ChangePosAndDir(building.GetBuildingData().p_start_coordinate, building.GetBuildingData().p_direction);
    }
}
