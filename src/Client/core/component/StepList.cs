namespace Client;

/// <summary>
/// What a show does next, and when. Its owner moves the time on with each frame, so that steps wait while it is hidden and
/// none is lost, unlike a delayed call.
/// </summary>
public sealed class StepList
{
    readonly List<(double Time, Action Step)> m_steps = [];
    double m_now;

    public bool IsWaiting => m_steps.Count > 0;

    public void After(double seconds, Action step) => m_steps.Add((m_now + seconds, step));

    public void Clear() => m_steps.Clear();

    /// <summary>Runs what is due, the earliest first. A step may add others or clear them all.</summary>
    public void Advance(double seconds)
    {
        m_now += seconds;
        while (m_steps.Count > 0 && m_steps.MinBy(static step => step.Time) is var next && next.Time <= m_now) Run(next);
    }

    /// <summary>Waits no longer for the next step.</summary>
    public void Hurry()
    {
        if (m_steps.Count > 0) Run(m_steps.MinBy(static step => step.Time));
    }

    void Run((double Time, Action Step) next)
    {
        m_steps.Remove(next);
        next.Step();
    }
}
