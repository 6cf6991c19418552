namespace Client;

/// <summary>Animates a progress bar, which can be filled several times. A number next to it can increase at the same time.</summary>
public sealed class QorBar : WoxComponent
{
    const float TickTime = 0.03f;
    const float DefaultStep = 0.06f;

    enum Run { Idle = -1, Running = 0, Finished = 1 }

    readonly BarSound sound;
    UIProgressBar m_targetbar = null!;
    UILabel? m_expLb;
    string m_format = "";
    int m_times, m_curCount;
    float m_startvalue, m_finalvalue, m_startnum, m_count = 1, m_time;
    float m_onceadd = DefaultStep, m_lastadd = DefaultStep;
    long m_endnum;
    Run m_step = Run.Idle;

    public QorBar() => sound = new BarSound(this);

    public event Action? OnFinished;
    /// <summary>Raised each time the bar has been full and starts again at 0.</summary>
    public event Action? OnOnceFinished;
    public event Action<float>? OnBarUpdate;

    public void setTargetBar(UIProgressBar bar) => m_targetbar = bar;

    public void setTargetBar(UIProgressBar bar, UILabel label, float startnum, long endnum)
    {
        setTargetBar(bar);
        setTargetLable(label, startnum, endnum, "");
    }

    /// <param name="format">A text with a placeholder for the number. If it is empty, the label does not change.</param>
    public void setTargetLable(UILabel label, float startnum, long endnum, string format)
    {
        m_expLb = label;
        m_startnum = startnum;
        m_endnum = endnum;
        m_format = format;
    }

    /// <summary>
    /// Sets how much the bar grows in each step. An animation can fill the bar completely several times before it stops at the final value. For the
    /// last part, from 0 to the final value, the value from <see cref="setLastAdd"/> applies instead.
    /// </summary>
    [ForScripts] public void setOnceAdd(float step) => m_onceadd = step;

    /// <summary>Sets how much the bar grows in each step when it is filled for the last time. With a negative value, the bar shrinks.</summary>
    public void setLastAdd(float step) => m_lastadd = step;

    /// <param name="times">How often the bar fills completely before it stops at the final value.</param>
    public void play(int times, float startvalue, float finalvalue, Action? finishCall, Action? oncefinishCall, Action<float>? onBarUpdate)
    {
        m_times = times;
        m_startvalue = startvalue;
        m_finalvalue = finalvalue;
        OnFinished = finishCall;
        OnOnceFinished = oncefinishCall;
        OnBarUpdate = onBarUpdate;
        SetBar(startvalue);
        m_count = CountSteps();
        m_curCount = 0;
        m_step = Run.Running;
        sound.Play();
    }

    public void reset() => m_step = Run.Idle;

    public void stop()
    {
        StopAudio();
        m_step = Run.Finished;
    }

    public void StopAudio() => sound.Stop();

    protected override void OnUpdate()
    {
        if (m_step == Run.Idle) return;
        m_time += World.Clock.UnscaledDelta;
        if (m_time <= TickTime || m_step != Run.Running) return;
        m_time = 0;
        Tick();
    }

    protected override void onDestroyed() => stop();

    void Tick()
    {
        m_curCount++;
        ShowNumber((long)Math.Clamp(m_startnum + (m_endnum - m_startnum) * m_curCount / m_count, 1, Math.Max(1, m_endnum)));
        if (m_times > 0)
        {
            var isFull = m_targetbar.Value >= 1;
            SetBar(isFull ? 0 : m_targetbar.Value + m_onceadd);
            if (!isFull) return;
            m_times--;
            OnOnceFinished?.Invoke();
            return;
        }
        var value = m_targetbar.Value + m_lastadd;
        var isEnd = m_lastadd > 0 ? value >= m_finalvalue : value <= m_finalvalue;
        SetBar(isEnd ? m_finalvalue : value);
        if (!isEnd) return;
        ShowNumber(m_endnum);
        stop();
        OnFinished?.Invoke();
    }

    float CountSteps()
    {
        if (m_times < 1) return MathF.Max(1, (m_finalvalue - m_startvalue) / m_lastadd);
        return 1 + MathF.Max(1, (1 - m_startvalue) / m_onceadd) + MathF.Max(1, m_finalvalue / m_lastadd) + (m_times - 1) / m_onceadd;
    }

    void SetBar(float value)
    {
        m_targetbar.Value = value;
        OnBarUpdate?.Invoke(m_targetbar.Value);
    }

    void ShowNumber(long number)
    {
        if (m_expLb is not null && m_format.Length > 0) m_expLb.Text = string.Format(m_format, number);
    }
}
