using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingCityManager
{
    const float FocusFieldOfView = 15;

    /// <summary>Moves the camera until a position is in the middle of the screen. The callback also runs if the camera cannot move.</summary>
    /// <param name="needlock">Whether to block touches during the movement.</param>
    public void SetViewPortToPosition(Vector3 position, bool needlock, Action? finaction) => view.LookAt(position, needlock, finaction);

    /// <summary>If a position is near the edge of the screen or outside it, moves the camera so that the position is closer to the middle.</summary>
    public void CheckAndSetToCenterArea(Vector3 point) => CheckAndSetToCenterArea(point, static pixel => pixel);

    /// <param name="adjust">Corrects the pixel at which the point appears after the camera has moved. Receives the planned pixel and returns the corrected one.</param>
    void CheckAndSetToCenterArea(Vector3 point, Func<Vector2, Vector2> adjust)
    {
        if (m_touch is null || CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        var pixel = camera.View.ToScreen(point).AsVector2();
        var isOutside = ViewAreas.IsOffCentre(new(pixel / camera.View.Size, 0), out var crossing);
        var targetPixel = adjust(isOutside ? crossing.AsVector2() * camera.View.Size : pixel);
        if (Vector2.Distance(targetPixel, pixel) >= 1) view.MoveBy(GroundUnder(pixel) - GroundUnder(targetPixel));
    }

    public void SetFocusChoosingBuilding()
    {
        if (m_chooseBuilding is null) return;
        SetViewPortToPosition(GetBuildingWorldPos(m_chooseBuilding.GetBuildingData()), false, null);
        m_touch?.SetScaleToMax();
    }

    public void SetFocusChoosingBuildingBack() => m_touch?.SetScaleBack();

    public void SetFocusBuilding(int buildingId)
    {
        if (GetBuilding(buildingId) is not { } building) return;
        SetViewPortToPosition(GetBuildingWorldPos(building.GetBuildingData()), false, null);
        m_touch?.SetScaleToFieldofView(FocusFieldOfView);
    }

    public void SetFocusBuildingBack(int buildingId)
    {
        if (GetBuilding(buildingId) is not null) m_touch?.SetScaleBack();
    }

    /// <summary>
    /// The ground position that was in the middle of the screen before the camera zoomed in on a building. The camera returns to it afterwards.
    /// </summary>
    Vector3? positionBeforeFocus;

    /// <summary>Zooms in on a building and hides the buttons of the main screen.</summary>
    public void SetFocusInBuildingScene(int buildingId)
    {
        positionBeforeFocus = view.Middle;
        UICenterManager.Instance.AddMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        UICenterManager.Instance.SetIsFocusBuilding(true);
        SetVisitUIVisible(false);
        SetFocusBuilding(buildingId);
    }

    public void QuitFocusInBuildingScene(int buildingId)
    {
        UICenterManager.Instance.RemoveMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        UICenterManager.Instance.SetIsFocusBuilding(false);
        SetVisitUIVisible(true);
        SetFocusBuildingBack(buildingId);
        // Moves the camera back to its earlier position, unless it is already moving elsewhere.
        if (positionBeforeFocus is { } before && m_touch is { IsMovingByItself: false }) SetViewPortToPosition(before, false, null);
    }

    public void SetFocusToMainBase(bool choose)
    {
        if (m_isinBuildingScene && BuildingManager.Instance.GetCanUseBuilding((int)BuildingType.MAIN_BASE) is { } mainbase)
            SetFocusToBuilding(mainbase, choose, false, null);
    }

    /// <param name="choose">Whether to select the building, as a click does.</param>
    public void SetFocusToBuilding(BuildingVo building, bool choose, bool needlock, Action? endaction)
    {
        if (!m_isinBuildingScene)
        {
            endaction?.Invoke();
            return;
        }
        SetViewPortToPosition(GetBuildingWorldPos(building), needlock, () =>
        {
            if (choose && GetBuilding(building.p_id) is { } shown) onClickBuilding(shown);
            endaction?.Invoke();
        });
    }

    public void SetFocusToZombieAlert(Action? endaction)
    {
        if (m_zombiealerts.FirstOrDefault() is { } alert) SetViewPortToPosition(GetZombiePosToWorldPos(alert.GetAlertPos()), false, endaction);
        else endaction?.Invoke();
    }
}
