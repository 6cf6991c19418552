namespace Client;

/// <summary>
/// Reports when its node touches other nodes. Also reports the movements of a finger, but only if the touch started on a different widget. Positions
/// are in the coordinates of the user interface.
/// </summary>
public sealed class CollisionTrigger : WoxComponent
{
    const float MoveDistance = 10f;

    public bool p_touchEnable = true;
    public Action<Node>? OnIsTouchBegin;
    /// <summary>Called in every frame while the finger is down, despite its name.</summary>
    public Action<Vector3>? OnTouchBeginCall;
    public Action<Vector3>? OnTouchMoveCall;
    public Action? OnTouchEndCall;
    public Action<Node, Node>? OnContactEnterCall;
    public Action<Node, Node>? OnContactExitCall;

    Vector2 m_lastPos;
    bool m_isTouchBegin;

    protected override void onCreated()
    {
        var contacts = Node.GetOrAdd<ContactEvents>();
        contacts.Began += other => OnContactEnterCall?.Invoke(Node, other);
        contacts.Ended += other => OnContactExitCall?.Invoke(Node, other);
    }

    protected override void OnUpdate()
    {
        if (!p_touchEnable || World.Ui.Input.Touches is not [var touch, ..]) return;
        if (touch.Phase == TouchPhase.Began) Begin(touch);
        if (!m_isTouchBegin) return;
        OnTouchBeginCall?.Invoke(UiPosition());
        if (touch.Phase == TouchPhase.Moved) Move(touch);
        if (touch.Phase != TouchPhase.Ended) return;
        m_isTouchBegin = false;
        OnTouchEndCall?.Invoke();
    }

    void Begin(Touch touch)
    {
        m_lastPos = touch.Position;
        m_isTouchBegin = World.Ui.Touch.Pick(World.Ui.View.ToUi(m_lastPos), except: Node) is not null;
        if (m_isTouchBegin) OnIsTouchBegin?.Invoke(Node);
    }

    void Move(Touch touch)
    {
        if (Vector2.Distance(touch.Position, m_lastPos) < MoveDistance) return;
        m_lastPos = touch.Position;
        OnTouchMoveCall?.Invoke(UiPosition());
    }

    Vector3 UiPosition() => GameUtils.ChangePosFormScreenToUIWorld(new Vector3(m_lastPos, 0));
}
