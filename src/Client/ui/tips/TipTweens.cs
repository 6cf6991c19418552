namespace Client;

/// <summary>Tips advance by the same step in every frame, however long it takes.</summary>
static class TipClock
{
    public const float Step = 0.0666f;
}

/// <summary>Fades the node's widget in, holds it, fades it out and deactivates the node.</summary>
public abstract class TipFadeTween : WoxComponent
{
    float comes, stays, goes, m_movetime;
    bool m_isplaying;

    /// <param name="comes">The time to fade in. 0 shows the widget immediately.</param>
    protected void Play(float comes, float stays, float goes)
    {
        (this.comes, this.stays, this.goes, m_movetime, m_isplaying) = (comes, stays, goes, 0, true);
        Node.Active = true;
        Show(comes > 0 ? 0 : 1);
    }

    public void StopAction()
    {
        m_isplaying = false;
        Node.Active = false;
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += TipClock.Step;
        var leaving = m_movetime - comes - stays;
        if (leaving > goes) StopAction();
        else if (m_movetime < comes) Show(EaseFuntion.Linear(m_movetime, 0, 1, comes));
        else Show(leaving > 0 ? EaseFuntion.Linear(leaving, 1, -1, goes) : 1);
    }

    void Show(float alpha) => Node.Get<UIWidget>()!.Alpha = alpha;
}

/// <summary>Fades in, stays and fades out.</summary>
public sealed class TipApperaTween : TipFadeTween
{
    public void PlayForwad(float oncetime, float staytime) => Play(oncetime, staytime, oncetime);
}

/// <summary>Appears immediately, stays and fades out.</summary>
public sealed class TipDisAppearTween : TipFadeTween
{
    public void PlayForwad(float staytime, float disapperatime) => Play(0, staytime, disapperatime);
}

/// <summary>Enlarges the node and shrinks it again, a number of times.</summary>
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
