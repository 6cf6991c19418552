using System.Numerics;

namespace Client;

/// <summary>Their clocks go on by the same step every frame, whatever its length.</summary>
static class TipClock
{
    public const float Step = 0.0666f;
}

/// <summary>Fades the node's widget in, holds it, fades it out and switches the node off.</summary>
public sealed class TipApperaTween : WoxComponent
{
    float m_oncetime, m_staytime, m_movetime;
    bool m_isplaying;

    public void PlayForwad(float oncetime, float staytime)
    {
        (m_oncetime, m_staytime, m_movetime, m_isplaying) = (oncetime, staytime, 0, true);
        Node.Active = true;
        Node.Get<UIWidget>()!.Alpha = 0;
    }

    public void StopAction()
    {
        m_isplaying = false;
        Node.Active = false;
    }

    protected override void OnUpdate()
    {
        if (m_isplaying) updataAlpha();
    }

    void updataAlpha()
    {
        m_movetime += TipClock.Step;
        var leaving = m_movetime - m_oncetime - m_staytime;
        if (leaving > m_oncetime) StopAction();
        else if (m_movetime < m_oncetime) Node.Get<UIWidget>()!.Alpha = EaseFuntion.Linear(m_movetime, 0, 1, m_oncetime);
        else Node.Get<UIWidget>()!.Alpha = leaving > 0 ? EaseFuntion.Linear(leaving, 1, -1, m_oncetime) : 1;
    }
}

/// <summary>Holds the node's widget, fades it out and switches the node off.</summary>
public sealed class TipDisAppearTween : WoxComponent
{
    float m_staytime, m_disappeartime, m_movetime;
    bool m_isplaying;

    public void PlayForwad(float staytime, float disapperatime)
    {
        (m_staytime, m_disappeartime, m_movetime, m_isplaying) = (staytime, disapperatime, 0, true);
        Node.Active = true;
        Node.Get<UIWidget>()!.Alpha = 1;
    }

    public void StopAction()
    {
        m_isplaying = false;
        Node.Active = false;
    }

    protected override void OnUpdate()
    {
        if (m_isplaying) updataPos();
    }

    void updataPos()
    {
        m_movetime += TipClock.Step;
        var leaving = m_movetime - m_staytime;
        if (leaving > m_disappeartime) StopAction();
        else if (leaving > 0) Node.Get<UIWidget>()!.Alpha = EaseFuntion.Linear(leaving, 1, -1, m_disappeartime);
    }
}

/// <summary>Swells the node and lets it shrink again, a number of times.</summary>
public sealed class ScaleTipTween : WoxComponent
{
    float m_toscale, m_oncetime, m_movetime;
    int m_times, m_index;
    float? m_origionscale;
    bool m_isplaying;
    Action? m_fincal;

    public void init() => m_origionscale ??= Node.LocalScale.X;

    public void PlayForwad(float toscale, float oncetime, int times, Action? fincal)
    {
        StopAction();
        init();
        (m_toscale, m_oncetime, m_times, m_fincal, m_index, m_isplaying) = (toscale, oncetime, times, fincal, 0, true);
    }

    public void StopAction()
    {
        m_isplaying = false;
        if (m_origionscale is { } rest) Node.LocalScale = new Vector3(rest);
    }

    protected override void OnUpdate()
    {
        if (m_isplaying) updataScale();
    }

    void updataScale()
    {
        m_movetime += TipClock.Step;
        if (m_index >= m_times)
        {
            StopAction();
            m_fincal?.Invoke();
            return;
        }
        var (rest, half) = (m_origionscale!.Value, m_oncetime * 0.5f);
        var growth = rest * m_toscale - rest;
        Node.LocalScale = new Vector3(m_movetime < half
            ? EaseFuntion.Linear(m_movetime, rest, growth, half)
            : EaseFuntion.Linear(m_movetime - half, rest + growth, -growth, half));
        if (m_movetime <= m_oncetime) return;
        m_movetime = 0;
        m_index++;
    }
}
