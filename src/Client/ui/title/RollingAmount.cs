using System.Collections;

namespace Client;

/// <summary>
/// A counter with the player's amount of a resource or item. After a gain, it counts up when the flying icons arrive. Losses are shown immediately.
/// </summary>
public abstract class RollingAmount : WoxComponent
{
    const int MaxSteps = 10;
    const float StepTime = 0.05f;
    const float FlashInterval = 0.2f, ShortFlash = 0.6f, RollFlash = 0.8f;

    static readonly Color green = new(0, 255, 0);

    /// <summary>The amount that the counter showed last. Intermediate numbers of an animation do not count.</summary>
    long m_lastvalue;
    Coroutine? roll;

    protected abstract UILabel Label { get; }
    protected abstract long Owned { get; }
    /// <summary>Whether the counter also pulses if the amount increases by only 1.</summary>
    protected virtual bool PulsesForOne => true;

    protected abstract void Show(long amount);

    /// <summary>Shows the player's current amount immediately, without counting.</summary>
    public void SetResValue()
    {
        StopRoutine(roll);
        m_lastvalue = Owned;
        Show(m_lastvalue);
    }

    /// <summary>Stops counting when the counter is hidden, so that it shows the current amount when it becomes visible again.</summary>
    protected override void onDisabled() => StopAllRoutines();

    protected static string AmountText(long amount, long limit) => Text("COMMON_FENHAO_STR", NumberTexts.Of(amount), NumberTexts.Of(limit));

    protected void FlashAndRefresh()
    {
        Flash(ShortFlash);
        SetResValue();
    }

    /// <summary>Updates the label, even if the amount is still the same, because the maximum may have changed.</summary>
    /// <param name="rolls">Whether <see cref="OnChange"/> animates changes of the amount. If so, this method ignores such changes.</param>
    protected void ShowChange(bool rolls)
    {
        if (Owned == m_lastvalue) SetResValue();
        else if (!rolls) FlashAndRefresh();
    }

    protected void OnChange(object? old, object? value)
    {
        // An event that is being published still calls a handler that was removed a moment ago. The node may therefore already be destroyed.
        if (Node.IsDestroyed) return;
        var gain = Convert.ToInt64(value, CultureInfo.InvariantCulture) - Convert.ToInt64(old, CultureInfo.InvariantCulture);
        if (gain <= 0 || !Node.ActiveInHierarchy) FlashAndRefresh();
        else DelayCall(FlyWordManager.Instance.getFlyIconTime(), () => ShowGain((int)Math.Min(gain, MaxSteps)));
    }

    void Flash(float duration) => UIUtils.setUILableFlashGreen(Label, green, FlashInterval, duration);

    /// <summary>Shows the new amount. Called when the flying icons have arrived.</summary>
    void ShowGain(int times)
    {
        if (times < 2) FlashAndRefresh();
        else
        {
            StopRoutine(roll);
            roll = StartCoroutine(numChange(times));
        }
        if (times > 1 || PulsesForOne) StartCoroutine(tweenScaleHandler(times));
    }

    /// <summary>
    /// Counts from the old amount to the current one in equal steps. Then shows the player's latest amount, since it may have changed during the
    /// counting.
    /// </summary>
    IEnumerator numChange(int times)
    {
        Flash(RollFlash);
        var shown = m_lastvalue;
        var now = Owned;
        var step = (now - shown) / times;
        for (var i = 0; i < times; i++)
        {
            if (shown < now) Show(shown);
            shown += step;
            yield return new Wait(StepTime);
        }
        roll = null;
        SetResValue();
    }

    IEnumerator tweenScaleHandler(int times)
    {
        for (; times >= 1; times--)
        {
            FlyWordManager.Pulse(Node);
            SoundManager.Instance.playUIEffectSound("add_resource.mp3");
            yield return new Wait(StepTime);
        }
    }
}
