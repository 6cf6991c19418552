using System.Numerics;

namespace Client;

public sealed class QorTweenPostion : WoxComponent
{
    public float duration = 1;
    public float delay;
    public Vector3 from, to;
    public TweenMethod method;
    float m_movetime;
    bool m_isplaying;
    Action? m_endcallfunc;

    public void SetOnFinished(Action? fincall) => m_endcallfunc = fincall;
    public void ResetToBeginning() => Node.LocalPosition = from;
    public void PlayForward() { m_isplaying = true; m_movetime = 0; Node.LocalPosition = from; }
    public void StopAction(bool isfin)
    {
        m_isplaying = false;
        if (isfin) Node.LocalPosition = to;
        var call = m_endcallfunc;
        m_endcallfunc = null;
        call?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += 0.0666f;
        if (m_movetime > delay + duration) { StopAction(true); return; }
        if (m_movetime <= delay) return;
        var e = m_movetime - delay;
        Func<float, float, float, float, float> ease = method == TweenMethod.EaseOut ? EaseFuntion.QuadEaseOut : EaseFuntion.Linear;
        Node.LocalPosition = new Vector3(ease(e, from.X, to.X - from.X, duration), ease(e, from.Y, to.Y - from.Y, duration), 0);
    }
}

public sealed class QorTweenAlpha : WoxComponent
{
    public float duration = 1;
    public float delay;
    public float from, to;
    float m_movetime;
    bool m_isplaying;
    public void SetOnFinished(Action? fincall) { }
    public void ResetToBeginning() => Node.Get<UIWidget>()!.Alpha = from;
    public void PlayForward() { m_isplaying = true; m_movetime = 0; ResetToBeginning(); }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += 0.0666f;
        m_isplaying = m_movetime <= delay + duration;
        if (m_movetime > delay) Node.Get<UIWidget>()!.Alpha = m_isplaying ? EaseFuntion.Linear(m_movetime - delay, from, to - from, duration) : to;
    }
}
