namespace Client;

/// <summary>Limits repeated work, such as updating a countdown, to once per interval. The owner advances the timer in every frame.</summary>
public sealed class IntervalTimer(double seconds = 1)
{
    double m_waited;

    public bool Tick(double passed)
    {
        m_waited += passed;
        if (m_waited < seconds) return false;
        m_waited = 0;
        return true;
    }
}

/// <summary>Runs an action every second while its node is active. To add this component, call <see cref="WoxComponent.EverySecond"/>.</summary>
sealed class SecondTimer : Component
{
    readonly IntervalTimer interval = new();

    public Action? Elapsed;

    protected override void OnUpdate()
    {
        if (interval.Tick(World.Clock.Delta)) Elapsed?.Invoke();
    }
}
