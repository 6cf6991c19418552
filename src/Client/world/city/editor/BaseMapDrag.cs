namespace Client;

/// <summary>
/// Lets the player move the camera over a map. One finger drags the map, which keeps moving for a moment after a flick. Two fingers or the mouse
/// wheel zoom. A tap clicks the object under the finger. Other code also moves the camera through this class.
/// </summary>
public partial class BaseMapDrag : BaseTouchArea
{
    const float None = -1;
    const float Smoothing = 0.67f, ZoomRate = -0.05f, MaxViewFactor = 1.2f, MinViewFactor = 0.6f;

    /// <summary>How far the camera moves for each unit that the finger moves.</summary>
    protected float m_rate = 0.019f;
    /// <summary>The maximum movement of the finger that still counts as a tap.</summary>
    protected float m_dragMax = 40;
    /// <summary>The time in seconds for which the map coasts after a flick.</summary>
    protected float DampenTime = 2;
    protected float MaxDampenValue = 120;
    /// <summary>The smallest distance that the camera moves at once. Shorter movements of the finger add up until they reach this distance.</summary>
    protected float m_cameraminmovedis = 0.1f;

    protected Camera? m_worldCamera;
    /// <summary>The node that contains the limits for the camera's position. If it is null, the camera can move anywhere.</summary>
    protected Node? m_cameraCollider;
    /// <summary>
    /// The corners of the area in which the camera can move, relative to <see cref="m_cameraCollider"/>. They must form a convex polygon.
    /// </summary>
    protected Vector2[]? m_polyVecs;
    /// <summary>The node that was under the finger when the touch began.</summary>
    protected Node? m_clickGo;

    /// <summary>How far the finger has moved since the touch began. After a flick, also includes the distance that the map has coasted.</summary>
    protected Vector2 m_dragMove;
    protected Vector3 m_startCameraPos;

    Vector2 m_dampenMove, m_lastCall;
    float m_curDampenTime = None;
    bool m_isdestroy;

    // Methods that subclasses override to react to touches on their map.
    protected virtual void onClickCollider(Node go) { }
    protected virtual void onMoveUpCollider(Node go) { }
    protected virtual void onTouchCollider(BoxCollider collider) { }
    protected virtual void onCameraMove() { }
    protected virtual void onCameraStopMove() { }

    public virtual float GetMaxFieldOfView() => MaxViewFactor * CameraManager.Instance.getOriFOV();
    public virtual float GetMinFieldOfView() => MinViewFactor * CameraManager.Instance.getOriFOV();
    public virtual float CheckFieldOfView(float fov) => Math.Clamp(fov, GetMinFieldOfView(), GetMaxFieldOfView());

    [ForScripts] public void setDragRate(float rate) => m_rate = rate;
    public void stopMove() => m_curDampenTime = None;

    /// <summary>Moves the camera to a position immediately. If the position is outside the limits, uses the nearest one inside.</summary>
    /// <param name="localengles">The new angles of the camera. Zero keeps the current ones.</param>
    public virtual void setCameraFromOut(Vector3 pos, Vector3 localengles) => setCamera(restrictCameraPos(pos), localengles);

    protected override void onInit()
    {
        m_widget = Node.Get<UIWidget>();
        var cameras = CameraManager.Instance;
        cameras.FieldOfViewScaled += ScaleFieldsOfView;
        AtEnd(() => cameras.FieldOfViewScaled -= ScaleFieldsOfView);
        initDrag();
    }

    /// <summary>Finds the camera and resets the limits for its position. Must be called when a map has loaded.</summary>
    protected virtual void initDrag()
    {
        m_worldCamera = CameraManager.Instance.GetWorldCamera();
        m_cameraCollider = null;
        m_beforechangefieldofview = m_worldCamera?.FieldOfView ?? 0;
    }

    /// <summary>Reads the limits for the camera's position from the map. Their corners are the children of the node "colliderCamera".</summary>
    protected void LoadMapBounds()
    {
        m_cameraCollider = SceneManager.Instance.m_templateRoot?.Find("colliderCamera");
        m_polyVecs = m_cameraCollider is null ? null : [.. Corners(m_cameraCollider)];
    }

    static IEnumerable<Vector2> Corners(Node bounds)
    {
        for (var n = 1; bounds.Find($"P{n}") is { } corner; n++) yield return new(corner.LocalPosition.X, corner.LocalPosition.Z);
    }

