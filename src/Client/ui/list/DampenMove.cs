namespace Client;

/// <summary>Smooths the movement of a drag, and slows it down gradually after the release.</summary>
/// <param name="maxTime">The time in seconds until the fastest movement stops.</param>
public sealed class DampenMove(float maxTime)
{
    const float MaxDampenValue = 120f;
    const float Smoothing = 0.67f;
    const float MinStep = 0.2f;

    Vector2 m_dampenMove;
    float m_dampenTime;
    float m_curDampenTime;

    public bool IsDampenning { get; private set; }

    public void Init()
    {
        IsDampenning = false;
        m_dampenMove = Vector2.Zero;
        m_dampenTime = m_curDampenTime = 0;
    }

    public void Stop() => Init();

    public void Start() => IsDampenning = true;

    public void updateDampen(Vector2 delta)
    {
        m_dampenMove = Vector2.Lerp(m_dampenMove, delta, Smoothing);
        var length = m_dampenMove.Length();
        if (length > MaxDampenValue) m_dampenMove *= MaxDampenValue / length;
        m_dampenTime = MathF.Min(length, MaxDampenValue) * maxTime / MaxDampenValue;
    }

    /// <summary>Returns how far to move in this frame. Called after the player has lifted the finger.</summary>
    public Vector2 updateDempenMove()
    {
        m_curDampenTime += World.Current.Clock.Delta;
        var step = m_dampenMove * EaseFuntion.QuadEaseOut(m_curDampenTime, 1, -1, m_dampenTime);
        if (m_curDampenTime >= m_dampenTime || step.Length() < MinStep) IsDampenning = false;
        return step;
    }
}
