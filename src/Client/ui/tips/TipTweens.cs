/*
 * Animates a node's opacity or scale. The Play methods store the timings and call Begin; after
 * that, Advance derives the current look from m_movetime. StopAction ends a run by clearing
 * m_isplaying, and also hides a fading node or restores a scaled one.
 */
namespace Client;

/// <summary>Fades a widget in, shows it for a while, fades it out and deactivates its node.</summary>
public abstract class TipFadeTween : StepTween
{
    float fadeIn, hold, fadeOut;

    /// <param name="fadeIn">The time to fade in. 0 shows the widget immediately.</param>
    protected void Play(float fadeIn, float hold, float fadeOut)
    {
        this.fadeIn = fadeIn;
        this.hold = hold;
        this.fadeOut = fadeOut;
        Begin();
        Node.Active = true;
        // Without this, the reactivated node could still have the alpha of an earlier run.
        SetAlpha(fadeIn > 0 ? 0 : 1);
    }

    public void StopAction()
    {
        m_isplaying = false;
        Node.Active = false;
    }

    protected override void Advance()
    {
        // With times of 0.5, 2 and 0.5, a movetime of 2.75 gives 0.25 here, so alpha is 0.5. Zero
        // fade times never reach a division.
        var leaving = m_movetime - fadeIn - hold;
        if (leaving > fadeOut) StopAction();
        else if (m_movetime < fadeIn) SetAlpha(EaseFuntion.Linear(m_movetime, 0, 1, fadeIn));
        else SetAlpha(leaving > 0 ? EaseFuntion.Linear(leaving, 1, -1, fadeOut) : 1);
    }
}

public sealed class TipApperaTween : TipFadeTween
{
    public void PlayForwad(float oncetime, float staytime) => Play(oncetime, staytime, oncetime);
}

public sealed class TipDisAppearTween : TipFadeTween
{
    public void PlayForwad(float staytime, float disapperatime) => Play(0, staytime, disapperatime);
}

public sealed class ScaleTipTween : StepTween
{
    float m_toscale, m_oncetime;
    int m_times, m_index;
    float? m_origionscale;
    Action? m_fincal;

    /// <summary>
    /// Keeps only the first scale, so that a replay cannot mistake an enlarged size for the resting
    /// one.
    /// </summary>
    public void init() => m_origionscale ??= Node.LocalScale.X;

    public void PlayForwad(float toscale, float oncetime, int times, Action? fincal)
    {
        StopAction();
        init();
        m_toscale = toscale;
        m_oncetime = oncetime;
        m_times = times;
        m_fincal = fincal;
        m_index = 0;
        Begin();
    }

    /// <summary>
    /// Stopping early does not call m_fincal.
    /// </summary>
    public void StopAction()
    {
        m_isplaying = false;
        if (m_origionscale is { } rest) Node.LocalScale = new Vector3(rest);
    }

    protected override void Advance()
    {
        if (m_index >= m_times)
        {
            // Stops before the callback, so that the callback can start a new run.
            StopAction();
            m_fincal?.Invoke();
            return;
        }
        var (rest, half) = (m_origionscale!.Value, m_oncetime * 0.5f);
        // With rest 1, toscale 1.2 and oncetime 0.4, the scale reaches 1.2 at 0.2 and is back at 1
        // at 0.4.
        var growth = rest * m_toscale - rest;
        Node.LocalScale = new Vector3(m_movetime < half
            ? EaseFuntion.Linear(m_movetime, rest, growth, half)
            : EaseFuntion.Linear(m_movetime - half, rest + growth, -growth, half));
        if (m_movetime <= m_oncetime) return;
        m_movetime = 0;
        m_index++;
    }
}
