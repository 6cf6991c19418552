namespace Client;

/// <summary>Fades its node and everything below it.</summary>
public sealed class QorTweenAlpha : DelayedTween<float>
{
    /// <summary>All methods except EaseOut are linear.</summary>
    [Authored] public TweenMethod method;

    /// <summary>Stops the fade. Always jumps to its end, regardless of the parameter.</summary>
    public override void StopAction(bool isfin) => base.StopAction(true);

    protected override void Write(float value) => SetAlpha(value);

    protected override void Draw(float elapsed) => SetAlpha(method == TweenMethod.EaseOut
        ? EaseFuntion.QuadEaseOut(elapsed, from, to - from, duration)
        : EaseFuntion.Linear(elapsed, from, to - from, duration));
}
