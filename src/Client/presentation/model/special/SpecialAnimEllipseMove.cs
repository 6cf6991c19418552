/*
 * Plays a round trip of m_time seconds. OnBegin saves the angles and the ellipse between start and
 * target, then OnUpdate turns the elapsed time into a share of the trip. Up to 0.5 the body glides
 * straight to the target; after that MoveBack sets its angle and position. Once the time is
 * exceeded, stopAction restores the pose saved by the base class.
 */
namespace Client;

/// <summary>Moves a model's body in a straight line to a point, and back in a curve (half an ellipse). The body turns on the way back.</summary>
public sealed class SpecialAnimEllipseMove : BaseSpecialAnim
{
    /// <summary>A fraction of the whole movement.</summary>
    const float LastTurnStart = 0.8f;
    const float AxisRatio = 3;

    Vector3 m_rotationPart1, m_rotationPart2, m_rotationPart3, m_rotationPart4;
    Vector3 m_center;
    float m_R, m_r;
    float m_time = 2;
    float m_curTime;

    /// <param name="time">The total time in seconds, including the way back.</param>
    public void startAction(Vector3 wantPos, Action? FinCall, float time)
    {
        m_time = time;
        Start(wantPos, FinCall);
    }

    public override void stopAction(bool selfStop)
    {
        // Comes before the base call, which runs the callback, so the callback already finds the
        // animator on.
        m_animator?.Enabled = true;
        base.stopAction(selfStop);
    }

    protected override Node FindMovedNode() => UtilsGame.GetChild(Node, CreatureDefine.BONE_ROOT_NAME) ?? Node;

    protected override void OnBegin()
    {
        m_animator?.Enabled = false;
        m_curTime = 0;
        m_rotationPart1 = m_transform.LocalAngles;
        m_rotationPart2 = m_rotationPart1 + new Vector3(0, 135, 0);
        m_rotationPart3 = m_rotationPart1 + new Vector3(0, 225, 0);
        // The first turn has reached Ease((0.8 - 0.5) * 2) = Ease(0.6) = 0.84 at LastTurnStart, so
        // the last turn starts from this angle without a jump.
        m_rotationPart4 = Vector3.Lerp(m_rotationPart2, m_rotationPart3, Ease(0.6f));
        m_R = Vector3.Distance(m_startPos, m_endPos) / 2;
        m_r = m_R / AxisRatio;
        m_center = (m_startPos + m_endPos) / 2;
    }

    protected override void OnUpdate()
    {
        if (Statu != STATU.MOVE) return;
        if (m_curTime > m_time)
        {
            stopAction(true);
            return;
        }
        m_curTime += World.Clock.Delta;
        var share = m_curTime / m_time;
        if (share <= 0.5f) m_transform.Position = Vector3.Lerp(m_startPos, m_endPos, share * 2);
        else MoveBack(share);
    }

    void MoveBack(float share)
    {
        m_transform.LocalAngles = share <= LastTurnStart
            ? Vector3.Lerp(m_rotationPart2, m_rotationPart3, Ease((share - 0.5f) * 2))
            : Vector3.Lerp(m_rotationPart4, m_rotationPart1 + new Vector3(0, 360, 0), Ease((share - LastTurnStart) * 5));
        // Start and target coincide here, so the direction below would divide by zero. Only the
        // turn plays.
        if (m_R == 0) return;
        // Share 0.5 gives cos -1, the target; 0.75 gives sin -1, m_r to the side of the centre; 1
        // gives cos 1, the start.
        var (sin, cos) = MathF.SinCos(MathF.Tau * share);
        var along = (m_endPos - m_startPos) / (2 * m_R);
        var across = Vector3.Cross(along, Vector3.UnitY);
        m_transform.Position = m_center - along * (m_R * cos) + across * (m_r * sin);
    }

    static float Ease(float share) => share >= 1 ? 1 : share * (2 - share);
}
