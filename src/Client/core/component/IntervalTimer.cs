namespace Client;

/// <summary>For what is looked at again now and then, such as a time that runs out. Its owner moves the time on with each frame.</summary>
public sealed class IntervalTimer(double seconds = 1)
{
    double m_waited;

    /// <returns>It is time again.</returns>
    public bool Tick(double passed)
    {
        m_waited += passed;
        if (m_waited < seconds) return false;
        m_waited = 0;
        return true;
    }
}
