namespace Client;

/// <summary>Enlarges a window while it opens. The window is invisible until the tween is played.</summary>
public sealed class OpenUITweenScale : StepTween
{
    Vector3 m_fromVec = new(0.2f), m_toVec = Vector3.One;
    float m_duration, m_delay;
    Action? m_finCall;

    public void Play(Vector3 from, Vector3 to, float duration, float delay, Action? fincall)
    {
        m_fromVec = from;
        m_toVec = to;
        m_duration = duration;
        m_delay = delay;
        m_finCall = fincall;
        Node.LocalScale = Vector3.Zero;
        Begin();
    }

    protected override void onCreated() => Node.LocalScale = Vector3.Zero;

    protected override void Advance()
    {
        if (m_movetime < m_delay) return;
        // Ensures that the first visible frame shows the start of the animation.
        var elapsed = m_movetime - MathF.Max(m_delay, FrameStep);
        if (elapsed < m_duration)
        {
            SetAlpha(0.5f);
            Node.LocalScale = Vector3.Lerp(m_fromVec, m_toVec, MathF.Max(elapsed, 0) / m_duration);
            return;
        }
        m_isplaying = false;
        SetAlpha(1);
        Node.LocalScale = m_toVec;
        CallOnce(ref m_finCall);
    }
}

/// <summary>Lets its node appear: it grows to half its size, jumps beyond its full size, and then shrinks to the full size.</summary>
public sealed class DropScaleTween : StepTween
{
    const float GrowTime = 0.333f, JumpTime = 0.066f, SettleTime = 0.132f;

    int m_stepindex;
    float m_startscale, m_finalscale;
    Action? m_fincall;

    public void PlayForwad(float startscale, float finalscale, Action? finCall)
    {
        m_startscale = startscale;
        m_finalscale = finalscale;
        m_fincall = finCall;
        m_stepindex = 1;
        Begin();
    }

    public void StopAction() => m_isplaying = false;

    protected override void Advance()
    {
        var (from, to, time) = m_stepindex switch
        {
            1 => (m_startscale, m_finalscale * 0.5f, GrowTime),
            2 => (m_finalscale * 0.5f, m_finalscale * 1.2f, JumpTime),
            _ => (m_finalscale * 1.2f, m_finalscale, SettleTime),
        };
        if (m_stepindex > 3)
        {
            StopAction();
            Node.LocalScale = Vector3.One;
            m_fincall?.Invoke();
        }
        else if (m_movetime > time)
        {
            m_stepindex++;
            m_movetime = 0;
        }
        else Node.LocalScale = new Vector3(EaseFuntion.Linear(m_movetime, from, to - from, time));
    }
}
