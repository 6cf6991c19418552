namespace Client;

/// <summary>Handles touches on the guild's territory. Dragging moves the view, and a tap selects the plot under it.</summary>
public sealed class GuildTerritoryUITouch : BaseMapDrag
{
    public const float MinFieldOfView = 5, MaxFieldOfView = 14;

    public override float GetMaxFieldOfView() => MaxFieldOfView;
    public override float GetMinFieldOfView() => MinFieldOfView;

    public float GetFouchFieldOfView() => GetMinFieldOfView();

    /// <summary>Returns the scale of markers above plots. Zooming in enlarges them up to twice their size.</summary>
    public float GetUIInCameraScale() =>
        1 + Math.Clamp((MaxFieldOfView - (m_worldCamera?.FieldOfView ?? MaxFieldOfView)) / (MaxFieldOfView - MinFieldOfView), 0, 1);

    public override void setCameraFromOut(Vector3 pos, Vector3 localengles)
    {
        base.setCameraFromOut(pos, localengles);
        stopMove();
    }

    protected override void onInit()
    {
        base.onInit();
        m_startByMultiPoint = true;
    }

    protected override void initDrag()
    {
        m_worldCamera = CameraManager.Instance.GetWorldCamera();
        LoadMapBounds();
        p_multiTouch = true;
        LimitFieldOfView();
    }

    protected override void ScaleFieldsOfView(float factor)
    {
        base.ScaleFieldsOfView(factor);
        LimitFieldOfView();
    }

    /// <summary>Narrow windows widen the camera's field of view, possibly beyond the limits for the player's zoom.</summary>
    void LimitFieldOfView()
    {
        if (m_worldCamera is not null) setCameraFieldOfView(CheckFieldOfView(m_worldCamera.FieldOfView));
    }

    /// <summary>Does nothing, since a tap always selects a plot, even if there is an object in front of it.</summary>
    protected override void OnCheckClickGo() { }

    protected override void onTouchEnd()
    {
        base.onTouchEnd();
        if (isCanSendMessage() && !m_isMulti) GuildTerritoryCityManager.Instance.onTouchEndFromGround(m_touchScreenPos);
        else GuildTerritoryCityManager.Instance.onTouchEndQuitChoose();
    }

    protected override void caclCameraDragPos(out Vector3 position, out Vector3 angles)
    {
        var way = GuildTerritoryCityManager.Instance.ChangeUIDisToCameraDis(new Vector3(m_dragMove * m_ScaleRate, 0), false, 1);
        (position, angles) = (restrictCameraPos(m_startCameraPos - way), Vector3.Zero);
    }
}
