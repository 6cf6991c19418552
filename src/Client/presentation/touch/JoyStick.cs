namespace Client;

/// <summary>
/// Reports the state of a joystick: whether it is held, its direction, and its distance from the centre. A distance of 1 is the edge.
/// </summary>
public delegate void JoyStickCall(bool active, Vector2 direction, float strength);

/// <summary>
/// An on-screen joystick that jumps to the place where the player touches the screen. Its node must be in the lower left corner of the screen,
/// because touch positions are measured from there.
/// </summary>
public sealed class JoyStick : BaseTouchArea
{
    /// <summary>While the stick is closer to the centre than this distance, in design units, its movements are not reported.</summary>
    const float MIN_CALLBACK_RANGE = 20f;
    const float MAX_STICK_MOVE_RANGE = 80f;

    /// <summary>Half the width of the square around the joystick in which it reacts to touches.</summary>
    float m_maxrange = 200f;
    Node m_pStick = null!;
    Node m_pBackGound = null!;
    Vector2 m_oriPos;
    JoyStickCall? m_callBack;

    public void setCallBack(JoyStickCall? callback) => m_callBack = callback;

    protected override void onInit()
    {
        m_minTouchMoveCallDis = 0;
        m_startByMultiPoint = true;
        m_pStick = Node.Child("Stick");
        m_pBackGound = Node.Child("StickBG");
        m_maxrange = Node.Get<HitBox>()!.Area.Width / 2;
        m_oriPos = m_pBackGound.LocalPosition.AsVector2();
    }

    protected override bool canBeTouched(Vector2 localPos)
    {
        var away = Vector2.Abs(localPos - m_oriPos);
        return away.X < m_maxrange && away.Y < m_maxrange;
    }

    protected override void onTouchBegin()
    {
        Place(m_pStick, m_startPos);
        Place(m_pBackGound, m_startPos);
    }

    protected override void onTouchMove()
    {
        var lean = m_callPos - m_startPos;
        var length = lean.Length();
        Place(m_pStick, length > MAX_STICK_MOVE_RANGE ? m_startPos + lean * (MAX_STICK_MOVE_RANGE / length) : m_callPos);
        if (length >= MIN_CALLBACK_RANGE) m_callBack?.Invoke(true, lean / length, length / MAX_STICK_MOVE_RANGE);
    }

    protected override void onTouchEnd()
    {
        Place(m_pStick, m_oriPos);
        Place(m_pBackGound, m_oriPos);
        m_callBack?.Invoke(false, Vector2.Zero, 0);
    }

    static void Place(Node node, Vector2 position) => node.LocalPosition = new Vector3(position, node.LocalPosition.Z);
}
