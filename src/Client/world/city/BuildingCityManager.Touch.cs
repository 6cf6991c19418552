namespace Client;

public sealed partial class BuildingCityManager
{
    public void onTouchBegin(Vector2 touchScreenPos, Node? touchGo) => OnPressOn(touchScreenPos, true);

    public void onTouchMove(Vector2 touchScreenPos, Node? touchGo)
    {
        if (touchGo is not null && GetIsTouhChooseBuilding(touchGo)) onTouchBuildingMove(touchScreenPos);
        else OnPressOn(touchScreenPos, false);
    }

    public bool GetIsTouhChooseBuilding(Node go) => m_chooseBuilding?.GetIsSelfGo(go) == true;
    public bool GetIsCanInteractionWithBuilding() => !m_isinzombieregister;
    public bool GetIsCanTouchGo(Node go) => GetIsCanInteractionWithBuilding() || !m_buildings.Exists(building => building.GetIsSelfGo(go));

    /// <summary>Whether dragging moves the camera. In the editor, it may move a building or paint a floor instead.</summary>
    public bool GetIsCanTouchMove(Node? go, Vector2 touchpos)
    {
        if (!m_isInBuildingEditor) return true;
        if (GetIsEditorBuildingModel(m_editormodel)) return go is null || !GetIsTouhChooseBuilding(go);
        return !GetIsEditorFloorModel(m_editormodel) || !GetIsFloorSelected();
    }

    /// <summary>Moves the camera a little if the finger is near the edge of the screen. Called while the player drags a building.</summary>
    public bool CheckAndDoMoveToEdge(Vector2 touchpos)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return false;
        var point = new Vector3(touchpos / camera.View.Size, 0);
        if (!ViewAreas.IsAtEdge(point, out var crossing)) return false;
        if (view.OffsetTo(GroundUnder(crossing.AsVector2() * camera.View.Size)) is not { } way) return false;
        m_touch?.setCameraFromOut(camera.Node.Position + Vector3.Normalize(way), Vector3.Zero);
        return true;
    }

    Vector3 GroundUnder(Vector2 pixel) => view.GroundUnder(pixel);

    /// <summary>Handles a click on an object in the town, such as a building, a box or a zombie.</summary>
    public void onClickCollider(Node go)
    {
        if (GetIsInCreateNewBuilding()) return;
        if (GetIsCanInteractionWithBuilding())
        {
            if (m_buildings.Find(building => building.GetIsSelfGo(go)) is { } building) onClickBuilding(building);
            else if (!m_isInBuildingEditor) onQuitChooseBuilding();
            m_gridboxes.Find(box => box.GetIsSelfGo(go))?.OnBeClick();
            m_actbuildings.Find(each => each.GetIsSelfGo(go))?.OnBeClick();
        }
        m_zombies.Find(zombie => zombie.GetIsSelfGo(go))?.OnBeClick();
        m_groupfigures.Find(figure => figure.GetIsSelfGo(go))?.OnBeClick();
    }
}
