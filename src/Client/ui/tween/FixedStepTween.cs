namespace Client;

/// <summary>
/// Moves a value of its node from one end to the other. Its clock goes on by the same step in every frame, whatever the
/// frame took: a duration of 1 is 15 frames.
/// </summary>
public abstract class FixedStepTween : WoxComponent
{
    public const float ClockStep = 0.0666f;

    public float duration = 1;
    public float delay;
    public TweenMethod method;

    Action? m_endcallfunc;
    float m_movetime;

    protected bool IsPlaying { get; private set; }

    /// <summary>Runs once, at the end of the next play or when that is stopped.</summary>
    public void SetOnFinished(Action? fincall) => m_endcallfunc = fincall;

    /// <summary>Writes the first value at once.</summary>
    public abstract void ResetToBeginning();

    /// <summary>Plays from the start.</summary>
    public void PlayForward()
    {
        IsPlaying = true;
        m_movetime = 0;
        ResetToBeginning();
    }

    /// <param name="isfin">The end was reached.</param>
    public void StopAction(bool isfin)
    {
        IsPlaying = false;
        WriteEnd(isfin);
        var call = m_endcallfunc;
        m_endcallfunc = null;
        call?.Invoke();
    }

    protected abstract void WriteEnd(bool isfin);

    /// <param name="elapsed">Since the delay, on the tween's own clock.</param>
    protected abstract void Write(float elapsed);

    protected sealed override void OnUpdate()
    {
        if (!IsPlaying) return;
        m_movetime += ClockStep;
        if (m_movetime > delay + duration) StopAction(true);
        else if (m_movetime > delay) Write(m_movetime - delay);
    }
}
