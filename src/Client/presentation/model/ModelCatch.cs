namespace Client;

/// <summary>An entry in the model cache.</summary>
sealed class ModelCatch<T>(T model, int priority)
{
    const int InUsePriority = 100;

    public T model { get; } = model;

    /// <summary>The real time, in seconds, at which the model was last taken from the cache or returned to it.</summary>
    public double m_useTime { get; private set; } = Now;

    /// <summary>Models with the lowest priority are removed from the cache first. Models in use have the highest priority.</summary>
    public int p_priority => m_isUse ? InUsePriority : priority;

    public bool m_isUse { get; private set; }

    static double Now => World.Current.Clock.RealTime;

    public void setUse() => (m_isUse, m_useTime) = (true, Now);

    public void setUnUse() => (m_isUse, m_useTime) = (false, Now);
}
