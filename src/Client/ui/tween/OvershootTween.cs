namespace Client;

/// <summary>The base class for tweens that move a node slightly too far and then back to its final position.</summary>
public abstract class OvershootTween : StepTween
{
    enum Phase { Waiting, Moving, Settling }

    Phase m_step;
    int m_direction;
    float m_startpos, m_distance, m_overdistance;
    float m_delaytime, m_durationtime, m_overtime;

    /// <summary>Moves the node to its final position immediately and makes it fully visible.</summary>
    public virtual void StopAction()
    {
        ReturnToHomePosition();
        SetAlpha(1);
    }

    protected void Run(float start, float distance, float delaytime, float time, float overdistance, float overtime, int direction)
    {
        m_startpos = start;
        m_distance = distance;
        m_overdistance = overdistance;
        m_direction = direction;
        m_delaytime = delaytime;
        m_durationtime = time;
        m_overtime = overtime;
        m_step = Phase.Waiting;
        Begin();
    }

    protected override void Advance()
    {
        var limit = m_step switch { Phase.Waiting => m_delaytime, Phase.Moving => m_durationtime, _ => m_overtime };
        if (m_movetime > limit)
        {
            m_movetime = 0;
            if (m_step++ == Phase.Settling) StopAction();
            return;
        }
        var distance = m_distance + m_overdistance;
        if (m_step == Phase.Moving) MoveTo(m_direction, EaseFuntion.QuadEaseIn(m_movetime, m_startpos, distance, m_durationtime));
        else if (m_step == Phase.Settling) MoveTo(m_direction, EaseFuntion.Linear(m_movetime, m_startpos + distance, -m_overdistance, m_overtime));
    }
}

/// <summary>Moves its node by a distance from its current position, slightly too far at first.</summary>
public sealed class MoveToBounceTween : OvershootTween
{
    public void PlayForwad(float distance, float delaytime, float time, float overdistance, float overtime, int direction)
    {
        var start = CoordinateOn(direction);
        m_origionpos = With(direction, Node.LocalPosition, start + distance);
        Run(start, distance, delaytime, time, overdistance, overtime, direction);
    }
}

/// <summary>
/// Slides its node into place from a distance. The node moves slightly too far and then back. Its final position is the position that the node had
/// when the tween was first played.
/// </summary>
public sealed class CellBounceAppearTween : OvershootTween
{
    Action? m_fincall;

    public void PlayForwad(float distance, float delaytime, float time, float overdistance, float overtime, int direction, Action? endcall)
    {
        var home = m_origionpos ??= Node.LocalPosition;
        var start = On(direction, home) - distance;
        Run(start, distance, delaytime, time, overdistance, overtime, direction);
        MoveTo(direction, start);
        m_fincall = endcall;
    }

    public override void StopAction()
    {
        base.StopAction();
        m_fincall?.Invoke();
    }
}
