namespace Client;

/// <summary>
/// The base class for tweens that change a value after a delay. The finish action is removed when it is called, so <see cref="SetOnFinished"/> must
/// be called again before the next run.
/// </summary>
public abstract class DelayedTween<T> : StepTween where T : struct
{
    [Authored] public float duration = 1;
    [Authored] public float delay;
    [Authored] public T from;
    [Authored] public T to;

    Action? m_endcallfunc;

    public void SetOnFinished(Action? fincall) => m_endcallfunc = fincall;

    public void ResetToBeginning() => Write(from);

    public void PlayForward()
    {
        Begin();
        Write(from);
    }

    /// <param name="isfin">Whether to jump to the end value. Otherwise, the current value stays.</param>
    public virtual void StopAction(bool isfin)
    {
        m_isplaying = false;
        if (isfin) Write(to);
        CallOnce(ref m_endcallfunc);
    }

    protected override void Advance()
    {
        if (m_movetime > delay + duration) StopAction(true);
        else if (m_movetime > delay) Draw(m_movetime - delay);
    }

    protected abstract void Write(T value);

    /// <summary>Shows the state of the animation at a given time after the end of the delay.</summary>
    protected abstract void Draw(float elapsed);
}
