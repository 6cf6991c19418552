namespace Client;

/// <summary>Animates a progress bar to a new value. A paler bar shows the change, and labels show the percentage and the gain.</summary>
public sealed class QorTweenBar : StepTween
{
    readonly BarSound sound;
    UIProgressBar? m_bar, m_effectBar;
    UILabel? m_changeLb, m_addLb;
    Action<float>? m_changeAction;
    Action? m_endcall;
    bool m_isperAddLb, m_isRounding;
    float m_startvalue, m_endvalue, m_durationtime;

    public QorTweenBar() => sound = new BarSound(this);

    /// <param name="isPercentLb">Whether the label for the gain has a percent sign.</param>
    /// <param name="isRounding">Whether the label for the value shows percentages without decimals during the animation.</param>
    public void SetChangeUI(UIProgressBar bar, UILabel? changeLb, UIProgressBar? effectBar, UILabel? addLb, Action<float>? changeAction,
        bool isPercentLb, bool isRounding)
    {
        m_bar = bar;
        m_effectBar = effectBar;
        m_changeLb = changeLb;
        m_addLb = addLb;
        m_changeAction = changeAction;
        m_isperAddLb = isPercentLb;
        m_isRounding = isRounding;
    }

    public void Play(float startvalue, float endvalue, float duration, Action? action)
    {
        m_startvalue = startvalue;
        m_endvalue = endvalue;
        m_durationtime = duration;
        m_endcall = action;
        if (m_effectBar is not null)
        {
            m_effectBar.Node.Active = true;
            m_effectBar.Value = MathF.Max(startvalue, endvalue);
            m_bar!.Value = endvalue;
        }
        if (startvalue != endvalue) sound.Play();
        Begin();
        Draw();
    }

    protected override void Advance()
    {
        if (m_movetime < m_durationtime) Draw();
        else End();
    }

    protected override void onDestroyed() => sound.Stop();

    void Draw()
    {
        if (m_bar is null) return;
        var value = EaseFuntion.QuadEaseOut(m_movetime, m_startvalue, m_endvalue - m_startvalue, m_durationtime);
        (m_effectBar is null || m_endvalue > m_startvalue ? m_bar : m_effectBar).Value = value;
        m_changeAction?.Invoke(value);
        ShowPercent(m_isRounding ? $"{(int)(value * 100)}" : GameUtils.getDecimalNum((int)MathF.Ceiling(value * 1000), 10, false));
        ShowGain($"{(int)((value - m_startvalue) * 100)}");
    }

    void End()
    {
        m_isplaying = false;
        sound.Stop();
        m_effectBar?.Node.Active = false;
        m_bar?.Value = m_endvalue;
        m_changeAction?.Invoke(m_endvalue);
        ShowPercent(GameUtils.getDecimalNum(Thousandths(m_endvalue), 10, true));
        ShowGain(GameUtils.getDecimalNum(Thousandths(m_endvalue - m_startvalue), 10, true));
        m_endcall?.Invoke();
    }

    void ShowPercent(string number) => m_changeLb?.Text = Text("COMMON_PERCENT_STR", number);
    void ShowGain(string number) => m_addLb?.Text = m_isperAddLb ? $"+{Text("COMMON_PERCENT_STR", number)}" : $"+{number}";

    /// <summary>
    /// Returns the value in thousandths, rounded down. Adds a small number first, because earlier rounding errors can make the value slightly too
    /// small.
    /// </summary>
    static int Thousandths(float value) => (int)(value * 1000 + 0.001f);
}
