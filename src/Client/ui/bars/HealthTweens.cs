namespace Client;

/// <summary>Animates a change of a bar's value. A paler bar shows the difference.</summary>
public abstract class BarChangeTween : StepTween
{
    const float Duration = 0.7f;

    protected float m_startvalue, m_endvalue;
    Action? m_endcall;

    protected bool IsGain => m_endvalue > m_startvalue;

    public bool getIsPlaying() => m_isplaying;

    protected void Run(Action? endcall)
    {
        m_endcall = endcall;
        Begin();
    }

    protected override void Advance()
    {
        if (m_movetime <= Duration)
        {
            Draw();
            return;
        }
        m_isplaying = false;
        Show(m_endvalue);
        End();
        m_endcall?.Invoke();
    }

    protected void Draw() => Show(EaseFuntion.QuadEaseInOut(m_movetime, m_startvalue, m_endvalue - m_startvalue, Duration));

    protected abstract void Show(float value);
    protected abstract void End();

    protected static float FractionOf(long value, long whole) => MathF.Min(1, value / (float)whole);

    protected static string Points(float fraction, long whole) => $"{(long)MathF.Round(fraction * whole)}";
}

public sealed class HpChangeTween : BarChangeTween
{
    UIProgressBar m_bloodBar = null!;
    UIProgressBar? m_bloodeffectBar;
    UILabel? m_hpLb;
    long m_maxHpValue;

    public void SetHpChangeUI(UIProgressBar bloodBar, UILabel? hpLb, UIProgressBar? bloodEffectBar)
    {
        m_bloodBar = bloodBar;
        m_hpLb = hpLb;
        m_bloodeffectBar = bloodEffectBar;
    }

    /// <param name="endvalue">The new health, as a fraction of the maximum.</param>
    public void PlayForwad(float endvalue, long maxHp, Action? action)
    {
        m_startvalue = m_bloodBar.Value;
        m_endvalue = endvalue;
        m_maxHpValue = maxHp;
        if (m_bloodeffectBar is not null)
        {
            m_bloodeffectBar.Node.Active = true;
            m_bloodeffectBar.Value = MathF.Max(m_startvalue, endvalue);
            m_bloodBar.Value = endvalue;
        }
        Run(action);
        Draw();
    }

    protected override void Show(float value)
    {
        (m_bloodeffectBar is null || IsGain ? m_bloodBar : m_bloodeffectBar).Value = value;
        m_hpLb?.Text = Points(value, m_maxHpValue);
    }

    protected override void End() => m_bloodeffectBar?.Node.Active = false;
}

/// <summary>
/// Animates the health of a fighter in battle with three bars: the health without temporary health, the total health, and a paler bar for the change.
/// The changes of several hits can be added up before the animation starts.
/// </summary>
public sealed class HpChangeTweenTypeTwo : BarChangeTween
{
    UIProgressBar m_bloodBar = null!, m_bloodtempBar = null!, m_bloodeffectBar = null!;
    UILabel? m_hpLb;
    float m_fixendvalue;
    bool isPending, m_isfinalchange;

    public void SetHpChangeUI(UIProgressBar bloodBar, UIProgressBar bloodtempBar, UILabel? hpLb, UIProgressBar bloodEffectBar)
    {
        m_bloodBar = bloodBar;
        m_bloodtempBar = bloodtempBar;
        m_hpLb = hpLb;
        m_bloodeffectBar = bloodEffectBar;
    }

    public void PlayForwad(long currentHp, long fixHp, long maxHp, bool isfinalchange, Action? action)
    {
        var isFirst = !isPending;
        if (isFirst) m_startvalue = m_bloodtempBar.Value;
        (m_endvalue, m_fixendvalue) = (FractionOf(currentHp, maxHp), FractionOf(fixHp, maxHp));
        (isPending, m_isfinalchange) = (true, isfinalchange);
        m_bloodeffectBar.Node.Active = true;
        if (IsGain) m_bloodeffectBar.Value = m_endvalue;
        else
        {
            (m_bloodtempBar.Value, m_bloodBar.Value) = (m_endvalue, m_fixendvalue);
            if (isFirst) m_bloodeffectBar.Value = m_startvalue;
        }
        Run(action);
        if (isfinalchange) Draw();
        m_hpLb?.Text = Points(m_endvalue, maxHp);
    }

    protected override void OnUpdate()
    {
        if (m_isfinalchange) base.OnUpdate();
    }

    protected override void Show(float value)
    {
        if (IsGain) (m_bloodBar.Value, m_bloodtempBar.Value) = (MathF.Min(value, m_fixendvalue), value);
        else m_bloodeffectBar.Value = value;
    }

    protected override void End()
    {
        isPending = false;
        m_bloodeffectBar.Node.Active = false;
    }
}

/// <summary>
/// Animates a progress bar with the help of a paler bar. If the value increases, the paler bar first grows to the new value, and then the bar itself
/// jumps to it. If the value decreases, the bar jumps first, and then the paler bar shrinks.
/// </summary>
public sealed class UIProgressBarTween : BarChangeTween
{
    UIProgressBar m_normalBar = null!, m_effectBar = null!;
    UILabel? m_barLb;

    public void SetBarChangeUI(UIProgressBar normalBar, UIProgressBar effectBar, UILabel? barLb)
    {
        m_normalBar = normalBar;
        m_effectBar = effectBar;
        m_barLb = barLb;
    }

    /// <param name="immediately">Whether to set the new value without an animation. The action is not called in this case.</param>
    public void PlayForwad(long currentValue, long maxValue, bool immediately, Action? action)
    {
        m_barLb?.Text = $"{currentValue}";
        var fraction = FractionOf(currentValue, maxValue);
        if (immediately)
        {
            m_normalBar.Value = fraction;
            if (m_isplaying) m_effectBar.Node.Active = m_isplaying = false;
            return;
        }
        if (!m_isplaying) m_startvalue = m_normalBar.Value;
        m_endvalue = fraction;
        m_effectBar.Node.Active = true;
        if (IsGain || !m_isplaying) m_effectBar.Value = m_startvalue;
        if (!IsGain) m_normalBar.Value = fraction;
        Run(action);
        Draw();
    }

    protected override void Show(float value) => m_effectBar.Value = value;

    protected override void End()
    {
        m_normalBar.Value = m_endvalue;
        m_effectBar.Node.Active = false;
    }
}
