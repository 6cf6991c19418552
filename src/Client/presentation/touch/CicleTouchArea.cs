namespace Client;

/// <summary>
/// A touch area over the whole view of a scene. Dragging orbits the camera, clicks select objects under the finger, and the camera can move to a
/// close-up and back.
/// </summary>
public class CicleTouchArea : PloygonTouchArea
{
    public enum CameraMoveStatu
    {
        NULL = -1,
        IDLE = 0,
        DRAG_MOVE = 1,
        DAMPEN_MOVE = 2,
        PULLING = 3,
        PULLED = 4,
        AUTO_MOVING = 5,
    }

    const int COLLIDER_IGNOR_DEPTH = 100000;
    const float WAIT_AUTO_MOVE_TIME = 1;
    /// <summary>The minimum rotation of the camera, in degrees. Smaller rotations are ignored.</summary>
    const float MinTurn = 0.0001f;
    const float ScaleTime = 0.2f;
    /// <summary>Degrees of camera rotation per design unit of a drag.</summary>
    const float m_turnedRate = 0.31690142f;

    /// <summary>The speed at which the camera turns automatically, given as the speed of an equivalent drag, in design units per second.</summary>
    static readonly Vector2 AUTO_SPEED = new(20, 5);

    /// <summary>Whether clicks pass through this area to buttons and other widgets behind it.</summary>
    [Authored] public bool m_canClickUI;
    /// <summary>Whether the camera turns slowly after some time without a touch.</summary>
    [Authored] public bool m_needAutoMove;
    /// <summary>Whether the camera keeps turning for a moment after a drag.</summary>
    [Authored] public bool m_needDampen = true;
    /// <summary>The name of the figure to select if several figures overlap under the finger.</summary>
    [Authored] public string m_priorityCick = "";

    readonly DampenMove m_dampen = new(maxTime: 2);
    Vector2 m_lastCall;
    float m_autoTime;
    /// <summary>The widget's normal depth, which is stored while the widget is temporarily in front of all others. Null at other times.</summary>
    int? m_depthBack;
    UIWidget? m_widget;
    Action? m_pullCall;

    public CicleTouchArea() => pressed = new Vector3(1.2f);

    public CameraMoveStatu m_Statu { get; private set; } = CameraMoveStatu.NULL;

    /// <param name="angle">The change of pitch and yaw, in degrees.</param>
    protected virtual void onCircleAngleAdd(Vector2 angle) => CameraManager.Instance.setMoveCircleAngle(angle.X, angle.Y);

    protected virtual bool canAutoMove() => true;

    /// <summary>Moves the camera to a close-up. The area ignores touches until <see cref="returnPull"/> is called.</summary>
    public void setPull(Vector3 pos, Vector3 euler, Action? finCall)
    {
        if (m_Statu is CameraMoveStatu.DRAG_MOVE or CameraMoveStatu.PULLING || !canMove()) return;
        StopDampening();
        RaiseWidget();
        m_Statu = CameraMoveStatu.PULLING;
        setTouchIgnor(true);
        UICenterManager.Instance.onCameraPull(true);
        m_pullCall = finCall;
        CameraManager.Instance.setMoveByPull(pos, euler, OnPulled, CameraPullEffect.PULL_CAMERA_TIME);
    }

    public void returnPull()
    {
        if (m_Statu is not (CameraMoveStatu.PULLING or CameraMoveStatu.PULLED)) return;
        RestoreWidgetDepth();
        UICenterManager.Instance.onCameraPull(false);
        setTouchIgnor(false);
        m_Statu = CameraMoveStatu.IDLE;
        CameraManager.Instance.setMoveCircle(BaseCameraEffect.EffectType.PULL_TO);
    }

