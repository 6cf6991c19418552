namespace Client;

/// <summary>
/// Runs the steps of an animation, each at its own time. The owner advances the time in every frame. While the owner is hidden, the steps wait. Calls
/// with <see cref="WoxComponent.DelayCall"/> would be cancelled instead.
/// </summary>
public sealed class StepList
{
    readonly List<(double Time, Action Step)> m_steps = [];
    double m_now;

    public bool IsWaiting => m_steps.Count > 0;

    public void After(double seconds, Action step) => m_steps.Add((m_now + seconds, step));

    public void Clear() => m_steps.Clear();

    /// <summary>Advances the time and runs all steps that are due, earliest first. A step may add more steps or clear the list.</summary>
    public void Advance(double seconds)
    {
        m_now += seconds;
        while (m_steps.Count > 0 && m_steps.MinBy(static step => step.Time) is var next && next.Time <= m_now) Run(next);
    }

    public void RunNext()
    {
        if (m_steps.Count > 0) Run(m_steps.MinBy(static step => step.Time));
    }

    void Run((double Time, Action Step) next)
    {
        m_steps.Remove(next);
        next.Step();
    }
}