    protected override void onTouchBegin()
    {
        m_startCameraPos = m_worldCamera?.Node.Position ?? Vector3.Zero;
        m_curDampenTime = 0;
        m_dragMove = m_dampenMove = Vector2.Zero;
        m_lastCall = m_startPos;
        OnCheckClickGo();
    }

    protected override void onTouchEnd()
    {
        var touched = m_clickGo;
        m_clickGo = null;
        if (touched is not null && isCanSendMessage() && !m_isMulti) onClickCollider(touched);
        else if (touched is not null) onMoveUpCollider(touched);
        StartPendingMove();
    }

    protected virtual void OnCheckClickGo()
    {
        if (m_worldCamera is null || World.Service<Colliders>().First(m_worldCamera.View.RayThrough(m_touchScreenPos)) is not { } hit) return;
        onTouchCollider(hit.Collider);
        m_clickGo = hit.Node;
    }

    protected override void onMultiZoom(float dis) => setCameraFieldOfView(CheckFieldOfView((m_worldCamera?.FieldOfView ?? 0) + dis * ZoomRate));

    protected override void onLastUpdate()
    {
        if (UpdatePull() || UpdateMoves()) return;
        if (!getIsLocked())
        {
            if (m_isFire) FollowFinger();
            updateCameraMove();
        }
        else if (m_isFire) DoWhenLocked();
    }

    protected override void onDisabled()
    {
        LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        base.onDisabled();
    }

    protected override void onDestroyed() => m_isdestroy = true;

    protected bool isCanSendMessage() => IsClick(m_dragMax);

    protected virtual void caclCameraDragPos(out Vector3 position, out Vector3 angles)
    {
        var yaw = (180 - (m_worldCamera?.Node.LocalAngles.Y ?? 0)) * MathF.PI / 180;
        var (sin, cos) = MathF.SinCos(yaw);
        // Moves the camera in the opposite direction of the finger, so that the map follows the finger.
        var way = new Vector3(m_dragMove.X * cos - m_dragMove.Y * sin, 0, m_dragMove.X * sin + m_dragMove.Y * cos);
        (position, angles) = (restrictCameraPos(m_startCameraPos + way * m_rate), Vector3.Zero);
    }

    protected virtual Vector3 restrictCameraPos(Vector3 position)
    {
        if (!m_cameraCollider.Exists() || m_polyVecs is null || !Matrix4x4.Invert(m_cameraCollider.Matrix, out var toLocal)) return position;
        var local = Vector3.Transform(position, toLocal);
        if (MathToolsUtil.IsPointInConvexPolygon(new Vector2(local.X, local.Z), m_polyVecs, out var edge)) return position;
        return Vector3.Transform(new Vector3(edge.X, local.Y, edge.Y), m_cameraCollider.Matrix);
    }

    void FollowFinger()
    {
        m_dragMove = m_callPos - m_startPos;
        m_dampenMove = Vector2.Lerp(m_dampenMove, m_callPos - m_lastCall, Smoothing);
        if (m_dampenMove.Length() > MaxDampenValue) m_dampenMove *= MaxDampenValue / m_dampenMove.Length();
        m_lastCall = m_callPos;
    }

    void updateCameraMove()
    {
        if (m_worldCamera is null || (!m_isFire && m_curDampenTime == None)) return;
        if (!m_isFire)
        {
            m_curDampenTime += World.Clock.Delta;
            m_dragMove += m_dampenMove * EaseFuntion.QuadEaseOut(m_curDampenTime, 1, -1, DampenTime);
        }
        caclCameraDragPos(out var position, out var angles);
        var step = Vector3.Distance(m_worldCamera.Node.Position, position);
        if (m_isFire && UtilsGame.floatZero(step)) return;
        if (step >= m_cameraminmovedis)
        {
            setCamera(position, angles);
            return;
        }
        stopMove();
        onCameraStopMove();
    }

    protected void setCamera(Vector3 pos, Vector3 localEulerAngle)
    {
        if (m_worldCamera is null) return;
        m_worldCamera.Node.Position = pos;
        if (localEulerAngle != Vector3.Zero) m_worldCamera.Node.LocalAngles = localEulerAngle;
        CameraManager.Instance.OnCameraChange();
        GuideManager.Instance.AdjustOnlyCurGuideShow();
        onCameraMove();
    }

    protected void setCameraFieldOfView(float fov)
    {
        if (m_isdestroy || m_worldCamera is null) return;
        m_worldCamera.FieldOfView = fov;
        CameraManager.Instance.OnCameraChange();
    }
}
