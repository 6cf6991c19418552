namespace Client;

/// <summary>Fades its node with all below it.</summary>
public sealed class QorTweenAlpha : DelayedTween<float>
{
    /// <summary>Easing out, or else even.</summary>
    [Authored] public TweenMethod method;

    /// <summary>Whoever stops a fade finds its end.</summary>
    public override void StopAction(bool isfin) => base.StopAction(true);

    protected override void Write(float value) => SetAlpha(value);

    protected override void Draw(float elapsed) => SetAlpha(method == TweenMethod.EaseOut
        ? EaseFuntion.QuadEaseOut(elapsed, from, to - from, duration)
        : EaseFuntion.Linear(elapsed, from, to - from, duration));
}
