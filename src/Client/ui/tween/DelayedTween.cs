namespace Client;

/// <summary>Goes from one value to another after a delay. The finish action counts for one end.</summary>
public abstract class DelayedTween<T> : StepTween where T : struct
{
    [Authored] public float duration = 1;
    [Authored] public float delay;
    [Authored] public T from;
    [Authored] public T to;

    Action? m_endcallfunc;

    public void SetOnFinished(Action? fincall) => m_endcallfunc = fincall;

    /// <summary>Shows the start at once.</summary>
    public void ResetToBeginning() => Write(from);

    public void PlayForward()
    {
        Begin();
        Write(from);
    }

    /// <param name="isfin">Goes to the end; without it the tween stops where it is.</param>
    public virtual void StopAction(bool isfin)
    {
        m_isplaying = false;
        if (isfin) Write(to);
        var call = m_endcallfunc;
        m_endcallfunc = null;
        call?.Invoke();
    }

    protected override void Advance()
    {
        if (m_movetime > delay + duration) StopAction(true);
        else if (m_movetime > delay) Draw(m_movetime - delay);
    }

    protected abstract void Write(T value);

    /// <summary>The value some time after the delay.</summary>
    protected abstract void Draw(float elapsed);
}
