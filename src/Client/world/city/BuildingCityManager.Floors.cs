namespace Client;

// Lets the player lay floors. The player paints single tiles or rectangles, and then confirms all of them at once. Tiles are stored as coordinates,
// and -1 means no tile.
public sealed partial class BuildingCityManager
{
    /// <summary>The type of floor that the player has selected. Painting grass removes the existing floor.</summary>
    int m_choosedfloor = None;
    int m_lastdrawfloorId = None;
    bool m_isinfloorcancle;
    bool m_isinfloormul;
    int m_floormulstartId = None;
    int m_floormulcurId = None;
    /// <summary>Floors that the player has painted but the server has not confirmed yet, by tile.</summary>
    readonly Dictionary<int, byte> m_hadeditorfloor = [];

    public int GetChooseFloorId() => m_choosedfloor;
    public bool GetIsFloorSelected() => m_choosedfloor != None;
    public bool GetIsInFloorCancle() => m_isinfloorcancle;
    public bool GetIsInFloorMul() => m_isinfloormul;
    public static bool GetIsCanEditorFloor(int location) => FloorRowOf(location) is { init_floor: not None };

    /// <summary>Selects a type of floor, or deselects it if it was selected.</summary>
    public void DoChooseFloorId(int floorId)
    {
        m_choosedfloor = floorId == m_choosedfloor ? None : floorId;
        Event.BUILDING_FLOOR_CHANGE.Publish();
    }

    public void SetIsInFloorCancle(bool isincancle)
    {
        if (m_isinfloorcancle == isincancle) return;
        m_isinfloorcancle = isincancle;
        Event.BUILDING_FLOOR_CANCLE_TYPE.Publish();
    }

    /// <summary>Switches between painting rectangles and painting single tiles.</summary>
    public void SetIsInFloorMul(bool isinmul)
    {
        if (m_isinfloormul == isinmul) return;
        m_isinfloormul = isinmul;
        Event.BUILDING_FLOOR_MUL_TYPE.Publish();
    }

    public void OnPressOn(Vector2 touchScreenPos, bool istouchbegion)
    {
        if (!GetIsInBuildingFloorEditor() || (m_choosedfloor == None && !m_isinfloorcancle)) return;
        var location = GetTitleVectorToCoordinatePos(GetWorldPosToTitlePos(GroundUnder(touchScreenPos)));
        if (m_isinfloormul)
        {
            if (istouchbegion) (m_floormulstartId, m_floormulcurId) = (location, None);
            DoDrawNeedAreaFloor(location);
        }
        else if (GetIsCanEditorFloor(location)) DoDrawSingleFloor(location);
    }

    /// <summary>Called when the finger is released. Fills the rectangle if the player has drawn one.</summary>
    public void onTouchEnd()
    {
        if (!GetIsInBuildingFloorEditor()) return;
        if (m_isinfloormul)
        {
            m_buildingfloorchoose?.SetMulChoosed(false, None, None);
            DoDrawAreaFloor(m_floormulstartId, m_floormulcurId);
        }
        DoClearLastFloorAction();
        CheckFloorChange();
    }

    void DoDrawNeedAreaFloor(int location)
    {
        if (location == m_floormulcurId || m_floormulstartId == None) return;
        m_floormulcurId = location;
        m_buildingfloorchoose?.SetMulChoosed(true, m_floormulstartId, location);
    }

    void DoDrawSingleFloor(int location)
    {
        if (location == m_lastdrawfloorId) return;
        m_lastdrawfloorId = location;
        DoDrawFloor(location, m_choosedfloor);
    }

    void DoDrawAreaFloor(int frompos, int topos)
    {
        if (frompos == None || topos == None) return;
        var (from, to) = (GetTitleCoordinateToVectorPos(frompos), GetTitleCoordinateToVectorPos(topos));
        var first = new Vector2Int(Math.Min(from.x, to.x), Math.Min(from.y, to.y));
        var size = new Vector2Int(Math.Abs(to.x - from.x) + 1, Math.Abs(to.y - from.y) + 1);
        foreach (var location in GetTiles(first, size).Where(GetIsCanEditorFloor)) DoDrawFloor(location, m_choosedfloor);
    }

