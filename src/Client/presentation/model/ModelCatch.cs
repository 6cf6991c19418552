namespace Client;

/// <summary>A place in the cache of models.</summary>
sealed class ModelCatch<T>(T model, int priority)
{
    const int InUse = 100;

    public T model { get; } = model;

    /// <summary>Seconds of real time at the last change of use.</summary>
    public double m_useTime { get; private set; } = Now;

    /// <summary>The lowest goes first.</summary>
    public int p_priority => m_isUse ? InUse : priority;

    public bool m_isUse { get; private set; }

    static double Now => World.Current.Clock.RealTime;

    public void setUse() => (m_isUse, m_useTime) = (true, Now);

    public void setUnUse() => (m_isUse, m_useTime) = (false, Now);
}
