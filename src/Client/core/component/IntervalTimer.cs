namespace Client;

/// <summary>Limits repeated work, such as updating a countdown, to once per interval. The owner advances the timer in every frame.</summary>
public sealed class IntervalTimer(double seconds = 1)
{
    double m_waited;

    /// <summary>Advances the timer and returns whether the interval has passed.</summary>
    public bool Tick(double passed)
    {
        m_waited += passed;
        if (m_waited < seconds) return false;
        m_waited = 0;
        return true;
    }
}