    void DoDrawFloor(int location, int drawtype)
    {
        var current = BuildingManager.Instance.GetFloorType(location);
        if (m_isinfloorcancle || drawtype == current) Unmark(location);
        else
        {
            m_hadeditorfloor[location] = (byte)drawtype;
            m_buildingfloorchoose?.Node.Active = true;
            m_buildingfloorchoose?.SetFloorChoosed(location, true);
            SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_FLOOR_CHOOSE, false, null);
        }
        m_buildingfloor?.DoDrawFloor(location, m_isinfloorcancle ? current : drawtype);
        m_editorUI?.OnEditorFloorChange(m_hadeditorfloor);
    }

    /// <summary>Draws all floors again after the server has sent them. Then draws the floors that the player has painted but not confirmed.</summary>
    void RedrawFloors()
    {
        m_buildingfloor?.InitFloor(GetFloorDatas());
        if (m_hadeditorfloor.Count == 0) return;
        foreach (var (location, type) in m_hadeditorfloor.ToArray())
        {
            if (BuildingManager.Instance.GetFloorType(location) == type) Unmark(location);
            else m_buildingfloor?.DoDrawFloor(location, type);
        }
        m_editorUI?.OnEditorFloorChange(m_hadeditorfloor);
        CheckFloorChange();
    }

    void Unmark(int location)
    {
        if (!m_hadeditorfloor.Remove(location)) return;
        m_buildingfloorchoose?.SetFloorChoosed(location, false);
        if (m_hadeditorfloor.Count == 0) m_buildingfloorchoose?.Node.Active = false;
    }

    void DoClearLastFloorAction() => m_lastdrawfloorId = m_floormulstartId = m_floormulcurId = None;

    void CheckFloorChange()
    {
        if (m_hadeditorfloor.Count == 0) SetIsInFloorCancle(false);
        m_editorUI?.OnEditorFloorChangeEnd(m_hadeditorfloor);
    }

    /// <summary>The server has confirmed the painted floors. Adds them to the town's data. They are already visible.</summary>
    void OnBuildingFloorChangeSuc()
    {
        if (m_hadeditorfloor.Count > 0)
        {
            BuildingManager.Instance.UpdateFloors(m_hadeditorfloor);
            foreach (var location in m_hadeditorfloor.Keys)
                EffectManager.Instance.createWorldEffect(GameValueDefine.EFFECT_ID_BUILDING_FLOOR_CHANGE, GetTilePosToWorldPos(location) + HalfOf(new(1, 1)),
                    Vector3.Zero, false)?.play(null, 1, 1, true);
            ClearPaintedFloors();
            SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_FLOOR_SURE_CLICK, false, null);
        }
        CheckFloorChange();
        m_editorUI?.OnFloorChangeSuc();
    }

    /// <summary>Removes all floors that the player has painted but not confirmed.</summary>
    public void ClearLastFloorEditor()
    {
        DoChooseFloorId(None);
        foreach (var location in m_hadeditorfloor.Keys) m_buildingfloor?.DoDrawFloor(location, BuildingManager.Instance.GetFloorType(location));
        ClearPaintedFloors();
        CheckFloorChange();
    }

    void ClearPaintedFloors()
    {
        foreach (var location in m_hadeditorfloor.Keys) m_buildingfloorchoose?.SetFloorChoosed(location, false);
        m_hadeditorfloor.Clear();
        m_buildingfloorchoose?.Node.Active = false;
    }

    static topographic_grid_protoItem? FloorRowOf(int location) => RowOf(GetTitleCoordinateToVectorPos(location));
}
