namespace Client;

// Handles the building's selection and position. While the player moves the building, its position in the editor differs from the saved one.
public partial class Building
{
    /// <summary>Whether a clicked node belongs to the building.</summary>
    public virtual bool GetIsSelfGo(Node go) => false;

    public virtual void SetIsChoosed(bool choosed)
    {
        if (m_ischoosed == choosed) return;
        m_ischoosed = choosed;
        if (IsFinishedLoad) _updateIsChoosed();
        if (choosed) PlaySound(SoundDefine.GetBuildingChooseSound(m_data.p_type));
    }

    public virtual void SetIsBuildingInEditor(bool isineditor)
    {
        if (m_isineditor == isineditor) return;
        m_isineditor = isineditor;
        if (IsFinishedLoad) _updateIsInEditor();
    }

    /// <summary>Called when the player starts or stops moving any building in the town.</summary>
    public virtual void SetIsInEditorBuildingMove(bool ismoveineditor)
    {
        if (m_isinmoveineditor == ismoveineditor) return;
        m_isinmoveineditor = ismoveineditor;
        if (IsFinishedLoad) _updateIsInMoveEditor();
    }

    public virtual void SetTransparent(bool isTransparent) { }

    public virtual void SetShowInCamera(bool isshow)
    {
        m_isincamrea = isshow;
        UpdateHeadVisible();
    }

    protected virtual void _updateIsChoosed() => m_head?.SetHeadState(m_ischoosed, m_isineditor);
    protected virtual void _updateIsInEditor() => m_head?.SetHeadState(m_ischoosed, m_isineditor);
    protected virtual void _updateIsInMoveEditor() { }

    public virtual void MoveTo(Vector2Int titlePos) { }
    /// <summary>Undoes a move that has not been saved: restores the building's saved position and direction.</summary>
    public virtual void ResumePosAndDir() { }
    public virtual void DoTempChangeDir() { }
    public virtual byte GetEditorDirection() => 0;
    public virtual Vector2Int GetEditorCurDirSize() => new(1, 1);
    public virtual Vector2Int GetEditorCurTilePos() => new(1, 1);
    /// <summary>Returns the tiles that the building covers at its position in the editor.</summary>
    public virtual List<int> GetEditorCurOccupyPos() => BuildingCityManager.GetTiles(GetEditorCurTilePos(), GetEditorCurDirSize());
    public virtual Vector3 GetCurPosition() => Vector3.Zero;

    /// <summary>Returns the position for the marker above the building.</summary>
    public virtual Vector3 GetTopPosition() => GetCurPosition();

    public bool Covers(Vector2Int tile)
    {
        var (start, size) = (GetEditorCurTilePos(), GetEditorCurDirSize());
        return tile.x >= start.x && tile.x < start.x + size.x && tile.y >= start.y && tile.y < start.y + size.y;
    }

    public List<int> GetCurRimPos() => BuildingCityManager.GetBuildingRoundArea(GetEditorCurTilePos(), m_data.P_size, m_data.p_rim);
    public bool GetIsCanPlaceAt(Vector2Int titlePos) => BuildingCityManager.Instance.GetIsCanPlaceAt(titlePos, GetEditorCurDirSize(), m_data.p_protodata.ownarea, m_data);
    public void UpdateCurCanPlace() => UpdateCanPlace(GetEditorCurTilePos());
    protected virtual void UpdateCanPlace(Vector2Int titlePos) { }

    /// <summary>Whether the player has moved or turned the building, but has not confirmed this yet.</summary>
    public bool HasMoved => m_data.GetCanMove() && (GetEditorCurTilePos(), GetEditorDirection()) != (GetRealTilePos(), m_data.p_direction);

    public virtual void ChangePosAndDir(int position, byte direction) => m_data.UpdatePosAndDir(position, direction);
    public virtual void UpdateWorldPos(Vector3 worldpos) => m_head?.updatePos();
    public Vector2Int GetRealTilePos() => BuildingCityManager.GetTitleCoordinateToVectorPos(m_data.p_start_coordinate);

    /// <summary>Whether the building is in an area where the player can lay floors.</summary>
    public bool GetIsInFloorArea() => BuildingCityManager.GetGridCellIsInEffective(GetRealTilePos())
        && BuildingCityManager.GetTileAreaType(GetRealTilePos()) is BuildingDefine.BUILDING_FLOOR_AREA_1 or BuildingDefine.BUILDING_FLOOR_AREA_2;
}
