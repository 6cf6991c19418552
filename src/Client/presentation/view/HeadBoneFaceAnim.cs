namespace Client;

/// <summary>
/// Keeps a model's head turned towards the player while the player turns the model slightly. After a larger turn, the head returns to the pose of the
/// animation.
/// </summary>
public sealed class HeadBoneFaceAnim : Component
{
    const float m_maxangle = 25, m_maxbackangle = 50;
    const float FaceFraction = 0.1f, ReturnFraction = 0.2f;
    const float FollowFraction = 0.8f, ReturnFollowFraction = 0.2f;
    const float Epsilon = 0.0001f;

    ActionController? m_actioncontroller;
    Node? m_headRoot;
    Quaternion m_rootorigionQua;
    /// <summary>The head's rotation when the model looks straight at the player.</summary>
    Quaternion m_origionQua;
    Quaternion m_origionlocalQua;
    Quaternion m_tempQua;
    float m_lastangle;
    bool m_hadrecord;

    public void Init(ActionController actionController)
    {
        m_actioncontroller = actionController;
        m_rootorigionQua = Node.Rotation;
        m_origionQua = Quaternion.Concatenate(Angles.ToRotation(new Vector3(0, 180, 0)), Node.Parent?.Rotation ?? Quaternion.Identity);
        m_headRoot = UtilsGame.GetChild(Node, CreatureDefine.BONE_HEAD_TOUCH_NAME);
        m_origionlocalQua = m_headRoot?.LocalRotation ?? Quaternion.Identity;
    }

    protected override void OnLateUpdate()
    {
        if (!m_headRoot.Exists() || !m_actioncontroller.Exists()) return;
        var animated = m_headRoot.Rotation;
        if (!m_hadrecord || !(m_actioncontroller.isAction(ActionNameDefine.ACTION_DISPLAY_IDLE) || m_actioncontroller.isAction(ActionNameDefine.ACTION_IDLE)))
        {
            (m_hadrecord, m_tempQua) = (true, animated);
            return;
        }
        var angle = AngleBetween(m_rootorigionQua, Node.Rotation);
        if (angle >= m_maxbackangle)
        {
            m_tempQua = animated;
            return;
        }
        var isFacing = angle < m_maxangle;
        FollowModelTurn(animated, angle, isFacing ? FollowFraction : ReturnFollowFraction);
        m_tempQua = isFacing ? Quaternion.Slerp(m_tempQua, m_origionQua, FaceFraction) : Quaternion.Slerp(m_tempQua, animated, ReturnFraction);
        m_headRoot.Rotation = m_tempQua;
    }

    protected override void OnDisable()
    {
        if (m_headRoot.Exists()) m_headRoot.LocalRotation = m_origionlocalQua;
    }

    /// <summary>
    /// When the model turns, also turns the head by a fraction of the same angle, so that the head moves at the same time as the body.
    /// </summary>
    void FollowModelTurn(Quaternion animated, float angle, float share)
    {
        var turned = MathF.Abs(m_lastangle - angle);
        if (turned <= Epsilon) return;
        var away = AngleBetween(m_tempQua, animated);
        var max = Math.Min(angle, turned * share);
        m_tempQua = away <= max ? animated : Quaternion.Slerp(m_tempQua, animated, max / away);
        m_lastangle = angle;
    }

    static float AngleBetween(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(Math.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)) * Angles.ToDegrees;
}
