namespace Client;

/// <summary>Moves a model to a point and back while it plays an action. The times of the movement depend on the progress of the action.</summary>
public sealed class SpecialAnimMoveToTarget : BaseSpecialAnim
{
    const float Epsilon = 0.0001f;

    float m_starttime;
    float m_targettime = 1;
    float m_backtime = 0.9f;
    readonly float m_endNormalLizedTime = 1;

    /// <summary>Starts the movement. All times are fractions of the action's length.</summary>
    /// <param name="targettime">The time at which the model arrives.</param>
    /// <param name="backtime">The time at which the model starts to return.</param>
    public void startAction(Vector3 wantPos, Action? FinCall, float starttime, float targettime, float backtime)
    {
        m_starttime = starttime;
        m_targettime = targettime;
        m_backtime = backtime;
        Start(wantPos, FinCall);
    }

    public override void ActorEventUpdate(float normalizedTime)
    {
        if (Statu == STATU.NULL) return;
        if (normalizedTime >= m_endNormalLizedTime) stopAction(true);
        else if (normalizedTime < m_starttime) return;
        else if (normalizedTime <= m_targettime) Go(m_startPos, m_endPos, m_starttime, m_targettime, normalizedTime);
        else if (normalizedTime > m_backtime) Go(m_endPos, m_startPos, Math.Max(m_backtime, m_targettime), m_endNormalLizedTime, normalizedTime);
    }

    protected override Node FindMovedNode() => Node;

    void Go(Vector3 from, Vector3 to, float start, float end, float time)
    {
        if (end - start > Epsilon) m_transform.Position = Vector3.Lerp(from, to, (time - start) / (end - start));
    }
}