    public void setCamera(Vector3 pos, Vector3 localEulerAngle, bool isUpdateUI)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        (camera.Node.Position, camera.Node.LocalAngles) = (pos, localEulerAngle);
        if (isUpdateUI) UICenterManager.Instance.OnCameraChange();
    }

    public override void onSceneClear() => m_Statu = CameraMoveStatu.NULL;

    protected override void onInit()
    {
        m_widget = Node.Get<UIWidget>();
        m_Statu = CameraMoveStatu.IDLE;
    }

    protected override void onTouchBegin()
    {
        if (!canMove() || m_Statu is CameraMoveStatu.PULLING or CameraMoveStatu.PULLED) return;
        m_Statu = CameraMoveStatu.DRAG_MOVE;
        m_lastCall = m_startPos;
        m_dampen.Init();
        Pick();
    }

    protected override void onTouchEnd()
    {
        if (m_Statu != CameraMoveStatu.DRAG_MOVE) return;
        m_Statu = m_needDampen ? CameraMoveStatu.DAMPEN_MOVE : CameraMoveStatu.IDLE;
        m_dampen.Start();
        base.onTouchEnd();
    }

    protected override void onLastUpdate()
    {
        switch (m_Statu)
        {
            case CameraMoveStatu.IDLE: UpdateIdle(); break;
            case CameraMoveStatu.DRAG_MOVE: Drag(); break;
            case CameraMoveStatu.DAMPEN_MOVE: UpdateDampening(); break;
            case CameraMoveStatu.AUTO_MOVING when canMove() && canAutoMove(): TurnCamera(AUTO_SPEED * World.Clock.Delta); break;
            case CameraMoveStatu.AUTO_MOVING: m_Statu = CameraMoveStatu.IDLE; break;
        }
    }

    protected override void onClickCollider(bool isUIClick, Node go) => Scale(isUIClick, go, hover);
    protected override void onMoveUpCollider(bool isUIClick, Node go) => Scale(isUIClick, go, hover);
    protected override void onTouchCollider(bool isUIClick, Node go) => Scale(isUIClick, go, pressed);

    void UpdateIdle()
    {
        if (!m_needAutoMove || !canMove() || !canAutoMove()) return;
        m_autoTime += World.Clock.Delta;
        if (m_autoTime <= WAIT_AUTO_MOVE_TIME) return;
        m_autoTime = 0;
        m_Statu = CameraMoveStatu.AUTO_MOVING;
    }

    void Drag()
    {
        if (!m_isFire || !canMove())
        {
            m_Statu = CameraMoveStatu.IDLE;
            m_autoTime = 0;
            return;
        }
        var move = m_callPos - m_lastCall;
        m_lastCall = m_callPos;
        m_dampen.updateDampen(move);
        if (move.Length() * m_turnedRate > MinTurn) TurnCamera(move);
    }

    void UpdateDampening()
    {
        if (!canMove() || CameraManager.Instance.GetWorldCamera() is null)
        {
            StopDampening();
            return;
        }
        TurnCamera(m_dampen.updateDempenMove());
        if (!m_dampen.IsDampenning) StopDampening();
    }

    void StopDampening()
    {
        if (m_Statu == CameraMoveStatu.DAMPEN_MOVE) m_Statu = CameraMoveStatu.IDLE;
    }

    /// <summary>Turns the camera along with the drag: to the right for a drag to the right, and up for a drag upwards.</summary>
    void TurnCamera(Vector2 move) => onCircleAngleAdd(new Vector2(-move.Y, move.X) * m_turnedRate);

    void OnPulled()
    {
        m_Statu = CameraMoveStatu.PULLED;
        RestoreWidgetDepth();
        CallOnce(ref m_pullCall);
    }

    void RaiseWidget()
    {
        if (m_widget is null) return;
        m_depthBack = m_widget.Depth;
        m_widget.Depth = COLLIDER_IGNOR_DEPTH;
    }

    void RestoreWidgetDepth()
    {
        if (m_depthBack is { } depth) m_widget!.Depth = depth;
        m_depthBack = null;
    }

    /// <summary>Selects the object under the finger. Widgets take precedence over figures in the scene.</summary>
    void Pick()
    {
        m_clickGo = m_canClickUI ? World.Ui.Touch.Pick(World.Ui.View.ToUi(m_touchScreenPos), except: Node) : null;
        m_uiClick = m_clickGo is not null;
        m_clickGo ??= PickFigure();
        if (m_clickGo is not null) onTouchCollider(m_uiClick, m_clickGo);
    }

    Node? PickFigure()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return null;
        var hits = World.Service<Colliders>().Hits(camera.View.RayThrough(m_touchScreenPos), camera.Far - camera.Near, Layers.Mask(Layer.Character));
        if (hits.Count == 0 || hits[0].Node.Name == m_priorityCick) return hits.FirstOrDefault().Collider?.Node;
        return hits.FindLast(hit => hit.Node.Name == m_priorityCick).Collider?.Node ?? hits[0].Node;
    }

    static void Scale(bool isUI, Node go, Vector3 to)
    {
        if (!isUI) return;
        var tween = go.GetOrAdd<UITweenScale>();
        tween.From = go.LocalScale;
        tween.To = to;
        tween.Duration = ScaleTime;
        tween.Method = TweenMethod.EaseInOut;
        tween.Restart();
    }
}
